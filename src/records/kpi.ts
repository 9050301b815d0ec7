import type { FieldKinds, RecordOf } from './fields'

/** One figure of an organisation's KPI for a day, a week, a month or a year, ready to be drawn. */
export const kpiValue = {
  id: 'id',
  kpiName: 'text',
  /** 0 is the whole plant. */
  orgId: 'id',
  year: 'number',
  day: 'time',
  xValue: 'text',
  yValue: 'number',
} satisfies FieldKinds
export type KpiValue = RecordOf<typeof kpiValue>

/** The plant's figures that are parts of a whole, counted as shares of 1. */
// prettier-ignore
export const shareKpis: readonly string[] = [
  '设备综合效率', '库存准确率', '库存水平', '报废率', '次品率', '员工能力提升达成率', '任务按时完成率',
]

/** An organisation's target, found by organisation, year, type and name. */
export const orgTarget = {
  id: 'id',
  orgId: 'id',
  year: 'number',
  kpiType: 'text',
  targetName: 'text',
  targetValue: 'number',
} satisfies FieldKinds
export type OrgTarget = RecordOf<typeof orgTarget>

export const kpiTypes = ['年度', '半年度'] as const

/** The stages of a review, in their order. */
export const kpiStages = ['目标预设', '目标复核', '目标确认', '绩效自评', '绩效复评', '结果确认'] as const

/** The number of a stage, which is also the status of the targets that have gone through it. 0 for any other word. */
export const stageNumber = (stage: string | null | undefined) =>
  kpiStages.indexOf(stage as (typeof kpiStages)[number]) + 1

/** The time in which one stage of a review is open. */
export const kpiScheduleStage = {
  id: 'id',
  kpiYear: 'number',
  kpiType: 'text',
  kpiStage: 'text',
  startDate: 'time',
  endDate: 'time',
} satisfies FieldKinds
export type KpiScheduleStage = RecordOf<typeof kpiScheduleStage>

/** The year and the type that all records of one review share. */
export type Review = Pick<KpiScheduleStage, 'kpiYear' | 'kpiType'>

/** One target of an employee for a year and type, with the result reached and its score. */
export const employeeTarget = {
  id: 'id',
  userId: 'id',
  departmentName: 'text',
  year: 'number',
  kpiType: 'text',
  targetName: 'text',
  targetValue: 'text',
  /** Percent. */
  targetWeight: 'number',
  targetDiscription: 'text',
  /** The organisation has the same target. */
  isSetOrgKpi: 'flag',
  /** The number of the last stage that is done, counted from 1. */
  status: 'number',
  assValue: 'text',
  assDisc: 'text',
  /** 0 to 10. */
  assScore: 'number',
} satisfies FieldKinds
export type EmployeeTarget = RecordOf<typeof employeeTarget>

/** How a review ended for one employee. */
export const assessmentResult = {
  id: 'id',
  employeeId: 'id',
  employeeName: 'text',
  kpiYear: 'number',
  kpiType: 'text',
  assScore: 'number',
  assSummary: 'text',
  assRes: 'text',
} satisfies FieldKinds
export type AssessmentResult = RecordOf<typeof assessmentResult>

export const assessmentConclusions = ['远超期望', '超出期望', '满足期望', '部分胜任', '不能胜任'] as const
