import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { card, colors, pressed, sizes } from '../theme'
import { withUnit } from './rows'

interface RecordCardProps {
  onPress?: () => void
  /** Tells the state of the record. */
  color?: string
  children: ReactNode
}

/** One record of a list, as two columns of cells. */
export const RecordCard = ({ onPress, color, children }: RecordCardProps) => {
  const look = [card, styles.cells, color !== undefined && { backgroundColor: color }]
  return onPress ? (
    <Pressable role="button" onPress={onPress} style={state => [look, pressed(state)]}>
      {children}
    </Pressable>
  ) : (
    <View style={look}>{children}</View>
  )
}

interface CellProps {
  label: string
  unit?: string
  /** Takes both columns: for whole sentences. */
  wide?: boolean
  children?: ReactNode
}

export const Cell = ({ label, unit, wide, children }: CellProps) => (
  <View style={[styles.cell, wide && styles.wide]}>
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.value}>{withUnit(children, unit)}</Text>
  </View>
)

const styles = StyleSheet.create({
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8 },
  cell: { width: '50%', paddingRight: 8 },
  wide: { width: '100%' },
  label: { fontSize: sizes.tiny, lineHeight: 18, color: colors.faint },
  value: { fontSize: sizes.text, lineHeight: 21, color: colors.text, fontVariant: ['tabular-nums'] },
})
