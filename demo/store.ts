import type { Db, Row, Table } from './db.ts'
import type { Answer, Context } from './effect.ts'
import { followName } from './names.ts'
import { readQuery, select } from './query.ts'
import { Refusal } from './refusal.ts'
import { type Path, tables } from './tables.ts'

export interface Request {
  method: string
  path: string
  params: URLSearchParams
  body: Record<string, unknown>
}

/** Whole lists of these come under another name. */
const asList: string[] = ['/rbac/role', '/rbac/roleMenu', '/rbac/userRole']

/** The app asks for these without an order, to show what has just happened on top. */
const newestFirst: string[] = [
  '/hr/hrPayrollRecords',
  '/hr/hrSalwel',
  '/kaizen/discovery',
  '/kaizen/kaizen',
  '/kaizen/kaizenCentsFlow',
  '/kaizen/kaizenTask',
  '/lg/lgInvDeviationRecord',
  '/lg/lgRmFlow',
  '/ma/maEcList',
  '/ma/maEquPart',
  '/ma/maEquipment',
  '/pur/purOrder',
  '/pur/purQcccd',
  '/pur/purSupplierInfo',
  '/rbac/user',
]

const tableAt = (db: Db, path: string) => {
  const entity = path === '/lg/lgMps' ? '/lg/lgMps2' : path
  if (!Object.hasOwn(tables, entity)) throw new Refusal('没有这个接口', 404)
  return db.table(entity as Path) as unknown as Table<Record<string, unknown>>
}

const shown = (row: object) => {
  const { password: _, ...rest } = row as { password?: unknown }
  return rest
}

/** The asked page of rows that are in their order. */
export const pageOf = <R>(rows: readonly R[], current: number, size: number) => ({
  records: rows.slice((current - 1) * size, current * size),
  current,
  pages: Math.max(1, Math.ceil(rows.length / size)),
  size,
  total: rows.length,
})

export const list = (
  db: Db,
  { path, params }: Request,
  from: string,
  { where, show = row => row, more = [], seen = row => row }: NonNullable<Parameters<Context['list']>[1]> = {},
): Answer => {
  const table = tableAt(db, from)
  const asked = path.replace(/\/page$/, '')
  const query = readQuery(asked, params, table)
  if (newestFirst.includes(from) && !query.statistic)
    query.order.push({ field: 'gmtCreat', kind: 'time', direction: -1 })
  const all = ([...table.rows, ...more] as readonly Row[]).map(seen)
  const rows = select(where ? all.filter(where) : all, query)
  const out = (some: typeof rows) => (query.statistic ? some : some.map(row => shown(show(row as Row))))
  if (path !== asked) {
    const page = pageOf(rows, query.page, query.size || 10)
    return { code: 200, page: { ...page, records: out(page.records) } }
  }
  if (asList.includes(asked)) return { code: 200, list: out(rows) }
  return { code: 200, dataSource: out(rows) }
}

/** What a request does when nothing more is known about its path: list, add, change or delete rows. */
export const standard = (db: Db, request: Request): Answer => {
  const { method, path, params, body } = request
  if (method === 'GET') return list(db, request, path.replace(/\/(page|map)$/, ''))
  const table = tableAt(db, path)
  if (method === 'POST') {
    const { id } = table.insert(body)
    return path.startsWith('/rbac/') ? { code: 200, id } : { code: 200, savedId: id }
  }
  if (method === 'PUT') {
    const { id, ...changes } = body
    if (!id) throw new Refusal('缺少要修改的记录的 id')
    const before = table.find({ id })
    if (!before) throw new Refusal('要修改的记录不存在', 404)
    const rows = table.update({ id }, changes)
    followName(db, path, before, table.find({ id })!)
    return { code: 200, rows }
  }
  if (method === 'DELETE') {
    if (body.id && !params.size) params.set('id', String(body.id))
    const query = readQuery(path, params, table)
    if (!query.keyed) throw new Refusal('删除时必须指明记录')
    return { code: 200, rows: table.remove(row => query.tests.every(test => test(row))) }
  }
  throw new Refusal('没有这个接口', 404)
}
