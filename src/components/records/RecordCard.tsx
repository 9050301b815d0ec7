import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { colors, sizes } from '../theme'
import { withUnit } from './rows'

/** One record of a list, as two columns of cells. */
export const RecordCard = ({ onPress, children }: { onPress?: () => void; children: ReactNode }) => (
  <Pressable
    accessibilityRole={onPress ? 'button' : undefined}
    disabled={!onPress}
    onPress={onPress}
    style={({ pressed }) => [styles.card, pressed && styles.pressed]}
  >
    {children}
  </Pressable>
)

export const Cell = ({ label, unit, children }: { label: string; unit?: string; children?: ReactNode }) => (
  <View style={styles.cell}>
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.value}>{withUnit(children, unit)}</Text>
  </View>
)

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    marginTop: 8,
    marginHorizontal: 10,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: sizes.radius,
    backgroundColor: colors.card,
  },
  pressed: { backgroundColor: '#f7faff' },
  cell: { width: '50%', paddingVertical: 4, paddingRight: 8 },
  label: { fontSize: 12, lineHeight: 18, color: colors.faint },
  value: { fontSize: sizes.text, lineHeight: 21, color: colors.text },
})
