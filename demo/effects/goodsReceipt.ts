import type { Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { deliveryStatuses } from '../../src/records/warehouse.ts'

/** From where a delivery may come to each status: released, put away, refused, sent back. */
const before: Record<number, number> = { 1: 0, 2: 1, 4: 0, 5: 4 }

/** What becomes of a delivery between the gate and the shelf. */
export const goodsReceipt: Effects = {
  'POST /lg/lgRmFlow': ({ db, user, body }) => {
    const creator = db.table('/hr/employee').find({ userId: user.id })?.realName ?? user.username
    const delivery = db.table('/lg/lgRmFlow').insert({ ...body, creator })
    const { supplier, materialNb, materialName } = delivery
    if (delivery.status === 0)
      for (const { insType, insName, insSpec } of db
        .table('/qa/qaInspectInfo')
        .where(item => !!materialNb && item.materialNb === materialNb))
        db.table('/qa/qaIir').insert({
          rmFlowId: delivery.id,
          supplier,
          materialNb,
          materialName,
          insType,
          insName,
          insSpec,
        })
    return { code: 200, savedId: delivery.id }
  },

  // a list that was opened a while ago still offers what somebody else has decided since
  'PUT /lg/lgRmFlow': ({ db, body, next }) => {
    const delivery = db.table('/lg/lgRmFlow').find({ id: body.id as number })
    const status = Number(body.status)
    if (delivery && 'status' in body && delivery.status !== status && delivery.status !== before[status])
      throw new Refusal(`该批来料${deliveryStatuses[delivery.status!] ?? '状态不明'}`)
    return next()
  },
}
