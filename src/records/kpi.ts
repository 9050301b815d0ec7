import type { Fields, RecordOf } from './fields'

export const orgTarget = {
  id: 'id',
} satisfies Fields
export type OrgTarget = RecordOf<typeof orgTarget>

export const kpiScheduleStage = {
  id: 'id',
} satisfies Fields
export type KpiScheduleStage = RecordOf<typeof kpiScheduleStage>

export const employeeTarget = {
  id: 'id',
} satisfies Fields
export type EmployeeTarget = RecordOf<typeof employeeTarget>

export const assessmentResult = {
  id: 'id',
} satisfies Fields
export type AssessmentResult = RecordOf<typeof assessmentResult>
