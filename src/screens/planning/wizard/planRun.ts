import { act, step } from '../../../components/kit'
import { readRows } from '../../../models'
import { total } from '../../../records/fields'
import type { MpsPlanGroup, MpsRow, PurchaseChildGroup, SalesOrder } from '../../../records/planning'
import { succeeded } from '../../../services/api'
import type { Look } from '../../../services/decisions'
import { putMps } from '../../../services/operations/planning'
import { readOrders } from '../openPlan'
import type { MadeChild } from '../schedule/bom'
import type { PartMatch } from '../schedule/parts'

/** What is planned for one level of parts. */
export interface LevelPlan {
  scheduleData: MpsPlanGroup[]
  /** Pieces of each group for which the days did not suffice. */
  missing: number[]
  purData: PurchaseChildGroup[]
  /** The lines of the parts as they were compared, before the plan itself took their time. */
  lineData?: PartMatch[]
  /** What the next level has to make for it. */
  prdChildArr: MadeChild[]
}

/** The finished good, its parts and theirs. */
export type Level = 0 | 1 | 2
type OrderNb = SalesOrder['orderNb']

/** By order, what is stored of its plan. */
const plans = new Map<OrderNb, LevelPlan[]>()

/** Whether an order still waits for this level: nobody has cancelled it, or made another plan for it. */
export const isToPlan = (orderNb: OrderNb, level: Level) => async () => {
  const orders = await readOrders(orderNb)
  const runs = orders && (await readRows('mps', { ORDER_NB$eq: orderNb }))
  const groups = (plans.get(orderNb) ?? []).slice(0, level).flatMap(({ scheduleData }) => scheduleData)
  const own = groups.flatMap(({ childPrdPlanArr }) => childPrdPlanArr ?? [])
  const pieces = (rows: readonly MpsRow[]) => total(rows, ({ scheduleAmount }) => scheduleAmount)
  return runs && orders.some(({ status }) => Number(status) === 1) && pieces(runs) === pieces(own)
}

/** Begins to plan an order; what was planned for it before does not count any more. */
export const startPlan = (orderNb: OrderNb) => void plans.set(orderNb, [])

/** Who goes back to a level that is confirmed finds it as it was. */
export const confirmedLevel = (orderNb: OrderNb, level: Level): LevelPlan | undefined => plans.get(orderNb)?.[level]

/** Stores the plan of one level, and nothing when it is stored already. `isFree` looks whether its lines have the time. */
export const confirmLevel = async (orderNb: OrderNb, level: Level, plan: LevelPlan, isFree: Look) => {
  const { scheduleData, purData } = plan
  if (confirmedLevel(orderNb, level) || !scheduleData.length) return { code: 200 }
  const name = `订单 ${orderNb} ${scheduleData[0].materialName ?? ''} 排产`
  const answer = await act(name, [step(putMps, { scheduleData, purData })], isToPlan(orderNb, level), isFree)
  if (succeeded(answer)) plans.set(orderNb, Object.assign([...(plans.get(orderNb) ?? [])], { [level]: plan }))
  return answer
}
