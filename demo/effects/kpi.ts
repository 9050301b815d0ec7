import { total } from '../../src/records/fields.ts'
import type { KpiValue } from '../../src/records/kpi.ts'
import type { Effects } from '../effect.ts'

const periods = ['kpiDay', 'kpiWeek', 'kpiMonth', 'kpiYear'] as const

/** Whole series come as points ready to be drawn, with their average. */
export const kpi: Effects = Object.fromEntries(
  periods.map(period => [
    `GET /kpi/${period}`,
    ({ next }) => {
      const answer = next()
      if (!answer.dataSource) return answer
      const points = (answer.dataSource as KpiValue[]).map(({ xValue, yValue }) => ({ xValue, yValue: yValue ?? 0 }))
      const sum = total(points, ({ yValue }) => yValue)
      return {
        code: 200,
        dataSource: points,
        average: points.length ? Math.round((sum / points.length) * 100) / 100 : 0,
      }
    },
  ]),
)
