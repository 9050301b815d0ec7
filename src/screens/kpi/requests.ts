import { readRows } from '../../models'
import { numberOf, type Draft, type Id } from '../../records/fields'
import type { OrgTarget, Review } from '../../records/kpi'
import { formatDateTime } from '../../services/dates'
import type { Look } from '../../services/decisions'
import {
  deleteKpiTargetOrg,
  putKpiTargetOrg,
  queryKpiTargetOrg,
  updateKpiStatus,
  updateKpiTargetOrg,
} from '../../services/operations/kpi'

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

/** Gives all targets of a person the status that ends a stage. Who agrees does so to what he has read. */
export const finishStage = (
  STATUS: number,
  { kpiYear, kpiType }: Review,
  USER_ID: Id | null | undefined,
  ...restsOn: Look[]
) => updateKpiStatus({ USER_ID, YEAR: kpiYear, KPI_TYPE: kpiType, STATUS }, ...restsOn)

type OrgKey = Pick<OrgTarget, 'orgId' | 'year' | 'kpiType' | 'targetName'>

const keyOf = ({ orgId = null, year = null, kpiType = null, targetName = null }: OrgKey) => ({
  ORG_ID$eq: orgId,
  YEAR$eq: year,
  KPI_TYPE$eq: kpiType,
  TARGET_NAME$eq: targetName,
})

/** An organisation has one target for each year, type and name, however often it is sent. */
export const keepOrgTarget = async (target: OrgKey & Pick<Draft<OrgTarget>, 'targetValue'>) => {
  if (target.orgId === undefined) return undefined
  if (!target.orgId) return '没有所属组织，无法设为组织目标'
  if (!target.targetName) return '请填写指标名称'
  // charts draw it
  if (target.targetValue && numberOf(target.targetValue) === undefined) return '组织目标请填写数字'
  const known = await readRows(queryKpiTargetOrg, keyOf(target))
  return known && (known.length ? updateKpiTargetOrg(target) : putKpiTargetOrg(target))
}

/** Who has left every organisation has nothing there to take away. */
export const dropOrgTarget = async (target: OrgKey, isSame: Look) =>
  target.orgId === null ? { code: 200 } : deleteKpiTargetOrg(keyOf(target), isSame)
