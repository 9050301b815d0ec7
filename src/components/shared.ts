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

/** What is going on, by keys; one may go on several times at once. `begin` hands on what ends it. */
export const ongoing = () => {
  const keys = shared<readonly string[]>([])
  return {
    use: (key: string) => keys.use().includes(key),
    begin: (key: string) => {
      keys.set([...keys.get(), key])
      return () => {
        const at = keys.get().indexOf(key)
        keys.set(keys.get().filter((_, index) => index !== at))
      }
    },
  }
}
