import { Pressable, StyleSheet } from 'react-native'
import { Icon, type IconName } from './Icon'
import { pressed, sizes } from './theme'
import { useWork } from './useWork'

interface IconButtonProps {
  icon: IconName
  /** What a screen reader says, in Chinese. */
  label: string
  /** While the promise that it returns is open, further presses do nothing. */
  onPress: () => unknown
  color?: string
  size?: number
}

export function IconButton({ icon, label, onPress, color, size }: IconButtonProps) {
  const { start } = useWork()
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => void start(onPress)}
      style={state => [styles.touch, pressed(state)]}
    >
      <Icon name={icon} size={size} color={color} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  touch: { minWidth: sizes.touch, minHeight: sizes.touch, alignItems: 'center', justifyContent: 'center' },
})
