import type { Id } from '../../records/fields'
import type { EmployeeTarget, Review } from '../../records/kpi'
import { formatDateTime } from '../../services/dates'
import type { Look } from '../../services/decisions'
import { updateKpiStatus } from '../../services/operations/kpi'

/** What a failed request of a review is called. */
export const failure = '发送失败，请检查网络重新发送'

/** All targets that somebody has in a review, in the order in which they were set. */
export const sheetOf = ({ kpiYear = null, kpiType = null }: Review) =>
  ({ YEAR$eq: kpiYear, KPI_TYPE$eq: kpiType, GMT_CREAT$orderBy: 'ASC' }) as const

/** Asks for the stages that are open at this moment. */
export const openNow = () => {
  const now = formatDateTime(new Date())
  return { START_DATE$le: now, END_DATE$ge: now }
}

/** What a person sees of targets, and agrees to. */
const seen = ['targetValue', 'targetWeight', 'targetDiscription', 'assValue', 'assScore', 'assDisc', 'status'] as const

interface Sheet {
  rows: readonly EmployeeTarget[]
  unchanged: (...fields: (typeof seen)[number][]) => Look
}

/** Gives all targets of a person, as they are shown, the status that ends a stage. */
export const finishStage = (
  STATUS: number,
  { kpiYear, kpiType }: Review,
  USER_ID: Id | null | undefined,
  { rows, unchanged }: Sheet,
  ...restsOn: Look[]
) =>
  // nothing waits for it, and what has gone further would fall back
  rows.length && rows.every(({ status }) => Number(status) > STATUS)
    ? { code: 200 }
    : updateKpiStatus({ USER_ID, YEAR: kpiYear, KPI_TYPE: kpiType, STATUS }, unchanged(...seen), ...restsOn)

/** What somebody's superior has concluded in a review, if anything. */
export const resultOf = (userId: Id | null = null, { kpiYear = null, kpiType = null }: Review) => ({
  EMPLOYEE_ID$eq: userId,
  KPI_YEAR$eq: kpiYear,
  KPI_TYPE$eq: kpiType,
})
