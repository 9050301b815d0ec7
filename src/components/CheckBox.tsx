import { useState } from 'react'
import { Pressable, StyleSheet, Text, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'
import { colors, pressed, sizes } from './theme'

interface RowProps {
  isChecked?: boolean
  leftText?: string
  rightText?: string
  leftTextStyle?: StyleProp<TextStyle>
  rightTextStyle?: StyleProp<TextStyle>
  containerStyle?: StyleProp<ViewStyle>
  disabled?: boolean
}

/** A check row that keeps its own tick: `isChecked` is only what it starts with. */
export function CheckBox({ isChecked = false, onClick, ...row }: RowProps & { onClick?: (ticked: boolean) => void }) {
  const [ticked, setTicked] = useState(isChecked)
  const flip = () => {
    setTicked(!ticked)
    onClick?.(!ticked)
  }
  return <ControlledCheckBox {...row} isChecked={ticked} onClick={flip} />
}

/** A check row that shows what its caller tells it. */
export function ControlledCheckBox({ isChecked = false, ...row }: RowProps & { bg?: string; onClick?: () => void }) {
  return (
    <Pressable
      role="checkbox"
      aria-checked={isChecked}
      disabled={row.disabled}
      onPress={row.onClick}
      style={state => [styles.row, { backgroundColor: row.bg }, row.containerStyle, pressed(state)]}
    >
      <View style={[styles.circle, isChecked && styles.ticked]}>{isChecked && <View style={styles.tick} />}</View>
      <Text style={[styles.text, styles.left, row.leftTextStyle]}>{row.leftText}</Text>
      {row.rightText != null && <Text style={[styles.text, styles.right, row.rightTextStyle]}>{row.rightText}</Text>}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  row: { minHeight: sizes.touch, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 6 },
  circle: {
    width: 25,
    height: 25,
    borderRadius: 13,
    borderWidth: 1.5,
    borderColor: colors.border,
    alignItems: 'center',
  },
  ticked: { backgroundColor: colors.blue, borderColor: colors.blue },
  tick: {
    width: 7,
    height: 13,
    marginTop: 2,
    borderRightWidth: 2,
    borderBottomWidth: 2,
    borderColor: colors.card,
    transform: [{ rotate: '45deg' }],
  },
  text: { fontSize: 14, lineHeight: 20, color: colors.text },
  left: { flex: 2 },
  right: { flex: 3 },
})
