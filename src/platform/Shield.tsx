import { useEffect, useRef } from 'react'
import { View } from 'react-native'
import { anotherTap, doubleTap, type ShieldProps } from './shieldProps'

/**
 * A second tap that was meant for what lay here before must not hit what has just come up: its children take no press
 * in their first moments on top, nor after each of their moves.
 */
export function Shield({ isTop, moves = 0, lasts = doubleTap, ...view }: ShieldProps) {
  const until = useRef(0)
  useEffect(() => {
    if (isTop) until.current = Date.now() + lasts
  }, [isTop, lasts])
  useEffect(() => {
    if (moves > 0) until.current = Date.now() + anotherTap
  }, [moves])
  return <View onStartShouldSetResponderCapture={() => Date.now() < until.current} {...view} />
}
