import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native'
import { useInsets } from '../insets'
import { colors, pressed, sizes } from '../theme'
import { textWidth } from './geometry'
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

const margin = 15

/** Two small cards fill a row, four on a wide screen. */
const useSmallCard = () => {
  const { left, right } = useInsets()
  const { width: window, fontScale } = useWindowDimensions()
  const width = Math.min(window - left - right, sizes.column)
  const columns = width < 700 ? 2 : 4
  // a fraction too much would wrap the row on phones whose width is no whole number
  const cardWidth = Math.floor((width - (columns + 1) * margin) / columns)
  return { width: cardWidth, height: 46 + 76 * fontScale, fontScale }
}

const useLargeCard = () => ({ height: Math.max(230, useWindowDimensions().height / 2.7), marginHorizontal: margin })

/** The frame of every figure and chart. A chart in it takes the room that is left. */
export function ChartCard({ title, rightButton, total, footer, large = false, cardStyle, children }: ChartCardProps) {
  const { fontScale, ...smallCard } = useSmallCard()
  const largeCard = useLargeCard()
  return (
    <View style={[styles.card, large ? largeCard : smallCard, cardStyle]}>
      <View style={[styles.head, large && styles.largeHead]}>
        <Text numberOfLines={1} style={[styles.title, large && styles.largeTitle]}>
          {title}
        </Text>
        {rightButton}
      </View>
      {!!total && (
        <Text numberOfLines={1} style={[styles.total, { fontSize: fitting(total, smallCard.width / fontScale) }]}>
          {total}
        </Text>
      )}
      <View style={styles.body}>{children}</View>
      {footer && <View style={styles.footer}>{footer}</View>}
    </View>
  )
}

const fitting = (total: string, width: number) =>
  Math.min(22, Math.floor((width - 2 * sizes.gap) / textWidth(total, 1)))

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
          style={pressed}
        >
          <Text style={[styles.period, period === value && styles.chosen]}>{period}</Text>
        </Pressable>
      ))}
    </View>
  )
}

/** Keeps the place of figures that are on their way. */
export const Pending = () => <View accessibilityLabel="加载中" style={styles.pending} />

/** Stands where a chart would. After a failure it offers to load again. */
export function NoData({ onRetry }: { onRetry?: () => void }) {
  return (
    <View style={styles.noData}>
      <Text style={styles.noDataText}>暂无数据</Text>
      {onRetry && (
        <Pressable role="button" hitSlop={10} onPress={onRetry} style={pressed}>
          <Text style={styles.retry}>加载失败，点此重试</Text>
        </Pressable>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colors.card,
    borderRadius: sizes.radius,
    paddingHorizontal: sizes.gap,
    paddingVertical: 10,
    overflow: 'hidden',
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  largeHead: { minHeight: 28, marginBottom: 4 },
  title: { flex: 1, fontSize: sizes.small, lineHeight: 18, color: colors.label },
  largeTitle: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: colors.text },
  total: { lineHeight: 28, fontWeight: '700', color: colors.text, fontVariant: ['tabular-nums'] },
  body: { flex: 1 },
  footer: { marginTop: 6, paddingTop: 5, borderTopWidth: sizes.hairline, borderColor: colors.line },
  // the thumb may miss the buttons by a little
  periods: { flexDirection: 'row', marginVertical: -10 },
  period: {
    minWidth: 28,
    marginVertical: 10,
    marginLeft: 3,
    paddingHorizontal: 5,
    borderRadius: 4,
    overflow: 'hidden',
    textAlign: 'center',
    fontSize: 12,
    lineHeight: 26,
    color: '#fff',
    backgroundColor: palette.blue,
  },
  chosen: { backgroundColor: palette.grey },
  pending: { flex: 1, marginTop: 4, borderRadius: 6, backgroundColor: '#f5f6f8' },
  noData: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10 },
  noDataText: { fontSize: 15, color: colors.faint },
  retry: { fontSize: sizes.small, color: colors.blue },
})
