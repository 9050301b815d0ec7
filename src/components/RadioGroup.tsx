import { Pressable, StyleSheet, Text, View } from 'react-native'
import { sameId, type Id } from '../records/fields'
import { colors, pressed, sizes } from './theme'

export interface Choice<V> {
  label: string
  value: V
}

/** Ids come as numbers or as text; whole records are compared by identity. */
export const sameValue = (a: unknown, b: unknown) =>
  a === b || (typeof a !== 'object' && typeof b !== 'object' && sameId(a as Id, b as Id))

export interface RadioGroupProps<V> {
  choices: readonly Choice<V>[]
  /** The value of a filter may be a number wherever the choices have text. */
  value: V | number | null | undefined
  onChange: (value: V) => void
  /** What stands there when there is nothing to choose from. */
  empty?: string
}

export function RadioGroup<V>({ choices, value, onChange, empty }: RadioGroupProps<V>) {
  if (choices.length === 0) return empty ? <Text style={styles.empty}>{empty}</Text> : null
  return (
    <View role="radiogroup" style={styles.group}>
      {choices.map((choice, index) => {
        const chosen = sameValue(choice.value, value)
        return (
          <Pressable
            key={index}
            role="radio"
            aria-checked={chosen}
            onPress={() => onChange(choice.value)}
            style={state => [styles.choice, choices.length > 2 && styles.column, pressed(state)]}
          >
            <View style={[styles.ring, chosen && styles.chosen]} />
            <Text style={styles.label}>{choice.label}</Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  group: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, maxWidth: '100%' },
  choice: { minHeight: sizes.touch, flexDirection: 'row', alignItems: 'center', gap: 8, maxWidth: '100%' },
  // names of up to five characters stand below each other, also on small phones
  column: { minWidth: 103 },
  ring: { width: 20, height: 20, borderRadius: 10, borderWidth: 1.5, borderColor: colors.border },
  chosen: { borderWidth: 6, borderColor: colors.blue },
  label: { fontSize: sizes.text, lineHeight: 20, color: colors.text, flexShrink: 1 },
  empty: { fontSize: sizes.text, color: colors.faint, paddingVertical: sizes.gap },
})
