import type { ReactNode } from 'react'
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native'
import { Input, plainMobile, type InputProps } from '../Input'
import type { RadioGroupProps } from '../RadioGroup'
import { colors, pressed, sizes } from '../theme'
import { LoadedChoices } from './Choices'
import type { Loading } from './useRows'

interface RowProps {
  label: string
  stacked?: boolean
  /** What finds no room beside the label stands below it. */
  wraps?: boolean
  children?: ReactNode
}

/** A label at the left, or above, and whatever belongs to it. */
export const Row = ({ label, stacked, wraps, children }: RowProps) => (
  <View style={[styles.row, stacked && styles.stacked, wraps && styles.wrapping]}>
    <Text style={[styles.label, stacked && styles.above]}>{label}</Text>
    <View style={stacked ? styles.below : wraps ? styles.whole : styles.content}>{children}</View>
  </View>
)

interface InfoRowProps {
  label: string
  /** Follows the value. */
  unit?: string
  tone?: 'red'
  children?: ReactNode
}

/** A value to read; nothing stands there while the record lacks it. */
export const InfoRow = ({ label, unit, tone, children }: InfoRowProps) => (
  <Row label={label}>
    <Text selectable style={[styles.value, tone && { color: colors[tone] }]}>
      {withUnit(children, unit)}
    </Text>
  </Row>
)

/** A missing value has no unit either. */
export const withUnit = (value: ReactNode, unit?: string) =>
  unit && value !== undefined && value !== null && value !== '' ? (
    <>
      {value}
      {unit}
    </>
  ) : (
    value
  )

/** `unit` follows the field: what is counted, or what the typed value means. */
type TextRowProps = { label: string; wrong?: boolean; unit?: ReactNode } & Pick<
  InputProps,
  | 'value'
  | 'numeric'
  | 'clean'
  | 'onChangeText'
  | 'placeholder'
  | 'multiline'
  | 'maxLength'
  | 'onFocus'
  | 'onBlur'
  | 'onSubmitEditing'
  | 'secureTextEntry'
  | 'autoComplete'
  | 'autoCapitalize'
  | 'autoCorrect'
  | 'autoFocus'
  | 'keyboardType'
>

export const TextRow = ({ label, wrong, unit, multiline, placeholder = '请输入', ...input }: TextRowProps) => (
  <Row label={label} stacked={multiline}>
    <Input
      accessibilityLabel={label}
      style={[styles.input, !!unit && styles.counted, multiline && styles.tall, wrong && { color: colors.red }]}
      placeholder={placeholder}
      returnKeyType={multiline ? undefined : 'done'}
      // above the number pad of an iPhone
      inputAccessoryViewButtonLabel="完成"
      selectTextOnFocus={!multiline}
      multiline={multiline}
      {...input}
    />
    {unit && <Text style={styles.unit}>{unit}</Text>}
  </Row>
)

/** The telephone number by which somebody is reached, and found. */
export const MobileRow = (row: TextRowProps) => <TextRow keyboardType="phone-pad" clean={plainMobile} {...row} />

/** What most text rows of a filter say while they are empty. */
export const keywordHint = '请输入关键字（模糊搜索）'

/** Choices that find no room beside the label stand below it. */
export const RadioRow = <T,>({ label, ...group }: RadioGroupProps<T> & { label: string; from?: Loading }) => (
  <View style={[styles.row, styles.wrapping]}>
    <Text style={styles.label}>{label}</Text>
    <LoadedChoices {...group} />
  </View>
)

interface SwitchRowProps {
  label: string
  value: boolean
  onChange: (on: boolean) => void
}

/** A touch anywhere on the row turns the switch: alone it would be small for a thumb. */
export const SwitchRow = ({ label, value, onChange }: SwitchRowProps) => (
  <Pressable role="switch" aria-label={label} aria-checked={value} onPress={() => onChange(!value)} style={pressed}>
    <Row label={label}>
      <View style={[styles.track, value && styles.on]}>
        <View style={styles.thumb} />
      </View>
    </Row>
  </Pressable>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: sizes.touch + 8,
    paddingHorizontal: sizes.edge,
    paddingVertical: 3,
    backgroundColor: colors.card,
    borderBottomWidth: sizes.hairline,
    borderColor: colors.line,
  },
  label: {
    flexShrink: 1,
    maxWidth: '80%',
    paddingRight: sizes.gap,
    paddingVertical: 8,
    fontSize: sizes.text,
    lineHeight: 20,
    color: colors.label,
  },
  /** Beside a long name there is room for an amount of ten digits. */
  content: { flex: 1, minWidth: 84, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  whole: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center' },
  wrapping: { flexWrap: 'wrap', justifyContent: 'space-between' },
  value: {
    flexShrink: 1,
    // or a browser lets a long number run over the label rather than break it
    minWidth: 0,
    textAlign: 'right',
    fontSize: sizes.text,
    lineHeight: 22,
    color: colors.text,
    fontVariant: ['tabular-nums'],
  },
  track: { width: 46, height: 26, padding: 2, borderRadius: 13, backgroundColor: colors.border },
  on: { alignItems: 'flex-end', backgroundColor: colors.blue },
  thumb: { width: 22, height: 22, borderRadius: 11, backgroundColor: colors.card },
  input: { flex: 1, height: sizes.touch, textAlign: 'right' },
  /** What was typed stays in sight beside a long name. */
  counted: { minWidth: 64 },
  unit: { flexShrink: 1, paddingLeft: 6, fontSize: sizes.text, lineHeight: 20, color: colors.label },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  above: { paddingBottom: 0 },
  below: { flexDirection: 'row' },
  /** Grows with what is written in it; a browser has to be told. */
  tall: {
    height: 'auto',
    minHeight: 104,
    paddingVertical: 8,
    lineHeight: 22,
    textAlign: 'left',
    textAlignVertical: 'top',
    ...(Platform.OS === 'web' && ({ fieldSizing: 'content' } as object)),
  },
})
