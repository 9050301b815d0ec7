import { numberOf } from '../../records/fields'
import { palette } from './palette'
import { Bars, CurveLine, reachOf, Values, type Height } from './marks'
import { digits, money, percent, short, shortest, written } from './numbers'
import { Plot, type Limit } from './Plot'

export interface ParetoPoint {
  xValue?: string | number | null
  yBarValue?: number | null
  /** The share that this category and those before it have of the whole, from 0 to 1. */
  yLineValue?: number | null
}

export function ParetoChart({ chartData }: { chartData: readonly ParetoPoint[] }) {
  const labels = chartData.map(({ xValue }) => String(xValue ?? ''))
  const bars = chartData.map(({ yBarValue }) => numberOf(yBarValue))
  const shares = chartData.map(({ yLineValue }) => numberOf(yLineValue))
  return (
    <Plot
      legend={[
        { name: '数值', color: palette.blue },
        { name: '百分比', color: palette.dark, line: 'solid' },
      ]}
      labels={labels}
      reach={bars.map(reachOf)}
      tell={index => [labels[index], written(money, bars[index]), written(percent, shares[index])]}
      inView={8}
      follows
      leftSteps={10}
      rightShares
      figuresBelow
      figures={area => <Values below area={area} values={bars} forms={[digits, short, shortest]} />}
    >
      {area => (
        <>
          <Bars area={area} heights={bars} colors={[palette.blue]} thick={0.5} />
          <CurveLine area={area} values={shares} y={area.share} color={palette.dark} dots="#a0d911" />
        </>
      )}
    </Plot>
  )
}

export interface LimitBarData {
  xValue: readonly string[]
  /** For each category one number or stacked parts, with what the marker says about each part. */
  yValue: readonly (number | { y: Height; marker?: readonly string[] })[]
  limit1: number
  label1: string
  limit2: number
  label2: string
}

export function LimitBarChart({ chartData }: { chartData: LimitBarData }) {
  const { xValue, yValue, limit1, label1, limit2, label2 } = chartData
  const entries = yValue.map(entry => (typeof entry === 'object' ? entry : { y: entry }))
  const heights = entries.map(({ y }) => y)
  const reach = heights.map(reachOf)
  const all: Limit[] = [
    { value: limit1, name: label1, color: palette.red, nameColor: palette.red, line: 'solid' },
    { value: limit2, name: label2, color: 'green', nameColor: palette.red, line: 'solid' },
  ]
  const limits = all.filter(({ value, name }) => value || name)
  return (
    <Plot
      labels={xValue}
      reach={reach}
      tell={index => [xValue[index], ...(entries[index].marker ?? [written(money, reach[index].at(-1))])]}
      inView={9}
      follows
      limits={limits}
      also={limits.map(({ value }) => value)}
    >
      {area => <Bars area={area} heights={heights} colors={[palette.blue, palette.dark]} thick={0.5} />}
    </Plot>
  )
}
