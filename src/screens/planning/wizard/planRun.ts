import type { MpsPlanGroup, PurchaseChildGroup, SalesOrder } from '../../../records/planning'
import { succeeded } from '../../../services/api'
import { putMps, queryMps } from '../../../services/operations/planning'
import { once } from '../once'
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

const newRun = () => ({ senders: [once(), once(), once()], confirmed: [] as LevelPlan[] })
const runs = new Map<OrderNb, ReturnType<typeof newRun>>()

/** Begins to plan an order; what was planned for it before does not count any more. */
export const startPlan = (orderNb: OrderNb) => void runs.set(orderNb, newRun())

/** Who goes back to a level that is confirmed, or may be, finds it as it was. */
export const confirmedLevel = (orderNb: OrderNb, level: Level): LevelPlan | undefined =>
  runs.get(orderNb)?.confirmed[level]

/** Stores the plan of one level, and nothing when it is stored already. */
export const confirmLevel = async (orderNb: OrderNb, level: Level, plan: LevelPlan) => {
  const run = runs.get(orderNb) ?? newRun()
  const { scheduleData, purData } = plan
  const answer = await run.senders[level](
    () => queryMps({ ORDER_NB$eq: orderNb }),
    () => putMps({ scheduleData, purData }),
  )
  if (!answer || succeeded(answer)) run.confirmed[level] = plan
  return answer
}
