import { createHmac, randomBytes, randomInt, timingSafeEqual } from 'node:crypto'
import { sameId, type Id } from '../src/records/fields.ts'
import type { UserAccount } from '../src/records/people.ts'
import type { Db, Stored } from './db.ts'
import { opens } from './password.ts'
import { Refusal } from './refusal.ts'

type Account = Stored<UserAccount>

interface Session {
  use: 'access' | 'refresh'
  username: string
  /** A name may go to somebody else once its account is deleted. */
  userId: Id
  until: number
  /** The phone that signed in, which messages to the user go to. */
  deviceId: string
}

const days = 24 * 60 * 60 * 1000

export const isLocked = ({ accountNonLocked }: { accountNonLocked?: unknown }) =>
  ['false', '0'].includes(String(accountNonLocked))

/**
 * Signs people in. A token says itself who it stands for, and is signed: people stay signed in when
 * the backend starts again with a fresh plant, as long as that still knows the account.
 */
export class Accounts {
  readonly #codes = new Map<string, { code: string; until: number; tries: number }>()
  readonly #db: () => Db
  readonly #seconds: number
  readonly #key: Buffer

  constructor(db: () => Db, tokenSeconds: number, key: Buffer = randomBytes(32)) {
    this.#db = db
    this.#seconds = tokenSeconds
    this.#key = key
  }

  #sign(text: string) {
    return createHmac('sha256', this.#key).update(text).digest('base64url')
  }

  #write(session: Session) {
    const text = Buffer.from(JSON.stringify({ ...session, nonce: randomInt(2 ** 47) })).toString('base64url')
    return `${text}.${this.#sign(text)}`
  }

  #read(token: string, use: Session['use']): Session | undefined {
    const [text = '', signature = ''] = token.split('.')
    const [given, right] = [Buffer.from(signature), Buffer.from(this.#sign(text))]
    if (given.length !== right.length || !timingSafeEqual(given, right)) return undefined
    const session = JSON.parse(Buffer.from(text, 'base64url').toString()) as Session
    return session.use === use && session.until > Date.now() ? session : undefined
  }

  /** Locked accounts count as none. */
  #account(isMeant: (account: Account) => boolean) {
    return this.#db()
      .table('/rbac/user')
      .find(account => isMeant(account) && !isLocked(account))
  }

  #named(name: string) {
    return this.#account(({ username }) => username === name)
  }

  #reachedAt(number: string) {
    return this.#account(({ mobile }) => mobile === number)
  }

  #accountOf({ username, userId }: Session) {
    return this.#account(one => one.username === username && sameId(one.id, userId))
  }

  #tokens(account: Account | undefined, deviceId: string, refreshToken?: string) {
    if (!account) throw new Refusal('账号不存在或已被锁定', 401)
    const now = Date.now()
    const session = { username: String(account.username), userId: account.id, deviceId }
    return {
      access_token: this.#write({ use: 'access', ...session, until: now + this.#seconds * 1000 }),
      refresh_token: refreshToken ?? this.#write({ use: 'refresh', ...session, until: now + 30 * days }),
      token_type: 'bearer',
      expires_in: this.#seconds,
      userId: account.id,
      plantId: this.#db().table('/orgM/org').rows[0]?.plantId ?? null,
    }
  }

  byPassword(nameOrMobile: string, password: string, deviceId: string) {
    const account = this.#named(nameOrMobile) ?? this.#reachedAt(nameOrMobile)
    if (!account || !opens(password, account.password)) throw new Refusal('账号或密码不正确', 401)
    return this.#tokens(account, deviceId)
  }

  byRefreshToken(token: string, deviceId: string) {
    const session = this.#read(token, 'refresh')
    if (!session) throw new Refusal('登录已过期，请重新登录', 401)
    return this.#tokens(this.#accountOf(session), deviceId || session.deviceId, token)
  }

  byCode(mobile: string, code: string, deviceId: string) {
    const sent = this.#codes.get(mobile)
    // a program would find it out within minutes
    const isValid = sent && sent.until > Date.now() && ++sent.tries <= 5
    if (!isValid || sent.code !== code) throw new Refusal('验证码不正确或已过期', 401)
    this.#codes.delete(mobile)
    return this.#tokens(this.#reachedAt(mobile), deviceId)
  }

  /** Answers the code that would be sent; nothing when no account has the number. */
  newCode(mobile: string) {
    if (!this.#reachedAt(mobile)) return undefined
    const code = String(randomInt(100_000, 1_000_000))
    this.#codes.set(mobile, { code, until: Date.now() + 5 * 60 * 1000, tries: 0 })
    return code
  }

  /** The account that an "Authorization" header stands for, and the phone that signed in. */
  of(header: string | undefined) {
    const session = this.#read(/^bearer (\S+)$/i.exec(header ?? '')?.[1] ?? '', 'access')
    const account = session && this.#accountOf(session)
    return account && { user: account, phone: session.deviceId }
  }

  /** Neither locked nor deleted. */
  isOpen(userId: Id) {
    return !!this.#account(({ id }) => sameId(id, userId))
  }
}
