import { palette } from './palette'
import { CurveLine, Bars, Values } from './marks'
import { brief, digits, money, rough, short, shortest } from './numbers'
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

type Form = (value: number) => string

interface TrendStyle {
  averageColor: string
  /** How target and average are written. */
  form: Form
  /** How the marker writes a value. */
  exactly?: Form
}

/** What the three charts of a figure over time have in common. */
const trendOf = (chartData: TrendSeries, { averageColor, form, exactly = money }: TrendStyle) => {
  const { dataSource, yTarget, average } = chartData
  const labels = dataSource.map(({ xValue }) => String(xValue ?? ''))
  const values = dataSource.map(({ yValue }) => yValue ?? undefined)
  const limits: Limit[] = []
  if (typeof yTarget === 'number')
    limits.push({ name: '目标', value: yTarget, figure: form(yTarget), color: palette.red, line: 'solid' })
  if (typeof average === 'number')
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
      {area => <Bars area={area} heights={values.map(value => value ?? 0)} colors={[palette.blue]} />}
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

interface PercentChartProps extends TargetChartProps {
  /** What counts as 100 %: 1 for shares. */
  whole?: 1 | 100
}

export function TargetPercentChart({ chartData, whole = 100 }: PercentChartProps) {
  const inPercent =
    (form: Form): Form =>
    value =>
      `${form((value * 100) / whole)}%`
  const { values, plot } = trendOf(chartData, {
    averageColor: palette.blue,
    form: inPercent(brief),
    exactly: inPercent(money),
  })
  return (
    <Plot
      {...plot}
      withZero={false}
      figures={area => <Values area={area} values={values} forms={[brief, rough, shortest].map(inPercent)} valleys />}
    >
      {area => <CurveLine area={area} values={values} color="#888888" dots="#888888" ground={[palette.blue, 0.28]} />}
    </Plot>
  )
}
