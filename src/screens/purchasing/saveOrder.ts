import { readRows } from '../../models'
import { numberOf, type Draft, type Id } from '../../records/fields'
import type { PurchaseOrder } from '../../records/purchasing'
import { succeeded, type Answer } from '../../services/api'
import { formatDateMinute } from '../../services/dates'
import { putPurOrder } from '../../services/operations/purchasing'

type Order = Draft<PurchaseOrder>

/** What one form knows of the order that it makes. */
export interface Memory {
  id?: Id
  /** Sent without an answer: nobody knows yet whether it was saved. */
  lost?: Order
}

/** The same for an order as it was typed and as it is stored. */
const marksOf = ({ purOrderNb, supplierName, materialNb, purAmount, arriveDate }: Order) =>
  JSON.stringify([
    purOrderNb || '',
    supplierName || '',
    materialNb || '',
    numberOf(purAmount),
    formatDateMinute(arriveDate),
  ])

const isWrong = (figure: unknown) => !!figure && numberOf(figure) === undefined

/** Why an order cannot be saved as it was typed. */
export const faultOf = ({ unitPrice, purAmount }: Order) =>
  isWrong(unitPrice) ? '请输入正确的单价' : isWrong(purAmount) ? '请输入正确的数量' : undefined

/** Saves a new order once, however often it is pressed: another press changes the order that is already there. */
export const saveNewOrder = async (order: Order, memory: Memory): Promise<Answer | undefined> => {
  const { lost } = memory
  if (lost) {
    const waiting = await readRows('purOrder', { STATUS$eq: 0 })
    if (!waiting) return undefined
    memory.id = waiting.find(row => marksOf(row) === marksOf(lost))?.id ?? undefined
    memory.lost = undefined
  }
  const { id } = memory
  // the store may have received something of it meanwhile
  const answer = await putPurOrder(id ? { ...order, id, status: undefined } : order)
  if (!id && !answer) memory.lost = order
  if (!id && succeeded(answer)) memory.id = answer.savedId
  return answer
}
