import { sameId, type Id } from '../../src/records/fields.ts'
import type { StartCheckItem } from '../../src/records/production.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

/** Its working time is that of the first schedule found. */
const oneOfLine = ({ db, body: { id, lineId }, next }: Context) => {
  const other = db.table('/prd/prdWrt').find({ lineId: lineId as Id })
  if (other && !sameId(other.id, id as Id)) throw new Refusal('该产线已有班制，请修改原有班制')
  return next()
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
