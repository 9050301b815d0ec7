import { useEffect, useRef } from 'react'
import { View, type HostInstance } from 'react-native'
import { anotherTap, doubleTap, type ShieldProps } from './shieldProps'

const cover = (view: HostInstance | null, time: number) => {
  const glass = document.createElement('div')
  glass.style.cssText = 'position:absolute;inset:0;z-index:9'
  ;(view as unknown as HTMLElement | null)?.append(glass)
  const timer = setTimeout(() => glass.remove(), time)
  return () => {
    clearTimeout(timer)
    glass.remove()
  }
}

/** As on phones, with a pane of glass in front: who waits until a button can be pressed sees that it can't yet. */
export function Shield({ isTop, moves = 0, lasts = doubleTap, ...view }: ShieldProps) {
  const ref = useRef<HostInstance>(null)
  useEffect(() => (isTop ? cover(ref.current, lasts) : undefined), [isTop, lasts])
  useEffect(() => (moves > 0 ? cover(ref.current, anotherTap) : undefined), [moves])
  return <View ref={ref} {...view} />
}
