import { Fragment } from 'react'
import { ScrollView, StyleSheet, Text, View } from 'react-native'
import { Circle, Path, SvgText } from '../../platform/svg'
import { colors } from '../theme'
import { palette } from './palette'
import { Bars, type Height } from './marks'
import { digits, money } from './numbers'
import type { Area } from './layout'
import { Plot } from './Plot'
import type { TrendPoint } from './targetCharts'

const seriesColors = [palette.blue, palette.grey, '#FF8C9D', 'green', 'purple', 'brown']

interface DeptBarChartProps {
  chartData: readonly TrendPoint[]
  /** Of the bars, in turn. */
  colors?: readonly string[]
}

/** Bars that lie, one below the other, with their names before them. */
export function DeptBarChart({ chartData, colors: inTurn = [palette.blue, palette.grey] }: DeptBarChartProps) {
  const most = Math.max(1, ...chartData.map(({ yValue }) => yValue ?? 0))
  return (
    <ScrollView nestedScrollEnabled contentContainerStyle={styles.rows}>
      {chartData.map(({ xValue, yValue }, index) => (
        <View key={index} style={styles.row}>
          <Text numberOfLines={1} style={styles.name}>
            {xValue}
          </Text>
          <View style={styles.track}>
            <View
              style={[
                styles.bar,
                { width: `${((yValue ?? 0) / most) * 100}%`, backgroundColor: inTurn[index % inTurn.length] },
              ]}
            />
          </View>
          <Text style={styles.value}>{digits(yValue ?? 0)}</Text>
        </View>
      ))}
    </ScrollView>
  )
}

interface CitySales {
  /** The category. */
  x: string | number
  /** The height. */
  y: number
  /** The size of the bubble, in 10,000 yuan. */
  z: number
  /** The city. */
  c: string
}

export interface BubbleSalesData {
  tyData: readonly CitySales[]
  lyData: readonly CitySales[]
}

/** All categories of both years in the order of their texts, with each year's bubbles. */
export const bubblesOf = ({ tyData, lyData }: BubbleSalesData) => {
  const labels = [...new Set([...tyData, ...lyData].map(({ x }) => String(x)))].sort()
  const years = [tyData, lyData].map(year => labels.map(label => year.find(({ x }) => String(x) === label)))
  return { labels, years }
}

const yearNames = [
  { name: '今年', color: palette.blue },
  { name: '去年', color: palette.red },
]

export function BubbleSalesChart({ chartData }: { chartData: BubbleSalesData }) {
  const { labels, years } = bubblesOf(chartData)
  const largest = Math.max(...years.flat().map(city => city?.z ?? 0))
  return (
    <Plot
      legend={yearNames}
      labels={labels}
      reach={labels.map((_, index) => years.flatMap(year => year[index]?.y ?? []))}
      tell={index =>
        years.flatMap((year, of) =>
          year[index] ? `${yearNames[of].name} ${year[index].c}市 销售额${year[index].z}万` : [],
        )
      }
      inView={8}
      follows
      leftSteps={0}
    >
      {area =>
        years.map((year, of) =>
          year.map(
            (city, index) =>
              city && (
                <Circle
                  key={`${of}-${index}`}
                  cx={area.x(index)}
                  cy={area.y(city.y)}
                  r={Math.sqrt(city.z / largest) * area.step * 0.5}
                  fill={yearNames[of].color}
                  fillOpacity={0.55}
                  stroke={area.marked === index ? palette.red : yearNames[of].color}
                  strokeWidth={area.marked === index ? 2 : 1}
                />
              ),
          ),
        )
      }
    </Plot>
  )
}

export interface GroupedBarData {
  xValue: readonly string[]
  yValue: readonly { label: string; data: readonly number[] }[]
}

export function GroupedBarChart({ chartData: { xValue, yValue } }: { chartData: GroupedBarData }) {
  const series = yValue.map(({ label, data }, index) => ({
    name: label,
    data,
    color: seriesColors[index % seriesColors.length],
  }))
  return (
    <Plot
      legend={series}
      labels={xValue}
      reach={xValue.map((_, index) => series.map(({ data }) => data[index] ?? 0))}
      tell={index => [xValue[index], ...series.map(({ name, data }) => `${name} ${money(data[index] ?? 0)}`)]}
      inView={5}
      follows
    >
      {area =>
        series.map(({ name, data, color }, index) => (
          <Bars
            key={name}
            area={area}
            heights={data}
            colors={[color]}
            thick={Math.min(0.2 * series.length, 1)}
            place={[index, series.length]}
          />
        ))
      }
    </Plot>
  )
}

export interface ScatterSeries {
  label: string
  data: readonly { x: number; y: number }[]
}

const scatterColors = [palette.blue, palette.red, palette.purple, 'green', 'gold']
const shapes = [
  'M-3,-3L3,3M3,-3L-3,3',
  'M-3.5,0A3.5,3.5,0,1,1,3.5,0A3.5,3.5,0,1,1,-3.5,0Z',
  'M-3,-3H3V3H-3Z',
  'M0,-4L4,3H-4Z',
]

export function ScatterSeriesChart({ chartData }: { chartData: readonly ScatterSeries[] }) {
  const points = chartData.flatMap(({ data }) => data)
  const furthest = Math.ceil(Math.max(0, ...points.map(({ x }) => x)))
  const labels = Array.from({ length: furthest + 2 }, (_, x) => String(x))
  return (
    <Plot
      legend={chartData.map(({ label }, index) => ({
        name: label,
        color: scatterColors[index % scatterColors.length],
      }))}
      labels={labels}
      reach={labels.map((_, at) => points.filter(({ x }) => Math.round(x) === at).map(({ y }) => y))}
      tell={at => [
        labels[at],
        ...chartData.flatMap(({ label, data }) =>
          data.filter(({ x }) => Math.round(x) === at).map(({ y }) => `${label} ${money(y)}`),
        ),
      ]}
      inView={labels.length}
      leftSteps={0}
    >
      {area =>
        chartData.map(({ label, data }, series) => (
          <Fragment key={label}>
            {data.map(({ x, y }, index) => (
              <Path
                key={index}
                d={shapes[series % shapes.length]}
                transform={`translate(${area.x(x)},${area.y(y)})`}
                fill={series % shapes.length ? scatterColors[series % scatterColors.length] : 'none'}
                stroke={scatterColors[series % scatterColors.length]}
                strokeWidth={1.5}
                opacity={0.8}
              />
            ))}
          </Fragment>
        ))
      }
    </Plot>
  )
}

export interface CostStepData {
  xValue: readonly string[]
  /** A cost, or where it begins and how much it is. */
  yValue: readonly Height[]
}

export function CostStepChart({ chartData: { xValue, yValue } }: { chartData: CostStepData }) {
  const steps = yValue.map(entry => {
    const [from, cost] =
      typeof entry === 'number' ? [0, entry] : [entry.length > 1 ? entry[0] : 0, entry[entry.length - 1]]
    return { from, cost }
  })
  return (
    <Plot
      labels={xValue}
      reach={steps.map(({ from, cost }) => [from + cost])}
      tell={index => [xValue[index], money(steps[index].cost)]}
      inView={xValue.length}
    >
      {area => (
        <>
          <Bars
            area={{ ...area, marked: undefined }}
            heights={steps.map(({ from, cost }) => [from, cost])}
            colors={['none', palette.blue]}
            thick={0.9}
          />
          {steps.map((step, index) => (
            <Cost key={index} area={area} index={index} {...step} />
          ))}
        </>
      )}
    </Plot>
  )
}

/** Inside its step, or above it where the step is too low. */
function Cost({ area, index, from, cost }: { area: Area; index: number; from: number; cost: number }) {
  const isHigh = area.y(from) - area.y(from + cost) > 18
  return (
    <SvgText
      x={area.x(index)}
      y={isHigh ? (area.y(from) + area.y(from + cost)) / 2 + 5 : area.y(from + cost) - 5}
      fontSize={13}
      fill={isHigh ? '#fff' : palette.grey}
      textAnchor="middle"
    >
      {digits(cost)}
    </SvgText>
  )
}

const styles = StyleSheet.create({
  rows: { gap: 7, paddingVertical: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { width: 72, fontSize: 12, textAlign: 'right', color: colors.label },
  track: { flex: 1, height: 14, borderRadius: 3, backgroundColor: '#f3f3f3', overflow: 'hidden' },
  bar: { height: 14, borderRadius: 3 },
  value: { minWidth: 34, fontSize: 12, color: palette.grey, fontVariant: ['tabular-nums'] },
})
