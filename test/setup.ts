// What a phone keeps between starts lives in memory here
jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)
jest.mock('expo-secure-store', () => {
  const stored = new Map<string, string>()
  return {
    getItemAsync: async (key: string) => stored.get(key) ?? null,
    setItemAsync: async (key: string, text: string) => void stored.set(key, text),
    deleteItemAsync: async (key: string) => void stored.delete(key),
  }
})
