import { getDeviceId } from '../platform/push'
import { navigate } from '../services/navigation'
import { isBound, refreshToken } from '../services/session'
import { storage } from '../services/storage'
import { enter } from './enter'
import { receivePushes } from './receivePushes'
import { loadMain } from './switch'
import { preload } from './useLater'

const restore = async () => {
  let deviceId: string
  try {
    deviceId = await getDeviceId()
  } catch (error) {
    console.warn('getDeviceId() failed', error)
    return navigate('Login')
  }
  // The signed-in screens are loaded beside the request
  if (await storage.read('refreshToken').catch(() => undefined)) void preload(loadMain)
  const answer = await refreshToken(deviceId)
  if (!answer?.access_token || answer.error) return navigate('Login')
  enter(deviceId, answer)
  // A new installation has another push address, and no leave to show messages, while the session lives on
  if (!(await isBound(deviceId))) receivePushes(deviceId, answer.plantId)
}

let running: Promise<void> | undefined

/** Takes up the session of the last visit, or asks to sign in. */
export const restoreSession = () => (running ??= restore().finally(() => (running = undefined)))
