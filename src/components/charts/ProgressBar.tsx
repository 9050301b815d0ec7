import { StyleSheet, View } from 'react-native'

interface ProgressBarProps {
  /** From 0 to 1, as is the target. */
  percent?: number | null
  target?: number | null
  color?: string
  strokeWidth: number
}

/** Fills the width that it is given. */
export function ProgressBar({ percent, target, color = 'rgb(19,194,194)', strokeWidth }: ProgressBarProps) {
  const part = (share: number) => `${Math.min(Math.max(share, 0), 1) * 100}%` as const
  return (
    <View
      role="meter"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round((percent ?? 0) * 100)}
      style={styles.frame}
    >
      <View style={[styles.track, { height: strokeWidth, borderRadius: strokeWidth / 2 }]}>
        {!!percent && <View style={{ width: part(percent), height: strokeWidth, backgroundColor: color }} />}
      </View>
      {!!target &&
        (['top', 'bottom'] as const).map(edge => (
          <View key={edge} style={[styles.tick, { [edge]: 0, left: part(target), backgroundColor: color }]} />
        ))}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { paddingVertical: 5 },
  track: { backgroundColor: '#f3f3f3', overflow: 'hidden' },
  tick: { position: 'absolute', width: 2, height: 4, marginLeft: -1 },
})
