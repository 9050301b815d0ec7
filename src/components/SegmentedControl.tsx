import { Pressable, StyleSheet, Text, View } from 'react-native'
import { isSameChoice, type Choice } from './RadioGroup'
import { boxed, colors, pressed, sizes } from './theme'

interface SegmentedControlProps<V> {
  choices: readonly Choice<V>[]
  value: V
  onChange: (value: V) => void
  color?: string
}

export function SegmentedControl<V>({ choices, value, onChange, color = colors.blue }: SegmentedControlProps<V>) {
  return (
    <View role="tablist" style={styles.row}>
      {choices.map((choice, index) => {
        const chosen = isSameChoice(choice.value, value)
        return (
          <Pressable
            key={index}
            role="tab"
            aria-selected={chosen}
            onPress={() => onChange(choice.value)}
            style={state => [styles.touch, pressed(state)]}
          >
            <View
              style={[
                styles.segment,
                { borderColor: color, backgroundColor: chosen ? color : colors.card },
                index === 0 && styles.first,
                index === choices.length - 1 && styles.last,
              ]}
            >
              <Text {...boxed} numberOfLines={1} style={[styles.text, { color: chosen ? colors.card : color }]}>
                {choice.label}
              </Text>
            </View>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  // higher than what is seen, for the thumb
  touch: { flex: 1, height: sizes.touch, justifyContent: 'center' },
  segment: {
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRightWidth: 0,
  },
  first: { borderTopLeftRadius: sizes.radius, borderBottomLeftRadius: sizes.radius },
  last: { borderTopRightRadius: sizes.radius, borderBottomRightRadius: sizes.radius, borderRightWidth: 1 },
  text: { fontSize: sizes.text },
})
