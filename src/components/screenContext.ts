import { createContext, useContext } from 'react'

/** The key of the screen that a component belongs to. */
export const ScreenKey = createContext('')

export const ScreenIsShown = createContext(true)

/** False while another screen lies above this one, opened by a push message for instance. */
export const useIsShown = () => useContext(ScreenIsShown)
