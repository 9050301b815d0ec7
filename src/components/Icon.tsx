import Entypo from '@expo/vector-icons/Entypo'
import { useEffect, useState, type ComponentProps } from 'react'
import { Platform, View } from 'react-native'
import { colors } from './theme'

export type IconName = ComponentProps<typeof Entypo>['name']

interface IconProps {
  name: IconName
  size?: number
  color?: string
}

/** A browser loads the font after the first picture, which would only be held up: it has no icons either way. */
let isFontWanted = Platform.OS !== 'web'

/** A decoration: what can be pressed says its name itself. Its place is kept while the font loads. */
export function Icon({ name, size = 24, color = colors.label }: IconProps) {
  const [isShown, setIsShown] = useState(isFontWanted)
  useEffect(() => {
    if (isShown) return
    const timer = setTimeout(() => {
      isFontWanted = true
      setIsShown(true)
    }, 50)
    return () => clearTimeout(timer)
  }, [isShown])
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      {isShown && <Entypo name={name} size={size} color={color} style={{ lineHeight: size }} />}
    </View>
  )
}
