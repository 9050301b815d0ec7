import {
  CameraType,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker'

export interface LocalPicture {
  path: string
  name: string
}

export type ChosenPicture = Pick<ImagePickerAsset, 'uri' | 'fileName'>

const largest = { maxWidth: 600, maxHeight: 600 }

/** The picture as it is stored: small, and of a kind that every browser shows. */
export const shrink = async ({ uri, fileName }: ChosenPicture): Promise<LocalPicture> => {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator')
  const given = fileName ?? '未命名文件.jpg'
  const format = /\.png$/i.test(given) ? SaveFormat.PNG : SaveFormat.JPEG
  // what an iPhone calls .HEIC is none any more
  const name = /\.(png|jpe?g)$/i.test(given) ? given : `${given}.jpg`
  const image = await ImageManipulator.manipulate(uri, largest).renderAsync()
  const { uri: path } = await image.saveAsync({ compress: 0.8, format })
  // a browser's own address of a file does not tell its kind
  return { path: path.startsWith('blob:') ? `${path}#.${format}` : path, name }
}

/** On a desktop computer only the library makes sense. */
export const hasCamera = () => typeof matchMedia !== 'function' || matchMedia('(any-pointer: coarse)').matches

/** An empty list when the user thinks better of it, nothing when the camera may not be used. */
export const takePicture = async (): Promise<ChosenPicture[] | undefined> => {
  const { granted } = await requestCameraPermissionsAsync()
  if (!granted) return undefined
  const { assets } = await launchCameraAsync({ mediaTypes: ['images'], cameraType: CameraType.back })
  return assets ?? []
}

export const choosePictures = async (atMost: number): Promise<ChosenPicture[]> => {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: atMost > 1,
    // 0 is no limit
    selectionLimit: Number.isFinite(atMost) ? atMost : 0,
  })
  return (assets ?? []).slice(0, atMost)
}
