import { useState } from 'react'
import { ScrollView, StyleSheet, Text, View } from 'react-native'
import { LoadedChart } from '../../../components/charts/ChartCard'
import { PercentPieChart } from '../../../components/charts/PercentPieChart'
import { TargetBarChart } from '../../../components/charts/targetCharts'
import { useInsets } from '../../../components/insets'
import {
  Cell,
  PagedList,
  Panel,
  RadioRow,
  RecordCard,
  TextRow,
  useFields,
  useLines,
  useRows,
} from '../../../components/kit'
import { SegmentedControl } from '../../../components/SegmentedControl'
import { Stepper } from '../../../components/Stepper'
import { TextButton } from '../../../components/TextButton'
import { colors, column, sizes } from '../../../components/theme'
import { exact, labelOf, sameId, type Id } from '../../../records/fields'
import { defectResults } from '../../../records/quality'
import type { Figure } from '../../../services/api'
import { formatDate } from '../../../services/dates'
import { boundsOf, captionOf, monthOf } from './months'

const tabs = [
  { label: '月度记录', value: 0 },
  { label: '统计图表', value: 1 },
]
const wholeCompany = '全公司'

interface Narrowed {
  /** Empty for the whole company. */
  lineId: Id
  materialNb: string | null
}

const keysOf = ({ lineId, materialNb }: Narrowed) => ({
  ...(materialNb && { MATERIAL_NB$eq: materialNb }),
  ...(lineId && { LINE_ID$eq: lineId }),
})

/** The defects of the lines: month by month, and what they have in common. */
export function DefectStat() {
  const { lines, loading } = useLines()
  const [tab, setTab] = useState(0)
  const [month, setMonth] = useState(() => monthOf(new Date()))
  const [applied, setApplied] = useState<Narrowed>({ lineId: '', materialNb: null })
  const [isFiltering, setIsFiltering] = useState(false)
  const filter = useFields(applied)
  const open = () => {
    filter.set(applied)
    setIsFiltering(true)
  }
  const apply = () => {
    setIsFiltering(false)
    setApplied(filter.values)
  }
  const lineName = lines.find(line => sameId(line.lineId, applied.lineId))?.lineName ?? wholeCompany
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <SegmentedControl choices={tabs} value={tab} onChange={setTab} />
        <View style={styles.caption}>
          <Text style={styles.text}>{`${lineName}  ${applied.materialNb ?? ''}`}</Text>
          <TextButton title="筛选" onPress={open} style={styles.filter} />
        </View>
      </View>
      {tab === 0 ? (
        <Months
          month={month}
          onMonth={setMonth}
          narrowed={applied}
          onRefresh={() => setApplied(now => ({ ...now, materialNb: null }))}
        />
      ) : (
        <Charts narrowed={applied} />
      )}
      <Panel visible={isFiltering} onClose={() => setIsFiltering(false)} onConfirm={apply}>
        <RadioRow
          label="排产产线： "
          from={loading}
          choices={[
            { label: wholeCompany, value: '' as Id },
            ...lines.map(line => ({ label: line.lineName ?? '', value: line.lineId ?? '' })),
          ]}
          {...filter.choice('lineId')}
        />
        <TextRow label="物料名称： " keyboardType="numeric" {...filter.text('materialNb')} />
      </Panel>
    </View>
  )
}

interface MonthsProps {
  month: Date
  onMonth: (month: Date) => void
  narrowed: Narrowed
  onRefresh: () => void
}

const Months = ({ month, onMonth, narrowed, onRefresh }: MonthsProps) => (
  <>
    <Stepper caption={captionOf(month)} labels={['上个月', '下个月']} onStep={by => onMonth(monthOf(month, by))} />
    <PagedList
      of="defect"
      rowHeight={280}
      query={{ ...boundsOf(month), ...keysOf(narrowed), GMT_CREAT$orderBy: 'DESC' }}
      filter={{ values: {}, clear: onRefresh }}
      head={() => null}
    >
      {defect => (
        <RecordCard>
          <Cell label="来源产线">{defect.lineName}</Cell>
          <Cell label="不合格产品">{defect.materialName}</Cell>
          <Cell label="发生日期">{formatDate(defect.gmtCreat)}</Cell>
          <Cell label="缺陷类别">{defect.defectType}</Cell>
          <Cell label="缺陷描述">{defect.defectDisc}</Cell>
          <Cell label="处理结果">{labelOf(defectResults, defect.dealResult, defectResults[3])}</Cell>
        </RecordCard>
      )}
    </PagedList>
  </>
)

function Charts({ narrowed }: { narrowed: Narrowed }) {
  const { bottom } = useInsets()
  const [year] = useState(() => new Date().getFullYear())
  const thisYear = { ...keysOf(narrowed), GMT_CREAT$ge: `${year}-01-01 00:00:00` }
  const byType = useRows('defectGroupByType', {
    ...thisYear,
    sql$select: ['SUM(IFNULL(DEFECT_AMOUNT,0)) as value', 'DEFECT_TYPE as label'],
    sql$groupBy: 'DEFECT_TYPE',
  })
  const byName = useRows('defectGroupByDisc', {
    ...thisYear,
    sql$select: ['SUM(IFNULL(DEFECT_AMOUNT,0)) as value', 'DEFECT_DISC as label'],
    sql$groupBy: 'DEFECT_DISC',
  })
  // of all years, the same month together
  const scrap = useRows('monthScrapCash', {
    ...keysOf(narrowed),
    sql$select: ['SUM(IFNULL(SCRAP_CASH,0))/1000 as yValue', "DATE_FORMAT(GMT_CREAT,'%m') as xValue"],
    sql$groupBy: 'xValue',
    xValue$orderBy: 'ASC',
  })
  return (
    <ScrollView contentContainerStyle={[column, styles.charts, { paddingBottom: bottom + sizes.gap }]}>
      <LoadedChart title="按缺陷类别(全年)" from={byType}>
        {rows => <PercentPieChart chartData={rows} />}
      </LoadedChart>
      <LoadedChart title="按缺陷名称(全年)" from={byName}>
        {rows => <PercentPieChart chartData={rows} />}
      </LoadedChart>
      <LoadedChart title="报废金额(月度)趋势图（元）" from={scrap}>
        {rows => <TargetBarChart chartData={{ dataSource: rows.map(inYuan), yTarget: 0, average: 0 }} />}
      </LoadedChart>
    </ScrollView>
  )
}

/** Scrap is kept in tens of yuan, and comes in thousands of these. */
const inYuan = ({ xValue, yValue }: Figure) => ({ xValue, yValue: exact(10_000 * (yValue ?? 0)) })

const styles = StyleSheet.create({
  page: { flex: 1 },
  head: { paddingHorizontal: sizes.edge, paddingTop: 4, backgroundColor: colors.card },
  caption: { flexDirection: 'row', alignItems: 'center', gap: sizes.gap, paddingVertical: 4 },
  text: { flex: 1, fontSize: sizes.text, color: colors.text },
  filter: { paddingHorizontal: 20, borderWidth: 1, borderRadius: 22, borderColor: colors.link },
  charts: { paddingTop: sizes.gap, gap: sizes.gap },
})
