import { Pressable, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native'
import { Icon } from './Icon'
import { boxed, colors, pressed, sizes } from './theme'
import { useUploads } from './uploads'

interface ImagePickerButtonProps {
  caption?: string
  /** Called for every picture; storing it is the caller's business. */
  onFileUpload: (path: string, name: string) => void
  style?: StyleProp<ViewStyle>
}

export const ImagePickerButton = ({ caption, onFileUpload, style }: ImagePickerButtonProps) => {
  const { pick } = useUploads()
  return (
    <Pressable
      role="button"
      aria-label={caption ?? '选择图片'}
      onPress={() => void pick().then(files => files.forEach(({ path, name }) => onFileUpload(path, name)))}
      style={state => [styles.touch, style, pressed(state)]}
    >
      <Icon name="camera" size={34} color={colors.faint} />
      {caption && (
        <Text {...boxed} style={styles.caption}>
          {caption}
        </Text>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  touch: { minWidth: sizes.touch, minHeight: sizes.touch, alignItems: 'center', justifyContent: 'center', gap: 4 },
  caption: { fontSize: sizes.small, color: colors.label },
})
