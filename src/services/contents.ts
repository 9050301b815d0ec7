import { formatDate, timeFormat, toDate, type Moment } from './dates'

export type Row = Readonly<Record<string, unknown>>

const isNested = (value: unknown): value is Row => value instanceof Object && !(value instanceof Date)
const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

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

/** A list travels as its text. */
const listIn = (value: unknown): unknown => {
  if (typeof value !== 'string' || !/^[[{]/.test(value)) return value
  try {
    return JSON.parse(value)
  } catch {
    return value
  }
}

/** Some fields keep of a moment only the day or the hour, as text: "2027-01-05", "09:58:44". */
export const isPartOf = (part: unknown, moment: unknown) =>
  isDated(moment) && /^[\d:-]{5,10}$/.test(String(part)) && timeFormat(toDate(moment as Moment)).includes(String(part))

/** Some keep its day as that day's midnight. */
export const isDayOf = (day: unknown, moment: unknown) =>
  isDated(day) && isDated(moment) && timeFormat(toDate(day as Moment)) === `${formatDate(moment as Moment)} 00:00:00`

/** What was sent of one record: of several that travel together the first. */
const firstOf = (sent: Row): Row => {
  const [first] = Object.values(sent).map(listIn).find(Array.isArray) ?? []
  return isNested(first) ? { ...first, ...sent } : sent
}

/**
 * Whether a new record is the one that was sent: it holds all of that. Nothing when it shows none of these fields. Its
 * status does not count, since somebody may have gone on with it at once, nor does a password, which is stored sealed.
 */
export const holds = (record: Row, sent: Row): boolean | undefined => {
  const told = Object.entries(firstOf(sent))
    .map(([field, value]) => [field, listIn(value), listIn(record[field])] as const)
    .filter(
      ([field, value, stored]) =>
        field in record &&
        !/^id$|status$|password$/i.test(field) &&
        !isEmpty(value) &&
        // what travels together becomes records of its own
        isNested(value) === isNested(stored),
    )
  if (!told.length) return undefined
  return told.every(([field, value, stored]) => {
    const isNothing = Number(value) === 0 && isEmpty(stored)
    return (
      isNothing ||
      sameValue(field, stored, value) ||
      [isPartOf, isDayOf].some(isPart => isPart(stored, value) || isPart(value, stored))
    )
  })
}

const isAt = (value: unknown, moment: number) =>
  isDated(value) && Math.abs(toDate(value as Moment).getTime() - moment) < 60_000

/** Something that was sent, and when. */
export type Said = readonly [contents: unknown, moment: number]

/** Whether the same was sent twice. The moment of the press is another one each time. */
export const isSaidAgain = ([one, at]: Said, [other, then]: Said): boolean => {
  const [a, b] = [listIn(one), listIn(other)]
  if (isNested(a) && isNested(b))
    return Object.keys({ ...a, ...b }).every(field => isSaidAgain([a[field], at], [b[field], then]))
  return String(a ?? '') === String(b ?? '') || (isAt(a, at) && isAt(b, then))
}

const isName = (field: string, value: unknown): value is string =>
  // that of a login, which few know of a colleague
  field !== 'userName' &&
  typeof value === 'string' &&
  !/(id|url|pics?|images?|password)$/i.test(field) &&
  /^[^\d[{].{0,39}$/.test(value)

/** The first texts in it: by these its user knows it, where no screen has a better name for it. */
export const nameOf = (sent: object) =>
  Object.entries(firstOf(sent as Row))
    .filter(([field, value]) => isName(field, value))
    .map(([, value]) => value)
    .slice(0, 4)
    .join(' ')
