import { getDeviceId, joinPlant } from '../platform/push'
import { putDeviceId } from '../services/session'

/** A phone that no push service knows can sign in all the same. */
export const findDeviceId = () =>
  getDeviceId().catch(error => {
    console.warn('getDeviceId() failed', error)
    return ''
  })

/** What is sent to this user or to the whole plant comes to this phone from now on. */
export const receivePushes = (deviceId: string, plantId?: string) => {
  void putDeviceId({ deviceId })
  if (plantId) joinPlant(plantId).catch(error => console.warn('joinPlant() failed', error))
}
