import { StyleSheet, Text, View } from 'react-native'
import { boxed, colors, sizes } from '../theme'

interface CapacityBarProps {
  /** Seconds that are needed, and that are free. */
  need: number
  free: number
  fits: boolean
  /** What the seconds are shown in. */
  unit?: 'H' | 'M'
}

const seconds = { H: 3600, M: 60 }

/** Where it fits, the free time is the whole bar and the need its part; else the other way round. */
export const CapacityBar = ({ need, free, fits, unit = 'H' }: CapacityBarProps) => {
  const [whole, part] = fits ? [free, need] : [need, free]
  const [wholeColor, partColor] = fits ? [colors.text, colors.blue] : [colors.blue, colors.text]
  const share = whole > 0 ? Math.min(1, Math.max(0, part / whole)) : 0
  const text = (value: number) => (value / seconds[unit]).toFixed(1)
  return (
    <View style={styles.row}>
      <View style={[styles.bar, { backgroundColor: wholeColor }]}>
        <View style={[styles.fill, { width: `${100 * share}%`, backgroundColor: partColor }]} />
        <Text {...boxed} style={styles.part}>
          {text(part)}
        </Text>
      </View>
      <Text style={[styles.whole, { color: fits ? colors.text : colors.link }]}>
        {text(whole)} {unit}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  bar: { width: '66%', height: 30, justifyContent: 'center', borderRadius: sizes.smallRadius, overflow: 'hidden' },
  fill: { position: 'absolute', top: 0, bottom: 0, left: 0 },
  part: { paddingLeft: 6, fontSize: sizes.small, color: '#fff', fontVariant: ['tabular-nums'] },
  whole: { flex: 1, fontSize: sizes.text, fontVariant: ['tabular-nums'] },
})
