import { dispatch } from '../models'
import type { Session } from '../services/session'

/** Tells the store who uses this phone. */
export const setUser = (deviceId: string, { userId, plantId }: Session) => {
  dispatch({ type: 'device/save', payload: { deviceId } })
  dispatch({ type: 'login/save', payload: { userId, plantId } })
  // What the user before left here must not be shown, or even saved, as this one's
  dispatch({ type: 'myInfo/clear' })
  dispatch({ type: 'myInfo/fetch', payload: { USER_ID$eq: userId } })
}
