import { plainValues } from './keyValue'
import { drawNumber } from './ownNumber'
import type { PushMessage } from './pushMessage'

const key = 'deviceNumber'

/** No push service knows a browser: it gets a number that it keeps. */
export const getDeviceId = async (): Promise<string> => {
  const known = await plainValues.get(key)
  if (known) return known
  const id = drawNumber()
  await plainValues.set(key, id)
  return id
}

export const listenToPush = (_listener: (message: PushMessage) => void) => () => {}

export const joinPlant = async (_plantId: string) => {}
