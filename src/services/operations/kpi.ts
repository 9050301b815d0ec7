import type { Draft, Id } from '../../records/fields'
import type { AssessmentResult, EmployeeTarget, KpiScheduleStage, KpiValue, OrgTarget } from '../../records/kpi'
import { paged, putQuery, remove, save, send, type ListAnswer } from '../api'
import type { Moment } from '../dates'

/** The figures of a KPI and their mean. */
export interface KpiAnswer extends ListAnswer<KpiValue> {
  average?: number | null
}

interface SheetStatus {
  USER_ID?: Id | null
  YEAR?: number | string | null
  KPI_TYPE?: string | null
  STATUS: number
}

type Day = { day$ge?: Moment; day$lt?: Moment }

export const queryKpiDay = paged<KpiValue, Day, KpiAnswer>('/kpi/kpiDay')
export const putKpiDay = save<KpiValue>('/kpi/kpiDay')
export const queryKpiWeek = paged<KpiValue, unknown, KpiAnswer>('/kpi/kpiWeek')
export const putKpiWeek = save<KpiValue>('/kpi/kpiWeek')
export const queryKpiMonth = paged<KpiValue, unknown, KpiAnswer>('/kpi/kpiMonth')
export const putKpiMonth = save<KpiValue>('/kpi/kpiMonth')
export const queryKpiYear = paged<KpiValue, unknown, KpiAnswer>('/kpi/kpiYear')
export const putKpiYear = save<KpiValue>('/kpi/kpiYear')
export const queryKpiTargetOrg = paged<OrgTarget>('/kpi/kpiTargetOrg')
export const putKpiTargetOrg = send<Draft<OrgTarget>>('POST', '/kpi/kpiTargetOrg')
/** It has no key but what it is about. */
export const updateKpiTargetOrg = send<Draft<OrgTarget>>(
  'PUT',
  '/kpi/kpiTargetOrg',
  undefined,
  ({ orgId, year, kpiType, targetName }) => ({
    of: { ORG_ID$eq: orgId, YEAR$eq: year, KPI_TYPE$eq: kpiType, TARGET_NAME$eq: targetName },
  }),
)
export const deleteKpiTargetOrg = remove<OrgTarget>('/kpi/kpiTargetOrg')
export const queryKpiSchedule = paged<KpiScheduleStage>('/hr/hrKpiSchedule')
export const putKpiSchedule = save<KpiScheduleStage, { ksData?: string }>('/hr/hrKpiSchedule')
export const queryKpiEmployee = paged<EmployeeTarget>('/kpi/kpiEmployee')
export const queryKpiEmployeeMap = paged<
  EmployeeTarget,
  unknown,
  ListAnswer<{ departmentName?: string | null; totalAmount?: number | null }>
>('/kpi/kpiEmployee/map')
export const queryKpiSelf = paged<EmployeeTarget>('/kpi/kpiEmployee/self')
export const putKpiSelf = save<EmployeeTarget>('/kpi/kpiEmployee')
export const putKpiSub = save<EmployeeTarget>('/kpi/kpiEmployee/subKpi')
export const deleteKpiSub = remove<EmployeeTarget>('/kpi/kpiEmployee/subKpi')
export const deleteKpiSelf = remove<EmployeeTarget>('/kpi/kpiEmployee')
/** Sets the status of all targets of one employee, year and type. */
export const updateKpiStatus = putQuery<SheetStatus>(
  '/kpi/kpiEmployee/kpiStatus',
  ({ USER_ID, YEAR, KPI_TYPE, STATUS }) => ({
    of: { USER_ID$eq: USER_ID, YEAR$eq: YEAR, KPI_TYPE$eq: KPI_TYPE },
    shows: { status: STATUS },
  }),
)
// the backend gives what is assessed the status of its stage, also when nothing else was changed
export const putKpiAssSelf = send<Draft<EmployeeTarget>>(
  'PUT',
  '/kpi/kpiEmployee/selfAss',
  undefined,
  ({ id, ...target }) => ({ of: { ID$eq: id }, shows: { ...target, status: 4 } }),
)
export const putKpiAssSub = save<EmployeeTarget, { employeeId?: Id | null }>(
  '/kpi/kpiEmployee/subAss',
  ({ employeeId: userId, ...target }) => ({ ...target, userId, status: 5 }),
)
export const queryKpiAssRes = paged<AssessmentResult>('/kpi/kpiAssRes')
export const putKpiAssRes = save<AssessmentResult>('/kpi/kpiAssRes')
export const queryKpiAssResSelf = paged<AssessmentResult>('/kpi/kpiAssRes/self')
