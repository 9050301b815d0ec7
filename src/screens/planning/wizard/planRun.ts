import type { MpsPlanGroup, PurchaseChildGroup } from '../../../records/planning'
import { succeeded } from '../../../services/api'
import { putMps, queryMps } from '../../../services/operations/planning'
import { once } from '../once'
import type { OrderBook, OrderEntry } from '../orderEntry'
import type { MadeChild } from '../schedule/bom'

/** What is planned for one level of parts. */
export interface LevelPlan {
  scheduleData: MpsPlanGroup[]
  purData: PurchaseChildGroup[]
  /** What the next level has to make for it. */
  prdChildArr: MadeChild[]
}

/** The finished good, its parts and theirs. */
export type Level = 0 | 1 | 2

/**
 * Keeps the plan of one order while it grows level by level. Who goes back to a confirmed level finds it as it was
 * and sends nothing again.
 */
export const newPlanRun = (orderNb: OrderEntry['orderNb'], orders: OrderBook) => {
  const senders = [once(), once(), once()]
  const confirmed: LevelPlan[] = []
  return {
    orderNb,
    orders,
    confirmed: (level: Level): LevelPlan | undefined => confirmed[level],
    confirm: async (level: Level, plan: LevelPlan) => {
      const { scheduleData, purData } = plan
      const answer = await senders[level](
        () => queryMps({ ORDER_NB$eq: orderNb }),
        () => putMps({ scheduleData, purData }),
      )
      if (succeeded(answer)) confirmed[level] = plan
      return answer
    },
  }
}
export type PlanRun = ReturnType<typeof newPlanRun>
