import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { card, colors, pressed, sizes } from '../theme'
import { withUnit } from './rows'

/** One record of a list, as two columns of cells. */
export const RecordCard = ({ onPress, children }: { onPress?: () => void; children: ReactNode }) =>
  onPress ? (
    <Pressable role="button" onPress={onPress} style={state => [card, styles.cells, pressed(state)]}>
      {children}
    </Pressable>
  ) : (
    <View style={[card, styles.cells]}>{children}</View>
  )

export const Cell = ({ label, unit, children }: { label: string; unit?: string; children?: ReactNode }) => (
  <View style={styles.cell}>
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.value}>{withUnit(children, unit)}</Text>
  </View>
)

const styles = StyleSheet.create({
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  cell: { width: '50%', paddingRight: 8 },
  label: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  value: { fontSize: sizes.text, lineHeight: 21, color: colors.text, fontVariant: ['tabular-nums'] },
})
