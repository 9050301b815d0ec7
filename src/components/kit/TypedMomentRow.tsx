import { StyleSheet, Text, View } from 'react-native'
import { Input } from '../Input'
import { colors, sizes, typed } from '../theme'
import { Row } from './rows'

interface TypedMomentRowProps {
  label: string
  /** What follows each field: "年", "月" and "日". */
  units: readonly string[]
  values: readonly string[]
  onChange: (values: string[]) => void
  /** One for all fields, or one for each. */
  hints?: readonly string[]
}

/** A day or a time of day, typed number by number. */
export const TypedMomentRow = ({ label, units, values, onChange, hints = ['输入'] }: TypedMomentRowProps) => (
  <Row label={label} wraps>
    {units.map((unit, place) => {
      const hint = hints[place] ?? hints[0]
      const value = values[place]
      const isLong = hint.length > 3
      return (
        <View key={unit} style={styles.part}>
          <Input
            accessibilityLabel={`${label}${unit}`}
            placeholder={hint}
            numeric
            maxLength={unit === '年' ? 4 : 2}
            selectTextOnFocus
            value={value}
            onChangeText={text => onChange(values.map((other, at) => (at === place ? text : other)))}
            // small phones have no room for long hints in the size of a value
            style={[
              styles.input,
              { width: isLong ? 12 * hint.length + 10 : 15 * hint.length + 16 },
              isLong && styles.long,
              isLong && !value && styles.hint,
            ]}
          />
          <Text numberOfLines={1} style={styles.unit}>
            {unit}
          </Text>
        </View>
      )
    })}
  </Row>
)

const styles = StyleSheet.create({
  part: { flexShrink: 1, flexDirection: 'row', alignItems: 'center' },
  unit: { flexShrink: 0, fontSize: sizes.text, color: colors.label },
  input: { flexShrink: 1, height: sizes.touch, textAlign: 'center' },
  long: { textAlign: 'right', paddingRight: 4 },
  hint: { fontSize: sizes.small, ...typed },
})
