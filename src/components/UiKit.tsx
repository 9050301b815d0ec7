import { useEffect, useState } from 'react'
import {
  Image,
  Pressable,
  StyleSheet,
  Text,
  View,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import { boxed, colors, pressed, sizes } from './theme'

export { screen, system } from './screen'

interface SecondTimerProps {
  initialSecond: number
  containerStyle?: StyleProp<ViewStyle>
  fontStyle?: StyleProp<TextStyle>
}

/** Counts down to 0 from the moment that it is first shown. */
export function SecondTimer({ initialSecond, containerStyle, fontStyle }: SecondTimerProps) {
  const [left, setLeft] = useState(initialSecond)
  const isRunning = left > 0
  const [end] = useState(() => Date.now() + 1000 * initialSecond)
  useEffect(() => {
    if (!isRunning) return
    // by the clock: a phone in the pocket does not count
    const timer = setInterval(() => setLeft(Math.max(0, Math.round((end - Date.now()) / 1000))), 1000)
    return () => clearInterval(timer)
  }, [isRunning, end])
  return (
    <View role="timer" style={[styles.timer, containerStyle]}>
      <Text {...boxed} style={[styles.seconds, fontStyle]}>
        {left} s
      </Text>
    </View>
  )
}

interface NavigationItemProps {
  icon?: ImageSourcePropType
  title?: string
  iconStyle?: StyleProp<ImageStyle>
  titleStyle?: StyleProp<TextStyle>
  onPress?: () => void
}

/** A picture and a title side by side that open something. */
export const NavigationItem = ({ icon, title, iconStyle, titleStyle, onPress }: NavigationItemProps) => (
  <Pressable role="button" onPress={onPress} style={state => [styles.item, pressed(state)]}>
    {icon && <Image source={icon} style={[styles.icon, iconStyle]} />}
    {title && <Text style={[styles.title, titleStyle]}>{title}</Text>}
  </Pressable>
)

/** For avatars and icons that need to differ, not to mean anything. */
export const randomColor = () =>
  `#${Array.from({ length: 6 }, () => Math.floor(16 * Math.random()).toString(16)).join('')}`.toUpperCase()

const styles = StyleSheet.create({
  timer: { width: 60, height: 25, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000' },
  seconds: { color: colors.card, fontSize: 14, fontWeight: 'bold' },
  item: { flex: 1, minHeight: sizes.touch, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  icon: { width: 27, height: 27, margin: 8 },
  title: { fontSize: 15, color: '#333333', margin: 8 },
})
