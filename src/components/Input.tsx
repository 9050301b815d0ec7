import { useState } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps } from 'react-native'
import { boxed, colors, sizes, typed } from './theme'

export interface InputProps extends TextInputProps {
  /** What stays of a typed text, for a field that does not take everything. */
  clean?: (typedText: string) => string
}

/**
 * The field to type in. It holds what was typed by itself: a layer is drawn a moment later than the screen
 * that it belongs to, and in between a phone would set the text back, with the pinyin that is being typed.
 */
export function Input({ value, onChangeText, onBlur, clean, maxLength, style, ...props }: InputProps) {
  const [text, setText] = useState(value)
  const [given, setGiven] = useState(value)
  // An iPhone would count the pinyin from which a shorter text is still to be made
  const cutsLater = Platform.OS === 'ios' && !!maxLength
  const cut = (whole = '') =>
    cutsLater ? [...whole].slice(0, Math.max(maxLength, value?.length ?? 0)).join('') : whole
  if (given !== value) {
    setGiven(value)
    if (value !== cut(text)) setText(value)
  }
  const type = (typedText: string) => {
    const next = clean ? clean(typedText) : typedText
    setText(next)
    onChangeText?.(cut(next))
  }
  return (
    <TextInput
      placeholderTextColor={colors.faint}
      {...(!props.multiline && boxed)}
      {...props}
      maxLength={cutsLater ? undefined : maxLength}
      value={text}
      onChangeText={type}
      onBlur={event => {
        setText(cut)
        onBlur?.(event)
      }}
      style={[styles.input, style]}
    />
  )
}

const styles = StyleSheet.create({
  // without the padding that Android gives a field, large letters find room
  input: { minWidth: 0, paddingVertical: 0, fontSize: sizes.text, color: colors.text, ...typed },
})
