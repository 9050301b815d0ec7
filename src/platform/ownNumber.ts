const mark = 'own-'

/** For a device that no push service knows: the backend asks for a number at every sign-in. */
export const drawNumber = () =>
  mark + Array.from({ length: 32 }, () => Math.floor(16 * Math.random()).toString(16)).join('')

/** Nothing can be sent to such a number. */
export const isOwnNumber = (deviceId: string) => !deviceId || deviceId.startsWith(mark)
