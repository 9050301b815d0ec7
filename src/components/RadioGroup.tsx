import { Pressable, StyleSheet, Text, View } from 'react-native'
import { LongList } from './LongList'
import { sameId, type Id } from '../records/fields'
import { textWidth } from './textWidth'
import { colors, pressed, sizes } from './theme'

export interface Choice<V> {
  /** The first of several lines is its heading. */
  label: string
  value: V
}

/** Ids come as numbers or as text; whole records are compared by identity. */
export const isSameChoice = (a: unknown, b: unknown) =>
  a === b || (typeof a !== 'object' && typeof b !== 'object' && sameId(a as Id, b as Id))

export interface RadioGroupProps<V> {
  choices: readonly Choice<V>[]
  /** The value of a filter may be a number wherever the choices have text. */
  value: V | number | null | undefined
  onChange: (value: V) => void
  /** What stands there when there is nothing to choose from. */
  empty?: string
  /** They were searched for already. */
  isFound?: boolean
}

/** Three and more stand in columns: three or two to a row on a phone, or each on a line of its own. */
const columnOf = (choices: readonly Choice<unknown>[]) => {
  if (choices.length < 3) return undefined
  const widest = Math.max(...choices.map(({ label }) => textWidth(label, sizes.text)))
  return widest <= 75 ? styles.third : widest <= 133 ? styles.half : styles.whole
}

export function RadioGroup<V>({ choices, value, onChange, empty, isFound }: RadioGroupProps<V>) {
  if (choices.length === 0) return empty ? <Text style={styles.empty}>{empty}</Text> : null
  const column = columnOf(choices)
  return (
    <LongList
      isFound={isFound}
      items={choices}
      textOf={({ label }) => String(label)}
      isChosen={choice => isSameChoice(choice.value, value)}
    >
      {shown => (
        <View role="radiogroup" style={[styles.group, column && styles.columns]}>
          {shown.map((choice, index) => {
            const chosen = isSameChoice(choice.value, value)
            const [heading, ...more] = String(choice.label).split('\n')
            return (
              <Pressable
                key={index}
                role="radio"
                aria-checked={chosen}
                onPress={() => onChange(choice.value)}
                style={state => [styles.choice, column, pressed(state)]}
              >
                <View style={[styles.ring, chosen && styles.chosen]} />
                <Text style={styles.label}>
                  {more.length > 0 ? <Text style={styles.heading}>{heading}</Text> : heading}
                  {more.map(line => `\n${line}`)}
                </Text>
              </Pressable>
            )
          })}
        </View>
      )}
    </LongList>
  )
}

const styles = StyleSheet.create({
  group: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20, maxWidth: '100%' },
  columns: { columnGap: 10 },
  choice: { minHeight: sizes.touch, flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
  third: { minWidth: 101 },
  half: { minWidth: 159 },
  whole: { width: '100%' },
  ring: { width: 20, height: 20, borderRadius: 10, borderWidth: 1.5, borderColor: colors.border },
  chosen: { borderWidth: 6, borderColor: colors.blue },
  label: { paddingVertical: 8, fontSize: sizes.text, lineHeight: 20, color: colors.text, flexShrink: 1 },
  heading: { fontWeight: '600' },
  empty: { fontSize: sizes.text, color: colors.faint, paddingVertical: sizes.gap },
})
