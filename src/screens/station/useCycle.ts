import { useEffect, useRef, useState } from 'react'

/** Counts a work cycle down. `left` is nothing as long as none is running; another one cannot begin before. */
export function useCycle() {
  const [left, setLeft] = useState<number>()
  const timer = useRef<ReturnType<typeof setInterval>>(undefined)
  useEffect(() => () => clearInterval(timer.current), [])
  const start = (seconds: number) => {
    if (timer.current) return false
    const begun = Date.now()
    setLeft(seconds)
    timer.current = setInterval(() => {
      // a phone that slept meanwhile has missed some ticks
      const passed = Math.round((Date.now() - begun) / 1000)
      if (passed <= seconds) return setLeft(seconds - passed)
      clearInterval(timer.current)
      timer.current = undefined
      setLeft(undefined)
    }, 1000)
    return true
  }
  return { left, start }
}
