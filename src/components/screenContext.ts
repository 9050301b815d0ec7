import { createContext, useContext, useEffect, useEffectEvent, useRef } from 'react'
import { AppState } from 'react-native'
import { closeScreen, goBack } from '../services/navigation'

/** The key of the screen that a component belongs to. */
export const ScreenKey = createContext('')

export const ScreenIsShown = createContext(true)

/** A list calls it when other rows have come to lie where the user may just be tapping. */
export const RowsMoved = createContext(() => {})

/** False while another screen lies above this one, opened by a push message for instance, or another tab is shown. */
export const useIsShown = () => useContext(ScreenIsShown)

/**
 * Closes this very screen. For what ends with an answer of the backend: by then the user may have left, or
 * another screen may lie above.
 */
export const useGoBack = () => {
  const screen = useContext(ScreenKey)
  return () => (screen ? closeScreen(screen) : goBack())
}

/**
 * Where this screen is, for what an answer does that comes late: still before the user, below another screen, or
 * closed.
 */
export const usePlace = () => {
  const isShown = useIsShown()
  const place = useRef<'here' | 'below' | 'gone'>('here')
  useEffect(() => {
    place.current = isShown ? 'here' : 'below'
  }, [isShown])
  useEffect(
    () => () => {
      place.current = 'gone'
    },
    [],
  )
  return place
}

/** Runs when the user comes back to this screen from one that lay above it, or to its tab. */
export const useReturn = (run: () => void) => {
  const isShown = useIsShown()
  const wasLeft = useRef(false)
  const comeBack = useEffectEvent(run)
  useEffect(() => {
    if (isShown && wasLeft.current) comeBack()
    wasLeft.current = !isShown
  }, [isShown])
}

/** Runs when the phone was taken out of the pocket; on a screen below another one, once it is shown again. */
export const useWaking = (run: () => void) => {
  const isShown = useIsShown()
  const hasSlept = useRef(false)
  const wake = useEffectEvent(() => {
    if (!isShown || !hasSlept.current) return
    hasSlept.current = false
    run()
  })
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'background') hasSlept.current = true
      if (state === 'active') wake()
    })
    return () => subscription.remove()
  }, [])
  useEffect(() => wake(), [isShown])
}
