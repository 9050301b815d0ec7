import { useState } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import {
  BarTrendCard,
  LineTrendCard,
  PercentTrendCard,
  PieCard,
  type SharePeriod,
  type TrendPeriod,
} from '../../components/charts/cards'
import { AreaKpiCard, BarKpiCard } from '../../components/charts/KpiCards'
import { Swiper } from '../../components/Swiper'
import { RefreshControl } from '../../platform/RefreshControl'
import { column, sizes } from '../../components/theme'
import { queryPart1Kpi, queryPart2Kpi } from '../../services/kpiCards'
import type { PanelSettings } from '../../services/storage'
import { kindOf } from './kpis'
import { piesOf, queryPie, type PieTitle } from './pies'
import { useFigure } from './useFigure'

const kpiCards = { flow: AreaKpiCard, share: BarKpiCard, level: BarKpiCard }
const trendCards = { flow: LineTrendCard, share: PercentTrendCard, level: BarTrendCard }

/** The figures of one organisation. Each card asks for its own, so that none waits for another. */
export function DashboardPanel({ panel }: { panel: PanelSettings }) {
  const { part1 = [], part2 = [] } = panel
  const [pulls, setPulls] = useState(0)
  const shared = { panel, pulls }
  const chart = { width: useWindowDimensions().width < 900 ? '100%' : '50%' } as const
  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.page}
      refreshControl={<RefreshControl refreshing={false} onRefresh={() => setPulls(pulls + 1)} />}
    >
      <View style={styles.cards}>
        {part1.map(name => (
          <Kpi key={name} title={name} Card={kpiCards[kindOf(name)]} {...shared} />
        ))}
      </View>
      <View style={styles.charts}>
        {part2.length > 0 && (
          <View style={chart}>
            <Swiper title="指标趋势">
              {part2.map(name => (
                <Trend key={name} title={name} Card={trendCards[kindOf(name)]} {...shared} />
              ))}
            </Swiper>
          </View>
        )}
        <View style={chart}>
          <Swiper title="构成分析">
            {piesOf(panel).map(title => (
              <Pie key={title} title={title} {...shared} />
            ))}
          </Swiper>
        </View>
      </View>
    </ScrollView>
  )
}

interface CardProps<Title = string> {
  title: Title
  panel: PanelSettings
  /** How often the user has pulled the page down to load it again. */
  pulls: number
}

const queryKpi = (title: string, { orgId }: PanelSettings) => queryPart1Kpi(title, orgId)
const queryTrend = (title: string, { orgId }: PanelSettings, period: TrendPeriod) => queryPart2Kpi(title, orgId, period)

function Kpi({ Card, ...props }: CardProps & { Card: typeof BarKpiCard }) {
  const { value, waiting } = useFigure(queryKpi, props, undefined)
  return <Card info={value ?? { title: props.title, footLabel: '月均' }} waiting={waiting} />
}

function Trend({ Card, ...props }: CardProps & { Card: typeof BarTrendCard }) {
  const { value, ...state } = useFigure(queryTrend, props, '日' as TrendPeriod)
  const dataSource = value?.chartData.dataSource
  return <Card title={props.title} chartData={dataSource && { ...value.chartData, dataSource }} {...state} />
}

function Pie(props: CardProps<PieTitle>) {
  const { value, ...state } = useFigure(queryPie, props, '今年' as SharePeriod)
  return <PieCard title={props.title} chartData={value} {...state} />
}

const styles = StyleSheet.create({
  page: { ...column, paddingVertical: 10 },
  charts: { flexDirection: 'row', flexWrap: 'wrap', paddingBottom: 5 },
  cards: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 10,
    columnGap: sizes.edge,
    paddingHorizontal: sizes.edge,
    paddingBottom: 5,
  },
})
