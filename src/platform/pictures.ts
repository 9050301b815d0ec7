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

const largest = { maxWidth: 600, maxHeight: 600 }

const shrink = async ({ uri, fileName }: ImagePickerAsset): Promise<LocalPicture> => {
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
export const takePicture = async () => {
  const { granted } = await requestCameraPermissionsAsync()
  if (!granted) return undefined
  const { assets } = await launchCameraAsync({ mediaTypes: ['images'], cameraType: CameraType.back })
  return Promise.all((assets ?? []).map(shrink))
}

export const choosePictures = async (atMost: number) => {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: atMost > 1,
    selectionLimit: atMost,
  })
  return Promise.all((assets ?? []).slice(0, atMost).map(shrink))
}
