import Entypo from '@expo/vector-icons/Entypo'
import type { ComponentProps } from 'react'
import { View } from 'react-native'
import { colors } from './theme'

export type IconName = ComponentProps<typeof Entypo>['name']

interface IconProps {
  name: IconName
  size?: number
  color?: string
}

/** A decoration: what can be pressed says its name itself. Its place is kept while the font loads. */
export function Icon({ name, size = 24, color = colors.label }: IconProps) {
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      <Entypo name={name} size={size} color={color} style={{ lineHeight: size }} />
    </View>
  )
}
