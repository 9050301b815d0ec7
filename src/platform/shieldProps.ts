import type { ViewProps } from 'react-native'

export interface ShieldProps extends ViewProps {
  isTop?: boolean
  /** Counts how often its children have come to lie elsewhere. */
  moves?: number
  /** For so many milliseconds after it has come on top: what can't be taken back waits longer. */
  lasts?: number
}

/** Milliseconds: the second tap of a double one comes sooner, and that of a user who thinks nothing has happened. */
export const doubleTap = 300
export const anotherTap = 700
/** For what ends the work, where nobody is in a hurry. */
export const lateTap = 1500
