import { joinPlant } from '../platform/push'
import { bindDevice } from '../services/session'

/** What is sent to this user or to the whole plant comes to this phone from now on. */
export const receivePushes = (deviceId: string, plantId?: string) => {
  void bindDevice(deviceId)
  if (plantId) joinPlant(plantId).catch(error => console.warn('joinPlant() failed', error))
}
