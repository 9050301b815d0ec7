import { useState, type Dispatch, type SetStateAction } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import {
  BarTrendCard,
  LineTrendCard,
  PercentTrendCard,
  PieCard,
  type SharePeriod,
  type TrendPeriod,
} from '../../components/charts/cards'
import { AreaKpiCard, BarKpiCard, ShareKpiCard } from '../../components/charts/KpiCards'
import { Failed } from '../../components/kit'
import { useWaking } from '../../components/screenContext'
import { Swiper } from '../../components/Swiper'
import { RefreshControl } from '../../platform/RefreshControl'
import { column, sizes } from '../../components/theme'
import { queryPart1Kpi, queryPart2Kpi } from '../../services/kpiCards'
import type { PanelSettings } from '../../services/storage'
import { kindOf } from './kpis'
import { piesOf, queryPie, type PieTitle } from './pies'
import { useFigure } from './useFigure'

const kpiCards = { flow: AreaKpiCard, share: ShareKpiCard, level: BarKpiCard }
const trendCards = { flow: LineTrendCard, share: PercentTrendCard, level: BarTrendCard }

/** The figures of one organisation. Each card asks for its own, so that none waits for another. */
export function DashboardPanel({ panel }: { panel: PanelSettings }) {
  const { part1 = [], part2 = [] } = panel
  const [pulls, setPulls] = useState(0)
  const [failures, setFailures] = useState(0)
  const load = () => setPulls(pulls + 1)
  // the first screen of the morning may be that of last night
  useWaking(load)
  const shared = { panel, pulls, onFailures: setFailures }
  const chart = { width: useWindowDimensions().width < 900 ? '100%' : '50%' } as const
  return (
    <>
      {failures > 0 && <Failed onRetry={load} />}
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.page}
        refreshControl={<RefreshControl refreshing={false} onRefresh={load} />}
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
    </>
  )
}

interface CardProps<Title = string> {
  title: Title
  panel: PanelSettings
  pulls: number
  onFailures: Dispatch<SetStateAction<number>>
}

const queryKpi = (title: string, { orgId }: PanelSettings) => queryPart1Kpi(title, orgId)
const queryTrend = async (title: string, { orgId }: PanelSettings, period: TrendPeriod) =>
  (await queryPart2Kpi(title, orgId, period)).chartData

const kpiParts = ['dataSource', 'total'] as const
const trendParts = ['dataSource', 'yTarget'] as const
const pieParts = ['slices'] as const

function Kpi({ Card, ...props }: CardProps & { Card: typeof BarKpiCard }) {
  const { figure, waiting } = useFigure(queryKpi, kpiParts, props, undefined)
  return <Card info={figure ?? { title: props.title, footLabel: '月均' }} waiting={waiting} />
}

function Trend({ Card, ...props }: CardProps & { Card: typeof BarTrendCard }) {
  const { figure, ...state } = useFigure(queryTrend, trendParts, props, '日' as TrendPeriod)
  const dataSource = figure?.dataSource
  return <Card title={props.title} chartData={dataSource && { ...figure, dataSource }} {...state} />
}

function Pie(props: CardProps<PieTitle>) {
  const { figure, ...state } = useFigure(queryPie, pieParts, props, '今年' as SharePeriod)
  return <PieCard title={props.title} chartData={figure?.slices} {...state} />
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
