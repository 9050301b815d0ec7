import { useState } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { pictureUri } from '../services/pictures'
import { Icon, type IconName } from './Icon'
import { colors } from './theme'

interface PictureProps {
  /** What a record holds: a key or an address. */
  reference: string | null | undefined
  size: number
  round?: boolean
  /** Stands in for a missing picture. */
  icon?: IconName
  color?: string
}

export function Picture({ reference, size, round = false, icon = 'image', color = colors.border }: PictureProps) {
  const [broken, setBroken] = useState<string>()
  const uri = pictureUri(reference)
  const frame = [styles.frame, { width: size, height: size, borderRadius: round ? size / 2 : 4 }]
  if (uri && uri !== broken) return <Image source={{ uri }} onError={() => setBroken(uri)} style={frame} />
  return (
    <View style={frame}>
      <Icon name={icon} size={size / 2} color={color} />
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { backgroundColor: colors.page, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
})
