import { columnOf, type Column, type Draft, type Id } from '../records/fields'
import { isDayOf, isPartOf, nameOf, sameValue, type Row } from './contents'
import { type Moment, timeFormat } from './dates'
import {
  changesOf,
  entityOf,
  forget,
  isAbout,
  judge,
  noteAnswer,
  outdated,
  shaken,
  unsure,
  type Look,
  type Write,
} from './decisions'
import { encode } from './encode'
import { insist, readUser } from './insist'
import { apiRequest } from './request'
import { baseUrl } from './settings'

type Asked<R, Operator extends string, Value> = { [K in `${Column<R>}$${Operator}`]?: Value }

/** Column and operator joined by "$", sent in the order in which the keys were added. */
export type Filter<R> = Asked<R, 'eq' | 'ne' | 'like' | 'likeRight' | 'isNotNUll', Id | null> &
  Asked<R, 'gt' | 'ge' | 'lt' | 'le', Moment | null> &
  Asked<R, 'in', string | readonly Id[]> &
  Asked<R, 'orderBy', 'ASC' | 'DESC'> & {
    current_page?: number
    size_page?: number
    sql$select?: readonly string[]
    sql$groupBy?: string | readonly string[]
    sql$apply?: string
    last$last?: string
    limit$last?: string
    LIMIT$last?: string
  }

/** A row of grouped figures, under the names that the `sql$select` gives them. */
export interface Figure {
  label?: string | null
  value?: number | null
  xValue?: string | null
  yValue?: number | null
}

export interface Answer {
  code?: number | string
  msg?: string
  savedId?: Id
  rows?: number
  /** What became of a transfer, whose answer has no code of its own. */
  res?: string
  /** What the phone calls that to which this is the answer. */
  name?: string
  /** Some of it is stored, and `msg` says what became of the rest. */
  isPartly?: boolean
  /** Sends the rest once more, or forgets it. */
  goOn?: () => Promise<Answer>
  giveUp?: () => Promise<void>
  /** A change that has not arrived: sent again later on, it would go over what others have changed since. */
  isStale?: boolean
}

export interface ListAnswer<R> extends Answer {
  dataSource?: R[]
  page?: { records: R[]; current: number; pages: number }
}

export const succeeded = <A extends Answer>(answer: A | undefined): answer is A & { code: number | string } =>
  Number(answer?.code) === 200

/** Whether a look-up was answered. Another code than 200 says that nothing is there, 401 only who may not ask. */
export const isTold = <A extends Answer>(answer: A | undefined): answer is A =>
  answer?.code !== undefined && Number(answer.code) !== 401

/** The backend could not answer: that says nothing of what it holds. */
export const isFault = ({ code }: Answer) => Number(code) >= 500 && Number(code) < 600

/** The backend has said what it holds, or that there is nothing. */
export const isKnown = <A extends Answer>(answer: A | undefined): answer is A => isTold(answer) && !isFault(answer)

const isSet = (value: unknown) => value !== undefined && value !== null && value !== '' && value !== 0

export const isStored = (record: { id?: Id | null }) => isSet(record.id)

/** Unset values and empty lists travel as "null", which matches no record. An empty text is a part of every name. */
const text = (value: unknown) =>
  value instanceof Date ? timeFormat(value) : String(Array.isArray(value) ? value.join(',') || null : (value ?? null))

export const queryText = (filter: object) =>
  Object.entries(filter)
    .map(([key, value]) => `${key}=${encode(text(value))}`)
    .join('&')

const url = (path: string, filter?: object) => baseUrl + path + (filter ? `?${queryText(filter)}` : '')

const gatewayFaults = [502, 503, 504]

/**
 * An error of the framework around a backend has no `code` but a `status`: the path or a key is unknown there. A gateway
 * that heard nothing of the backend is no answer, since the request may have arrived.
 */
const exchange = async <A>(...request: Parameters<typeof apiRequest>): Promise<A | undefined> => {
  const answer = await apiRequest<Answer & { status?: number }>(...request)
  if (answer?.res !== undefined) return { ...answer, code: answer.res === 'success' ? 200 : 400, msg: answer.res } as A
  if (!answer?.status || answer.code !== undefined) return answer as A
  return gatewayFaults.includes(answer.status) ? undefined : ({ code: answer.status, msg: '后台出错' } as A)
}

const asList = (rows: unknown) => [rows].flat().filter(row => row && typeof row === 'object')

/**
 * Some paths answer a single record without a list around it, and no record as null; those of accounts and roles call
 * their rows `list`. Callers always get a list, by one name.
 */
const getRows = async <A>(address: string): Promise<A | undefined> => {
  const answer = await exchange<ListAnswer<unknown> & { list?: unknown[] }>(address)
  if (answer?.list) answer.dataSource = answer.list
  if (answer?.dataSource !== undefined) answer.dataSource = asList(answer.dataSource)
  if (answer?.page) answer.page = { ...answer.page, records: asList(answer.page.records) }
  return answer as A
}

/** An operation that reads rows. Named, so that the compiler's messages stay short. */
interface Reads<R, Plain, A> {
  (filter?: Filter<R> & Plain): Promise<A | undefined>
  path?: string
  isPaged?: boolean
}

/** Where a list is read, as data. */
export interface ListPlace {
  path: string
  isPaged?: boolean
}

/** GET of a list: whole, or a page of it when the filter has a page size. */
export const paged = <R, Plain = unknown, A = ListAnswer<R>>(path: string): Reads<R, Plain, A> => {
  const read = (filter?: Filter<R> & Plain) => getRows<A>(url(filter?.size_page ? `${path}/page` : path, filter))
  return Object.assign(read, { path, isPaged: true })
}

/** So an OAuth2 server answers, without a code, whose role lacks the path: that tells nothing of what is there. */
const isBarred = (answer: object | undefined) => (answer as { error?: string } | undefined)?.error === 'access_denied'

/** The first rows that answer a question: nothing when no answer came, null where the backend does not take it. */
const readPage = async (path: string, question: object, most: number) => {
  const query = { ...question, current_page: 1, size_page: most }
  const answer = await getRows<ListAnswer<Row>>(url(`${path}/page`, query))
  if (!isTold(answer)) return isBarred(answer) ? null : undefined
  const { page, dataSource } = answer
  return succeeded(answer) ? { rows: page?.records ?? dataSource ?? [], isAll: (page?.pages ?? 1) < 2 } : null
}

/** What is stored by now of the records which a path is about, the newest first. */
export const readStored = async (path: string, question: object, most: number) => {
  const page = await readPage(entityOf(path), { ...question, ID$orderBy: 'DESC' }, most)
  return page && page.rows
}

/** All rows of a list that answer a question, or null where the backend does not tell, or not all. */
export const readAll = async ({ path, isPaged }: ListPlace, question: object) => {
  if (isPaged) {
    const page = await readPage(path, question, 1000)
    return page && (page.isAll ? page.rows : null)
  }
  const answer = await getRows<ListAnswer<Row>>(url(path, question))
  if (!isTold(answer)) return isBarred(answer) ? null : undefined
  return isFault(answer) ? null : (answer.dataSource ?? answer.page?.records ?? [])
}

/** GET without pages: a list of rows or, with its own answer type, named figures. */
export const plain = <R, Plain = unknown, A = ListAnswer<R>>(path: string): Reads<R, Plain, A> =>
  Object.assign((filter?: Filter<R> & Plain) => getRows<A>(url(path, filter)), { path })

/** GET of figures grouped by the backend: sums by month, by part, by category. */
export const grouped = <R, Row = Figure>(path: string) =>
  plain<R, { xValue$orderBy?: 'ASC' | 'DESC' }, ListAnswer<Row>>(path)

/** GET of the path alone, whatever the caller passes. */
export const bare = <R>(path: string) =>
  Object.assign((..._ignored: unknown[]) => getRows<ListAnswer<R>>(url(path)), { path })

interface NoSuchField {
  noSuchField: true
}
/** Forbids what the backend does not know, also in a body that was put together before. */
type Only<B, Known> = B & { [K in Exclude<keyof B, keyof Known>]?: NoSuchField }

/** What a decision rests on: fields of its record as the user saw them, and looks at others (`unchanged`). */
export type Basis<R> = readonly (Draft<R> | Look)[]

/** An operation that changes something, as a parameter. */
export interface Save<B> {
  (body: B, ...restsOn: Basis<NoInfer<B>>): Promise<Answer | undefined>
  /** Its request as data; nothing as long as that lacks what it must not lack. */
  write: (body: B) => Write | undefined
}

export const sendWrite = async <A = Answer>(write: Write): Promise<A | undefined> => {
  const { method, path, body } = write
  const answer = await exchange<A & object>(baseUrl + path, { method, ...(body && { body }) })
  noteAnswer(write, answer)
  return isBarred(answer) ? ({ code: 403, msg: '没有权限' } as A) : answer
}

/** The records that a write changes, the newest first: null where the backend does not tell, nothing when no answer came. */
const readRecordsOf = async ({ path, of = {} }: Write) => {
  const rows = await readStored(path, of, 1000)
  return rows && rows.filter(row => isAbout(row, of))
}

/**
 * Whether a write has arrived that changes records or deletes them; nothing when no answer came. 'unseen' is what its
 * records do not show, such as a password.
 */
export const findChange = async (write: Write): Promise<Answer | 'missing' | 'unseen' | undefined> => {
  const done = { code: 200 }
  // what nothing shows may be repeated
  if (!write.of) return 'missing'
  const records = await readRecordsOf(write)
  if (!records) return records === null ? 'unseen' : undefined
  if (write.method === 'DELETE') return records.length ? 'missing' : done
  const [record] = records
  // of those that it names none is missing
  const named = Math.max(...Object.values(write.of).map(value => [value].flat().length))
  if (!record || records.length < named) return 'missing'
  const changes = Object.entries(changesOf(write)).filter(([, value]) => value !== undefined)
  const isShown = ([field, value]: [string, unknown]) =>
    sameValue(field, record[field], value) || isPartOf(record[field], value)
  const unlike = changes.filter(change => !isShown(change))
  if (unlike.some(([field, value]) => field in record && !isDayOf(record[field], value))) return 'missing'
  return unlike.length ? 'unseen' : done
}

/**
 * Whether what a write rests on is as the user saw it: fields of its record, and whatever looks there are. Otherwise
 * this is the answer in its place.
 */
export const lookFirst = async (
  write: Write,
  restsOn: readonly (object | Look)[],
): Promise<Answer | 'same' | undefined> => {
  const isLook = (each: object | Look): each is Look => typeof each === 'function'
  const shown: Row = Object.assign({}, ...restsOn.filter(each => !isLook(each)))
  const [records, ...looks] = await Promise.all([
    // also where it rests on nothing: without a network nothing is sent
    write.of ? readRecordsOf(write) : null,
    ...restsOn.filter(isLook).map(look => look()),
  ])
  if (records === undefined) return undefined
  // a backend that does not take the question judges by itself
  const state = records && Object.keys(shown).length ? judge(write, records[0], shown) : 'same'
  if (state !== 'same') {
    forget(write)
    return state === 'done' ? { code: 200 } : outdated
  }
  return looks.includes(false) ? shaken : looks.includes(undefined) ? undefined : 'same'
}

/** A decision is sent only while what it rests on is as the user saw it, and waits until its truth is known. */
const change = async <A = Answer>(write: Write | undefined, restsOn: readonly (object | Look)[]) => {
  if (!write) return undefined
  const state = await lookFirst(write, restsOn)
  if (state !== 'same') return state as A | undefined
  const user = await readUser()
  const answer = await sendWrite<A>(write)
  if (answer || !write.of) return answer
  // what rests on nothing may be repeated: who has no network is told so at once
  const look = () => findChange(write)
  const truth = await (restsOn.length ? insist(look, user) : look())
  // to say it twice changes nothing, and only an answer can tell
  if (truth === 'unseen') return (await sendWrite<A>(write)) ?? (unsure as A)
  if (truth && truth !== 'missing') return truth as A
  // who has gone on meanwhile is told which one has not arrived
  const [record] = (await readRecordsOf(write)) ?? []
  return record && ({ name: nameOf(record) } as A)
}

/**
 * PUT of a record that has an id, POST of a new one.
 *
 *   putOrder({ id, status: 3 }, { status: order.status })
 *
 * `shows` is for a body whose fields are called otherwise in the record.
 */
export const save = <R, More = unknown, A = Answer>(path: string, shows?: (body: Draft<R> & More) => Draft<R>) => {
  const write = (body: Draft<R> & More): Write => {
    const { id } = body as { id?: Id | null }
    if (!isStored({ id })) return { method: 'POST', path, body }
    return { method: 'PUT', path, body, of: { ID$eq: id }, shows: shows?.(body) }
  }
  const put = <B extends Draft<R> & More>(record: Only<B, Draft<R> & More>, ...restsOn: Basis<R>) =>
    change<A>(write(record), restsOn)
  return Object.assign(put, { write })
}

/** Keys also come as `id` or `id$eq`. */
const questionOf = (key: object) =>
  Object.fromEntries(
    Object.entries(key).map(([name, value]) => {
      const [column, operator = 'eq'] = name.split('$')
      return [`${/[a-z]/.test(column!) ? columnOf(column!) : column}$${operator}`, value]
    }),
  )

/** DELETE by key. Without one nothing is sent: the backend might take that for every record. */
export const remove = <R, Plain = unknown>(path: string) => {
  const write = (key: Filter<R> & Plain): Write | undefined => {
    const values = Object.values(key)
    const isOpen = !values.length || values.some(value => ['', 'null'].includes(text(value)))
    return isOpen ? undefined : { method: 'DELETE', path: `${path}?${queryText(key)}`, of: questionOf(key) }
  }
  return Object.assign((key: Filter<R> & Plain, ...restsOn: Basis<R>) => change(write(key), restsOn), { write })
}

/** Which records a request changes that names them in a way of its own, and what they show afterwards. */
type Trace<B> = (body: B) => Pick<Write, 'of' | 'shows'>

/** PUT of values that travel in the query; it has no body. */
export const putQuery = <Q extends object>(path: string, trace: Trace<Q>) => {
  const write = (values: Q): Write => ({ method: 'PUT', path: `${path}?${queryText(values)}`, ...trace(values) })
  return Object.assign((values: Q, ...restsOn: readonly Look[]) => change(write(values), restsOn), { write })
}

/**
 * A fixed method with a JSON body; with `needs`, nothing is sent while that field is not set. `knownBy` is the field that
 * tells the record from others.
 */
export const send = <R extends object, A = Answer>(
  method: Write['method'],
  path: string,
  needs?: keyof R,
  knownBy: (keyof R & string) | Trace<R> = 'id' as keyof R & string,
) => {
  const trace: Trace<R> =
    typeof knownBy === 'function'
      ? knownBy
      : body => (isSet(body[knownBy]) ? { of: { [`${columnOf(knownBy)}$eq`]: body[knownBy] } } : {})
  const write = (body: R): Write | undefined =>
    needs && !isSet(body[needs]) ? undefined : { method, path, body, ...trace(body) }
  const put = async <B extends R>(body: Only<B, R>, ...restsOn: Basis<R>) => change<A>(write(body), restsOn)
  return Object.assign(put, { write })
}
