import { navigate } from '../services/navigation'
import type { Session } from '../services/session'
import { loadMain } from './switch'
import { preload } from '../components/useLater'

/** Opens the signed-in screens; false when they cannot be loaded now. */
export const enter = async (deviceId: string, session: Session) => {
  // The store comes with them: the sign-in does without it
  const main = await preload(loadMain)
  if (!main) return false
  main.setUser(deviceId, session)
  navigate('Main')
  return true
}
