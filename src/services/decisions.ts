import { toDate, type Moment } from './dates'

/** Why nothing was sent: what the decision rests on is not as the user saw it any more. */
export const outdated = { code: 409, msg: '已由他人处理，请刷新' }

/** Looks whether something is still as the user saw it; nothing when no answer came. */
export interface Look {
  (): Promise<boolean | undefined>
}

type Row = Readonly<Record<string, unknown>>

const isNested = (value: unknown): value is Row => value instanceof Object && !(value instanceof Date)

/** Also as milliseconds. */
const isDated = (value: unknown) => value instanceof Date || /^(\d{4}-\d\d?-\d\d?|[12]\d{12}$)/.test(String(value))

/**
 * Whether two values of a field mean the same. The backend answers 80 for "80", a moment as number or as text and to
 * the second, and may leave out what is empty; a status that is missing is 0.
 */
export const sameValue = (field: string, one: unknown, other: unknown): boolean => {
  if (isNested(one) && isNested(other))
    return Object.keys({ ...one, ...other }).every(name => sameValue(name, one[name], other[name]))
  const [a, b] = [one, other]
    .map(value => value ?? '')
    .map(value => (value === '' && /status$/i.test(field) ? 0 : value))
  if (String(a) === String(b)) return true
  if (a === '' || b === '') return false
  if (isDated(a) || isDated(b)) return Math.abs(toDate(a as Moment).getTime() - toDate(b as Moment).getTime()) < 1000
  return (typeof a !== 'string' || typeof b !== 'string') && Number(a) === Number(b)
}

const isNow = (value: unknown) => Math.abs(toDate(value as Moment).getTime() - Date.now()) < 60_000

/** By record, what this phone has decided without getting an answer. */
const unanswered = new Map<string, Row>()

/** What became of the record meanwhile; a decision without an answer may have arrived all the same. */
const judge = (now: Row | undefined, shown: Row, wish: Row | undefined, sent: Row | undefined) => {
  if (!now) return wish ? 'changed' : 'done'
  const is = (some: Row | undefined, field: string) =>
    !!some && field in some && sameValue(field, now[field], some[field])
  // the moment of the press is another one by now
  const isThere = ([field, value]: [string, unknown]) =>
    value === undefined || is(wish, field) || (isNow(value) && is(sent, field))
  if (wish && sent && Object.entries(wish).every(isThere)) return 'done'
  // who deletes goes by the whole detail, which also shows what other records say, such as a line's name
  const isSame = (field: string) => is(shown, field) || is(sent, field) || (!wish && !(field in now))
  return Object.keys(shown).every(isSame) ? 'same' : 'changed'
}

export interface Decision<A> {
  /** Tells the record from all others. */
  key: string
  /** The record as it is stored now, if there still is one; nothing when no answer came. A new one is not read. */
  read: (() => Promise<readonly object[] | 'refused' | undefined>) | undefined
  /** The fields as the request sets them; without them it deletes the record. */
  wish?: object
  /** Fields of the record as the user saw them, and looks at others. */
  restsOn: readonly (object | Look)[]
  send: () => Promise<A | undefined>
}

/** Sends a request only while everything on which it rests is as the user saw it. */
export const decide = async <A>({ key, read, wish, restsOn, send }: Decision<A>) => {
  const isLook = (each: object | Look): each is Look => typeof each === 'function'
  const shown: Row = Object.assign({}, ...restsOn.filter(each => !isLook(each)))
  if (read && Object.keys(shown).length) {
    const rows = await read()
    if (!rows) return undefined
    // a backend that does not take the question judges by itself
    const state = rows === 'refused' ? 'same' : judge(rows[0] as Row, shown, wish as Row, unanswered.get(key))
    if (state !== 'same') {
      unanswered.delete(key)
      return (state === 'done' ? { code: 200 } : outdated) as A
    }
  }
  for (const look of restsOn.filter(isLook)) {
    const isSame = await look()
    if (!isSame) return isSame === undefined ? undefined : (outdated as A)
  }
  const answer = await send()
  if (answer || !read) unanswered.delete(key)
  else unanswered.set(key, { ...wish })
  return answer
}

/** Whether rows still hold in these fields what they held when the user saw them, and none came or went. */
export const sameRows = (shown: readonly object[], now: readonly object[], fields: readonly string[]) => {
  const [before, after] = [shown, now] as (readonly Row[])[]
  return (
    before.length === after.length &&
    before.every((row, place) => {
      const twin = row.id == null ? after[place] : after.find(({ id }) => String(id) === String(row.id))
      return !!twin && fields.every(field => sameValue(field, row[field], twin[field]))
    })
  )
}
