import type { Effects } from '../effect.ts'
import { unless } from '../late.ts'
import { toTime } from '../values.ts'

/** "08:30:00": the window of a plan has no day of its own. */
const clockText = (moment: unknown) => (moment ? new Date(toTime(moment)).toTimeString().slice(0, 8) : null)

export const equipment: Effects = {
  'GET /ma/maEcPlan': ({ db, list, query }) => {
    const answer = list('/ma/maEcPlan', {
      show: plan => {
        const { lineName, opStation, equipmentName } =
          db.table('/ma/maEcList').find({ id: plan.ecListId as number }) ?? plan
        const [ecStart, ecEnd] = [plan.ecStart, plan.ecEnd].map(clockText)
        return { ...plan, lineName, opStation, equipmentName, ecStart, ecEnd }
      },
    })
    if (!('EC_DAY' in query)) return answer
    const plans = answer.dataSource as { ecStart: string | null }[]
    return { ...answer, dataSource: plans.toSorted((a, b) => ((a.ecStart ?? '') < (b.ecStart ?? '') ? -1 : 1)) }
  },

  /** A report that a colleague has sent stays, whoever opened the plan before. */
  'PUT /ma/maEcPlan': unless(
    '/ma/maEcPlan',
    ({ status, checkReport }, moves) => status === 1 && !!checkReport && moves('checkReport') && '该计划已提交报告',
  ),

  /** What is still planned goes with its item; what has been done or reported stays, under the names it had. */
  'DELETE /ma/maEcList': ({ db, query, next }) => {
    const plans = db.table('/ma/maEcPlan')
    const item = db.table('/ma/maEcList').find({ id: query.ID$eq })
    if (item) {
      const { id, lineName, opStation, equipmentName } = item
      plans.remove(
        ({ ecListId, status, checkReport }) => String(ecListId) === String(id) && status !== 1 && !checkReport,
      )
      plans.update({ ecListId: id }, { lineName, opStation, equipmentName })
    }
    return next()
  },
}
