// What navigate() reaches, before anything is drawn
import './switch'
import { navigate } from '../services/navigation'
import { hasSession, refreshToken } from '../services/session'
import { enter } from './enter'
import { findDeviceId } from './findDeviceId'
import { loadMain } from './switch'
import { preload } from '../components/useLater'

const restore = async () => {
  if (!(await hasSession())) return navigate('Login')
  // The signed-in screens are loaded beside the request
  void preload(loadMain)
  const deviceId = await findDeviceId()
  const session = await refreshToken(deviceId)
  if (session === 'refused') return navigate('Login')
  if (session === 'unheard') return session
  if (!(await enter(deviceId, session))) return 'unheard'
}

let running: ReturnType<typeof restore> | undefined

/** Takes up the session of the last visit, or asks to sign in; "unheard" while the backend does not answer. */
export const restoreSession = () => (running ??= restore().finally(() => (running = undefined)))
