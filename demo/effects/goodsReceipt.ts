import { total, type Id } from '../../src/records/fields.ts'
import { consumablesStatuses, deliveryStatuses } from '../../src/records/warehouse.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

type Flow = '/lg/lgRmFlow' | '/lg/lgCsFlow'

export const nameOf = ({ db, user }: Pick<Context, 'db' | 'user'>) =>
  db.table('/hr/employee').find({ userId: user.id })?.realName ?? user.username

/**
 * From where something may come to each status. A delivery is released, put away, refused and sent back; an
 * application for consumables is refused or issued, and waits again when there was not enough after all.
 */
const before: Record<number, readonly number[]> = {
  1: [0],
  2: [1],
  4: [0],
  5: [4],
  6: [9],
  7: [9],
  8: [6, 7],
  9: [6, 7],
}
/** Goods are booked after these: of two people who decide at the same time, only one may go on to that. */
const once = [2, 5, 9]

/** A list that was opened a while ago still offers what somebody else has decided since. */
const advance =
  (flow: Flow, labels: Readonly<Record<number, string>>) =>
  ({ db, body, next }: Context) => {
    const record = db.table(flow).find({ id: body.id as number })
    const status = Number(body.status)
    const isRepeated = record?.status === status && !once.includes(status)
    if (record && 'status' in body && !isRepeated && !before[status]?.includes(record.status!))
      throw new Refusal(`该记录${labels[record.status!] ?? '状态不明'}，请刷新`)
    return next()
  }

/** What becomes of a delivery between the gate and the shelf. */
export const goodsReceipt: Effects = {
  'POST /lg/lgRmFlow': context => {
    const { db, body } = context
    const delivery = db.table('/lg/lgRmFlow').insert({ ...body, creator: nameOf(context) })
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
  'PUT /lg/lgRmFlow': advance('/lg/lgRmFlow', deliveryStatuses),

  /** Consumables are inspected in a program of its own. Here they are released, a minute later. */
  'GET /lg/lgCsFlow': ({ db, next }) => {
    const since = Date.now() - 60_000
    db.table('/lg/lgCsFlow').update(({ status, gmtCreat }) => status === 0 && gmtCreat < since, { status: 1 })
    return next()
  },
  'POST /lg/lgCsFlow': context => ({
    code: 200,
    savedId: context.db.table('/lg/lgCsFlow').insert({ ...context.body, creator: nameOf(context) }).id,
  }),
  'PUT /lg/lgCsFlow': context => {
    const { db, body } = context
    const answer = advance('/lg/lgCsFlow', consumablesStatuses)(context)
    const { materialNb, amount } = db.table('/lg/lgCsFlow').find({ id: body.id as Id }) ?? {}
    const stock = total(db.table('/ma/maSparepart').where({ materialNb }), place => place.currentInventory)
    if (Number(body.status) === 9 && (amount ?? 0) > stock) throw new Refusal('库存不足')
    return answer
  },

  /** What was put away or sent back counts on the order that it came on. */
  'PUT /pur/purOrder/returnAndDeposit': ({ db, body }) => {
    const field = body.updateType === 'return' ? 'returnAmount' : 'depositAmount'
    const amount = Number(body[field])
    if (!(amount > 0)) throw new Refusal('数量必须大于0')
    const orders = db.table('/pur/purOrder')
    const order = orders.find({ purOrderNb: String(body.PUR_ORDER_NB$eq) })
    if (!order) throw new Refusal('没有找到采购订单', 404)
    return { code: 200, rows: orders.update({ id: order.id }, { [field]: (order[field] ?? 0) + amount }) }
  },

  /** Who was early or late most often during the last twelve months. */
  'GET /lg/lgRmFlow/topNotd': ({ db }) => {
    const since = new Date().setFullYear(new Date().getFullYear() - 1)
    const missed = db.table('/lg/lgRmFlow').where(({ isOntime, gmtCreat }) => !isOntime && gmtCreat > since)
    const dataSource = [...Map.groupBy(missed, ({ supplier }) => supplier)]
      .map(([supplier, deliveries]) => ({ supplier, notd: deliveries.length }))
      .toSorted((a, b) => b.notd - a.notd)
    return { code: 200, dataSource: dataSource.slice(0, 10) }
  },
}
