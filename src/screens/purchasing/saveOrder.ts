import { readRows } from '../../models'
import { numberOf, type Draft, type Id } from '../../records/fields'
import type { PurchaseOrder } from '../../records/purchasing'
import { succeeded, type Answer } from '../../services/api'
import { formatDateMinute } from '../../services/dates'
import { putPurDemand, putPurOrder, queryPurDemand } from '../../services/operations/purchasing'

type Order = Draft<PurchaseOrder>

/** What a form knows of the order that it makes. */
export interface Memory {
  id?: Id | null
  saved?: Order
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

const isWrong = (figure: unknown) => !!figure && (numberOf(figure) ?? -1) < 0

/** Why an order cannot be saved as it was typed. */
export const faultOf = ({ unitPrice, purAmount }: Order) =>
  isWrong(unitPrice) ? '请输入正确的单价' : isWrong(purAmount) ? '请输入正确的数量' : undefined

/** Saves a new order once, however often it is pressed: another press changes the order that is already there. */
export const saveNewOrder = async (order: Order, memory: Memory): Promise<Answer | undefined> => {
  const { lost } = memory
  if (lost) {
    const waiting = await readRows('purOrder', { STATUS$eq: 0 })
    if (!waiting) return undefined
    memory.id = waiting.find(row => marksOf(row) === marksOf(lost))?.id
    memory.saved = lost
    memory.lost = undefined
  }
  const { id, saved } = memory
  if (id && JSON.stringify(order) === JSON.stringify(saved)) return { code: 200 }
  // the store may have received something of it meanwhile
  const answer = await putPurOrder(id ? { ...order, id, status: undefined } : order)
  if (succeeded(answer)) Object.assign(memory, { id: id ?? answer.savedId, saved: order })
  else if (!id && !answer) memory.lost = order
  return answer
}

/** Orders whose demands are still open. Whoever selects the same demands again must not order them twice. */
const begun = new Map<string, Memory>()

/** Saves one order for these demands, and closes them. */
export const orderDemands = async (ids: readonly Id[], order: Order): Promise<Answer | undefined> => {
  const key = ids.toString()
  let memory = begun.get(key)
  if (!memory) {
    const open = await readRows(queryPurDemand, { ID$in: ids, STATUS$eq: 0 })
    if (!open) return undefined
    if (open.length < ids.length) return { code: 409, msg: '部分需求已由他人处理，请返回刷新' }
    begun.set(key, (memory = {}))
  }
  const saved = await saveNewOrder(order, memory)
  if (!succeeded(saved)) return saved
  const closed = await putPurDemand({ ids: JSON.stringify(ids.map(id => ({ id, status: 1 }))) })
  if (succeeded(closed)) begun.delete(key)
  return closed
}
