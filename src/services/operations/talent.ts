import type { Draft } from '../../records/fields'
import type {
  CompetencyDemand,
  CompetencyEvidence,
  Curriculum,
  EmployeeComment,
  EmployeeCompetency,
  PayrollRecord,
  PieceRate,
  PlpRecord,
  PositionCompetency,
  PromotionApplication,
  SalaryFile,
  TrainingProgramme,
  TutorPolicy,
} from '../../records/talent'
import type { ShiftArrangement, ShiftOperator } from '../../records/planning'
import { type Filter, paged, plain, save, send } from '../families'

export const queryCurriculumPool = paged<Curriculum>('/hr/hrCurriculumPool')
export const queryCurriculumKpi = plain<Curriculum>('/hr/hrCurriculumPool/kpi')
export const putCurriculumPool = save<Curriculum>('/hr/hrCurriculumPool')
export const queryPlp = paged<PlpRecord>('/hr/hrPlp')
export const putPlp = save<PlpRecord>('/hr/hrPlp')
export const querySalwel = paged<SalaryFile>('/hr/hrSalwel')
export const querySelfSalwel = paged<SalaryFile>('/hr/hrSalwel/self')
export const putSalwel = save<SalaryFile>('/hr/hrSalwel')
export const queryPayrollRecords = paged<PayrollRecord>('/hr/hrPayrollRecords')
export const querySelfPayrollRecords = paged<PayrollRecord>('/hr/hrPayrollRecords/self')
export const queryPayRollSts = plain<PayrollRecord>('/hr/hrPayrollRecords/payRollSts')
export const putPayrollRecords = save<PayrollRecord>('/hr/hrPayrollRecords')
export const queryTrainingPlan = paged<TrainingProgramme>('/hr/hrTrainingProgram')
export const queryTrainingPlanKpi = plain<TrainingProgramme>('/hr/hrTrainingProgram/kpi')
export const putTrainingPlan = save<TrainingProgramme>('/hr/hrTrainingProgram')
export const queryEmployeeCompetency = paged<EmployeeCompetency>('/hr/hrEmployeeCompetency')
export const putEmployeeCompetency = save<EmployeeCompetency>('/hr/hrEmployeeCompetency')
export const queryCompetencyEvidence = paged<CompetencyEvidence>('/hr/hrCompetencyEvidence')
export const putCompetencyEvidence = save<CompetencyEvidence>('/hr/hrCompetencyEvidence')
export const queryPositionCompetency = paged<PositionCompetency>('/hr/hrPositionCompetencyMap')
export const selectPositionCompetency = paged<PositionCompetency>('/hr/hrPositionCompetencyMap/map')
export const putPositionCompetency = save<PositionCompetency>('/hr/hrPositionCompetencyMap')
export const queryCompetencyDemand = paged<CompetencyDemand>('/hr/hrCompetencyDemand')
export const putCompetencyDemand = save<CompetencyDemand>('/hr/hrCompetencyDemand')
export const updateCompetencyDemand = send<Draft<CompetencyDemand>>('POST', '/hr/hrCompetencyDemand/trainingProgram')
export const queryComment = paged<EmployeeComment>('/hr/hrComments')
export const putComment = save<EmployeeComment>('/hr/hrComments')
export const queryTutorPolicy = paged<TutorPolicy>('/hr/hrTutorPolicy')
export const putTutorPolicy = save<TutorPolicy>('/hr/hrTutorPolicy')
export const queryPromotionApplication = paged<PromotionApplication>('/hr/hrPromotionApplication')
export const putPromotionApplication = save<PromotionApplication>('/hr/hrPromotionApplication')
export const queryPerformanceWage = paged<PieceRate>('/hr/hrWageUnitPrice')
export const putPerformanceWage = save<PieceRate>('/hr/hrWageUnitPrice')

const overtime = plain<ShiftArrangement>('/prd/prdShiftArrangement/overTimeLength')
const output = plain<ShiftOperator>('/prd/prdShiftOperator/shiftOutPutAndPrice')
const hours = plain<ShiftArrangement>('/prd/prdShiftArrangement/shiftLengthAndPrice')
export const queryOvertimeLength = (filter: Filter<ShiftArrangement> = {}) => overtime(filter)
export const queryShiftOutputAndPrice = (filter: Filter<ShiftOperator> = {}) => output(filter)
export const queryShiftLengthAndPrice = (filter: Filter<ShiftArrangement> = {}) => hours(filter)
