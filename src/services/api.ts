import { columnOf, type Column, type Draft, type Id } from '../records/fields'
import { type Moment, timeFormat } from './dates'
import { decide, type Decision, type Look } from './decisions'
import { encode } from './encode'
import { apiRequest, type Method } from './request'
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
}

const lists = new Set<string>()
/** An operation's path begins with that of the records which it is about. */
const entityOf = (path: string) => path.split('/', 3).join('/')

/** GET of a list: whole, or a page of it when the filter has a page size. */
export const paged = <R, Plain = unknown, A = ListAnswer<R>>(path: string): Reads<R, Plain, A> => {
  lists.add(path)
  return filter => getRows<A>(url(filter?.size_page ? `${path}/page` : path, filter))
}

/**
 * The id of the newest record that matches, 0 when there is none, null where the backend does not tell. `path` is that
 * of an operation which stores such records.
 */
export const newest = async (path: string, filter: object): Promise<Id | null | undefined> => {
  const entity = entityOf(path)
  const known = Object.fromEntries(Object.entries(filter).filter(([, value]) => isSet(value)))
  if (!lists.has(entity)) return null
  const query = { ...known, ID$orderBy: 'DESC', current_page: 1, size_page: 1 }
  const answer = await getRows<ListAnswer<{ id?: Id }>>(url(`${entity}/page`, query))
  if (!isTold(answer)) return undefined
  // nothing tells a record without names from others: only that the backend answers is known then
  const records = Object.keys(known).length ? (answer.page?.records ?? answer.dataSource) : undefined
  return records ? (records[0]?.id ?? 0) : null
}

/** GET without pages: a list of rows or, with its own answer type, named figures. */
export const plain =
  <R, Plain = unknown, A = ListAnswer<R>>(path: string): Reads<R, Plain, A> =>
  filter =>
    getRows<A>(url(path, filter))

/** GET of figures grouped by the backend: sums by month, by part, by category. */
export const grouped = <R, Row = Figure>(path: string) =>
  plain<R, { xValue$orderBy?: 'ASC' | 'DESC' }, ListAnswer<Row>>(path)

/** GET of the path alone, whatever the caller passes. */
export const bare =
  <R>(path: string) =>
  (..._ignored: unknown[]) =>
    getRows<ListAnswer<R>>(url(path))

interface NoSuchField {
  noSuchField: true
}
/** Forbids what the backend does not know, also in a body that was put together before. */
type Only<B, Known> = B & { [K in Exclude<keyof B, keyof Known>]?: NoSuchField }

/** What a decision rests on: fields of its record as the user saw them, and looks at others (`unchanged`). */
export type Basis<R> = readonly (Draft<R> | Look)[]

/** An operation that stores a record, as a parameter. */
export interface Save<B> {
  (body: B, ...restsOn: Basis<NoInfer<B>>): Promise<Answer | undefined>
  path?: string
}

/** Sends a decision about the record of this id, if there is one yet, while what it rests on is as the user saw it. */
const decideOn = <A>(path: string, id: unknown, decision: Omit<Decision<A>, 'key' | 'read'>, column = 'ID') => {
  if (!decision.restsOn.length) return decision.send()
  const entity = entityOf(path)
  const filter = { [`${column}$eq`]: id, current_page: 1, size_page: 1 }
  const read = async () => {
    const answer = await getRows<ListAnswer<object>>(url(`${entity}/page`, filter))
    if (!isTold(answer)) return undefined
    return (succeeded(answer) && (answer.page?.records ?? answer.dataSource)) || 'refused'
  }
  return decide({ key: `${entity} ${id}`, read: isSet(id) ? read : undefined, ...decision })
}

/**
 * PUT of a record that has an id, POST of a new one.
 *
 *   putOrder({ id, status: 3 }, { status: order.status })
 */
export const save = <R, More = unknown, A = Answer>(path: string) =>
  Object.assign(
    <B extends Draft<R> & More>(record: Only<B, Draft<R> & More>, ...restsOn: Basis<R>) => {
      const { id } = record as { id?: Id | null }
      const method = isStored({ id }) ? 'PUT' : 'POST'
      const send = () => exchange<A>(baseUrl + path, { method, body: record })
      return decideOn(path, id, { wish: record, restsOn, send })
    },
    { path },
  )

/** DELETE by key. Without one nothing is sent: the backend might take that for every record. */
export const remove =
  <R, Plain = unknown>(path: string) =>
  async (key: Filter<R> & Plain, ...restsOn: Basis<R>) => {
    const values = Object.values(key)
    if (!values.length || values.some(value => ['', 'null'].includes(text(value)))) return undefined
    return decideOn(path, values[0], { restsOn, send: () => exchange<Answer>(url(path, key), { method: 'DELETE' }) })
  }

/** PUT of values that travel in the query; it has no body. */
export const putQuery =
  <Q extends object>(path: string) =>
  (values?: Q, ...restsOn: readonly Look[]) =>
    decideOn(path, null, { restsOn, send: () => exchange<Answer>(url(path, values), { method: 'PUT' }) })

/**
 * A fixed method with a JSON body; with `needs`, nothing is sent while that field is not set. `knownBy` is the field that
 * tells the record from others.
 */
export const send = <R, A = Answer>(
  method: Method,
  path: string,
  needs?: keyof R,
  knownBy = 'id' as keyof R & string,
) =>
  Object.assign(
    async <B extends R>(body: Only<B, R>, ...restsOn: Basis<R>) => {
      if (needs && !isSet(body[needs])) return undefined
      const wish = method === 'DELETE' ? undefined : body
      const decision = { wish, restsOn, send: () => exchange<A>(baseUrl + path, { method, body }) }
      return decideOn(path, body[knownBy], decision, columnOf(knownBy))
    },
    { path },
  )
