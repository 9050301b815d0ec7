import { isSure } from '../../components/ask'
import { act, step } from '../../components/kit'
import { readRows, unchanged } from '../../models'
import { sameId, type Draft } from '../../records/fields'
import type { Customer, MpsRow, SalesOrder } from '../../records/planning'
import { succeeded, type Answer } from '../../services/api'
import { isLate, isOutdated } from '../../services/decisions'
import { putOrder } from '../../services/operations/planning'
import { isBegun, isMade, isPlanOpen, readOrders, replacing } from './openPlan'

/** An order as a planner enters it: the quantity and the price in yuan as typed, the ship time in seconds. */
export interface OrderEntry extends Pick<SalesOrder, 'orderNb' | 'materialNb' | 'materialName' | 'unit'> {
  volume: string
  unitPrice: string
  shipDate: number
  arriveDate: number
  customerInfo: Customer
}

type Order = Draft<SalesOrder>
type OrderNb = SalesOrder['orderNb']

/** What a form knows to be stored. `half` is the same after a later save that could not yet remove the old plan. */
type Known = Order & { half?: Order }

/** The orders of the open form, by their numbers. */
const own = new Map<OrderNb, Known>()

/** For a form that opens: what an earlier one has saved are orders like all others. */
export const startEntry = () => own.clear()

export const savedEntry = (orderNb: OrderNb) => own.get(orderNb)

/** The order was deleted; its number is free again. */
export const forgetEntry = (orderNb: OrderNb) => void own.delete(orderNb)

// on a slow network they may come up when the user is elsewhere already
const again = '已录入，但尚未完成排产，已下单的采购不会撤回。是否按当前内容重新录入？'
const anew = '已有生产计划，保存后原计划将被删除，需要重新排产，已下单的采购不会撤回。是否继续？'
const isMeant = (orderNb: OrderNb, question: string) => isSure({ message: `订单 ${orderNb} ${question}` })

const nameOf = (orderNb: OrderNb) => `订单 ${orderNb}`

const pick = (order: Order, fields: readonly (keyof Order)[]): Order =>
  Object.fromEntries(fields.map(field => [field, order[field]]))

/** Sends what differs from what the form knows to be stored. Others may have changed the rest. */
const change = async (stored: SalesOrder, known: Known, order: Order, runs: readonly MpsRow[]) => {
  const { id } = stored
  const { status, ...entered } = order
  const { orderNb } = entered
  const fields = Object.keys(entered) as (keyof Order)[]
  const { half = known } = known
  const touched = fields.filter(field => [known, half].some(one => String(order[field]) !== String(one[field])))
  const shown = pick(
    half,
    touched.filter(field => half[field] !== undefined),
  )
  const isReplanned = status === 1 || touched.some(field => ['materialNb', 'orderVolume', 'shipDate'].includes(field))
  if (isReplanned && (Number(stored.status) === 2 || isBegun(runs))) return isMade
  // who enters an order anew has said so
  if (isReplanned && runs.length && known !== stored && !(await isMeant(orderNb, anew)))
    return '原计划已保留，订单未修改'
  const changes = { ...pick(order, touched), ...(isReplanned && { status }) }
  const saved = { ...half, id, status: stored.status, ...changes }
  if (!Object.keys(changes).length) {
    own.set(orderNb, saved)
    return { code: 200 }
  }
  const steps = [step(putOrder, { id, ...changes }), ...(isReplanned ? replacing(orderNb, runs) : [])]
  const restsOn = isReplanned
    ? [{ status: stored.status }, unchanged('mps', { ORDER_NB$eq: orderNb }, runs, 'scheduleAmount', 'finishedAmount')]
    : [{ paymentStatus: known.paymentStatus }]
  const answer = await act(nameOf(orderNb), steps, shown, ...restsOn)
  if (isOutdated(answer)) return '该订单已由他人修改，请在“订单管理”中查看'
  if (isLate(answer)) return '生产计划刚由他人修改，请核对后重新提交'
  if (succeeded(answer)) own.set(orderNb, saved)
  else if (answer?.isPartly) own.set(orderNb, { ...known, half: saved })
  return answer
}

/**
 * Saves what the form holds. An order is known by its number, which its plan and its deliveries carry as well: pressed
 * again, a button changes the order instead of adding a second one, and a number that is taken is refused. With
 * `status` 1 it is about to be planned.
 */
export const saveEntry = async (
  { volume, shipDate, unitPrice, customerInfo, ...entry }: OrderEntry,
  more: Pick<SalesOrder, 'status' | 'salesManId'>,
): Promise<Answer | string | undefined> => {
  const { orderNb, materialNb, materialName, unit, arriveDate } = entry
  const order = {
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
  const known = own.get(orderNb)
  const orders = await readOrders(orderNb)
  const runs = orders?.length ? await readRows('mps', { ORDER_NB$eq: orderNb }) : []
  if (!orders || !runs) return undefined
  const stored = known ? orders.find(({ id }) => sameId(id, known.id)) : orders[0]
  if (stored && known) return change(stored, known, order, runs)
  if (stored) {
    const isOpen = Number(stored.status) === 1 && (await isPlanOpen(stored, runs))
    if (!isOpen) return isOpen === undefined ? undefined : '订单编号已存在'
    return (await isMeant(orderNb, again)) ? change(stored, stored, order, runs) : '订单未保存'
  }
  own.delete(orderNb)
  if (known) return '该订单已取消，再次提交将重新录入'
  const record = { ...order, paymentStatus: 0 }
  const answer = await act(nameOf(orderNb), [step(putOrder, record)])
  if (succeeded(answer)) own.set(orderNb, { ...record, id: answer.savedId })
  return answer
}
