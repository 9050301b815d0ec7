import { numberOf } from '../../records/fields'
import { palette } from './palette'
import { CurveLine, Bars, Values } from './marks'
import { digits, fine, money, short, shortest, type Form } from './numbers'
import { Plot, type Limit } from './Plot'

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

interface TrendStyle {
  averageColor: string
  /** How target and average are written. */
  form: Form
  /** How the marker writes a value. */
  exactly?: Form
  /** What the values are drawn at, as a multiple of what they come as. */
  scale?: number
}

/** What the three charts of a figure over time have in common. */
const trendOf = (chartData: TrendSeries, { averageColor, form, exactly = money, scale = 1 }: TrendStyle) => {
  const { dataSource } = chartData
  const scaled = (value: unknown) => {
    const number = numberOf(value)
    return number === undefined ? undefined : number * scale
  }
  const [yTarget, average] = [chartData.yTarget, chartData.average].map(scaled)
  const labels = dataSource.map(({ xValue }) => String(xValue ?? ''))
  const values = dataSource.map(({ yValue }) => scaled(yValue))
  const limits: Limit[] = []
  if (yTarget !== undefined)
    limits.push({ name: '目标', value: yTarget, figure: form(yTarget), color: palette.red, line: 'solid' })
  if (average !== undefined)
    limits.push({ name: '平均', value: average, figure: form(average), color: averageColor, line: 'dashed' })
  return {
    values,
    plot: {
      labels,
      reach: values.map(value => (value === undefined ? [] : [value])),
      tell: (index: number) => [labels[index], values[index] === undefined ? '暂无数据' : exactly(values[index])],
      limits: limits.map(limit => ({ ...limit, nameColor: limit.color })),
      inView: 10,
      latest: true,
    },
  }
}

export function TargetBarChart({ chartData }: TargetChartProps) {
  const { values, plot } = trendOf(chartData, { averageColor: '#000', form: short })
  return (
    <Plot {...plot} figures={area => <Values area={area} values={values} forms={[digits, short, shortest]} />}>
      {area => <Bars area={area} heights={values} colors={[palette.blue]} />}
    </Plot>
  )
}

export function TargetLineChart({ chartData }: TargetChartProps) {
  const { values, plot } = trendOf(chartData, { averageColor: '#000', form: short })
  return (
    <Plot {...plot} figures={area => <Values area={area} values={values} forms={[short, shortest]} valleys />}>
      {area => (
        <CurveLine area={area} values={values} color={palette.teal} dots="#999999" ground={[palette.teal, 0.6]} />
      )}
    </Plot>
  )
}

const inPercent =
  (form: Form): Form =>
  value =>
    `${form(value)}%`

/** For shares of 1. */
export function TargetPercentChart({ chartData }: TargetChartProps) {
  const { values, plot } = trendOf(chartData, {
    averageColor: palette.blue,
    form: inPercent(fine),
    exactly: inPercent(money),
    scale: 100,
  })
  return (
    <Plot
      {...plot}
      withZero={false}
      // where it is narrow the sign goes, not the decimal that tells a figure from its target
      figures={area => <Values area={area} values={values} forms={[inPercent(fine), fine]} valleys />}
    >
      {area => <CurveLine area={area} values={values} color="#888888" dots="#888888" />}
    </Plot>
  )
}
