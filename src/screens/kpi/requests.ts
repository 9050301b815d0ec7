import { readRows, unchanged } from '../../models'
import type { Id } from '../../records/fields'
import type { EmployeeTarget, Review } from '../../records/kpi'
import type { Answer } from '../../services/api'
import { formatDateTime } from '../../services/dates'
import type { Look } from '../../services/decisions'
import { putKpiAssRes, queryKpiAssRes, queryKpiEmployee, updateKpiStatus } from '../../services/operations/kpi'
import { weightedScore } from './score'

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

/**
 * Gives all targets of a person the status that ends a stage. Who agrees does so to what he has read, and leaves alone
 * what has gone further meanwhile.
 */
export const finishStage = (
  STATUS: number,
  { kpiYear, kpiType }: Review,
  USER_ID: Id | null | undefined,
  ...restsOn: Look[]
) => {
  const further = { USER_ID$eq: USER_ID, YEAR$eq: kpiYear, KPI_TYPE$eq: kpiType, STATUS$gt: STATUS }
  const noneIsFurther = unchanged(queryKpiEmployee, further, [])
  return updateKpiStatus({ USER_ID, YEAR: kpiYear, KPI_TYPE: kpiType, STATUS }, noneIsFurther, ...restsOn)
}

/** What somebody's superior has concluded in a review, if anything. */
export const resultOf = (userId: Id | null = null, { kpiYear = null, kpiType = null }: Review) => ({
  EMPLOYEE_ID$eq: userId,
  KPI_YEAR$eq: kpiYear,
  KPI_TYPE$eq: kpiType,
})

/** A result that was written before follows the scores that it is made of. */
export const renewResult = async ({ userId, year: kpiYear, kpiType }: EmployeeTarget): Promise<Answer | undefined> => {
  const review = { kpiYear, kpiType }
  const [results, targets] = await Promise.all([
    readRows(queryKpiAssRes, resultOf(userId, review)),
    readRows(queryKpiEmployee, { USER_ID$eq: userId, ...sheetOf(review) }),
  ])
  if (!results || !targets) return undefined
  const result = results.at(0)
  const assScore = weightedScore(targets)
  return result && Number(result.assScore) !== assScore ? putKpiAssRes({ id: result.id, assScore }) : { code: 200 }
}
