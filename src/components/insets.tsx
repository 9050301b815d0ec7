import { useContext, useEffect, useMemo, useState, type ReactNode } from 'react'
import { Keyboard, Platform, type LayoutChangeEvent } from 'react-native'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'

const none = { top: 0, right: 0, bottom: 0, left: 0 }

/** What the phone's notch and gesture bar take from the screen. */
export const useInsets = () => useContext(SafeAreaInsetsContext) ?? none

/** For what stands above a bar that keeps clear of the gesture bar itself. */
export function AboveBar({ children }: { children: ReactNode }) {
  const insets = useInsets()
  const rest = useMemo(() => ({ ...insets, bottom: 0 }), [insets])
  return <SafeAreaInsetsContext value={rest}>{children}</SafeAreaInsetsContext>
}

const [shows, hides] =
  Platform.OS === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const)

/** How far from the top of the window the keyboard begins, while there is one. */
function useKeyboardTop() {
  const [top, setTop] = useState(() => (Keyboard.isVisible() ? Keyboard.metrics()?.screenY : undefined))
  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener(shows, event => {
        Keyboard.scheduleLayoutAnimation(event)
        setTop(event.endCoordinates.screenY)
      }),
      Keyboard.addListener(hides, event => {
        Keyboard.scheduleLayoutAnimation(event)
        setTop(undefined)
      }),
    ]
    return () => subscriptions.forEach(subscription => subscription.remove())
  }, [])
  return top
}

/** How much the keyboard covers of a view as high as the window, which gets the `onLayout`. */
export function useCovered() {
  const [height, setHeight] = useState(0)
  const covered = Math.max(0, height - (useKeyboardTop() ?? height))
  return { covered, onLayout: (event: LayoutChangeEvent) => setHeight(event.nativeEvent.layout.height) }
}

/** What a bar at the lower edge keeps free: nothing while it lies on the keyboard. */
export function useBottomInset() {
  const { bottom } = useInsets()
  return useKeyboardTop() === undefined ? bottom : 0
}
