import type { ReactNode } from 'react'
import { StyleSheet, Text } from 'react-native'
import { colors, sizes } from '../theme'

interface CardTextProps {
  label: string
  /** How many lines of text there is room for; 0 for as many as it takes. */
  room?: number
  children?: ReactNode
}

/** A text on a card behind what it is called. */
export const CardText = ({ label, room = 3, children }: CardTextProps) => (
  <Text numberOfLines={room} style={styles.line}>
    <Text style={styles.label}>{label}：</Text>
    <Text>{children}</Text>
  </Text>
)

const styles = StyleSheet.create({
  line: { fontSize: sizes.text, lineHeight: 21, color: colors.text },
  label: { color: colors.faint },
})
