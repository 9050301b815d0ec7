/*
 * Edits a time of day in two short text fields while the caller deals in seconds. The typed text
 * is kept as local state, and each keystroke reports the new total through onChange.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { Input } from '../../components/Input'
import { Row } from '../../components/kit'
import { colors, sizes } from '../../components/theme'

interface ClockRowProps {
  label: string
  /** Seconds since midnight. */
  value: number | string | null | undefined
  onChange: (seconds: number) => void
}

/** A time of day, typed as hour and minute; a 0 stands there as an empty field. */
export function ClockRow({ label, value, onChange }: ClockRowProps) {
  // Runs on the first render only; a value that changes later does not rewrite the fields.
  const [typed, setTyped] = useState(() => {
    // 27000 seconds are 450 minutes, shown as 7 and 30; 28800 give 8 and an empty field. Seconds
    // short of a full minute are dropped.
    const minutes = Math.floor(Number(value ?? 0) / 60)
    return [Math.floor(minutes / 60), minutes % 60].map(part => (part ? String(part) : ''))
  })
  const type = (place: number, text: string) => {
    // The total is taken from next, as typed still holds the old text until the following render.
    const next = typed.map((part, at) => (at === place ? text : part))
    setTyped(next)
    // Empty or unreadable text counts as 0, so 7 with no minutes gives 25200.
    onChange(3600 * (Number(next[0]) || 0) + 60 * (Number(next[1]) || 0))
  }
  return (
    <Row label={label}>
      {['点', '分'].map((unit, place) => (
        <View key={unit} style={styles.part}>
          <Input
            accessibilityLabel={`${label}${unit}`}
            placeholder="输入"
            keyboardType="numeric"
            maxLength={2}
            selectTextOnFocus
            value={typed[place]}
            onChangeText={text => type(place, text)}
            style={styles.input}
          />
          <Text style={styles.unit}>{unit}</Text>
        </View>
      ))}
    </Row>
  )
}

const styles = StyleSheet.create({
  part: { flexDirection: 'row', alignItems: 'center' },
  unit: { fontSize: sizes.text, color: colors.label },
  input: { width: 48, height: sizes.touch, textAlign: 'center' },
})
