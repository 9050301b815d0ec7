import { Fragment } from 'react'
import { ScrollView, StyleSheet, Text, View } from 'react-native'
import { Circle, Path, SvgText } from '../../platform/svg'
import { numberOf } from '../../records/fields'
import { textWidth } from '../textWidth'
import { boxed, colors, useGrowth } from '../theme'
import { fit, range, roundStep } from './geometry'
import { Bars, partsOf, reachOf, widestBar, type Height } from './marks'
import { digits, money, round, short, shortest, written } from './numbers'
import { palette } from './palette'
import { Plot } from './Plot'
import type { TrendPoint } from './targetCharts'

const seriesColors = [palette.blue, palette.grey, '#FF8C9D', 'green', 'purple', 'brown']

interface DeptBarChartProps {
  chartData: readonly TrendPoint[]
  /** Of the bars, in turn. */
  colors?: readonly string[]
}

const largestName = 96
const largestFigure = 60

/** Bars that lie, one below the other, with their names before them. */
export function DeptBarChart({ chartData, colors: inTurn = [palette.blue, palette.grey] }: DeptBarChartProps) {
  const growth = useGrowth()
  const names = chartData.map(({ xValue }) => String(xValue ?? ''))
  const values = chartData.map(({ yValue }) => numberOf(yValue))
  const [low, high] = range(values.map(value => value ?? 0))
  const part = (value: number) => `${(value / (high - low)) * 100}%` as const
  const { texts } = fit(
    [digits, short].map(form => values.map(value => written(form, value))),
    largestFigure,
    [12, 12],
  )
  const widest = (all: readonly string[]) => Math.max(0, ...all.map(text => textWidth(text, 12 * growth))) + 2
  return (
    <ScrollView nestedScrollEnabled contentContainerStyle={styles.rows}>
      {values.map((value = 0, index) => (
        <View key={index} style={styles.row}>
          <Text
            {...boxed}
            numberOfLines={1}
            style={[styles.name, { width: Math.min(widest(names), largestName * growth) }]}
          >
            {names[index]}
          </Text>
          <View style={styles.track}>
            <View
              style={[
                styles.bar,
                {
                  left: part(Math.min(value, 0) - low),
                  width: part(Math.abs(value)),
                  backgroundColor: inTurn[index % inTurn.length],
                },
              ]}
            />
            {low < 0 && <View style={[styles.zero, { left: part(-low) }]} />}
          </View>
          <Text {...boxed} style={[styles.value, { width: widest(texts) }]}>
            {texts[index]}
          </Text>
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

/** As much room as the highest and the lowest value have to the edge. */
const largestBubble = 20
/** Who has sold nothing, or less, is still there. */
const smallestBubble = 3

export function BubbleSalesChart({ chartData }: { chartData: BubbleSalesData }) {
  const { labels, years } = bubblesOf(chartData)
  const sales = (city?: CitySales) => Math.max(0, numberOf(city?.z) ?? 0)
  const largest = Math.max(...years.flat().map(sales)) || 1
  return (
    <Plot
      legend={yearNames}
      labels={labels}
      reach={labels.map((_, index) => years.flatMap(year => numberOf(year[index]?.y) ?? []))}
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
          year.map((city, index) => {
            const height = numberOf(city?.y)
            if (height === undefined) return null
            const radius = Math.sqrt(sales(city) / largest) * Math.min(area.step / 2, largestBubble)
            return (
              <Circle
                key={`${of}-${index}`}
                cx={area.x(index)}
                cy={area.y(height)}
                r={Math.max(radius, smallestBubble)}
                fill={yearNames[of].color}
                fillOpacity={0.55}
                stroke={area.marked === index ? palette.red : yearNames[of].color}
                strokeWidth={area.marked === index ? 2 : 1}
              />
            )
          }),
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
    heights: xValue.map((_, category) => numberOf(data[category])),
    color: seriesColors[index % seriesColors.length],
  }))
  return (
    <Plot
      legend={series}
      labels={xValue}
      reach={xValue.map((_, index) => series.flatMap(({ heights }) => reachOf(heights[index])))}
      tell={index => [xValue[index], ...series.map(({ name, heights }) => `${name} ${written(money, heights[index])}`)]}
      inView={5}
      follows
    >
      {area =>
        series.map(({ heights, color }, index) => (
          <Bars
            key={index}
            area={area}
            heights={heights}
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

/** The categories of a scatter chart are round numbers, with the points around them. */
export const columnsOf = (points: readonly { x: number }[]) => {
  const [low, high] = range(points.map(({ x }) => x))
  const step = roundStep(high - low, 6)
  const first = Math.floor(low / step)
  const last = Math.ceil(high / step)
  return {
    labels: Array.from({ length: last - first + 1 }, (_, index) => round((first + index) * step)),
    /** In columns from the first one, with fractions. */
    place: (x: number) => x / step - first,
  }
}

export function ScatterSeriesChart({ chartData }: { chartData: readonly ScatterSeries[] }) {
  const series = chartData.map(({ label, data }, index) => ({
    name: label,
    color: scatterColors[index % scatterColors.length],
    points: data.flatMap(point => {
      const [x, y] = [numberOf(point.x), numberOf(point.y)]
      return x === undefined || y === undefined ? [] : { x, y }
    }),
  }))
  const { labels, place } = columnsOf(series.flatMap(({ points }) => points))
  const near = (column: number) =>
    series.flatMap(({ name, points }) =>
      points.filter(({ x }) => Math.round(place(x)) === column).map(point => ({ name, ...point })),
    )
  return (
    <Plot
      legend={series}
      labels={labels}
      reach={labels.map((_, column) => near(column).map(({ y }) => y))}
      tell={column => near(column).map(({ name, x, y }) => `${name} ${short(x)}，${short(y)}`)}
      inView={labels.length}
      leftSteps={0}
    >
      {area =>
        series.map(({ points, color }, of) => (
          <Fragment key={of}>
            {points.map(({ x, y }, index) => (
              <Path
                key={index}
                d={shapes[of % shapes.length]}
                transform={`translate(${area.x(place(x))},${area.y(y)})`}
                fill={of % shapes.length ? color : 'none'}
                stroke={color}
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
  /** A cost, or the parts of its bar from the ground up: in turn one that is left out and one that is seen. */
  yValue: readonly Height[]
}

export function CostStepChart({ chartData: { xValue, yValue } }: { chartData: CostStepData }) {
  const bars = yValue.map(entry => {
    const sizes = partsOf(entry).map(({ size }) => size)
    return sizes.length === 1 ? [0, ...sizes] : sizes
  })
  const costs = bars.flatMap((sizes, index) =>
    partsOf(sizes)
      .filter((_, part) => part % 2)
      .map(part => ({ ...part, index })),
  )
  return (
    <Plot
      labels={xValue}
      reach={bars.map(reachOf)}
      tell={category => [
        xValue[category],
        ...costs.filter(({ index }) => index === category).map(({ size }) => money(size)),
      ]}
      inView={xValue.length}
    >
      {area => {
        const { texts, size } = fit(
          [digits, short, shortest].map(form => costs.map(cost => form(cost.size))),
          Math.min(area.step, widestBar),
        )
        return (
          <>
            <Bars area={{ ...area, marked: undefined }} heights={bars} colors={['none', palette.blue]} thick={0.9} />
            {costs.map(({ index, from, to }, place) => {
              const [top, bottom] = [area.y(from), area.y(to)].sort((a, b) => a - b)
              // above its step where that is too low
              const isInside = bottom - top > 18
              return (
                <SvgText
                  key={place}
                  x={area.x(index)}
                  y={isInside ? (top + bottom) / 2 + 5 : top - 5}
                  fontSize={size}
                  fill={isInside ? '#fff' : palette.grey}
                  textAnchor="middle"
                >
                  {texts[place]}
                </SvgText>
              )
            })}
          </>
        )
      }}
    </Plot>
  )
}

const styles = StyleSheet.create({
  rows: { gap: 7, paddingVertical: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { fontSize: 12, textAlign: 'right', color: colors.label },
  track: { flex: 1, height: 14, borderRadius: 3, backgroundColor: '#f3f3f3', overflow: 'hidden' },
  bar: { position: 'absolute', height: 14, borderRadius: 3 },
  zero: { position: 'absolute', width: 1, height: 14, backgroundColor: palette.label },
  value: { fontSize: 12, color: palette.grey, fontVariant: ['tabular-nums'] },
})
