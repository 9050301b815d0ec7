import { plainValues } from './keyValue'
import { keepNumber, numberKey } from './ownNumber'
import type { PushMessage } from './pushMessage'

/** No push service knows a browser: it gets a number that it keeps. */
export const getDeviceId = async () => (await plainValues.get(numberKey)) ?? keepNumber()

export const listenToPush = (_listener: (message: PushMessage) => void) => () => {}

export const joinPlant = async (_plantId: string) => {}
