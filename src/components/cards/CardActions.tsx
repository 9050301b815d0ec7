/*
 * Lays out a card's actions as a row of equal cells with a hairline between neighbours. An action
 * with `onPress` becomes a button, one without it faint text. One `useWork` is made for the whole
 * row and handed down through `SharedWork`, so that the buttons of a card have the same one and
 * not one each.
 */
import type { ReactNode } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { TextButton } from '../TextButton'
import { boxed, colors, sizes } from '../theme'
import { SharedWork, useWork } from '../useWork'

interface Action {
  /**
   * Serves as the key too, so no two actions of a card may share it.
   */
  title: string
  icon?: ReactNode
  /** Without it the words only say something. */
  onPress?: () => unknown
  /**
   * Counts only together with `onPress`; mere words ignore it.
   */
  disabled?: boolean
}

/** What can be done with a card's record: words side by side along its lower edge. */
export const CardActions = ({ actions }: { actions: readonly Action[] }) => (
  <SharedWork value={useWork()}>
    <View style={styles.bar}>
      {actions.map(({ title, icon, onPress, disabled }, place) => (
        <View key={title} style={[styles.action, place > 0 && styles.rule]}>
          {onPress ? (
            <TextButton title={title} icon={icon} disabled={disabled} onPress={onPress} />
          ) : (
            <Text {...boxed} style={styles.words}>
              {title}
            </Text>
          )}
        </View>
      ))}
    </View>
  </SharedWork>
)

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: sizes.hairline, borderColor: colors.line },
  action: { flex: 1, height: sizes.touch, justifyContent: 'center' },
  rule: { borderLeftWidth: sizes.hairline, borderColor: colors.line },
  words: { textAlign: 'center', fontSize: sizes.text, color: colors.faint },
})
