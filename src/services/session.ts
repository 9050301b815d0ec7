import { onRemovedElsewhere } from '../platform/keyValue'
import type { Id } from '../records/fields'
import { queryText, send, succeeded } from './api'
import { navigate } from './navigation'
import { apiRequest, formRequest, sendForm } from './request'
import { baseUrl, clientCredential } from './settings'
import { onUselessToken, removeTokens, saveToken, storage, type Tokens } from './storage'

/** The answer of every sign-in and refresh; a refused one carries `error` and no tokens. */
interface TokenResponse extends Partial<Tokens> {
  userId?: Id
  plantId?: string
  error?: string
}

const hasTokens = (answer: TokenResponse | undefined): answer is TokenResponse & Tokens => !!answer?.access_token

const grant = (path: string, deviceId: string, data: Record<string, string>) =>
  [
    baseUrl + path,
    {
      method: 'POST',
      headers: { Authorization: clientCredential, 'Content-Type': 'application/x-www-form-urlencoded', deviceId },
      data,
    },
  ] as const

const signIn = async (...request: Parameters<typeof grant>) => {
  const answer = await formRequest<TokenResponse>(...grant(...request))
  if (!hasTokens(answer)) return undefined
  saveToken(answer)
  return answer
}

/** Nothing for a refused sign-in and for a failed one. */
export const login = (user: { username: string; password: string; deviceId: string }) =>
  signIn('/oauth/token', user.deviceId, {
    grant_type: 'password',
    username: user.username,
    password: user.password,
    scope: 'all',
  })

export const smsLogin = (user: { mobile: string; smsCode: string; deviceId: string }) =>
  signIn('/authentication/mobile', user.deviceId, { mobile: user.mobile, smsCode: user.smsCode })

export const sendSms = (query: { mobile: string }, deviceId: string) => {
  void apiRequest(`${baseUrl}/code/sms?${queryText(query)}`, { headers: { deviceId } })
}

const readRefreshToken = () => storage.read('refreshToken').catch(() => undefined)

/** Fetches the next tokens of the stored session. */
export const refreshToken = async (deviceId: string): Promise<TokenResponse | undefined> => {
  const sent = await readRefreshToken()
  if (!sent || !deviceId) return undefined
  const fields = { grant_type: 'refresh_token', refresh_token: sent, scope: 'all' }
  const { status, data: answer } = await sendForm<TokenResponse>(...grant('/oauth/token', deviceId, fields))
  // The user may have signed out meanwhile, or another one in, or another tab may have been quicker
  if (sent !== (await readRefreshToken())) return answer ?? refreshToken(deviceId)
  if (answer?.refresh_token) saveToken(answer as Tokens)
  // The backend has ended the session: nothing works in it any more, not even signing out
  else if (status === 400 || status === 401) removeTokens()
  return answer
}

/** What the refresh needs of the store, which is built on top of the services. */
interface SessionState {
  deviceId: () => string
  isRefreshing: () => boolean
  startRefreshing: () => void
  endRefreshing: () => void
}

/** Fetches the next tokens for the first request that finds the access token useless; the others share them. */
export const keepTokensFresh = (state: SessionState) => {
  let running: Promise<void> | undefined
  onUselessToken(async () => {
    const deviceId = state.deviceId()
    if (!deviceId) return navigate('Login')
    if (!state.isRefreshing()) {
      state.startRefreshing()
      running = refreshToken(deviceId).then(state.endRefreshing)
    }
    return running
  })
  // Or another tab of the browser would go on with the records of one user and the tokens of the next
  onRemovedElsewhere('refreshToken', () => navigate('AuthLoading'))
}

/** The empty text takes this phone's push messages away from the user. */
export const putDeviceId = send<{ deviceId: string }>('PUT', '/rbac/user/deviceId')

/** Sends the user's messages to this phone from now on. */
export const bindDevice = async (deviceId: string) => {
  if (succeeded(await putDeviceId({ deviceId }))) storage.save('boundDevice', deviceId)
}

export const isBound = async (deviceId: string) =>
  (await storage.read('boundDevice').catch(() => undefined)) === deviceId

export const changePassword = send<{ password: string; newPassword: string }>('POST', '/rbac/user/password')
