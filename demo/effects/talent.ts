import { sameId, type Id } from '../../src/records/fields.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

/** Nobody decides on what he applied for or claims himself, and nobody decides twice. */
const judged =
  (path: '/hr/hrPromotionApplication' | '/hr/hrEmployeeCompetency', open: readonly number[]) =>
  ({ db, user, body, next }: Context) => {
    const record = db.table(path).find({ id: body.id as Id })
    if (record && 'status' in body) {
      // the answer to the same decision may have got lost
      if (Number(body.status) === record.status) return { code: 200, rows: 1 }
      if (sameId(record.employeeId, user.id)) throw new Refusal('不能审批自己的申请', 403)
      if (!open.includes(Number(record.status))) throw new Refusal('该申请已由他人处理')
    }
    return next()
  }

export const talent: Effects = {
  'POST /hr/hrCompetencyDemand': ({ db, body }) => ({
    code: 200,
    savedId: db.table('/hr/hrCompetencyDemand').insert({ ...body, status: 0 }).id,
  }),
  /** What somebody has shown he can do stays so. */
  'PUT /hr/hrCompetencyDemand': ({ db, body, next }) => {
    const isMet = db.table('/hr/hrCompetencyDemand').find({ id: body.id as Id })?.status === 3
    if (isMet && 'status' in body && Number(body.status) !== 3) throw new Refusal('该需求已经达标')
    return next()
  },
  'PUT /hr/hrPromotionApplication': judged('/hr/hrPromotionApplication', [0]),
  'PUT /hr/hrEmployeeCompetency': judged('/hr/hrEmployeeCompetency', [1, 2]),
}
