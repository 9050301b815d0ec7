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
  /** As wide as the screen and high enough for a chart; otherwise two cards share a row. */
  large?: boolean
  cardStyle?: StyleProp<ViewStyle>
  children?: ReactNode
}

const margin = 15

/** Two small cards fill a row, four on a tablet; a large one fills it alone. */
export const useCardSize = (large: boolean) => {
  const { width: window, height } = useWindowDimensions()
  const { left, right } = useInsets()
  const width = window - left - right
  const columns = large ? 1 : width < 700 ? 2 : 4
  return { width: (width - (columns + 1) * margin) / columns, height: large ? Math.max(230, height / 2.7) : 124 }
}

/** The frame of every figure and chart. A chart in it takes the room that is left. */
export function ChartCard({ title, rightButton, total, footer, large = false, cardStyle, children }: ChartCardProps) {
  const size = useCardSize(large)
  const room = size.width - 2 * sizes.gap
  return (
    <View style={[styles.card, size, cardStyle]}>
      <View style={[styles.head, large && styles.largeHead]}>
        <Text numberOfLines={1} style={[styles.title, large && styles.largeTitle]}>
          {title}
        </Text>
        {rightButton}
      </View>
      {!!total && (
        <Text
          numberOfLines={1}
          style={[styles.total, { fontSize: Math.min(22, Math.floor(room / textWidth(total, 1))) }]}
        >
          {total}
        </Text>
      )}
      <View style={styles.body}>{children}</View>
      {footer && <View style={styles.footer}>{footer}</View>}
    </View>
  )
}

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
          hitSlop={{ top: 10, bottom: 10 }}
          onPress={() => onPress(period)}
          style={state => [styles.period, period === value && styles.chosen, pressed(state)]}
        >
          <Text style={styles.periodText}>{period}</Text>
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

interface LegendProps {
  entries: readonly { name: string; color: string }[]
}

export const Legend = ({ entries }: LegendProps) => (
  <View style={styles.legend}>
    {entries.map(({ name, color }) => (
      <View key={name} style={styles.entry}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text style={styles.entryText}>{name}</Text>
      </View>
    ))}
  </View>
)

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
  periods: { flexDirection: 'row', borderRadius: 5, overflow: 'hidden', gap: 1 },
  period: {
    minWidth: 30,
    height: 24,
    paddingHorizontal: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.blue,
  },
  chosen: { backgroundColor: palette.grey },
  periodText: { color: '#fff', fontSize: 12 },
  pending: { flex: 1, marginTop: 4, borderRadius: 6, backgroundColor: '#f5f6f8' },
  noData: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 10 },
  noDataText: { fontSize: 15, color: colors.faint },
  retry: { fontSize: sizes.small, color: colors.blue },
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: 14 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 9, height: 9, borderRadius: 5 },
  entryText: { fontSize: 12, lineHeight: 18, color: colors.label },
})
