import { dispatch, readRows } from '../models'
import { isOwnNumber } from '../platform/ownNumber'
import { joinPlant } from '../platform/push'
import { putDeviceId, type Session } from '../services/session'
import { dropPushes } from './Pushes'

/** Whoever may not read his account may have a phone that rings. */
const hasNoPhone = async ({ userId }: Session) => {
  const [account] = (await readRows('user', { ID$eq: userId })) ?? []
  return !!account && !account.deviceId
}

/** What is sent to this user or to the whole plant comes to this phone from now on. */
const receivePushes = async (deviceId: string, session: Session) => {
  if (session.plantId) joinPlant(session.plantId).catch(error => console.warn('joinPlant() failed', error))
  // whoever looks at the app at a computer too wants his phone to go on ringing
  if (isOwnNumber(deviceId) && !(await hasNoPhone(session))) return
  void putDeviceId({ deviceId })
}

/** Tells the store who uses this phone, and has his messages come here. */
export const setUser = (deviceId: string, session: Session) => {
  const { userId, plantId } = session
  dispatch({ type: 'device/save', payload: { deviceId } })
  dispatch({ type: 'login/save', payload: { userId, plantId } })
  // What the user before left here must not be shown, or even saved, as this one's
  dropPushes()
  dispatch({ type: 'myInfo/clear' })
  dispatch({ type: 'myInfo/fetch', payload: { USER_ID$eq: userId } })
  void receivePushes(deviceId, session)
}
