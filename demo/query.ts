import type { Kind } from '../src/records/fields.ts'
import { type Aggregate, aggregate, aggregates, conditions } from './aggregates.ts'
import type { Row } from './db.ts'
import { Refusal } from './refusal.ts'
import { span, toFlag, toTime } from './values.ts'

type Columns = { column(name: string): { field: string; kind: Kind } }
type Test = (row: Row) => boolean

type Order = { field: string; kind?: Kind; direction: 1 | -1 }[]

export interface Query {
  tests: Test[]
  /** Whether a test names its rows by value, as a deletion must. */
  keyed: boolean
  order: Order
  /** The order of a statistic's answered rows, by their own names. */
  resultOrder: Order
  statistic: Aggregate | undefined
  limit: number
  page: number
  size: number
}

const limits = ['limit 1', 'limit 5', 'limit 10', 'limit 20']

const nothing: Test = () => false

const compare = {
  gt: (order: number) => order > 0,
  ge: (order: number) => order >= 0,
  lt: (order: number) => order < 0,
  le: (order: number) => order <= 0,
  eq: (order: number) => order === 0,
  ne: (order: number) => order !== 0,
}

/** Where a stored value stands in relation to the asked one: before (-1), at (0) or after it (1). */
const position = (kind: Kind, asked: string, name: string): ((value: unknown) => number) => {
  const wrong = () => new Refusal(`查询条件 ${name} 的值不正确`)
  if (kind === 'time') {
    const [from, to] = span(asked) ?? []
    if (from === undefined || to === undefined) throw wrong()
    return value => {
      const time = toTime(value)
      return time < from ? -1 : time >= to ? 1 : 0
    }
  }
  if (kind === 'flag') {
    const flag = toFlag(asked)
    if (flag === undefined) throw wrong()
    return value => Number(value) - flag
  }
  const number = Number(asked)
  // ids may have more digits than a number can tell apart
  if (kind === 'id') return value => (String(value) === asked ? 0 : Number(value) < number ? -1 : 1)
  if (kind === 'number') {
    if (asked.trim() === '' || Number.isNaN(number)) throw wrong()
    return value => Number(value) - number
  }
  return value => (String(value) < asked ? -1 : String(value) > asked ? 1 : 0)
}

const isEmpty = (value: unknown) => value === null || value === undefined || value === ''

const condition = (operator: string, field: string, kind: Kind, asked: string, name: string): Test => {
  // a search for nothing in particular
  if (asked === '' && ['like', 'likeRight'].includes(operator)) return () => true
  // how the app sends an unset choice and an empty list
  if (asked === 'null' || asked === '') return nothing
  const low = asked.toLowerCase()
  switch (operator) {
    case 'in': {
      const each = asked.split(',').map(one => condition('eq', field, kind, one, name))
      return row => each.some(test => test(row))
    }
    case 'like':
      return row => !isEmpty(row[field]) && String(row[field]).toLowerCase().includes(low)
    case 'likeRight':
      return row => !isEmpty(row[field]) && String(row[field]).toLowerCase().startsWith(low)
    case 'isNotNUll':
      if (asked !== 'true') throw new Refusal(`查询条件 ${name} 的值不正确`)
      return row => !isEmpty(row[field])
  }
  if (!Object.hasOwn(compare, operator)) throw new Refusal(`不支持的查询条件 ${name}`)
  const holds = compare[operator as keyof typeof compare]
  const place = position(kind, asked, name)
  return row => !isEmpty(row[field]) && holds(place(row[field]))
}

const count = (text: string, name: string) => {
  const number = Number(text)
  if (!Number.isInteger(number) || number < 1) throw new Refusal(`${name} 的值不正确`)
  return number
}

/** Reads the query of a request. `path` chooses the aggregates that it may ask for. */
export const readQuery = (path: string, params: Iterable<[string, string]>, columns: Columns): Query => {
  const query: Query = {
    tests: [],
    keyed: false,
    order: [],
    resultOrder: [],
    statistic: undefined,
    limit: Infinity,
    page: 1,
    size: 0,
  }
  const pairs = [...params]
  const column = (name: string) => {
    const found = columns.column(name)
    // whoever could search them would find them out letter by letter
    if (found.field === 'password') throw new Refusal(`没有字段 ${name}`)
    return found
  }
  const selected = pairs.find(([key]) => key === 'sql$select')?.[1]
  if (selected !== undefined) {
    const groupBy = pairs.find(([key]) => key === 'sql$groupBy')?.[1]
    query.statistic = aggregates.find(one => one.path === path && one.select === selected && one.groupBy === groupBy)
    if (!query.statistic) throw new Refusal('不支持的统计方式')
  }
  for (const [key, value] of pairs) {
    const [name = '', operator] = key.split('$')
    if (key === 'current_page') query.page = count(value, key)
    else if (key === 'size_page') query.size = count(value, key)
    else if (key === 'sql$select') continue
    else if (key === 'sql$groupBy') {
      if (!query.statistic) throw new Refusal('不支持的统计方式')
    } else if (key === 'sql$apply') {
      const test = Object.hasOwn(conditions, value) && conditions[value]
      if (!test) throw new Refusal('不支持的附加条件')
      query.tests.push(test)
    } else if (operator === 'last') {
      if (!limits.includes(value)) throw new Refusal('不支持的条数限制')
      query.limit = Number(value.slice('limit '.length))
    } else if (operator?.toLowerCase() === 'orderby') {
      const direction = { ASC: 1, DESC: -1 }[value.toUpperCase()] as 1 | -1 | undefined
      if (!direction) throw new Refusal(`排序方式 ${key} 的值不正确`)
      const { labels = {}, figure } = query.statistic ?? {}
      if (Object.hasOwn(labels, name) || name === figure?.name) query.resultOrder.push({ field: name, direction })
      else query.order.push({ ...column(name), direction })
    } else {
      const { field, kind } = column(name)
      // the one key for which no value has a meaning: the top of the menu tree
      const top = path === '/rbac/user/myMenuList' && value === 'null'
      // a part of a name is enough to find somebody
      const isPart = name === 'cName' || (path === '/hr/hrPayLeave' && name === 'EMPLOYEE_NAME')
      const how = isPart ? 'like' : (operator ?? 'eq')
      query.tests.push(top ? row => isEmpty(row[field]) : condition(how, field, kind, value, key))
      if (value !== 'null' && value !== '' && ['eq', 'in', undefined].includes(operator)) query.keyed = true
    }
  }
  return query
}

const sortKey = (kind: Kind | undefined, value: unknown) => {
  if (isEmpty(value)) return -Infinity
  if (kind === 'time') return toTime(value)
  if (kind === 'id' && !Number.isNaN(Number(value))) return Number(value)
  return value as string | number
}

const sorted = <R extends Readonly<Record<string, unknown>>>(rows: R[], order: Order): R[] => {
  if (!order.length) return rows
  const keyed = rows.map(row => ({ row, keys: order.map(({ field, kind }) => sortKey(kind, row[field])) }))
  keyed.sort((a, b) => {
    for (const [i, { direction }] of order.entries()) {
      const [x, y] = [a.keys[i]!, b.keys[i]!]
      if (x === y) continue
      if (x === -Infinity) return -direction
      if (y === -Infinity) return direction
      return x < y ? -direction : direction
    }
    return 0
  })
  return keyed.map(({ row }) => row)
}

/** The rows that a query asks for, in its order, before they are cut into pages. */
export const select = (rows: readonly Row[], query: Query): Readonly<Record<string, unknown>>[] => {
  const hits = sorted(
    rows.filter(row => query.tests.every(test => test(row))),
    query.order,
  )
  const results = query.statistic ? sorted(aggregate(hits, query.statistic), query.resultOrder) : hits
  return results.slice(0, query.limit)
}
