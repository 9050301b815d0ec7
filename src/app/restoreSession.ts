import { dispatch } from '../models'
import { getDeviceId } from '../platform/push'
import { navigate } from '../services/navigation'
import { keepDeviceBound, refreshToken } from '../services/session'

const restore = async () => {
  let deviceId: string
  try {
    deviceId = await getDeviceId()
  } catch (error) {
    console.warn('getDeviceId() failed', error)
    return navigate('Login')
  }
  dispatch({ type: 'device/save', payload: { deviceId } })
  const answer = await refreshToken(deviceId)
  if (!answer?.access_token || answer.error) return navigate('Login')
  const { userId, plantId } = answer
  dispatch({ type: 'login/save', payload: { userId, plantId } })
  dispatch({ type: 'myInfo/fetch', payload: { USER_ID$eq: userId } })
  navigate('Main')
  void keepDeviceBound(deviceId)
}

let running: Promise<void> | undefined

/** Takes up the session of the last visit, or asks to sign in. */
export const restoreSession = () => (running ??= restore().finally(() => (running = undefined)))
