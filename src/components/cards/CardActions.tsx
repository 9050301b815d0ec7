import { Pressable, StyleSheet, Text, View } from 'react-native'
import { colors, pressed, sizes } from '../theme'

interface Action {
  title: string
  /** Without it the words only say something. */
  onPress?: () => unknown
  disabled?: boolean
}

/** What can be done with a card's record: words side by side along its lower edge. */
export const CardActions = ({ actions }: { actions: readonly Action[] }) => (
  <View style={styles.bar}>
    {actions.map(({ title, onPress, disabled }, place) => (
      <Pressable
        key={title}
        role={onPress && 'button'}
        disabled={disabled || !onPress}
        onPress={() => void onPress?.()}
        style={state => [styles.action, place > 0 && styles.rule, pressed(state)]}
      >
        <Text numberOfLines={1} style={[styles.text, (disabled || !onPress) && styles.off]}>
          {title}
        </Text>
      </Pressable>
    ))}
  </View>
)

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: sizes.hairline, borderColor: colors.line },
  action: { flex: 1, height: sizes.touch, alignItems: 'center', justifyContent: 'center' },
  rule: { borderLeftWidth: sizes.hairline, borderColor: colors.line },
  text: { fontSize: sizes.text, color: colors.link },
  off: { color: colors.faint },
})
