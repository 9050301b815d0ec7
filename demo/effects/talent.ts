import { sameId, type Id } from '../../src/records/fields.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { checkOwner } from './personnel.ts'

/** The states in which somebody's wish waits for a decision. */
const waiting = { promotion: [0], claim: [1, 2] }

/** However it is sent, a new one has still to be decided on. */
const undecided =
  (open: readonly number[]) =>
  ({ body, next }: Context) => {
    if (!open.includes(Number(body.status))) body.status = open[0]
    return next()
  }

/**
 * Nobody decides on what he applied for or claims himself, and nobody decides twice. The rest stays as it was handed
 * in: by another name or level it would grant what nobody has agreed to.
 */
const judged =
  (path: '/hr/hrPromotionApplication' | '/hr/hrEmployeeCompetency', open: readonly number[]) =>
  ({ db, user, body, next }: Context) => {
    const record = db.table(path).find({ id: body.id as Id })
    if (Object.keys(body).some(field => field !== 'id' && field !== 'status')) throw new Refusal('申请提交后不能修改')
    if (record && 'status' in body) {
      // the answer to the same decision may have got lost
      if (Number(body.status) === record.status) return { code: 200, rows: 1 }
      if (sameId(record.employeeId, user.id)) throw new Refusal('不能审批自己的申请', 403)
      if (!open.includes(Number(record.status))) throw new Refusal('该申请已由他人处理')
    }
    return next()
  }

export const talent: Effects = {
  'POST /hr/hrCompetencyDemand': undecided([0]),
  /** What somebody has shown he can do stays so. */
  'PUT /hr/hrCompetencyDemand': ({ db, body, next }) => {
    const isMet = db.table('/hr/hrCompetencyDemand').find({ id: body.id as Id })?.status === 3
    if (isMet && 'status' in body && Number(body.status) !== 3) throw new Refusal('该需求已经达标')
    return next()
  },
  'POST /hr/hrPromotionApplication': context => {
    checkOwner(context, context.body.employeeId)
    return undecided(waiting.promotion)(context)
  },
  'PUT /hr/hrPromotionApplication': judged('/hr/hrPromotionApplication', waiting.promotion),
  'POST /hr/hrEmployeeCompetency': undecided(waiting.claim),
  'PUT /hr/hrEmployeeCompetency': judged('/hr/hrEmployeeCompetency', waiting.claim),
}
