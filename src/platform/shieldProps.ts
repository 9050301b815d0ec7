import type { ViewProps } from 'react-native'

export interface ShieldProps extends ViewProps {
  isTop?: boolean
  /** Counts how often its children have come to lie elsewhere. */
  moves?: number
  /** What can't be taken back waits longer once it is on top. */
  isGrave?: boolean
}

/** Milliseconds: the second tap of a double one comes sooner, and that of a user who thinks nothing has happened. */
export const doubleTap = 300
export const anotherTap = 700
