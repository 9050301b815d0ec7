import { plainValues } from './keyValue'

/** Where a device keeps its number. Not "deviceId": earlier versions left some there that look like the push service's. */
export const numberKey = 'deviceNumber'

const mark = 'own-'

/** For a device that cannot ring: the backend asks for a number at every sign-in. */
export const drawNumber = () =>
  mark + Array.from({ length: 32 }, () => Math.floor(16 * Math.random()).toString(16)).join('')

/** For one that no push service knows. */
export const keepNumber = async () => {
  const id = drawNumber()
  await plainValues.set(numberKey, id)
  return id
}

/** Nothing can be sent to such a number. */
export const isOwnNumber = (deviceId: string) => !deviceId || deviceId.startsWith(mark)
