import { View, type StyleProp, type ViewStyle } from 'react-native'
import { IconButton } from './IconButton'
import { pickPictures } from './pickPictures'
import { colors } from './theme'

interface ImagePickerButtonProps {
  /** Called for every picture; storing it is the caller's business. */
  onFileUpload: (path: string, name: string) => void
  style?: StyleProp<ViewStyle>
}

export function ImagePickerButton({ onFileUpload, style }: ImagePickerButtonProps) {
  const pick = async () => (await pickPictures()).forEach(({ path, name }) => onFileUpload(path, name))
  return (
    <View style={style}>
      <IconButton icon="camera" label="选择图片" size={34} color={colors.faint} onPress={pick} />
    </View>
  )
}
