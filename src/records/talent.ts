import type { FieldKinds, RecordOf } from './fields'

/** A course that a lecturer offers. */
export const curriculum = {
  id: 'id',
  courseTitle: 'text',
  lecturer: 'text',
  lecturerId: 'id',
  /** Minutes. */
  courseDuration: 'number',
  totalLectures: 'number',
  courseInterface: 'text',
  courseGoal: 'text',
  openPremise: 'text',
  /** -1 when it was rejected. */
  status: 'number',
  isStar: 'number',
  rejectReason: 'text',
} satisfies FieldKinds
export type Curriculum = RecordOf<typeof curriculum>

export const curriculumStatuses = ['待审', '正常', '失效'] as const

/** One run of a course. */
export const trainingProgramme = {
  id: 'id',
  courseId: 'id',
  courseName: 'text',
  courseInstructor: 'text',
  courseGoal: 'text',
  instructorId: 'id',
  start: 'time',
  end: 'time',
  courseImage: 'text',
  status: 'number',
} satisfies FieldKinds
export type TrainingProgramme = RecordOf<typeof trainingProgramme>

export const programmeStatuses = ['未开始', '进行中', '已结束'] as const
export const programmeStatusesInFilter = ['未开始', '进行中', '已完结'] as const

export const competencyCategories = ['认知', '技能'] as const

/** A competency that an employee is to acquire, and the training that is to bring it. */
export const competencyDemand = {
  id: 'id',
  department: 'text',
  employeeId: 'id',
  employeeName: 'text',
  competencyCat: 'text',
  demandSubject: 'text',
  demandLevel: 'number',
  purpose: 'text',
  status: 'number',
  rejectReason: 'text',
  trainingProgramId: 'id',
} satisfies FieldKinds
export type CompetencyDemand = RecordOf<typeof competencyDemand>

export const demandStatuses = ['待处理', '已同意', '已否决', '已达标', '未达标'] as const
export const demandStatusesInFilter = ['待处理', '已同意', '已否绝', '已达标', '未达标'] as const

/** A level that an employee claims in a subject. */
export const employeeCompetency = {
  id: 'id',
  employeeId: 'id',
  employeeName: 'text',
  competencyCat: 'text',
  subject: 'text',
  competencyLevel: 'number',
  status: 'number',
  competencyDemandId: 'id',
  evidenceId: 'id',
  /** Who claims it: the employee or a lecturer. */
  preAppraiser: 'text',
} satisfies FieldKinds
export type EmployeeCompetency = RecordOf<typeof employeeCompetency>

export const competencyStatuses = ['驳回', '自评', '预评', '通过'] as const
/** Those that can still be judged. */
export const openCompetencyStatuses = { 1: '自评（本人提交）', 2: '预评（导师提交）' } as const

export const competencyEvidence = {
  id: 'id',
  employeeId: 'id',
  /** JSON text of the picture keys. */
  applicationDoc: 'text',
} satisfies FieldKinds
export type CompetencyEvidence = RecordOf<typeof competencyEvidence>

/** The level in a subject that a position requires. */
export const positionCompetency = {
  id: 'id',
  positionCat: 'text',
  positionTitle: 'text',
  positionLevel: 'number',
  competencyCat: 'text',
  subject: 'text',
  subjectLevel: 'number',
  levelInstruction: 'text',
} satisfies FieldKinds
export type PositionCompetency = RecordOf<typeof positionCompetency>

export const promotionApplication = {
  id: 'id',
  employeeId: 'id',
  employeeName: 'text',
  targetPositionCat: 'text',
  targetLevel: 'number',
  competencyBriefIntroduction: 'text',
  status: 'number',
} satisfies FieldKinds
export type PromotionApplication = RecordOf<typeof promotionApplication>

export const promotionStatuses = ['待处理', '通过', '驳回'] as const

/** Without a name the comment is anonymous. */
export const employeeComment = {
  id: 'id',
  employeeName: 'text',
  comments: 'text',
} satisfies FieldKinds
export type EmployeeComment = RecordOf<typeof employeeComment>

export const tutorPolicy = {
  id: 'id',
  policyProfile: 'text',
  incentives: 'text',
  applicationRequirement: 'text',
  certificationProcess: 'text',
  membershipMaintain: 'text',
  policyAds: 'text',
} satisfies FieldKinds
export type TutorPolicy = RecordOf<typeof tutorPolicy>

/** No screen reads or writes these rows. */
export const plpRecord = {
  id: 'id',
} satisfies FieldKinds
export type PlpRecord = RecordOf<typeof plpRecord>
