import type { GestureResponderEvent } from 'react-native'

/** Where inside a view without children it was pressed. */
export const touchedAt = ({ nativeEvent }: GestureResponderEvent) => ({
  x: nativeEvent.locationX,
  y: nativeEvent.locationY,
})
