import { type FieldKinds, type Id, type Kind, moments, type RecordOf } from '../src/records/fields.ts'
import type { KpiValue } from '../src/records/kpi.ts'
import { Bucket } from './bucket.ts'
import { sealed } from './password.ts'
import { needs, shares, signed } from './needs.ts'
import { Refusal } from './refusal.ts'
import { type Path, tables } from './tables.ts'
import { toStored } from './values.ts'

export type Row = Readonly<Record<string, unknown>> & { readonly id: Id }
export type RecordAt<P extends Path> = RecordOf<(typeof tables)[P]>
export type Stored<R> = Readonly<R> & { readonly id: Id; readonly gmtCreat: number; readonly gmtModified: number }
type KpiPath = '/kpi/kpiDay' | '/kpi/kpiWeek' | '/kpi/kpiMonth' | '/kpi/kpiYear'
type Match<R> = Partial<R> | ((row: Stored<R>) => boolean)

const plainName = (name: string) => name.replaceAll('_', '').toLowerCase()

interface Ways {
  /** Other columns for the same fields. */
  synonyms?: Record<string, string>
  firstId?: number
  /** What a record can't be without. */
  needs?: Record<string, string>
}

export class Table<R extends object> {
  #rows: Stored<R>[] = []
  #nextId: number
  readonly #columns = new Map<string, { field: string; kind: Kind }>()
  /** A record that nobody has described yet takes any field. */
  readonly #open: boolean
  readonly #needs: Record<string, string>
  /** While a request is handled: what it stores has to make sense. */
  isStrict = false

  constructor(fields: FieldKinds, { synonyms = {}, firstId = 1, needs = {} }: Ways = {}) {
    this.#needs = needs
    this.#nextId = firstId
    this.#open = Object.keys(fields).length === 1
    for (const [field, kind] of Object.entries({ ...fields, ...moments }))
      this.#columns.set(plainName(field), { field, kind })
    for (const [column, field] of Object.entries(synonyms))
      this.#columns.set(plainName(column), this.#columns.get(plainName(field))!)
  }

  /** `LOCATION_NB`, `locationNb` and `locationnb` all name the same field. */
  column(name: string, sample?: unknown) {
    const known = this.#columns.get(plainName(name))
    if (known) return known
    if (!this.#open) throw new Refusal(`没有字段 ${name}`)
    const added = { field: name, kind: typeof sample === 'number' ? 'number' : 'text' } as const
    if (sample !== undefined && sample !== null) this.#columns.set(plainName(name), added)
    return added
  }

  get rows(): readonly Stored<R>[] {
    return this.#rows
  }

  find(match: Match<R>): Stored<R> | undefined {
    return this.#rows.find(test(match))
  }

  where(match: Match<R>): Stored<R>[] {
    return this.#rows.filter(test(match))
  }

  insert(record: R): Stored<R> {
    const now = Date.now()
    const values = this.#read(record)
    if (this.isStrict) this.#check({ ...blank(this.#needs), ...values })
    const id = (values.id ||= this.#nextId) as Id
    // beyond it numbers have gaps, and the next records would get no id of their own
    if (Number(id) > Number.MAX_SAFE_INTEGER / 2) throw new Refusal(`编号 ${id} 过大`)
    if (Number(id) >= this.#nextId) this.#nextId = Number(id) + 1
    else if (this.find(row => String(row.id) === String(id))) throw new Refusal(`编号 ${id} 已存在`)
    const { gmtCreat = now, gmtModified = gmtCreat } = record as { gmtCreat?: number; gmtModified?: number }
    const row = { ...values, gmtCreat, gmtModified }
    this.#rows.push(row as unknown as Stored<R>)
    return row as unknown as Stored<R>
  }

  insertAll(records: readonly R[]) {
    return records.map(record => this.insert(record))
  }

  /** Changes only the fields given; answers how many rows there were. */
  update(match: Match<R>, changes: Partial<R>) {
    const { id: _, ...values } = this.#read(changes)
    if (this.isStrict) this.#check(values)
    const hit = test(match)
    let count = 0
    this.#rows = this.#rows.map(row => {
      if (!hit(row)) return row
      count++
      return { ...row, ...values, gmtModified: Date.now() }
    })
    return count
  }

  remove(match: Match<R>) {
    const hit = test(match)
    const before = this.#rows.length
    this.#rows = this.#rows.filter(row => !hit(row))
    return before - this.#rows.length
  }

  /** Returns what brings the rows of this moment back. */
  snapshot() {
    const rows = [...this.#rows]
    return () => void (this.#rows = rows)
  }

  #check(values: Record<string, unknown>) {
    for (const [field, value] of Object.entries(values)) {
      if (field in this.#needs && !String(value ?? '')) throw new Refusal(`请填写${this.#needs[field]}`)
      if (field in shares && (Number(value) < 0 || Number(value) > 1))
        throw new Refusal(`${shares[field]}应在0到1之间：${String(value)}`)
      if (typeof value === 'number' && value < 0 && !signed.includes(field)) throw new Refusal(`不能为负数：${value}`)
    }
  }

  #read(record: object) {
    const values: Record<string, unknown> = {}
    for (const [name, value] of Object.entries(record)) {
      if (value === undefined) continue
      const { field, kind } = this.column(name, value)
      if (field in moments) continue
      if (field !== 'password') values[field] = toStored(kind, value, name)
      else if (value) values[field] = sealed(String(value))
    }
    return values
  }
}

const blank = (needs: object) => Object.fromEntries(Object.keys(needs).map(field => [field, null]))

const test = <R extends object>(match: Match<R>): ((row: Stored<R>) => boolean) => {
  if (typeof match === 'function') return match
  const wanted = Object.entries(match)
  return row => wanted.every(([field, value]) => String(row[field as keyof R]) === String(value))
}

const synonyms: { [P in Path]?: Record<string, string> } = {
  '/hr/hrPayLeave': { EMPLOYEE_NAME: 'realName' },
  '/hr/employee': { cName: 'realName' },
}

/** Meetings and tasks belong to an improvement project or to a training, by one field for both. */
const firstIds: { [P in Path]?: number } = { '/hr/hrTrainingProgram': 500_001 }

export class Db {
  /** The pictures that records refer to by key. */
  readonly bucket = new Bucket()
  readonly #tables = new Map(
    Object.entries(tables).map(([path, fields]) => [
      path,
      new Table<object>(fields, {
        synonyms: synonyms[path as Path],
        firstId: firstIds[path as Path],
        needs: needs[path as Path],
      }),
    ]),
  )

  /** What a plant can tell of its figures, worked out from its records at this moment. */
  figures: (path: KpiPath, kpiName: string | undefined, orgId: string | undefined) => KpiValue[] = () => []

  /** `db.table('/andon/andon').insert({ … })`: records are checked against the fields of that path. */
  table<P extends Path>(path: P) {
    return this.#tables.get(path) as unknown as Table<RecordAt<P>>
  }

  /** Either all of the changes that `work` makes, or none when it throws. */
  change<T>(work: () => T): T {
    const all = [...this.#tables.values()]
    const undo = all.map(table => table.snapshot())
    for (const table of all) table.isStrict = true
    try {
      return work()
    } catch (error) {
      undo.forEach(restore => restore())
      throw error
    } finally {
      for (const table of all) table.isStrict = false
    }
  }
}

export type Seed = (db: Db) => void
