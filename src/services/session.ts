import type { Id } from '../records/fields'
import { type Answer, queryText, send, succeeded } from './families'
import { navigate } from './navigation'
import { readPicture } from './readPicture'
import { apiRequest, formRequest } from './request'
import { baseUrl, clientCredential } from './settings'
import { onExpiredToken, saveToken, storage, type Tokens } from './storage'

/** The answer of every sign-in and refresh; a refused one carries `error` and no tokens. */
export interface TokenResponse extends Partial<Tokens> {
  userId?: Id
  plantId?: string
  error?: string
}

const hasTokens = (answer: TokenResponse | undefined): answer is TokenResponse & Tokens => !!answer?.access_token

const grant = (path: string, deviceId: string, data: Record<string, string>) =>
  formRequest<TokenResponse>(baseUrl + path, {
    method: 'POST',
    headers: { Authorization: clientCredential, 'Content-Type': 'application/x-www-form-urlencoded', deviceId },
    data,
  })

const signIn = async (...request: Parameters<typeof grant>) => {
  const answer = await grant(...request)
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

const refreshWith = async (refreshToken: string, deviceId: string) => {
  const answer = await grant('/oauth/token', deviceId, {
    grant_type: 'refresh_token',
    refresh_token: refreshToken,
    scope: 'all',
  })
  // The user may have signed out meanwhile, and another one in
  const current = await storage.read('refreshToken').catch(() => undefined)
  if (answer?.refresh_token && refreshToken === current) saveToken(answer as Tokens)
  return answer
}

/** Takes up the stored session when the app starts. */
export const refreshToken = async (deviceId: string) => {
  const stored = await storage.read('refreshToken').catch(() => undefined)
  return stored && deviceId ? refreshWith(stored, deviceId) : undefined
}

/** What the refresh needs of the store, which is built on top of the services. */
interface SessionState {
  deviceId: () => string
  isRefreshing: () => boolean
  startRefreshing: () => void
  endRefreshing: () => void
}

/** Fetches the next tokens beside the first request that finds the access token expired. */
export const keepTokensFresh = (state: SessionState) =>
  onExpiredToken(async expired => {
    const deviceId = state.deviceId()
    if (!deviceId) return navigate('Login')
    if (state.isRefreshing()) return
    state.startRefreshing()
    await refreshWith(expired, deviceId)
    state.endRefreshing()
  })

/** The empty text takes this phone's push messages away from the user. */
export const putDeviceId = send<{ deviceId: string }>('PUT', '/rbac/user/deviceId')

/** Sends the user's messages to this phone from now on. */
export const bindDevice = async (deviceId: string) => {
  if (succeeded(await putDeviceId({ deviceId }))) storage.save('boundDevice', deviceId)
}

export const isBound = async (deviceId: string) =>
  (await storage.read('boundDevice').catch(() => undefined)) === deviceId

export const changePassword = send<{ password: string; newPassword: string }>('POST', '/rbac/user/password')

interface UploadAnswer extends Answer {
  url?: string
  header?: { msgArray?: { desc?: string }[] }
}

/** Stores the file at a local address at the backend. */
export const upload = async (file: { path: string; name: string }) => {
  const body = new FormData()
  try {
    body.append('file', await readPicture(file.path), file.name)
  } catch {
    console.warn('Upload: the file cannot be read')
    return undefined
  }
  return apiRequest<UploadAnswer>(`${baseUrl}/sys/oss/upload`, { method: 'POST', body })
}
