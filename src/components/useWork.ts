import { createContext, useRef, useState } from 'react'
import { hideToast, showToast } from '../services/toast'

/** Milliseconds after which a press on what still waits is no double tap. */
const patience = 3000

/** While the promise that a press returns is open, further presses do nothing but say why. */
export function useWork() {
  const since = useRef<number>(undefined)
  const [busy, setBusy] = useState(false)
  const start = async (onPress: () => unknown) => {
    if (since.current !== undefined) {
      if (Date.now() - since.current > patience) showToast('尚未收到答复，请稍候，也可以先离开')
      return
    }
    // What became of the last attempt would be taken for the outcome of this one
    hideToast()
    const result = onPress()
    if (!(result instanceof Promise)) return
    since.current = Date.now()
    setBusy(true)
    try {
      await result
    } finally {
      since.current = undefined
      setBusy(false)
    }
  }
  return { busy, start }
}

/** Buttons side by side wait for each other: a record is not saved and deleted at once. */
export const SharedWork = createContext<ReturnType<typeof useWork> | undefined>(undefined)
