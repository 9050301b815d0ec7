import { dispatch } from '../models'
import type { Id } from '../records/fields'
import { navigate } from '../services/navigation'

/** Tells the store who uses this phone, and opens the signed-in screens. */
export const enter = (deviceId: string, { userId, plantId }: { userId?: Id; plantId?: string }) => {
  dispatch({ type: 'device/save', payload: { deviceId } })
  dispatch({ type: 'login/save', payload: { userId, plantId } })
  // What the user before left here must not be shown, or even saved, as this one's
  dispatch({ type: 'myInfo/clear' })
  dispatch({ type: 'myInfo/fetch', payload: { USER_ID$eq: userId } })
  navigate('Main')
}
