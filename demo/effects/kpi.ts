import { total } from '../../src/records/fields.ts'
import type { KpiValue } from '../../src/records/kpi.ts'
import type { Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

const paths = ['/kpi/kpiDay', '/kpi/kpiWeek', '/kpi/kpiMonth', '/kpi/kpiYear'] as const

/** Whole series come as points ready to be drawn, with their average. */
const series: Effects = Object.fromEntries(
  paths.map(path => [
    `GET ${path}`,
    ({ db, query, list }) => {
      const answer = list(path, { more: db.figures(path, query.KPI_NAME$eq, query.ORG_ID$eq) })
      if (!answer.dataSource) return answer
      const points = (answer.dataSource as KpiValue[]).map(({ xValue, yValue }) => ({ xValue, yValue: yValue ?? 0 }))
      const sum = total(points, ({ yValue }) => yValue)
      return {
        code: 200,
        dataSource: points,
        // fine enough for shares of 1
        average: points.length ? Math.round((sum / points.length) * 10_000) / 10_000 : 0,
      }
    },
  ]),
)

const closed: Effects = Object.fromEntries(
  paths
    .flatMap(path => ['POST', 'PUT', 'DELETE'].map(method => `${method} ${path}`))
    .map(operation => [
      operation,
      () => {
        throw new Refusal('指标由系统统计，不能修改', 403)
      },
    ]),
)

export const kpi: Effects = { ...series, ...closed }
