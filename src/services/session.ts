import { Platform } from 'react-native'
import { queryText, send } from './api'
import { pause } from './insist'
import { navigate } from './navigation'
import { apiRequest, formRequest } from './request'
import { baseUrl, clientCredential } from './settings'
import { onUselessToken, removeTokens, saveToken, storage, type Tokens } from './storage'

export interface Session extends Tokens {
  plantId?: string
}

/** Why there is no session: the backend said no, or nothing was heard of it that makes sense. */
export type NoSession = 'refused' | 'unheard'

const askForTokens = async (
  path: string,
  deviceId: string,
  data: Record<string, string>,
): Promise<Session | NoSession> => {
  const { status, data: answer } = await formRequest<Partial<Session> & { error?: string }>(baseUrl + path, {
    method: 'POST',
    headers: { Authorization: clientCredential, 'Content-Type': 'application/x-www-form-urlencoded', deviceId },
    data,
  })
  if (answer?.access_token) return answer as Session
  return answer?.error || status === 400 || status === 401 ? 'refused' : 'unheard'
}

const signIn = async (...request: Parameters<typeof askForTokens>) => {
  const answer = await askForTokens(...request)
  if (typeof answer === 'object') saveToken(answer)
  return answer
}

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

export const hasSession = async () => !!(await readRefreshToken())

/** Fetches the next tokens of the stored session. Only a refusal ends it: nothing works in it any more then. */
export const refreshToken = async (deviceId: string): Promise<Session | NoSession> => {
  const sent = await readRefreshToken()
  if (!sent || !deviceId) return 'refused'
  const answer = await askForTokens('/oauth/token', deviceId, {
    grant_type: 'refresh_token',
    refresh_token: sent,
    scope: 'all',
  })
  // what a quicker tab has got takes a moment to arrive
  if (answer === 'refused' && Platform.OS === 'web') await pause(1000)
  // The user may have signed out meanwhile, or another one in, or another tab may have been quicker
  if (sent !== (await readRefreshToken())) return typeof answer === 'object' ? answer : refreshToken(deviceId)
  // a backend that has no new refresh token leaves it at the old one
  if (typeof answer === 'object') saveToken({ ...answer, refresh_token: answer.refresh_token || sent })
  else if (answer === 'refused') removeTokens()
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
}

/** Sends the user's messages to this phone from now on; with the empty text to none. */
export const putDeviceId = send<{ deviceId: string }>('PUT', '/rbac/user/deviceId')

export const changePassword = send<{ password: string; newPassword: string }>('POST', '/rbac/user/password')
