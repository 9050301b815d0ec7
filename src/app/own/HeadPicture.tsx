import { Image, StyleSheet } from 'react-native'
import { Icon } from '../../components/Icon'
import { sizes } from '../../components/theme'
import { urlCdn } from '../../services/settings'

interface HeadPictureProps {
  /** The stored picture; without one a figure stands in its place. */
  picture: string | null | undefined
  size: number
  color?: string
}

export const HeadPicture = ({ picture, size, color }: HeadPictureProps) =>
  picture ? (
    <Image source={{ uri: urlCdn + picture }} style={[styles.picture, { width: size, height: size }]} />
  ) : (
    <Icon name="user" size={size} color={color} />
  )

const styles = StyleSheet.create({ picture: { borderRadius: sizes.radius } })
