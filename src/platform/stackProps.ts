import type { ReactNode } from 'react'

export interface ScreenStackProps<S> {
  /** The top screen comes last. */
  screens: readonly S[]
  render: (screen: S, isTop: boolean) => ReactNode
  /** Called when the phone itself has closed a screen, by a swipe from the edge. */
  onSwipedAway: (key: string) => void
}
