/*
 * Checks purchase orders before they are saved, lists offers with the names of their suppliers,
 * and sets the status of several demands at once. New and changed orders pass the same check,
 * which hands on to the wrapped handler only if amount and number are acceptable.
 */
import { numberOf, sameId } from '../../src/records/fields.ts'
import type { PurchaseOrder } from '../../src/records/purchasing.ts'
import type { Effects } from '../effect.ts'
import { unless } from '../late.ts'
import { Refusal } from '../refusal.ts'

/** The store finds an order by its number, and receives what was ordered. */
const checked =
  (save: Effects[string]): Effects[string] =>
  context => {
    const { id, purOrderNb, purAmount } = context.body as PurchaseOrder
    if (numberOf(purAmount) === 0) throw new Refusal('订购数量不能为零')
    const other = purOrderNb && context.db.table('/pur/purOrder').find({ purOrderNb })
    // An order saved again under its own number finds itself, so only a different id is refused.
    if (other && !sameId(other.id, id)) throw new Refusal(`订单编号 ${purOrderNb} 已被使用`)
    return save(context)
  }

export const purchasing: Effects = {
  'GET /pur/purQcccd': ({ db, list }) =>
    list('/pur/purQcccd', {
      show: offer => ({
        ...offer,
        supplierName: db.table('/pur/purSupplierInfo').find({ id: offer.supplierId as number })?.supplierName,
      }),
    }),

  'POST /pur/purOrder': checked(({ next }) => next()),
  'PUT /pur/purOrder': checked(
    unless('/pur/purOrder', ({ paymentStatus }, moves) => paymentStatus === 1 && moves('unitPrice') && '该订单已付款'),
  ),

  /** Closes the demands that have become part of an order. */
  'PUT /pur/purDemand': ({ db, body, next }) => {
    // Without ids this is an ordinary change; with it, ids holds JSON text such as
    // [{"id":4,"status":1}].
    if (!('ids' in body)) return next()
    const changes = JSON.parse(String(body.ids)) as { id: number; status: number }[]
    const table = db.table('/pur/purDemand')
    for (const { id, status } of changes)
      if (!table.update({ id }, { status })) throw new Refusal('采购需求不存在', 404)
    return { code: 200, rows: changes.length }
  },
}
