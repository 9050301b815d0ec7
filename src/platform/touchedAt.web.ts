import type { GestureResponderEvent } from 'react-native'

/** In the browser a press ends as a click, which has other names for the same. */
export const touchedAt = ({ nativeEvent }: GestureResponderEvent) => {
  const { offsetX, offsetY } = nativeEvent as unknown as MouseEvent
  return { x: offsetX, y: offsetY }
}
