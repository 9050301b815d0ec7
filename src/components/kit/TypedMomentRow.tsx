import { StyleSheet, Text, View } from 'react-native'
import { Input } from '../Input'
import { colors, sizes } from '../theme'
import { Row } from './rows'

interface PartsRowProps {
  label: string
  /** What follows each field: "年", "月" and "日". */
  units: readonly string[]
  values: readonly string[]
  onChange: (values: string[]) => void
  placeholder?: string
}

/** A day or a time of day, typed number by number. */
export const TypedMomentRow = ({ label, units, values, onChange, placeholder = '输入' }: PartsRowProps) => (
  <Row label={label}>
    {units.map((unit, place) => (
      <View key={unit} style={styles.part}>
        <Input
          accessibilityLabel={`${label}${unit}`}
          placeholder={placeholder}
          numeric
          maxLength={unit === '年' ? 4 : 2}
          selectTextOnFocus
          value={values[place]}
          onChangeText={text => onChange(values.map((value, at) => (at === place ? text : value)))}
          style={[styles.input, { width: 15 * placeholder.length + 16 }]}
        />
        <Text style={styles.unit}>{unit}</Text>
      </View>
    ))}
  </Row>
)

const styles = StyleSheet.create({
  part: { flexDirection: 'row', alignItems: 'center' },
  unit: { fontSize: sizes.text, color: colors.label },
  input: { height: sizes.touch, textAlign: 'center' },
})
