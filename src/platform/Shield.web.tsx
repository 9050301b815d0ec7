import { useEffect, useRef } from 'react'
import { View, type HostInstance, type ViewProps } from 'react-native'

const firstMoments = 300

/** As on phones, with a pane of glass in front: who waits until a button can be pressed sees that it can't yet. */
export function Shield({ isTop, moves, ...view }: ViewProps & { isTop: boolean; moves?: number }) {
  const ref = useRef<HostInstance>(null)
  useEffect(() => {
    const place = ref.current as unknown as HTMLElement | null
    if (!isTop || !place) return
    const glass = document.createElement('div')
    glass.style.cssText = 'position:absolute;inset:0;z-index:9'
    place.append(glass)
    const timer = setTimeout(() => glass.remove(), firstMoments)
    return () => {
      clearTimeout(timer)
      glass.remove()
    }
  }, [isTop, moves])
  return <View ref={ref} {...view} />
}
