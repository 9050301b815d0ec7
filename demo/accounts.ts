import { randomBytes, randomInt } from 'node:crypto'
import type { Db } from './db.ts'
import { opens } from './password.ts'
import { Refusal } from './refusal.ts'

interface Session {
  username: string
  until: number
}

/** Who is signed in, by token. */
export interface Sessions {
  access: Map<string, Session>
  refresh: Map<string, Session>
}

const days = 24 * 60 * 60 * 1000

/**
 * Signs people in. Tokens outlive a fresh set of data, as long as it still knows the account.
 */
export class Accounts {
  readonly sessions: Sessions
  readonly #codes = new Map<string, { code: string; until: number }>()
  readonly #db: () => Db
  readonly #seconds: number

  constructor(
    db: () => Db,
    tokenSeconds: number,
    sessions: Sessions = { access: new Map<string, Session>(), refresh: new Map<string, Session>() },
  ) {
    this.sessions = sessions
    this.#db = db
    this.#seconds = tokenSeconds
  }

  #account(username: string) {
    const account = this.#db()
      .table('/rbac/user')
      .find(user => user.username === username)
    return account && ['false', '0'].includes(String(account.accountNonLocked)) ? undefined : account
  }

  #tokens(username: string, refresh: string = randomBytes(24).toString('hex')) {
    const account = this.#account(username)
    if (!account) throw new Refusal('账号不存在或已被锁定', 401)
    const now = Date.now()
    for (const [token, { until }] of this.sessions.access) if (until < now) this.sessions.access.delete(token)
    const access = randomBytes(24).toString('hex')
    this.sessions.access.set(access, { username, until: now + this.#seconds * 1000 })
    this.sessions.refresh.set(refresh, { username, until: now + 30 * days })
    return {
      access_token: access,
      refresh_token: refresh,
      token_type: 'bearer',
      expires_in: this.#seconds,
      userId: account.id,
      plantId: this.#db().table('/orgM/org').rows[0]?.plantId ?? null,
    }
  }

  byPassword(username: string, password: string) {
    const account = this.#account(username)
    if (!account || !opens(password, account.password)) throw new Refusal('账号或密码不正确', 401)
    return this.#tokens(username)
  }

  byRefreshToken(token: string) {
    const session = this.sessions.refresh.get(token)
    if (!session || session.until < Date.now()) throw new Refusal('登录已过期，请重新登录', 401)
    return this.#tokens(session.username, token)
  }

  byCode(mobile: string, code: string) {
    const sent = this.#codes.get(mobile)
    if (!sent || sent.until < Date.now() || sent.code !== code) throw new Refusal('验证码不正确或已过期', 401)
    this.#codes.delete(mobile)
    return this.#tokens(this.#byMobile(mobile)?.username ?? '')
  }

  #byMobile(mobile: string) {
    return this.#db().table('/rbac/user').find({ mobile })
  }

  /** Answers the code that would be sent; nothing when no account has the number. */
  newCode(mobile: string) {
    if (!this.#byMobile(mobile)) return undefined
    const code = String(randomInt(100_000, 1_000_000))
    this.#codes.set(mobile, { code, until: Date.now() + 5 * 60 * 1000 })
    return code
  }

  /** The account that an "Authorization" header stands for. */
  of(header: string | undefined) {
    const token = /^bearer (\w+)$/i.exec(header ?? '')?.[1]
    const session = this.sessions.access.get(token ?? '')
    return session && session.until > Date.now() ? this.#account(session.username) : undefined
  }
}
