import { Pressable, StyleSheet, Text, View } from 'react-native'
import { sameValue, type Choice } from './RadioGroup'
import { colors, pressed } from './theme'

interface SegmentedControlProps<V> {
  choices: readonly Choice<V>[]
  value: V
  onChange: (value: V) => void
  color?: string
}

export function SegmentedControl<V>({ choices, value, onChange, color = colors.blue }: SegmentedControlProps<V>) {
  return (
    <View role="tablist" style={[styles.frame, { borderColor: color }]}>
      {choices.map((choice, index) => {
        const chosen = sameValue(choice.value, value)
        return (
          <Pressable
            key={index}
            role="tab"
            aria-selected={chosen}
            hitSlop={{ top: 5, bottom: 5 }}
            onPress={() => onChange(choice.value)}
            style={state => [
              styles.segment,
              index > 0 && { borderLeftWidth: 1, borderColor: color },
              chosen && { backgroundColor: color },
              pressed(state),
            ]}
          >
            <Text numberOfLines={1} style={[styles.text, { color: chosen ? colors.card : color }]}>
              {choice.label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { flexDirection: 'row', borderWidth: 1, borderRadius: 6, overflow: 'hidden', backgroundColor: colors.card },
  segment: { flex: 1, minHeight: 34, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4 },
  text: { fontSize: 14 },
})
