import { useState } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { pictureUri } from '../services/pictures'
import { Icon, type IconName } from './Icon'
import { colors, sizes } from './theme'

interface PictureProps {
  /** What a record holds: a key or an address. */
  reference: string | null | undefined
  size: number
  /** Stands in for a missing picture. */
  icon?: IconName
}

export function Picture({ reference, size, icon = 'image' }: PictureProps) {
  const [broken, setBroken] = useState<string>()
  const uri = pictureUri(reference)
  const frame = [styles.frame, { width: size, height: size }]
  if (uri && uri !== broken) return <Image source={{ uri }} onError={() => setBroken(uri)} style={frame} />
  return (
    <View style={frame}>
      <Icon name={icon} size={size / 2} color={colors.border} />
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {
    borderRadius: sizes.smallRadius,
    backgroundColor: colors.page,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
})
