import type { Effects } from '../effect.ts'
import type { StartCheckItem } from '../../src/records/production.ts'

export const production: Effects = {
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
