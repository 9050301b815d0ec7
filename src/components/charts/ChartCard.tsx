import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native'
import { useInsets } from '../insets'
import type { Loading } from '../kit/useRows'
import { boxed, colors, pressed, sizes } from '../theme'
import { fitting } from '../textWidth'
import { palette } from './palette'

interface ChartCardProps {
  title: string
  /** At the right of the title. */
  rightButton?: ReactNode
  /** One large figure above the body. */
  total?: string
  footer?: ReactNode
  /** As wide as its page and high enough for a chart; otherwise two cards share a row. */
  large?: boolean
  cardStyle?: StyleProp<ViewStyle>
  children?: ReactNode
}

const margin = sizes.edge

/** Two small cards fill a row, four on a wide screen. `room` is what a line of text has in them at the phone's text size. */
export const useSmallCard = () => {
  const { left, right } = useInsets()
  const { width: window, fontScale } = useWindowDimensions()
  const width = Math.min(window - left - right, sizes.column)
  const columns = width < 700 ? 2 : 4
  // a fraction too much would wrap the row on phones whose width is no whole number
  const cardWidth = Math.floor((2 * (width - (columns + 1) * margin)) / columns) / 2
  const card = { width: cardWidth, height: 44 + 76 * fontScale }
  return { card, room: (cardWidth - 2 * sizes.gap) / fontScale, fontScale }
}

const useLargeCard = () => ({
  height: Math.min(360, Math.max(230, useWindowDimensions().height / 2.7)),
  marginHorizontal: margin,
})

/** The frame of every figure and chart. A chart in it takes the room that is left. */
export function ChartCard({ title, rightButton, total, footer, large = false, cardStyle, children }: ChartCardProps) {
  const { card, room, fontScale } = useSmallCard()
  const largeCard = useLargeCard()
  // a large card is as wide as two small ones
  const line = large ? 2 * room + (margin + 2 * sizes.gap) / fontScale : room
  const beside = line - (rightButton ? periodsWidth / fontScale : 0)
  const largest = large ? sizes.large : sizes.small
  // where it could not be read beside the buttons, it has a line of its own
  const isAbove = fitting(title, largest, beside) * fontScale < sizes.tiny
  const titleSize = fitting(title, largest, isAbove ? line : beside)
  return (
    <View style={[styles.card, large ? largeCard : card, cardStyle]}>
      <View style={[styles.head, large && styles.largeHead, isAbove && styles.wrapping]}>
        <Text
          numberOfLines={1}
          style={[styles.title, large && styles.largeTitle, isAbove && styles.whole, { fontSize: titleSize }]}
        >
          {title}
        </Text>
        {rightButton}
      </View>
      {!!total && (
        <Text numberOfLines={1} style={[styles.total, { fontSize: fitting(total, 22, room) }]}>
          {total}
        </Text>
      )}
      <View style={styles.body}>{children}</View>
      {footer && <View style={styles.footer}>{footer}</View>}
    </View>
  )
}

const periodsWidth = 4 * sizes.touch + 8

interface PeriodButtonsProps<P extends string> {
  periods: readonly P[]
  value: P
  /** Also runs for the period that is already chosen: it loads again. */
  onPress: (period: P) => void
}

export function PeriodButtons<P extends string>({ periods, value, onPress }: PeriodButtonsProps<P>) {
  return (
    <View role="radiogroup" style={styles.periods}>
      {periods.map(period => (
        <Pressable
          key={period}
          role="radio"
          aria-checked={period === value}
          onPress={() => onPress(period)}
          style={state => [styles.touch, pressed(state)]}
        >
          <Text {...boxed} style={[styles.period, period === value && styles.chosen]}>
            {period}
          </Text>
        </Pressable>
      ))}
    </View>
  )
}

/** Keeps the place of figures that are on their way. */
export const Pending = () => <View accessibilityLabel="加载中" style={styles.pending} />

interface NoDataProps {
  onRetry?: () => void
  /** What the backend said in place of figures. */
  reason?: string
}

/** Stands where a chart would: there are no figures, or they could not be read. */
export const NoData = ({ onRetry, reason = '加载失败' }: NoDataProps) => (
  <View style={styles.noData}>
    {onRetry ? (
      <Pressable role="button" onPress={onRetry} style={state => [styles.again, pressed(state)]}>
        <Text {...boxed} style={styles.retry}>
          {reason}，点此重试
        </Text>
      </Pressable>
    ) : (
      <Text style={styles.noDataText}>暂无数据</Text>
    )}
  </View>
)

interface LoadedChartProps<R> extends Pick<ChartCardProps, 'title' | 'cardStyle'> {
  from: Loading & { rows: readonly R[] }
  children: (rows: readonly R[]) => ReactNode
}

/** A card whose figures are the rows of `useRows`. */
export const LoadedChart = <R,>({ from, children, ...card }: LoadedChartProps<R>) => (
  <ChartCard large {...card}>
    {from.rows.length ? (
      children(from.rows)
    ) : from.busy ? (
      <Pending />
    ) : (
      <NoData reason={from.reason} onRetry={from.failed || from.reason ? () => void from.load() : undefined} />
    )}
  </ChartCard>
)

const styles = StyleSheet.create({
  card: {
    backgroundColor: colors.card,
    borderRadius: sizes.radius,
    paddingHorizontal: sizes.gap,
    paddingVertical: 8,
    overflow: 'hidden',
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  wrapping: { flexWrap: 'wrap', justifyContent: 'flex-end' },
  whole: { flexBasis: '100%' },
  largeHead: { minHeight: 28, marginTop: 2, marginBottom: 4 },
  title: { flex: 1, lineHeight: 18, color: colors.label },
  largeTitle: { lineHeight: 22, fontWeight: '600', color: colors.text },
  total: {
    minHeight: 28,
    marginBottom: 4,
    lineHeight: 28,
    fontWeight: '700',
    color: colors.text,
    fontVariant: ['tabular-nums'],
  },
  body: { flex: 1 },
  footer: { marginTop: 5, paddingTop: 4, borderTopWidth: sizes.hairline, borderColor: colors.line },
  // what the thumb hits is higher than what is seen
  periods: { flexDirection: 'row', marginVertical: -8 },
  touch: { minWidth: sizes.touch, height: sizes.touch, justifyContent: 'center', paddingLeft: 8 },
  period: {
    paddingHorizontal: 5,
    borderRadius: sizes.smallRadius,
    overflow: 'hidden',
    textAlign: 'center',
    fontSize: sizes.tiny,
    lineHeight: 26,
    color: '#fff',
    backgroundColor: palette.blue,
  },
  chosen: { backgroundColor: palette.grey },
  pending: { flex: 1, marginTop: 4, borderRadius: sizes.smallRadius, backgroundColor: '#f5f6f8' },
  noData: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  again: { height: sizes.touch, justifyContent: 'center' },
  noDataText: { fontSize: sizes.text, color: colors.faint },
  retry: { fontSize: sizes.text, color: colors.link },
})
