import { BackHandler } from 'react-native'

/** The phone's back key, or Escape in a browser. The last listener comes first; true ends the matter. */
export const onBackKey = (listener: () => boolean) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener)
  return () => subscription.remove()
}
