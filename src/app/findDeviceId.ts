import { getDeviceId } from '../platform/push'

/** A phone that no push service knows can sign in all the same. */
export const findDeviceId = () =>
  getDeviceId().catch(error => {
    console.warn('getDeviceId() failed', error)
    return ''
  })
