/** What the browser refuses to keep, because it is full or told to forget, lasts as long as the page. */
const unkept = new Map<string, string>()

const write = (key: string, text?: string) => {
  unkept.delete(key)
  try {
    if (text === undefined) localStorage.removeItem(key)
    else localStorage.setItem(key, text)
  } catch (error) {
    console.warn('The browser keeps nothing:', (error as Error).name)
    if (text !== undefined) unkept.set(key, text)
  }
}

const read = (key: string) => {
  try {
    // Always from the browser: another tab may have signed in or out
    return unkept.get(key) ?? localStorage.getItem(key)
  } catch {
    return null
  }
}

export const plainValues = {
  get: async (key: string) => read(key),
  set: async (key: string, text: string) => write(key, text),
  remove: async (key: string) => write(key),
}

// A browser has no protected store that outlives a closed tab
export const protectedValues = plainValues

/** Loads the page anew, with all that it holds in memory, when another tab has changed the value. */
export const restartWhenChanged = (key: string, isNeeded: () => boolean) =>
  addEventListener('storage', event => {
    if (event.key === key && isNeeded()) location.reload()
  })
