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
  /** Whose tokens these are. */
  userId: Id
  dashboardSettings: PanelSettings[]
  /** Forms about Andon calls that nobody has sent yet. */
  andonDrafts: Record<string, object>
  /** What somebody has begun to store or to book: all of it is owed, or may be done a second time by mistake. */
  acts: readonly object[]
  /** What lies on the tugger trains. */
  freight: readonly object[]
}

interface Entry<T> {
  data: T
  expires?: number
}

const day = 24 * 60 * 60 * 1000

const plain: readonly (keyof Stored)[] = ['dashboardSettings', 'andonDrafts', 'acts', 'freight']
const storeOf = (key: keyof Stored) => (plain.includes(key) ? plainValues : protectedValues)

const load = async <K extends keyof Stored>(key: K): Promise<Entry<Stored[K]> | undefined> => {
  const text = await storeOf(key).get(key)
  try {
    return JSON.parse(text ?? 'null') ?? undefined
  } catch {
    // Cut off while it was written. The parser's own message would quote it
    return undefined
  }
}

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
  userId?: Id
}

/** The access token counts as expired four minutes early, so that the next one is there in time. */
export const saveToken = ({ access_token, refresh_token, expires_in, userId }: Tokens) => {
  // First, because the old one may be worth nothing now: a phone that is switched off in between keeps the session
  storage.save('refreshToken', refresh_token, 30 * day)
  storage.save('accessToken', access_token, 1000 * (expires_in - 240))
  if (userId !== undefined) storage.save('userId', userId)
}

export const removeTokens = () => {
  storage.remove('accessToken')
  storage.remove('refreshToken')
}

export const saveDashboardSettings = (panels: PanelSettings[]) => storage.save('dashboardSettings', panels, 3000 * day)

let renew = async () => {}

/** Called whenever the access token of a session is needed and is missing or of no more use. */
export const onUselessToken = (hook: typeof renew) => {
  renew = hook
}

/** The access token, an expired one too: the next one is fetched beside the request that needs it now. */
export const readAccessToken = async () => {
  await storage.read('refreshToken')
  const entry = await load('accessToken')
  if (!entry || !isFresh(entry)) void renew()
  return entry?.data
}

/** The token after one that the backend refused, or nothing when it cannot be had now. Fails without a session. */
export const replaceAccessToken = async (refused: string) => {
  if ((await load('accessToken'))?.data === refused) await renew()
  await storage.read('refreshToken')
  const next = (await load('accessToken'))?.data
  return next === refused ? undefined : next
}
