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

/** Finds out whether an order was saved whose answer got lost; false when that cannot be told now. */
const recall = async (memory: Memory) => {
  const { lost } = memory
  if (!lost) return true
  const waiting = await readRows('purOrder', { STATUS$eq: 0 })
  if (!waiting) return false
  memory.id = waiting.find(row => marksOf(row) === marksOf(lost))?.id
  memory.saved = lost
  memory.lost = undefined
  return true
}

/** Saves a new order once, however often it is pressed: another press changes the order that is already there. */
export const saveNewOrder = async (order: Order, memory: Memory): Promise<Answer | undefined> => {
  if (!(await recall(memory))) return undefined
  const { id, saved } = memory
  if (id && JSON.stringify(order) === JSON.stringify(saved)) return { code: 200 }
  // the store may have received something of it meanwhile
  const answer = await putPurOrder(id ? { ...order, id, status: undefined } : order)
  if (succeeded(answer)) Object.assign(memory, { id: id ?? answer.savedId, saved: order })
  else if (!id && !answer) memory.lost = order
  return answer
}

interface Begun {
  ids: readonly Id[]
  memory: Memory
}

/** Orders whose demands are still open. Whoever selects one of these demands again must not order it twice. */
const begun = new Set<Begun>()

const close = async (started: Begun) => {
  const answer = await putPurDemand({ ids: JSON.stringify(started.ids.map(id => ({ id, status: 1 }))) })
  if (succeeded(answer)) begun.delete(started)
  return answer
}

const orderNow = async (ids: readonly Id[], order: Order): Promise<Answer | undefined> => {
  const sharing = [...begun].filter(other => other.ids.some(id => ids.includes(id)))
  let started = sharing.find(other => other.ids.length === ids.length && other.ids.every(id => ids.includes(id)))
  if (!started) {
    // an order for other demands as well stays as it is
    for (const other of sharing) {
      if (!(await recall(other.memory))) return undefined
      if (!other.memory.id) begun.delete(other)
      else if (!succeeded(await close(other))) return undefined
    }
    const open = await readRows(queryPurDemand, { ID$in: ids, STATUS$eq: 0 })
    if (!open) return undefined
    if (open.length < ids.length) return { code: 409, msg: '部分需求已处理，请返回刷新' }
    begun.add((started = { ids, memory: {} }))
  }
  const saved = await saveNewOrder(order, started.memory)
  return succeeded(saved) ? close(started) : saved
}

let former: Promise<unknown> = Promise.resolve()

/**
 * Saves one order for these demands, and closes them. Whoever leaves the form while it is sent and orders from another
 * one waits for the former answer.
 */
export const orderDemands = (ids: readonly Id[], order: Order) => {
  const ordered = former.then(() => orderNow(ids, order))
  former = ordered.catch(() => {})
  return ordered
}
