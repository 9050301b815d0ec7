/*
 * Asks for the slices of the dashboard's pie charts. A title picks its query from one table, the
 * period becomes a range of creation times, and the database sums the amounts by label. A panel
 * for a line narrows the query to that line, while the plant's panel leaves it open.
 */
import type { SharePeriod } from '../../components/charts/cards'
import type { PieSlice } from '../../components/charts/PercentPieChart'
import { isTold } from '../../services/api'
import { formatDate, getFirstDayOfMonth, getFirstDayOfWeek, getFirstDayOfYear } from '../../services/dates'
import { getLastDayOfMonth, getLastDayOfWeek, getLastDayOfYear } from '../../services/dates'
import { queryAndonMap } from '../../services/operations/andon'
import { queryOrderMap } from '../../services/operations/planning'
import { queryScrapMap } from '../../services/operations/quality'
import type { PanelSettings } from '../../services/storage'
import { isPlant } from './panels'

const bounds = {
  本周: [getFirstDayOfWeek, getLastDayOfWeek],
  本月: [getFirstDayOfMonth, getLastDayOfMonth],
  今年: [getFirstDayOfYear, getLastDayOfYear],
} as const

/** The period from the first moment of its first day to the last moment of its last. */
export const createdIn = (period: SharePeriod, now = new Date()) => {
  // Both days come from the same `now`, so the two ends cannot fall into different periods around
  // midnight.
  const [first, last] = bounds[period].map(dayOf => formatDate(dayOf(now)))
  return { GMT_CREAT$ge: `${first} 00:00:00`, GMT_CREAT$le: `${last} 23:59:59` }
}

const pies = {
  // Takes no panel, because sales are not split by line; piesOf offers this title to the plant
  // only.
  产品销量饼图: (period: SharePeriod) =>
    queryOrderMap({
      ...createdIn(period),
      // cancelled orders are no sales
      STATUS$le: 2,
      sql$groupBy: 'MATERIAL_NAME',
      sql$select: ["SUM(IFNULL(ORDER_VOLUME,0)) AS 'value', MATERIAL_NAME AS 'label'"],
    }),
  产品报废饼图: (period: SharePeriod, panel: PanelSettings) =>
    queryScrapMap({
      ...createdIn(period),
      sql$groupBy: 'MATERIAL_NAME',
      sql$select: ["SUM(IFNULL(SCRAP_AMOUNT,0)) AS 'value', MATERIAL_NAME AS 'label'"],
      ...(!isPlant(panel) && { LINE_ID$eq: panel.orgId }),
    }),
  // The line is matched by its name here but by its id in the scrap query, so a panel with an
  // outdated name would find no stops.
  停机类型饼图: (period: SharePeriod, panel: PanelSettings) =>
    queryAndonMap({
      ...createdIn(period),
      sql$groupBy: 'BREAKDOWN_CATEGORY',
      sql$select: ["SUM(IFNULL(DURANCE,0)) AS 'value', BREAKDOWN_CATEGORY AS 'label'"],
      ...(!isPlant(panel) && { LINE_NAME$eq: panel.orgName }),
    }),
}
export type PieTitle = keyof typeof pies

export const piesOf = (panel: PanelSettings): PieTitle[] =>
  isPlant(panel) ? ['产品销量饼图', '产品报废饼图', '停机类型饼图'] : ['产品报废饼图', '停机类型饼图']

/** Without the slices when they could not be asked. */
export const queryPie = async (
  title: PieTitle,
  panel: PanelSettings,
  period: SharePeriod,
): Promise<{ slices?: PieSlice[] }> => {
  // An answer with no rows gives an empty list, whereas a failed one leaves the key out, so a
  // caller can tell the two apart by looking for `slices`.
  const answer = await pies[title](period, panel)
  return isTold(answer) ? { slices: answer.dataSource ?? [] } : {}
}
