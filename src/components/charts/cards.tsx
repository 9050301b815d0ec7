import { useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { LimitBarChart, ParetoChart, type LimitBarData, type ParetoPoint } from './barCharts'
import { ChartCard, NoData, Pending, PeriodButtons } from './ChartCard'
import {
  BubbleSalesChart,
  CostStepChart,
  DeptBarChart,
  GroupedBarChart,
  ScatterSeriesChart,
  type BubbleSalesData,
  type CostStepData,
  type GroupedBarData,
  type ScatterSeries,
} from './furtherCharts'
import { PercentPieChart, type PieSlice } from './PercentPieChart'
import { TargetBarChart, TargetLineChart, TargetPercentChart, type TrendPoint, type TrendSeries } from './targetCharts'

export const trendPeriods = ['日', '周', '月', '年'] as const
export type TrendPeriod = (typeof trendPeriods)[number]
export const sharePeriods = ['本周', '本月', '今年'] as const
export type SharePeriod = (typeof sharePeriods)[number]

interface PeriodCardProps<P extends string, Data> {
  title: string
  /** Missing after a failure. */
  chartData?: Data | null
  /** Figures are on their way; those of the last period stay dimmed until then. */
  waiting?: boolean
  period: P
  /** The owner brings the figures of this period; a press on the chosen one asks for them again. */
  onPeriod: (period: P) => void
}

const periodCard =
  <P extends string, Data>(periods: readonly P[], draw: (chartData: Data) => ReactNode) =>
  ({ title, chartData, waiting, period, onPeriod }: PeriodCardProps<P, Data>) => (
    <ChartCard large title={title} rightButton={<PeriodButtons periods={periods} value={period} onPress={onPeriod} />}>
      {chartData ? (
        <View style={[styles.chart, waiting && styles.old]}>{draw(chartData)}</View>
      ) : waiting ? (
        <Pending />
      ) : (
        <NoData onRetry={() => onPeriod(period)} />
      )}
    </ChartCard>
  )

const trendCard = (Chart: (props: { chartData: TrendSeries }) => ReactNode) =>
  periodCard(trendPeriods, (chartData: TrendSeries) =>
    chartData.dataSource.length ? <Chart chartData={chartData} /> : <NoData />,
  )

export const BarTrendCard = trendCard(TargetBarChart)
export const LineTrendCard = trendCard(TargetLineChart)
export const PercentTrendCard = trendCard(TargetPercentChart)
export const PieCard = periodCard(sharePeriods, (chartData: readonly PieSlice[]) => (
  <PercentPieChart chartData={chartData} />
))

interface ThreePeriods<Point> {
  title: string
  /** This week, this month and this year. */
  wData: readonly Point[]
  mData: readonly Point[]
  yData: readonly Point[]
}

/** A card that has the figures of all its periods. */
const switchingCard = <Point,>(draw: (chartData: readonly Point[]) => ReactNode) =>
  function SwitchingCard({ info }: { info: ThreePeriods<Point> }) {
    const [period, setPeriod] = useState<SharePeriod>('本月')
    const chartData = { 本周: info.wData, 本月: info.mData, 今年: info.yData }[period]
    return (
      <ChartCard
        large
        title={info.title}
        rightButton={<PeriodButtons periods={sharePeriods} value={period} onPress={setPeriod} />}
      >
        {chartData.length ? draw(chartData) : <NoData />}
      </ChartCard>
    )
  }

export const ParetoCard = switchingCard((chartData: readonly ParetoPoint[]) => <ParetoChart chartData={chartData} />)
export const DeptBarCard = switchingCard((chartData: readonly TrendPoint[]) => <DeptBarChart chartData={chartData} />)

const plainCard =
  <Info extends object>(draw: (info: Info) => ReactNode) =>
  ({ info }: { info: Info & { title: string } }) => (
    <ChartCard large title={info.title}>
      {draw(info)}
    </ChartCard>
  )

export const LimitBarCard = plainCard<LimitBarData>(info => <LimitBarChart chartData={info} />)
export const BubbleSalesCard = plainCard<BubbleSalesData>(info => <BubbleSalesChart chartData={info} />)
export const GroupedBarCard = plainCard<GroupedBarData>(info => <GroupedBarChart chartData={info} />)
export const CostStepCard = plainCard<CostStepData>(info => <CostStepChart chartData={info} />)
export const ScatterSeriesCard = plainCard<{ dataSource: readonly ScatterSeries[] }>(({ dataSource }) => (
  <ScatterSeriesChart chartData={dataSource} />
))

const styles = StyleSheet.create({
  chart: { flex: 1 },
  old: { opacity: 0.35 },
})
