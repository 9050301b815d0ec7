import { useSyncExternalStore } from 'react'

/** A value outside the screens that draws those anew that use it. */
export const shared = <T>(value: T) => {
  const watchers = new Set<() => void>()
  const get = () => value
  const watch = (watcher: () => void) => {
    watchers.add(watcher)
    return () => void watchers.delete(watcher)
  }
  return {
    get,
    set: (next: T) => {
      value = next
      watchers.forEach(watcher => watcher())
    },
    use: () => useSyncExternalStore(watch, get),
  }
}
