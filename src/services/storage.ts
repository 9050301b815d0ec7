import { plainValues, protectedValues } from '../platform/keyValue'
import type { Id } from '../records/fields'

export interface PanelSettings {
  orgId: Id
  orgName: string
  part1?: string[]
  part2?: string[]
}

interface Stored {
  accessToken: string
  refreshToken: string
  /** Where the backend sends the user's messages, as far as this phone has told it. */
  boundDevice: string
  dashboardSettings: PanelSettings[]
}

interface Entry<T> {
  data: T
  expires?: number
}

const day = 24 * 60 * 60 * 1000

const storeOf = (key: keyof Stored) => (key === 'dashboardSettings' ? plainValues : protectedValues)

const load = async <K extends keyof Stored>(key: K): Promise<Entry<Stored[K]> | undefined> =>
  JSON.parse((await storeOf(key).get(key)) ?? 'null') ?? undefined

const isFresh = (entry: Entry<unknown>) => entry.expires === undefined || Date.now() < entry.expires

const logFailure = (error: unknown) => console.warn('Storage failed:', error instanceof Error ? error.message : error)

/** What outlives a start of the app. Reading a key that is missing or has expired fails. */
export const storage = {
  read: async <K extends keyof Stored>(key: K): Promise<Stored[K]> => {
    const entry = await load(key)
    if (!entry || !isFresh(entry)) throw new Error(`${key} is ${entry ? 'expired' : 'missing'}`)
    return entry.data
  },
  /** `lifetime` in milliseconds; none means for ever. */
  save: <K extends keyof Stored>(key: K, data: Stored[K], lifetime?: number) => {
    const entry: Entry<Stored[K]> = { data, expires: lifetime === undefined ? undefined : Date.now() + lifetime }
    storeOf(key).set(key, JSON.stringify(entry)).catch(logFailure)
  },
  remove: (key: keyof Stored) => {
    storeOf(key).remove(key).catch(logFailure)
  },
}

export interface Tokens {
  access_token: string
  refresh_token: string
  /** Seconds. */
  expires_in: number
}

/** The access token counts as expired four minutes early, so that the next one is there in time. */
export const saveToken = ({ access_token, refresh_token, expires_in }: Tokens) => {
  storage.save('accessToken', access_token, 1000 * (expires_in - 240))
  storage.save('refreshToken', refresh_token, 30 * day)
}

export const removeTokens = () => {
  storage.remove('accessToken')
  storage.remove('refreshToken')
}

export const saveDashboardSettings = (panels: PanelSettings[]) => storage.save('dashboardSettings', panels, 3000 * day)

let renew: (refreshToken: string) => void = () => {}

/** Called with the refresh token whenever the access token is needed and has expired or is missing. */
export const onExpiredToken = (hook: typeof renew) => {
  renew = hook
}

/** The access token, an expired one too: the next one is fetched beside the request that needs it now. */
export const readAccessToken = async () => {
  const refreshToken = await storage.read('refreshToken')
  const entry = await load('accessToken')
  if (!entry || !isFresh(entry)) renew(refreshToken)
  return entry?.data
}
