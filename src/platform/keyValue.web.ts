/** Nothing is kept in memory: another tab may have signed in or out. */
export const plainValues = {
  get: async (key: string) => localStorage.getItem(key),
  set: async (key: string, text: string) => localStorage.setItem(key, text),
  remove: async (key: string) => localStorage.removeItem(key),
}

// A browser has no protected store that outlives a closed tab
export const protectedValues = plainValues
