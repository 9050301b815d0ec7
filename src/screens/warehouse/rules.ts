import { exact, total } from '../../records/fields'
import type { PurchaseOrder } from '../../records/purchasing'
import type { RmFlowRecord } from '../../records/warehouse'
import { toDate } from '../../services/dates'

export const difference = (larger: number | null | undefined, smaller: number | null | undefined) =>
  exact(Number(larger ?? 0) - Number(smaller ?? 0)) || 0

/** What a stock count found: 0 as the books say, 1 less, 3 more. Nothing typed counts as nothing there. */
export const countStatus = (onBooks: number | null | undefined, counted: string) => {
  const missing = (onBooks ?? 0) - Number(counted)
  return missing > 0 ? 1 : missing === 0 ? 0 : 3
}

/** What has come on an order. What goes back is delivered anew. */
export const arrived = (deliveries: readonly RmFlowRecord[]) =>
  total(
    deliveries.filter(({ status }) => ![4, 5].includes(Number(status))),
    ({ recievedAmount }) => recievedAmount,
  )

const hasAll = ({ depositAmount, purAmount }: PurchaseOrder, earlier: number, amount = 0) =>
  exact(Math.max(Number(depositAmount ?? 0), earlier) + amount) >= Number(purAmount ?? 0)

/** The delivery status of an order: [not complete, complete]. */
const afterFirst = { early: [1, 4], onTime: [3, 5], late: [3, 6] } as const
const afterFurther: Record<number, readonly [number, number]> = { 1: afterFirst.early, 3: afterFirst.late }

/**
 * What receiving an amount makes of its order, of which `earlier` has come before. The first receipt decides whether the
 * order counts as early or late, the others only whether it is complete. An order without a date is never late.
 */
export const receiptOf = (order: PurchaseOrder, earlier: number, amount: number, now: number, tolerance: number) => {
  const due = order.arriveDate ? toDate(order.arriveDate).getTime() : now
  const timing = now > due + tolerance ? 'late' : now < due - tolerance ? 'early' : 'onTime'
  const isComplete = hasAll(order, earlier, amount)
  const before = Number(order.status ?? 0)
  const statuses = before ? afterFurther[before] : afterFirst[timing]
  return { isOntime: timing === 'onTime' ? 1 : 0, status: statuses?.[isComplete ? 1 : 0] }
}

/** The status of an order that was complete until goods went back, where not all of it is `left`. */
export const reopened = (order: PurchaseOrder, left: number) =>
  hasAll(order, left) ? undefined : Object.values(afterFirst).find(([, complete]) => complete === order.status)?.[0]
