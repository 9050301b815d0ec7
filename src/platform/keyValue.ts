import AsyncStorage from '@react-native-async-storage/async-storage'
import * as SecureStore from 'expo-secure-store'

interface KeyValue {
  get: (key: string) => Promise<string | null>
  set: (key: string, text: string) => Promise<void>
  remove: (key: string) => Promise<void>
}

/** The phone writes slowly: reads see the last write at once, and writes keep their order. */
const remembered = (store: KeyValue): KeyValue => {
  const known = new Map<string, string | null>()
  let lastWrite = Promise.resolve()
  const write = (key: string, text: string | null) => {
    known.set(key, text)
    lastWrite = lastWrite.catch(() => {}).then(() => (text === null ? store.remove(key) : store.set(key, text)))
    return lastWrite
  }
  return {
    get: async key => {
      const text = known.has(key) ? null : await store.get(key)
      if (!known.has(key)) known.set(key, text)
      return known.get(key) ?? null
    },
    set: write,
    remove: key => write(key, null),
  }
}

// The phone may be locked while the answer with the next tokens arrives. No copy of it goes to the next phone
const options = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }

/** Encrypted by the phone with a key that never leaves it. */
export const protectedValues = remembered({
  get: key => SecureStore.getItemAsync(key),
  set: (key, text) => SecureStore.setItemAsync(key, text, options),
  remove: key => SecureStore.deleteItemAsync(key),
})

export const plainValues = remembered({
  get: key => AsyncStorage.getItem(key),
  set: (key, text) => AsyncStorage.setItem(key, text),
  remove: key => AsyncStorage.removeItem(key),
})

/** On a phone nobody else has these values; a browser has tabs. */
export const restartWhenChanged = (_key: string, _isNeeded: () => boolean) => {}
