import { Pressable, StyleSheet } from 'react-native'
import { Icon, type IconName } from './Icon'
import { pressed, sizes } from './theme'

interface IconButtonProps {
  icon: IconName
  /** What a screen reader says, in Chinese. */
  label: string
  onPress: () => unknown
  color?: string
  size?: number
}

export function IconButton({ icon, label, onPress, color, size }: IconButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => void onPress()}
      style={state => [styles.touch, pressed(state)]}
    >
      <Icon name={icon} size={size} color={color} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  touch: { minWidth: sizes.touch, minHeight: sizes.touch, alignItems: 'center', justifyContent: 'center' },
})
