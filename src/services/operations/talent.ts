import type { Id } from '../../records/fields'
import type { PayrollRecord, PieceRate, SalaryFile } from '../../records/payroll'
import type { YearToDate } from '../../records/payslip'
import type {
  CompetencyDemand,
  CompetencyEvidence,
  Curriculum,
  EmployeeComment,
  EmployeeCompetency,
  PlpRecord,
  PositionCompetency,
  PromotionApplication,
  TrainingProgramme,
  TutorPolicy,
} from '../../records/talent'
import type { ShiftArrangement, ShiftOperator } from '../../records/planning'
import { paged, plain, save, send, type Answer, type ListAnswer } from '../api'
import type { EmployeeMonth } from './attendance'

/** Lectures that were given, and their minutes. */
interface TeachingTotals {
  completedTrainingLectures?: number | null
  completedTrainingLength?: number | null
}

export const queryCurriculumPool = paged<Curriculum>('/hr/hrCurriculumPool')
export const queryCurriculumKpi = plain<Curriculum, unknown, Answer & { curriculumAmount?: number | null }>(
  '/hr/hrCurriculumPool/kpi',
)
export const putCurriculumPool = save<Curriculum>('/hr/hrCurriculumPool')
export const queryPlp = paged<PlpRecord>('/hr/hrPlp')
export const putPlp = save<PlpRecord>('/hr/hrPlp')
export const querySalwel = paged<SalaryFile>('/hr/hrSalwel')
export const querySelfSalwel = paged<SalaryFile>('/hr/hrSalwel/self')
export const putSalwel = save<SalaryFile>('/hr/hrSalwel')
export const queryPayrollRecords = paged<PayrollRecord>('/hr/hrPayrollRecords')
export const querySelfPayrollRecords = paged<PayrollRecord>('/hr/hrPayrollRecords/self')
export const queryPayRollSts = plain<PayrollRecord, EmployeeMonth, ListAnswer<YearToDate>>(
  '/hr/hrPayrollRecords/payRollSts',
)
export const putPayrollRecords = save<PayrollRecord>('/hr/hrPayrollRecords')
export const queryTrainingPlan = paged<TrainingProgramme>('/hr/hrTrainingProgram')
export const queryTrainingPlanKpi = plain<TrainingProgramme, { INSTRUCTOR_ID?: Id | null }, ListAnswer<TeachingTotals>>(
  '/hr/hrTrainingProgram/kpi',
)
export const putTrainingPlan = save<TrainingProgramme>('/hr/hrTrainingProgram')
export const queryEmployeeCompetency = paged<EmployeeCompetency>('/hr/hrEmployeeCompetency')
export const putEmployeeCompetency = save<EmployeeCompetency>('/hr/hrEmployeeCompetency')
export const queryCompetencyEvidence = paged<CompetencyEvidence>('/hr/hrCompetencyEvidence')
export const putCompetencyEvidence = save<CompetencyEvidence>('/hr/hrCompetencyEvidence')
export const queryPositionCompetency = paged<PositionCompetency>('/hr/hrPositionCompetencyMap')
/** The distinct values of one column, under the name that `sql$select` gives it. */
export const selectPositionCompetency = paged<
  PositionCompetency,
  { subject$like?: string | null },
  ListAnswer<PositionCompetency & { positonCat?: string | null }>
>('/hr/hrPositionCompetencyMap/map')
export const putPositionCompetency = save<PositionCompetency>('/hr/hrPositionCompetencyMap')
export const queryCompetencyDemand = paged<CompetencyDemand>('/hr/hrCompetencyDemand')
export const putCompetencyDemand = save<CompetencyDemand>('/hr/hrCompetencyDemand')
export const updateCompetencyDemand = send<{ trainingProgramId?: Id | null; ids?: string }>(
  'POST',
  '/hr/hrCompetencyDemand/trainingProgram',
  undefined,
  ({ trainingProgramId, ids }) => ({ of: { ID$in: JSON.parse(ids ?? '[]') }, shows: { trainingProgramId } }),
)
export const queryComment = paged<EmployeeComment>('/hr/hrComments')
export const putComment = save<EmployeeComment>('/hr/hrComments')
export const queryTutorPolicy = paged<TutorPolicy>('/hr/hrTutorPolicy')
export const putTutorPolicy = save<TutorPolicy>('/hr/hrTutorPolicy')
export const queryPromotionApplication = paged<PromotionApplication>('/hr/hrPromotionApplication')
export const putPromotionApplication = save<PromotionApplication>('/hr/hrPromotionApplication')
export const queryPerformanceWage = paged<PieceRate>('/hr/hrWageUnitPrice')
export const putPerformanceWage = save<PieceRate>('/hr/hrWageUnitPrice')

const overtime = plain<ShiftArrangement, EmployeeMonth, ListAnswer<{ mOverTimeLength?: number | null }>>(
  '/prd/prdShiftArrangement/overTimeLength',
)
const output = plain<
  ShiftOperator,
  EmployeeMonth,
  ListAnswer<{ finishedAmount?: number | null; piecePrice?: number | null }>
>('/prd/prdShiftOperator/shiftOutPutAndPrice')
const hours = plain<
  ShiftArrangement,
  EmployeeMonth,
  ListAnswer<{ shiftLength?: number | null; hourPrice?: number | null }>
>('/prd/prdShiftArrangement/shiftLengthAndPrice')

// These three take a query even when it is empty
export const queryOvertimeLength = (month: EmployeeMonth = {}) => overtime(month)
export const queryShiftOutputAndPrice = (month: EmployeeMonth = {}) => output(month)
export const queryShiftLengthAndPrice = (month: EmployeeMonth = {}) => hours(month)
