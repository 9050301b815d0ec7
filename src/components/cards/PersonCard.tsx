/*
 * Draws one person's matter as a card that is pressed as a whole: the badge at the left, beside it
 * a title with an optional mark, then whatever the caller puts in, and its age at the bottom.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { PersonBadge } from '../PersonBadge'
import { card, colors, pressed, sizes } from '../theme'
import { timeAgo, type Moment } from '../../services/dates'

interface PersonCardProps {
  name: string | null | undefined
  title: ReactNode
  /** Stands at the right of the title. */
  mark?: ReactNode
  /**
   * Without it `timeAgo` is not called and the line for the age has no text.
   */
  since: Moment | null | undefined
  onPress: () => void
  /**
   * Only stops the press; no style here depends on it.
   */
  disabled?: boolean
  children: ReactNode
}

/** What somebody wants or claims, and since when. */
export const PersonCard = ({ name, title, mark, since, onPress, disabled, children }: PersonCardProps) => (
  <Pressable role="button" disabled={disabled} onPress={onPress} style={state => [card, styles.row, pressed(state)]}>
    <PersonBadge name={name} />
    <View style={styles.side}>
      <View style={styles.row}>
        <Text style={styles.title}>{title}</Text>
        {mark}
      </View>
      {children}
      <Text style={styles.age}>{since && timeAgo(since)}</Text>
    </View>
  </Pressable>
)

/**
 * `row` lays out both the card itself and the line of its title, so a change to its gap shows in
 * both places.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: sizes.gap },
  side: { flex: 1, minWidth: 0 },
  title: { flex: 1, fontSize: sizes.large, lineHeight: 22, fontWeight: '600', color: colors.text },
  age: { fontSize: sizes.tiny, lineHeight: 18, textAlign: 'right', color: colors.faint },
})
