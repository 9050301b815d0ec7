import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Path, Svg } from '../../platform/svg'
import { Icon } from '../Icon'
import { numberOf } from '../../records/fields'
import { colors } from '../theme'
import { textWidth } from '../textWidth'
import { ChartCard, Pending, useSmallCard } from './ChartCard'
import { Room, type Size } from './Drawing'
import { bar, curve, range, type Point } from './geometry'
import { palette } from './palette'
import { money, percent, whole, written } from './numbers'
import { ProgressBar } from './ProgressBar'
import type { TrendPoint } from './targetCharts'

/** One figure of a year. What is missing could not be loaded. */
export interface KpiCardInfo {
  title?: string
  total?: number | null
  footLabel?: string
  footValue?: number | null
  /** The months. */
  dataSource?: readonly TrendPoint[] | null
}

interface KpiCardProps<Info = KpiCardInfo> {
  info: Info
  /** The figures are still on their way. */
  waiting?: boolean
}

interface FrameProps extends KpiCardProps {
  form: (value: number) => string
  children: ReactNode
}

function Frame({ info, waiting = false, form, children }: FrameProps) {
  const write = (value?: number | null) => (value == null && waiting ? ' ' : written(form, numberOf(value)))
  return (
    <ChartCard
      title={info.title || '暂无'}
      total={write(info.total)}
      footer={<KpiFooterField label={info.footLabel ?? ''} value={write(info.footValue)} />}
    >
      {children}
    </ChartCard>
  )
}

const Missing = ({ waiting }: { waiting?: boolean }) =>
  waiting ? <Pending /> : <Text style={styles.none}>暂无数据</Text>

interface MiniChartProps extends Size {
  ground: number
  heights: readonly number[]
}

const monthsCard =
  (form: (value: number) => string, Chart: (props: MiniChartProps) => ReactNode) => (props: KpiCardProps) => {
    const { dataSource } = props.info
    // a year without months has no average either, whatever the backend makes of it
    const info = dataSource?.length === 0 ? { ...props.info, footValue: null } : props.info
    return (
      <Frame {...props} info={info} form={form}>
        {dataSource?.length ? (
          <Room>
            {size => (
              <Svg {...size}>
                <Chart {...size} {...heightsOf(dataSource, size)} />
              </Svg>
            )}
          </Room>
        ) : (
          <Missing waiting={props.waiting} />
        )}
      </Frame>
    )
  }

const yuan = (value: number) => `¥${money(value)}`
/** Of shares of 1: with two decimals alone a scrap rate would read 0.00. */
const inPercent = (share: number) => `${money(100 * share)}%`

const months = 12

/** From January on. Also a month of zero leaves a trace. */
const heightsOf = (chartData: readonly TrendPoint[], { height }: Size) => {
  const values = chartData.slice(0, months).map(({ yValue }) => numberOf(yValue) ?? 0)
  const [low, high] = range(values)
  const y = (value: number) => height - 1 - ((value - low) / (high - low)) * (height - 2)
  return { ground: y(0), heights: values.map(value => (value ? y(value) : y(0) - 1)) }
}

function MiniBarChart({ width, ground, heights }: MiniChartProps) {
  const thick = 0.7
  const step = width / (months - 1 + thick)
  return heights.map((height, index) => (
    <Path key={index} d={bar(index * step, step * thick, ground, height)} fill={palette.blue} />
  ))
}

function MiniAreaChart({ width, ground, heights }: MiniChartProps) {
  const step = width / (months - 1)
  const line = curve(heights.map((height, index): Point => [index * step, height]))
  // in January there is nothing yet to draw a line to
  const end = heights.length > 1 ? '' : `h${step / 2}`
  return <Path d={`${line}${end}V${ground}H0Z`} fill={palette.purple} />
}

export const AreaKpiCard = monthsCard(money, MiniAreaChart)
export const BarKpiCard = monthsCard(money, MiniBarChart)
export const ShareKpiCard = monthsCard(inPercent, MiniBarChart)
export const MoneyAreaKpiCard = monthsCard(yuan, MiniAreaChart)
export const MoneyBarKpiCard = monthsCard(yuan, MiniBarChart)

type PercentInfo = Omit<KpiCardInfo, 'dataSource'> & { dataSource?: { current: number; yTarget?: number } }

/** All figures are shares of 1. */
export const PercentKpiCard = ({ info: { dataSource, ...info }, waiting }: KpiCardProps<PercentInfo>) => (
  <Frame info={info} waiting={waiting} form={percent}>
    {dataSource ? (
      <ProgressBar percent={dataSource.current} target={dataSource.yTarget} strokeWidth={8} />
    ) : (
      <Missing waiting={waiting} />
    )}
  </Frame>
)

/** `ytb` compares with the same month of last year, `yhb` with last month, both as shares of 1. */
type CompareInfo = KpiCardInfo & { data: { ytb: number; yhb: number } }

export const CompareKpiCard = ({ info, waiting }: KpiCardProps<CompareInfo>) => (
  <Frame info={info} waiting={waiting} form={whole}>
    <View style={styles.compared}>
      <Change label="月同比" share={info.data.ytb} />
      <Change label="月环比" share={info.data.yhb} />
    </View>
  </Frame>
)

const Change = ({ label, share }: { label: string; share: number }) => (
  <TrendArrow flag={share > 0 ? 'up' : 'down'}>
    <Text style={styles.change}>
      {label} {percent(share)}
    </Text>
  </TrendArrow>
)

/** A figure with a red arrow up or a green one down. */
export const TrendArrow = ({ flag, children }: { flag?: 'up' | 'down'; children: ReactNode }) => (
  <View style={styles.arrow}>
    {children}
    {flag && <Icon name={`triangle-${flag}`} size={10} color={flag === 'up' ? palette.red : palette.green} />}
  </View>
)

export function KpiFooterField({ label, value }: { label: string; value: string }) {
  const { room } = useSmallCard()
  // both shrink together where the phone's text size leaves no room for them
  const part = Math.min(1, (room - fieldGap) / (textWidth(label, 14) + textWidth(value, 16)))
  return (
    <View style={styles.field}>
      <Text style={[styles.label, { fontSize: 14 * part }]}>{label}</Text>
      <Text numberOfLines={1} style={[styles.value, { fontSize: 16 * part }]}>
        {value}
      </Text>
    </View>
  )
}

const fieldGap = 8

const styles = StyleSheet.create({
  none: { fontSize: 14, lineHeight: 22, color: colors.faint },
  compared: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6 },
  change: { fontSize: 10, lineHeight: 13, color: colors.label },
  arrow: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  field: { flexDirection: 'row', alignItems: 'baseline', gap: fieldGap },
  label: { lineHeight: 20, color: colors.text },
  value: { flexShrink: 1, lineHeight: 20, color: colors.text, fontVariant: ['tabular-nums'] },
})
