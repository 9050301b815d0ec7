import type { Id } from '../src/records/fields.ts'
import type { UserAccount } from '../src/records/people.ts'
import type { Db, Row, Stored } from './db.ts'
import type { Message } from './push.ts'
import type { Path } from './tables.ts'

export interface Answer {
  code: number
  msg?: string
  savedId?: Id
  rows?: number
  [figure: string]: unknown
}

export interface Context {
  db: Db
  /** The signed-in account. */
  user: Stored<UserAccount>
  /** What it gave as its own number when it signed in. */
  phone: string
  /** The parsed JSON body; an empty object when the request has none. */
  body: Record<string, unknown>
  /** The query as it came, keys such as "LINE_ID$eq" included. */
  query: Record<string, string>
  push: (userId: Id | null | undefined, message: Message) => void
  /** Whether this user has the app open. */
  hears: (userId: Id | null | undefined) => boolean
  /** What the request would do without the effect: store, change, delete or list rows. */
  next: () => Answer
  /**
   * Answers a list as the query asks (conditions, order, pages), out of the rows that `where` lets
   * through; `show` changes each row on its way out. `more` stands beside what is stored. `seen` leaves of a row what
   * the caller may know: he cannot search the rest either.
   */
  list: (
    path: Path,
    options?: {
      where?: (row: Row) => boolean
      show?: (row: Row) => object
      more?: readonly object[]
      seen?: (row: Row) => Row
    },
  ) => Answer
}

/**
 * What an operation does beyond storing its record, by method and path: `'POST /andon/andon'`. A GET
 * stands for its "/page" form as well. Throw a `Refusal` to answer an error: all changes made until
 * then are taken back.
 */
export type Effects = Record<string, (context: Context) => Answer>
