import { fireEvent } from '@testing-library/react-native'

type Element = Parameters<typeof fireEvent.scroll>[0]

/** Scrolls what lies around an element: the event does not rise to it by itself. */
export const scrollAround = (element: Element, nativeEvent: object) => {
  let view = element
  while (view.type !== 'RCTScrollView') view = view.parent!
  return fireEvent.scroll(view, { nativeEvent })
}
