import { saveOnce } from '../../components/saving/bookings'
import { readRows } from '../../models'
import type { Customer, SalesOrder } from '../../records/planning'
import { succeeded, type Answer } from '../../services/api'
import { putOrder, removeLfs, removeMps } from '../../services/operations/planning'

/** An order as a planner enters it: the quantity and the price in yuan as typed, the ship time in seconds. */
export interface OrderEntry extends Pick<SalesOrder, 'orderNb' | 'materialNb' | 'materialName' | 'unit'> {
  volume: string
  unitPrice: string
  shipDate: number
  arriveDate: number
  customerInfo: Customer
}

/** What the open form has saved, by its numbers. */
const own = new Map<SalesOrder['orderNb'], Pick<SalesOrder, 'id' | 'status'>>()

/** For a form that opens: what an earlier one has saved are orders like all others. */
export const startEntry = () => own.clear()

export const idOfEntry = (orderNb: SalesOrder['orderNb']) => own.get(orderNb)?.id

/** The order was deleted; its number is free again. */
export const forgetEntry = (orderNb: SalesOrder['orderNb']) => void own.delete(orderNb)

/**
 * Saves what the form holds. An order is known by its number, which its plan and its deliveries carry as well:
 * pressed again, a button changes the order instead of adding a second one, and a number that is taken is refused.
 */
export const saveEntry = async (
  entry: OrderEntry,
  more: Pick<SalesOrder, 'status' | 'salesManId'>,
): Promise<Answer | string | undefined> => {
  const { orderNb, materialNb, materialName, unit, volume, unitPrice, shipDate, arriveDate, customerInfo } = entry
  if (idOfEntry(orderNb) === undefined) {
    const same = await readRows('order', { ORDER_NB$eq: orderNb })
    if (!same) return undefined
    if (same.length) return '订单编号已存在'
  }
  const { id, status } = own.get(orderNb) ?? {}
  const order = {
    id,
    materialNb,
    materialName,
    orderNb,
    orderVolume: volume,
    unit,
    shipDate: Math.round(1000 * shipDate),
    unitPrice: Math.round(1000 * Number(unitPrice)),
    customerName: customerInfo.customerName,
    arriveDate,
    ...more,
  }
  // somebody else may have planned or cancelled it
  const answer = await (id === undefined ? saveOnce(putOrder, order) : putOrder(order, { status }))
  if (!succeeded(answer)) return answer
  const savedId = id ?? answer.savedId
  own.set(orderNb, { id: savedId, status: more.status })
  // what was planned for the order as it was before
  for (const remove of id === undefined ? [] : [removeMps, removeLfs]) {
    const removed = await remove({ ORDER_NB$eq: orderNb })
    if (!succeeded(removed)) return removed
  }
  return { ...answer, savedId }
}
