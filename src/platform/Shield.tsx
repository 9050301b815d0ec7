import { useEffect, useRef } from 'react'
import { View, type ViewProps } from 'react-native'

/** Longer than a double tap takes. */
const firstMoments = 300

/**
 * A second tap that was meant for what lay here before must not hit what has just come up: its children take no press
 * in their first moments on top, nor after each of their moves.
 */
export function Shield({ isTop, moves, ...view }: ViewProps & { isTop: boolean; moves?: number }) {
  const since = useRef(0)
  useEffect(() => {
    if (isTop) since.current = Date.now()
  }, [isTop, moves])
  return <View onStartShouldSetResponderCapture={() => Date.now() - since.current < firstMoments} {...view} />
}
