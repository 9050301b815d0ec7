import { sameId, type Id } from '../../src/records/fields.ts'
import type { LineStationRecord, StartCheckItem } from '../../src/records/production.ts'
import type { Db, Row } from '../db.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { type Path, tables } from '../tables.ts'

/** Its working time is that of the first schedule found. */
const oneOfLine = ({ db, body: { id, lineId }, next }: Context) => {
  const other = db.table('/prd/prdWrt').find({ lineId: lineId as Id })
  if (other && !sameId(other.id, id as Id)) throw new Refusal('该产线已有班制，请修改原有班制')
  return next()
}

/** Where records keep the name of a station. */
const copies = ['opName', 'opStation', 'stationName', 'workStation']

/** Another line may have a station of the same name. */
const renameStation = (db: Db, { lineId, lineName, opName: before }: LineStationRecord, opName: string) => {
  const isOfLine = (row: Partial<Row>) =>
    sameId((row.lineId ?? row.orgId) as Id, lineId) || (!!lineName && (row.lineName ?? row.orgName) === lineName)
  const shifts = new Set(
    db
      .table('/prd/prdShiftArrangement')
      .where(isOfLine)
      .map(({ id }) => id),
  )
  for (const [path, fields] of Object.entries(tables))
    for (const copy of copies)
      if (copy in fields)
        db.table(path as Path).update(
          (row: Row) => row[copy] === before && (isOfLine(row) || shifts.has(row.shiftId as Id)),
          { [copy]: opName },
        )
}

export const production: Effects = {
  'POST /prd/prdWrt': oneOfLine,
  'PUT /prd/prdWrt': oneOfLine,

  /** Every new shift takes over the people of a team, each from one row. */
  'POST /hr/orgTeam': ({ db, next }) => {
    const members = db.table('/hr/orgTeam')
    const count = members.rows.length
    const answer = next()
    const twice = members.rows
      .slice(count)
      .find(({ orgName, teamName, memberId }) => members.where({ orgName, teamName, memberId }).length > 1)
    if (twice) throw new Refusal(`${twice.memberName}已在该班组`)
    return answer
  },

  'PUT /prd/prdLineStation': ({ db, body, next }) => {
    const station = db.table('/prd/prdLineStation').find({ id: body.id as Id })
    const answer = next()
    if (station && body.opName) renameStation(db, station, String(body.opName))
    return answer
  },

  /** Whole lists come grouped for the start-up of a station, pages as plain rows. */
  'GET /prd/prdStartCheck': ({ next }) => {
    const answer = next()
    if (!answer.dataSource) return answer
    const items = (answer.dataSource as StartCheckItem[]).toSorted((a, b) => (a.sequence ?? 0) - (b.sequence ?? 0))
    const groups = Map.groupBy(items, item => item.checkType)
    return { code: 200, dataSource: [...groups].map(([checkType, checkList]) => ({ checkType, checkList })) }
  },

  'GET /prd/prdLineStation/line': ({ db }) => ({
    code: 200,
    dataSource: db
      .table('/orgM/org')
      .where(({ orgType, status }) => orgType === 6 && status !== 0)
      .map(({ id, orgName }) => ({ lineId: id, lineName: orgName })),
  }),

  'GET /hr/orgTeam/org': ({ db }) => {
    const names = new Map(db.table('/hr/orgTeam').rows.map(({ orgId, orgName }) => [orgId, orgName]))
    return { code: 200, dataSource: [...names].map(([orgId, orgName]) => ({ orgId, orgName })) }
  },

  // no form asks for the ratio, and a station without one would never report a piece
  'POST /prd/prdProductLineInfo': ({ db, body }) => ({
    code: 200,
    savedId: db.table('/prd/prdProductLineInfo').insert({ fstWipRatio: 1, ...body }).id,
  }),

  'GET /hr/hrAtGr': ({ db, list }) =>
    list('/hr/hrAtGr', {
      show: group => {
        const { geoLocation, geoTimeIn, geoTimeOut } =
          db.table('/hr/hrGeoRule').find({ id: group.geoId as number }) ?? {}
        return { ...group, geoLocation, geoTimeIn, geoTimeOut }
      },
    }),
}
