import { useEffect, useState } from 'react'

const loaded = new WeakMap<() => Promise<unknown>, unknown>()

/** For what will soon be wanted. Nothing when it cannot be had now. */
export const preload = <T>(load: () => Promise<T>): Promise<T | undefined> =>
  load().then(
    value => {
      loaded.set(load, value)
      return value
    },
    () => undefined,
  )

/**
 * What `load` brings, at once if it was here before. A failure is thrown for the Boundary around it.
 * Not Suspense: that holds back what has arrived until its spinner has been seen for a while.
 */
export function useLater<T extends object>(load: () => Promise<T>): T | undefined {
  const [state, setState] = useState(() => ({ value: loaded.get(load) as T | undefined, failure: undefined }))
  const isMissing = !state.value
  useEffect(() => {
    if (!isMissing) return
    let isOpen = true
    load().then(
      value => {
        loaded.set(load, value)
        if (isOpen) setState({ value, failure: undefined })
      },
      failure => {
        if (isOpen) setState({ value: undefined, failure })
      },
    )
    return () => {
      isOpen = false
    }
  }, [load, isMissing])
  if (state.failure) throw state.failure
  return state.value
}
