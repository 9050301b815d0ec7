import { createContext, useRef, useState } from 'react'
import { hideToast } from '../services/toast'

/** While the promise that a press returns is open, further presses do nothing. */
export function useWork() {
  const running = useRef(false)
  const [busy, setBusy] = useState(false)
  const start = async (onPress: () => unknown) => {
    if (running.current) return
    // What became of the last attempt would be taken for the outcome of this one
    hideToast()
    const result = onPress()
    if (!(result instanceof Promise)) return
    running.current = true
    setBusy(true)
    try {
      await result
    } finally {
      running.current = false
      setBusy(false)
    }
  }
  return { busy, start }
}

/** Buttons side by side wait for each other: a record is not saved and deleted at once. */
export const SharedWork = createContext<ReturnType<typeof useWork> | undefined>(undefined)
