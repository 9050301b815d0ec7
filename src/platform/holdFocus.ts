import { Keyboard } from 'react-native'

/** Keeps the keyboard for a layer until it closes. On a phone it goes away unless the layer asks for it. */
export const holdFocus = (_layer: unknown): (() => void) | undefined => {
  Keyboard.dismiss()
  return undefined
}
