import { plainValues } from './keyValue'
import type { PushMessage } from './pushMessage'

const key = 'deviceId'

/** A browser has no push device of its own: it gets a number that it keeps. */
export const getDeviceId = async (): Promise<string> => {
  const known = await plainValues.get(key)
  if (known) return known
  const id = [...crypto.getRandomValues(new Uint8Array(16))].map(byte => byte.toString(16).padStart(2, '0')).join('')
  await plainValues.set(key, id)
  return id
}

export const listenToPush = (_listener: (message: PushMessage) => void) => () => {}

export const joinPlant = async (_plantId: string) => {}
