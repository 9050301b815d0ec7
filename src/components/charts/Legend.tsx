import { StyleSheet, Text, View } from 'react-native'
import { boxed, colors, sizes } from '../theme'

export interface LegendEntry {
  name: string
  color: string
  /** What the entry stands at. */
  figure?: string
  /** Areas are known by a dot, lines by a piece of the line. */
  line?: 'solid' | 'dashed'
  nameColor?: string
}

export const Legend = ({ entries }: { entries: readonly LegendEntry[] }) => (
  <View style={styles.legend}>
    {entries.map(({ name, color, figure, line, nameColor = colors.label }) => (
      <View key={name} style={styles.entry}>
        {line ? (
          <View style={[styles.line, { borderColor: color, borderStyle: line }]} />
        ) : (
          <View style={[styles.dot, { backgroundColor: color }]} />
        )}
        <Text {...boxed} style={[styles.text, { color: nameColor }]}>
          {name}
        </Text>
        {figure && (
          <Text {...boxed} style={styles.text}>
            {figure}
          </Text>
        )}
      </View>
    ))}
  </View>
)

const styles = StyleSheet.create({
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: 14 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 9, height: 9, borderRadius: 5 },
  line: { width: 16, borderTopWidth: 1.5 },
  text: { fontSize: sizes.tiny, lineHeight: 18, color: colors.label, fontVariant: ['tabular-nums'] },
})
