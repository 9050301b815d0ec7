import { columnOf } from '../records/fields'
import { holds, sameValue, type Row } from './contents'
import { toDate, type Moment } from './dates'

/** A request that changes something, as data: it can be kept and sent again. */
export interface Write {
  method: 'POST' | 'PUT' | 'DELETE' | 'PATCH'
  /** Without the address of the backend, with whatever travels in the query. */
  path: string
  body?: object
  /** The question that finds the records which it changes. A new one has none. */
  of?: Readonly<Record<string, unknown>>
  /** What these show afterwards, where that is not the body. */
  shows?: object
}

export const changesOf = ({ shows, body }: Write) => (shows ?? body ?? {}) as Row

/** Why nothing was sent: the record is not as the user saw it any more. */
export const outdated = { code: 409, msg: '已由他人处理，请刷新' }
/** The same, when it is something else on which the decision rests. */
export const shaken = { code: 409, msg: '已由他人处理，请核对后重新提交' }

interface Said {
  msg?: string
}
/** The record was decided by somebody else. */
export const isOutdated = (answer: Said | undefined) => answer?.msg === outdated.msg
/** That, or what the decision rests on has changed. */
export const isLate = (answer: Said | undefined) => isOutdated(answer) || answer?.msg === shaken.msg

/** Nothing tells whether it has arrived, or its user has gone to look. */
export const unsure = { code: 409, msg: '请先核对，再决定是否重新提交' }
export const isUnsure = (answer: Said | undefined) => answer?.msg === unsure.msg

/** Looks whether something is still as the user saw it; nothing when no answer came. */
export interface Look {
  (): Promise<boolean | undefined>
}

/** The first two words of a path name the records which it is about. */
export const entityOf = (path: string) => path.split(/[/?]/, 3).join('/')

/** Whether a question like `{ ID$eq: 5 }` or `{ ID$in: [5, 6] }` is about this record. */
export const isAbout = (row: object, question: object) =>
  Object.entries(question).every(([key, wanted]) =>
    Object.entries(row).some(
      ([field, value]) =>
        [`${columnOf(field)}$eq`, `${columnOf(field)}$in`].includes(key) &&
        [wanted].flat().map(String).includes(String(value)),
    ),
  )

/**
 * What this phone has sent without getting an answer. It may have arrived: a difference that it explains is no work of
 * somebody else.
 */
let unanswered: readonly Write[] = []

const isSameRecord = (one: Write, other: Write) =>
  !!one.of && entityOf(one.path) === entityOf(other.path) && JSON.stringify(one.of) === JSON.stringify(other.of)

/** Its record is known again. */
export const forget = (write: Write) => {
  unanswered = unanswered.filter(one => !isSameRecord(one, write))
}

export const noteAnswer = (write: Write, answer: unknown) => {
  if (answer) forget(write)
  else unanswered = [...unanswered, write]
}

const sentAbout = (entity: string, row: Row) =>
  unanswered.filter(({ path, of }) => of && entityOf(path) === entity && isAbout(row, of))

const isSame = (entity: string, field: string, shown: unknown, now: Row) =>
  sameValue(field, shown, now[field]) ||
  sentAbout(entity, now)
    .map(changesOf)
    .some(changes => field in changes && sameValue(field, changes[field], now[field]))

const isNow = (value: unknown) => Math.abs(toDate(value as Moment).getTime() - Date.now()) < 60_000

/** What became of a record that was `shown` to somebody who now decides about it. */
export const judge = (write: Write, now: Row | undefined, shown: Row): 'same' | 'done' | 'changed' => {
  const isDeletion = write.method === 'DELETE'
  if (!now) return isDeletion ? 'done' : 'changed'
  const entity = entityOf(write.path)
  const earlier = sentAbout(entity, now)
  // the moment of the press is another one by now
  const hasArrived = (one: Write) =>
    Object.entries(changesOf(write)).every(
      ([field, value]) =>
        value === undefined ||
        sameValue(field, now[field], value) ||
        (isNow(value) && sameValue(field, now[field], changesOf(one)[field])),
    )
  if (!isDeletion && earlier.some(hasArrived)) return 'done'
  // who deletes goes by the whole detail, which also shows what other records say, such as a line's name
  const isUnchanged = (field: string) => isSame(entity, field, shown[field], now) || (isDeletion && !(field in now))
  return Object.keys(shown).every(isUnchanged) ? 'same' : 'changed'
}

/**
 * Whether rows still hold in these fields what they held when the user saw them, and none came or went. `path` is that
 * of their list: what this phone has changed there itself does not count.
 */
export const sameRows = (shown: readonly object[], now: readonly object[], fields: readonly string[], path = '') => {
  const entity = entityOf(path)
  const [before, after] = [shown, now] as (readonly Row[])[]
  const twinOf = (row: Row, rows: readonly Row[], place: number) =>
    row.id == null ? rows[place] : rows.find(({ id }) => String(id) === String(row.id))
  const isOwn = (row: Row) =>
    unanswered.some(write => {
      return write.method === 'POST' && entityOf(write.path) === entity && holds(row, changesOf(write))
    })
  const others = after.filter((row, place) => twinOf(row, before, place) || !isOwn(row))
  return (
    before.length === others.length &&
    before.every((row, place) => {
      const twin = twinOf(row, others, place)
      return !!twin && fields.every(field => isSame(entity, field, row[field], twin))
    })
  )
}
