/*
 * Draws one ranking twice from the same rows, as a bar chart and as a table below it. The two
 * exported screens share this component and differ in the `type` sent with the query, the wording
 * and the colour.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native'
import { DeptBarChart } from '../../components/charts/furtherCharts'
import { DataTable, Missing, useRows } from '../../components/kit'
import { useReturn } from '../../components/screenContext'
import { card, colors, column, sizes } from '../../components/theme'
import { numberOf } from '../../records/fields'
import { newtoFixed } from '../../services/common'

interface RankingProps {
  /** 1 for completed projects, 2 for adopted findings. */
  type: 1 | 2
  title: string
  unit: string
  color: string
}

/** Who earned most points in one way. */
function Ranking({ type, title, unit, color }: RankingProps) {
  const ranking = useRows('rankkaizen', { TYPE: type })
  // The component stays mounted while another screen covers it, so without this the ranking would
  // keep the figures of its first load.
  useReturn(() => void ranking.load())
  // Points that `numberOf` can't give a number for count as 0. The table's last column converts
  // them in the same way, so a bar and its cell agree; change both together.
  const bars = ranking.rows.map(({ name, cents }) => ({ xValue: name, yValue: newtoFixed(numberOf(cents) ?? 0, 2) }))
  return (
    <ScrollView contentContainerStyle={[column, styles.page]}>
      <View style={card}>
        <Text role="heading" style={[styles.title, { color }]}>
          {title}
        </Text>
        <Missing {...ranking} />
        <DeptBarChart chartData={bars} colors={[color]} />
      </View>
      <View style={card}>
        <DataTable
          rows={ranking.rows}
          columns={[
            ['排名', ({ rank }) => rank && `第${rank}名`],
            ['姓名', ({ name }) => name],
            ['部门', ({ department }) => department],
            [unit, ({ cents }) => newtoFixed(numberOf(cents) ?? 0, 2)],
          ]}
        />
      </View>
    </ScrollView>
  )
}

/**
 * `type` and wording belong together: 2 asks for points from findings, 1 for points from completed
 * projects. The colour serves both the title and the bars.
 */
export const DiscoveryRanking = () => <Ranking type={2} title="发现积分TOP10" unit="发现积分" color="#A67D3D" />
export const KaizenRanking = () => <Ranking type={1} title="改善积分TOP10" unit="改善积分" color={colors.blue} />

const styles = StyleSheet.create({
  page: { paddingBottom: sizes.edge },
  title: { marginBottom: sizes.gap, textAlign: 'center', fontSize: sizes.large, fontWeight: '600' },
})
