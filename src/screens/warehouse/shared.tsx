import type { ComponentProps, ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { ActionBand } from '../../components/ActionBand'
import { RecordCard } from '../../components/kit'
import { SegmentedControl } from '../../components/SegmentedControl'
import { colors, column, sizes } from '../../components/theme'

/** Suppliers and materials are known by the first characters of their long names. */
export const short = (name: string | null | undefined, length: number) => String(name ?? '').slice(0, length)

/** Where one scans instead of typing. */
export const ScanBand = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <ActionBand actions={[{ label: title, glyph: 'scan', onPress }]} />
)

interface Level {
  current: number | null | undefined
  max: number | null | undefined
  /** Beside the bar. */
  action?: ReactNode
}

/** How full a place is; what lies above its limit shows in red. A place without a limit has no bar. */
function StockLevelBar({ current, max, action }: Level) {
  const limit = Number(max)
  const share = limit > 0 ? Math.max(0, Number(current) || 0) / limit : undefined
  if (share === undefined && !action) return null
  const isOver = share !== undefined && share > 1
  return (
    <View style={styles.level}>
      {share === undefined ? (
        <View style={styles.fillUp} />
      ) : (
        <>
          <View aria-hidden style={[styles.track, isOver && styles.over]}>
            <View style={[styles.fill, isOver && styles.limit, { width: `${100 * (isOver ? 1 / share : share)}%` }]} />
          </View>
          <Text style={styles.max}>{limit.toFixed(0)}</Text>
        </>
      )}
      {action}
    </View>
  )
}

/** One material at one place. */
export const StockCard = ({ onPress, children, ...level }: Level & { onPress?: () => void; children: ReactNode }) => (
  <RecordCard onPress={onPress}>
    {children}
    <StockLevelBar {...level} />
  </RecordCard>
)

/** Which part of a list is shown. */
export const Segments = <V,>(control: ComponentProps<typeof SegmentedControl<V>>) => (
  <View style={styles.segments}>
    <View style={column}>
      <SegmentedControl {...control} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  segments: { paddingHorizontal: sizes.edge, paddingVertical: 4, backgroundColor: colors.card },
  fillUp: { flex: 1 },
  level: { width: '100%', flexDirection: 'row', alignItems: 'center', gap: 8 },
  track: {
    flex: 1,
    height: 8,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  over: { backgroundColor: colors.red },
  fill: { height: '100%', backgroundColor: colors.blue },
  limit: { backgroundColor: colors.text },
  max: { minWidth: 36, textAlign: 'right', fontSize: sizes.tiny, color: colors.faint },
})
