import { failureText } from '../../components/kit'
import { getState, placeOf } from '../../models'
import { isOwnNumber } from '../../platform/ownNumber'
import { readAll, succeeded } from '../../services/api'
import { navigate } from '../../services/navigation'
import { putDeviceId } from '../../services/session'
import { removeTokens } from '../../services/storage'
import { showToast } from '../../services/toast'

/** Takes the user's messages from this phone; another one of his keeps them. */
const letGo = async () => {
  const { login, device } = getState()
  const accounts = await readAll(placeOf('user'), { ID$eq: login.userId })
  if (accounts === undefined) return undefined
  const phone = accounts?.[0]?.deviceId
  // not everybody may read accounts: then only a phone has the messages
  const isHere = phone ? phone === device.deviceId : !isOwnNumber(device.deviceId)
  return isHere ? putDeviceId({ deviceId: '' }) : { code: 200 }
}

/** Nothing is given up before the backend has let go of this phone: it would ring for ever. */
export const signOut = async () => {
  const answer = await letGo()
  if (!succeeded(answer)) return showToast(failureText(answer, '解绑失败，请重新退出'))
  removeTokens()
  navigate('Login')
}
