import { useState } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps } from 'react-native'
import { sending, useFormKey, useWrongNumber } from './faults'
import { boxed, colors, sizes, typed } from './theme'

/** Chinese keyboards write １２．５, or 12。5 on the way: no number, no phone and no e-mail address. */
export const plainLetters = (text: string) =>
  text.replace(/[！-～]/g, wide => String.fromCharCode(wide.charCodeAt(0) - 0xfee0)).replaceAll('。', '.')

/** 138-0000 0001 and １３８００００００１ are one number. */
export const plainDigits = (text = '') => plainLetters(text).replace(/[\s-]/g, '')

/**
 * +86 138-0000 0001 is kept as the eleven digits to which codes are sent. Whatever else is typed stays as it is: an
 * extension, a second number.
 */
export const plainMobile = (text = '') =>
  plainLetters(text).replace(/^\s*(?:\+86)?([\s-]*1(?:[\s-]*\d){10})(?=\s*$)/, (_, digits) => plainDigits(digits))

export interface InputProps extends TextInputProps {
  /** Takes a number, under the name of its label: what is none stays red and keeps the form from being sent. */
  numeric?: boolean
  /** What stays of a typed text, for a field that does not take everything. */
  clean?: (typedText: string) => string
}

/**
 * The field to type in. It holds what was typed by itself: a layer is drawn a moment later than the screen
 * that it belongs to, and in between a phone would set the text back, with the pinyin that is being typed.
 */
export function Input({ value, onChangeText, onBlur, numeric, clean, maxLength, style, ...props }: InputProps) {
  const [text, setText] = useState(value)
  const [given, setGiven] = useState(value)
  // An iPhone would count the pinyin from which a shorter text is still to be made
  const cutsLater = Platform.OS === 'ios' && !!maxLength
  /** Keyboards add a blank to whole words, by which a number would not be found again. */
  const cut = (whole = '') => {
    const own = props.secureTextEntry ? whole : whole.trim()
    return cutsLater ? [...own].slice(0, Math.max(maxLength, value?.length ?? 0)).join('') : own
  }
  if (given !== value) {
    setGiven(value)
    if (value !== cut(text)) setText(value)
  }
  const type = (typedText: string) => {
    const plain = numeric || props.keyboardType ? plainLetters(typedText) : typedText
    const next = clean ? clean(plain) : plain
    setText(next)
    onChangeText?.(cut(next))
  }
  const isWrong = useWrongNumber(numeric ? props.accessibilityLabel : undefined, text)
  const isSending = sending.use(useFormKey())
  return (
    <TextInput
      placeholderTextColor={colors.faint}
      // with a point, which an iPhone's number pad lacks
      keyboardType={numeric ? 'decimal-pad' : 'default'}
      {...(!props.multiline && boxed)}
      {...props}
      readOnly={isSending || props.readOnly}
      maxLength={cutsLater ? undefined : maxLength}
      value={text}
      onChangeText={type}
      onBlur={event => {
        // the screen may have made something else of it
        setText(now => value ?? cut(now))
        onBlur?.(event)
      }}
      style={[styles.input, style, isWrong && { color: colors.red }]}
    />
  )
}

const styles = StyleSheet.create({
  // without the padding that Android gives a field, large letters find room
  input: { minWidth: 0, paddingVertical: 0, fontSize: sizes.text, color: colors.text, ...typed },
})
