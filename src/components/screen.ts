import { Dimensions, PixelRatio, Platform } from 'react-native'

/** Read once: a turned phone keeps the sizes that it started with. */
const { width, height } = Dimensions.get('window')

export const system = { isIOS: Platform.OS === 'ios' }

export const screen = {
  width,
  height,
  /** The width of a hairline. */
  onePixel: 1 / PixelRatio.get(),
  statusBarHeight: system.isIOS ? 20 : 0,
}
