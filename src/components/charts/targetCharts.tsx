import { palette } from './palette'
import { CurveLine, Bars, Values } from './marks'
import { brief, digits, money, short, shortest } from './numbers'
import type { Limit } from './layout'
import { Plot } from './Plot'

export interface TrendPoint {
  xValue?: string | number | null
  yValue?: number | null
}

export interface TrendSeries {
  dataSource: readonly TrendPoint[]
  /** A line is drawn for each of them that is known. */
  yTarget?: number | null
  average?: number | null
}

interface TargetChartProps {
  chartData: TrendSeries
}

const limitsOf = ({ yTarget, average }: TrendSeries, averageColor: string) =>
  [
    ...(typeof yTarget === 'number' ? [{ value: yTarget, label: '目标', color: palette.red }] : []),
    ...(typeof average === 'number' ? [{ value: average, label: '平均', color: averageColor, dashed: true }] : []),
  ] satisfies Limit[]

/** What the three charts of a figure over time have in common. */
const trendOf = (chartData: TrendSeries, averageColor: string, unit = '') => {
  const labels = chartData.dataSource.map(({ xValue }) => String(xValue ?? ''))
  const values = chartData.dataSource.map(({ yValue }) => yValue ?? undefined)
  return {
    values,
    plot: {
      labels,
      reach: values.map(value => (value === undefined ? [] : [value])),
      tell: (index: number) => [labels[index], values[index] === undefined ? '暂无数据' : money(values[index]) + unit],
      limits: limitsOf(chartData, averageColor),
      inView: 10,
      latest: true,
    },
  }
}

export function TargetBarChart({ chartData }: TargetChartProps) {
  const { values, plot } = trendOf(chartData, '#000')
  return (
    <Plot {...plot} figures={area => <Values area={area} values={values} forms={[digits, shortest]} />}>
      {area => <Bars area={area} heights={values.map(value => value ?? 0)} colors={[palette.blue]} />}
    </Plot>
  )
}

export function TargetLineChart({ chartData }: TargetChartProps) {
  const { values, plot } = trendOf(chartData, '#000')
  return (
    <Plot {...plot} figures={area => <Values area={area} values={values} forms={[short, shortest]} valleys />}>
      {area => <CurveLine area={area} values={values} color={palette.teal} filled dots={palette.teal} />}
    </Plot>
  )
}

interface PercentChartProps extends TargetChartProps {
  /** What counts as 100 %: 1 for shares. */
  whole?: 1 | 100
}

export function TargetPercentChart({ chartData, whole = 100 }: PercentChartProps) {
  const factor = 100 / whole
  const scaled = (value: number | null | undefined) => (typeof value === 'number' ? value * factor : undefined)
  const { values, plot } = trendOf(
    {
      dataSource: chartData.dataSource.map(({ xValue, yValue }) => ({ xValue, yValue: scaled(yValue) })),
      yTarget: scaled(chartData.yTarget),
      average: scaled(chartData.average),
    },
    palette.blue,
    '%',
  )
  return (
    <Plot
      {...plot}
      withZero={false}
      figures={area => (
        <Values
          area={area}
          values={values}
          forms={[value => `${brief(value)}%`, value => `${digits(value)}%`]}
          valleys
        />
      )}
    >
      {area => <CurveLine area={area} values={values} color="#888888" dots="#888888" />}
    </Plot>
  )
}
