import type { Fields, RecordOf } from './fields'

export const curriculum = {
  id: 'id',
} satisfies Fields
export type Curriculum = RecordOf<typeof curriculum>

export const plpRecord = {
  id: 'id',
} satisfies Fields
export type PlpRecord = RecordOf<typeof plpRecord>

export const salaryFile = {
  id: 'id',
} satisfies Fields
export type SalaryFile = RecordOf<typeof salaryFile>

export const payrollRecord = {
  id: 'id',
} satisfies Fields
export type PayrollRecord = RecordOf<typeof payrollRecord>

export const trainingProgramme = {
  id: 'id',
} satisfies Fields
export type TrainingProgramme = RecordOf<typeof trainingProgramme>

export const employeeCompetency = {
  id: 'id',
} satisfies Fields
export type EmployeeCompetency = RecordOf<typeof employeeCompetency>

export const competencyEvidence = {
  id: 'id',
} satisfies Fields
export type CompetencyEvidence = RecordOf<typeof competencyEvidence>

export const positionCompetency = {
  id: 'id',
} satisfies Fields
export type PositionCompetency = RecordOf<typeof positionCompetency>

export const competencyDemand = {
  id: 'id',
} satisfies Fields
export type CompetencyDemand = RecordOf<typeof competencyDemand>

export const employeeComment = {
  id: 'id',
} satisfies Fields
export type EmployeeComment = RecordOf<typeof employeeComment>

export const tutorPolicy = {
  id: 'id',
} satisfies Fields
export type TutorPolicy = RecordOf<typeof tutorPolicy>

export const promotionApplication = {
  id: 'id',
} satisfies Fields
export type PromotionApplication = RecordOf<typeof promotionApplication>

export const pieceRate = {
  id: 'id',
} satisfies Fields
export type PieceRate = RecordOf<typeof pieceRate>
