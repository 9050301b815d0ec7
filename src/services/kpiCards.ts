import type { Id } from '../records/fields'
import type { KpiValue } from '../records/kpi'
import { isTold } from './api'
import { formatDate } from './dates'
import { queryKpiDay, queryKpiMonth, queryKpiTargetOrg, queryKpiWeek, queryKpiYear } from './operations/kpi'

/** One KPI of the current year. What could not be asked is missing; what the backend does not have is undefined. */
interface KpiCard {
  title: string
  footLabel: string
  footValue?: number | null
  dataSource?: KpiValue[]
  total?: number | null
}

/** One KPI over time, with its target of the current year; the same holds for what is missing. */
interface KpiTrend {
  title: string
  chartData: { dataSource?: KpiValue[]; average?: number | null; yTarget?: number | null }
}

export type KpiPeriod = '年' | '月' | '周' | '日'

export const queryPart1Kpi = async (name: string, orgId: Id): Promise<KpiCard> => {
  const filter = { KPI_NAME$eq: name, ORG_ID$eq: orgId, YEAR$eq: new Date().getFullYear() }
  const months = await queryKpiMonth(filter)
  const years = await queryKpiYear(filter)
  return {
    title: name,
    footLabel: '月均',
    ...(isTold(months) && { footValue: months.average, dataSource: months.dataSource }),
    ...(isTold(years) && { total: years.dataSource?.[0]?.yValue }),
  }
}

const querySeries = (name: string, orgId: Id, period: KpiPeriod) => {
  const kpi = { KPI_NAME$eq: name, ORG_ID$eq: orgId }
  const year = new Date().getFullYear()
  if (period === '年') return queryKpiYear(kpi)
  if (period === '月') return queryKpiMonth({ ...kpi, YEAR$eq: year })
  if (period === '周') return queryKpiWeek({ ...kpi, YEAR$eq: year })
  const today = new Date()
  const first = new Date(year, today.getMonth(), today.getDate() - 30)
  // The 30 days before today: today's figures are not complete yet
  return queryKpiDay({ ...kpi, day$ge: formatDate(first), day$lt: formatDate(today) })
}

export const queryPart2Kpi = async (name: string, orgId: Id, period: KpiPeriod): Promise<KpiTrend> => {
  const series = await querySeries(name, orgId, period)
  const targets = await queryKpiTargetOrg({ TARGET_NAME$eq: name, ORG_ID$eq: orgId, YEAR$eq: new Date().getFullYear() })
  return {
    title: name,
    chartData: {
      ...(isTold(series) && { dataSource: series.dataSource ?? [], average: series.average }),
      ...(isTold(targets) && { yTarget: targets.dataSource?.[0]?.targetValue }),
    },
  }
}
