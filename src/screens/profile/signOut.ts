import { succeeded } from '../../services/api'
import { navigate } from '../../services/navigation'
import { putDeviceId } from '../../services/session'
import { removeTokens } from '../../services/storage'
import { showToast } from '../../services/toast'

/** Nothing is given up before the backend has let go of this phone: it would ring for ever. */
export const signOut = async () => {
  if (!succeeded(await putDeviceId({ deviceId: '' }))) return showToast('解绑失败，请重新退出')
  removeTokens()
  navigate('Login')
}
