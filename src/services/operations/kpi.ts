import type { Draft } from '../../records/fields'
import type { KpiValue } from '../../records/dashboard'
import type { AssessmentResult, EmployeeTarget, KpiScheduleStage, OrgTarget } from '../../records/kpi'
import { paged, remove, save, send } from '../families'

export const queryKpiDay = paged<KpiValue>('/kpi/kpiDay')
export const putKpiDay = save<KpiValue>('/kpi/kpiDay')
export const queryKpiWeek = paged<KpiValue>('/kpi/kpiWeek')
export const putKpiWeek = save<KpiValue>('/kpi/kpiWeek')
export const queryKpiMonth = paged<KpiValue>('/kpi/kpiMonth')
export const putKpiMonth = save<KpiValue>('/kpi/kpiMonth')
export const queryKpiYear = paged<KpiValue>('/kpi/kpiYear')
export const putKpiYear = save<KpiValue>('/kpi/kpiYear')
export const queryKpiTargetOrg = paged<OrgTarget>('/kpi/kpiTargetOrg')
export const putKpiTargetOrg = send<Draft<OrgTarget>>('POST', '/kpi/kpiTargetOrg')
export const updateKpiTargetOrg = send<Draft<OrgTarget>>('PUT', '/kpi/kpiTargetOrg')
export const deleteKpiTargetOrg = remove<OrgTarget>('/kpi/kpiTargetOrg')
export const queryKpiSchedule = paged<KpiScheduleStage>('/hr/hrKpiSchedule')
export const putKpiSchedule = save<KpiScheduleStage>('/hr/hrKpiSchedule')
export const queryKpiEmployee = paged<EmployeeTarget>('/kpi/kpiEmployee')
export const queryKpiEmployeeMap = paged<EmployeeTarget>('/kpi/kpiEmployee/map')
export const queryKpiSelf = paged<EmployeeTarget>('/kpi/kpiEmployee/self')
export const putKpiSelf = save<EmployeeTarget>('/kpi/kpiEmployee')
export const putKpiSub = save<EmployeeTarget>('/kpi/kpiEmployee/subKpi')
export const deleteKpiSub = remove<EmployeeTarget>('/kpi/kpiEmployee/subKpi')
export const deleteKpiSelf = remove<EmployeeTarget>('/kpi/kpiEmployee')
export const putKpiAssSelf = send<Draft<EmployeeTarget>>('PUT', '/kpi/kpiEmployee/selfAss')
export const putKpiAssSub = save<EmployeeTarget>('/kpi/kpiEmployee/subAss')
export const queryKpiAssRes = paged<AssessmentResult>('/kpi/kpiAssRes')
export const putKpiAssRes = save<AssessmentResult>('/kpi/kpiAssRes')
export const queryKpiAssResSelf = paged<AssessmentResult>('/kpi/kpiAssRes/self')

// TODO {"name": "updateKpiStatus", "kind": "putQuery", "path": "/kpi/kpiEmployee/kpiStatus"}
