import { sameId, type Id } from '../src/records/fields.ts'
import type { Db, Row } from './db.ts'
import { type Path, tables } from './tables.ts'

/** What others know by its name alone: the field with the name, and what they call it. */
const names: { [P in Path]?: readonly [own: string, ...copies: string[]] } = {
  '/orgM/org': ['orgName', 'lineName', 'departmentName', 'department', 'memberDepartment', 'region'],
  '/prd/prdLineStation': ['opName', 'opStation', 'stationName', 'workStation'],
  '/ma/maEquipment': ['equipmentName', 'breakdownEquipment'],
  '/ma/maSystem': ['systemName', 'breakdownSystem'],
  '/andon/andonCategory': ['andonCatName', 'andonCat', 'breakdownCategory'],
  '/qa/qaInspectType': ['insType', 'defectType'],
}

/** Another line may have a station of the same name. */
const besideStation = (db: Db, { lineId, lineName }: Row) => {
  const isOfLine = (row: Partial<Row>) =>
    sameId((row.lineId ?? row.orgId) as Id, lineId as Id) || (!!lineName && (row.lineName ?? row.orgName) === lineName)
  const shifts = new Set(
    db
      .table('/prd/prdShiftArrangement')
      .where(isOfLine)
      .map(({ id }) => id),
  )
  return (row: Row) => isOfLine(row) || shifts.has(row.shiftId as Id)
}

/** Whatever belongs to a record goes on belonging to it under its new name, unless a namesake keeps the old one. */
export const followName = (db: Db, path: string, before: Row, after: Row) => {
  const [own, ...copies] = names[path as Path] ?? []
  if (!own || !before[own] || before[own] === after[own]) return
  const isNear = path === '/prd/prdLineStation' ? besideStation(db, before) : () => true
  const hasOld = (field: string) => (row: Row) => row[field] === before[own] && isNear(row)
  if (db.table(path as Path).find(hasOld(own))) return
  for (const [other, fields] of Object.entries(tables))
    for (const copy of [own, ...copies])
      if (copy in fields) db.table(other as Path).update(hasOld(copy), { [copy]: after[own] })
}
