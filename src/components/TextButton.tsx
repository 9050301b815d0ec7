import { use, type ReactNode } from 'react'
import { Pressable, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native'
import { boxed, colors, pressed, sizes } from './theme'
import { SharedWork, useWork } from './useWork'

interface TextButtonProps {
  title: string
  /** Stands above the words. */
  icon?: ReactNode
  /** While the promise that it returns is open, further presses do nothing. */
  onPress: () => unknown
  disabled?: boolean
  color?: string
  style?: StyleProp<ViewStyle>
}

/** Words that do something, where a button would be too loud. */
export function TextButton({ title, icon, onPress, disabled, color = colors.link, style }: TextButtonProps) {
  const own = useWork()
  const { busy, start } = use(SharedWork) ?? own
  return (
    <Pressable
      role="button"
      aria-busy={busy}
      disabled={disabled}
      onPress={() => void start(onPress)}
      style={state => [styles.touch, style, pressed(state), busy && styles.busy]}
    >
      {icon}
      <Text {...boxed} numberOfLines={1} style={[styles.text, { color: disabled ? colors.faint : color }]}>
        {title}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  touch: { minWidth: sizes.touch, height: sizes.touch, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: sizes.text },
  busy: { opacity: 0.4 },
})
