import type { FieldKinds, RecordOf } from './fields'

/** An opportunity to improve something, reported by a worker and decided by a department. */
export const finding = {
  id: 'id',
  title: 'text',
  opportunityDiscription: 'text',
  opportunityPics: 'text',
  submitDate: 'time',
  proposerId: 'id',
  proposer: 'text',
  proposerPic: 'text',
  auditDepartmentId: 'id',
  status: 'number',
  auditDate: 'time',
  approverId: 'id',
  approver: 'text',
  cents: 'number',
  rejectAdvice: 'text',
} satisfies FieldKinds
export type Finding = RecordOf<typeof finding>

export const findingStatuses = ['待批复', '已采纳', '未采纳'] as const

export const kaizenProject = {
  id: 'id',
  title: 'text',
  chanceDisc: 'text',
  images: 'text',
  /** Names of categories joined by ",". */
  category: 'text',
  proposerId: 'id',
  proposerName: 'text',
  proposerPic: 'text',
  /** Who adopted the finding from which the project was made. */
  sponserId: 'id',
  sponserName: 'text',
  /** 1 for a project of the regular meeting, 0 for one made from a finding. */
  isRegularMeeting: 'number',
  status: 'number',
  /** The stage in progress, 1 to 5; 0 before the first is saved, 6 once all are. */
  currentStage: 'number',
  object: 'text',
  regionId: 'id',
  region: 'text',
  departmentId: 'id',
  department: 'text',
  startDate: 'time',
  endDate: 'time',
  pmId: 'id',
  pmName: 'text',
  pmPic: 'text',
  cents: 'number',
  judgeScore: 'number',
  publicScore: 'number',
} satisfies FieldKinds
export type KaizenProject = RecordOf<typeof kaizenProject>

export const projectStatuses = ['领取', '进行中', '评审', '完结'] as const

/** What a project made from a finding brings in and costs, and the pictures of its stages. */
export const projectStages = {
  id: 'id',
  kaizenId: 'id',
  /** Keys of pictures joined by ",", like the four that follow. */
  define: 'text',
  measure: 'text',
  analysis: 'text',
  implement: 'text',
  control: 'text',
  chanceDisc: 'text',
  investByCash: 'number',
  investOthers: 'text',
  /** Yuan a year. */
  revenueByCash: 'number',
  revenueOthers: 'text',
  msDefine: 'text',
  msMeasure: 'text',
  msAnalysis: 'text',
  msImplements: 'text',
  msControl: 'text',
  sponsor: 'text',
} satisfies FieldKinds
export type ProjectStages = RecordOf<typeof projectStages>

/** A member of a project's team, or somebody invited to it. */
export const teamMember = {
  id: 'id',
  kaizenId: 'id',
  kaizenTitle: 'text',
  memberId: 'id',
  memberName: 'text',
  memberDepartment: 'text',
  positionTitle: 'text',
  teamRole: 'text',
  teamDuty: 'text',
  /** Hours. */
  timeContributed: 'number',
  /** 0 invited, 1 accepted, 2 refused. */
  isAccept: 'number',
} satisfies FieldKinds
export type TeamMember = RecordOf<typeof teamMember>

export const kaizenTask = {
  id: 'id',
  /** The project, or the training plan, that the task belongs to. */
  kaizenId: 'id',
  /** Who issued the task and approves its completion. */
  pmId: 'id',
  issueDate: 'time',
  deadline: 'time',
  problem: 'text',
  why: 'text',
  action: 'text',
  owner: 'text',
  ownerId: 'id',
  taskStatus: 'number',
  /** 0 to 1. */
  taskProgress: 'number',
  submitDate: 'time',
  reworkAdvice: 'text',
  isAccept: 'number',
} satisfies FieldKinds
export type KaizenTask = RecordOf<typeof kaizenTask>

/** Up to 4 a task is open, from 5 on it is closed. */
export const taskStatuses = [
  '等待响应',
  '正常进行',
  '正常提交',
  '返工进行',
  '返工提交',
  '正常及时完成',
  '返工及时完成',
  '已经拒绝',
  '任务中止',
  '正常延期完成',
  '返工延期完成',
] as const

/** One answer to a question by which projects are judged. Rows with the same subject make the question. */
export const ratingSheetRow = {
  id: 'id',
  subject: 'text',
  options: 'text',
  weight: 'number',
} satisfies FieldKinds
export type RatingSheetRow = RecordOf<typeof ratingSheetRow>

/** The whole sheet is kept by question, with the answers in `data`. */
export type RatingQuestion = RatingSheetRow & { data?: Pick<RatingSheetRow, 'options' | 'weight'>[] }

export const judgeScore = {
  id: 'id',
  kaizenId: 'id',
  judgerId: 'id',
  judger: 'text',
  /** 1 for a chief judge. */
  isMajor: 'number',
  points: 'number',
  advice: 'text',
} satisfies FieldKinds
export type JudgeScore = RecordOf<typeof judgeScore>

export const pointsAccount = {
  id: 'id',
  userId: 'id',
  employeeName: 'text',
  totalCents: 'number',
} satisfies FieldKinds
export type PointsAccount = RecordOf<typeof pointsAccount>

export const centsFlowEntry = {
  id: 'id',
  userId: 'id',
  employeeName: 'text',
  department: 'text',
  cents: 'number',
  /** 1 for income. */
  isPlus: 'number',
  /** 1 for a project that was completed, 2 for a finding that was adopted. */
  type: 'number',
  record: 'text',
} satisfies FieldKinds
export type CentsFlowEntry = RecordOf<typeof centsFlowEntry>

/** A place in the ranking by points. */
export interface PointsRank {
  rank?: number | null
  name?: string | null
  department?: string | null
  cents?: number | null
}

/** How points are earned; there is one such record. */
export const centsRule = {
  id: 'id',
  scoreCentsRatio: 'number',
  /** 0 to 1; the public's scores weigh the rest. */
  judgerScoreWeight: 'number',
  /** 0 to 1. */
  percentOfJudgerScoredToCollect: 'number',
  amountOfPublicScoredToCollect: 'number',
  discoveryCentsRatio: 'number',
} satisfies FieldKinds
export type CentsRule = RecordOf<typeof centsRule>

export const kaizenCategory = {
  id: 'id',
  /** The short name, by which projects refer to the category. */
  catName: 'text',
  catEname: 'text',
} satisfies FieldKinds
export type KaizenCategory = RecordOf<typeof kaizenCategory>

export interface TaskFigures {
  taskTbd?: number | null
  /** 0 to 1. */
  onTimeRate?: number | null
  reworkRate?: number | null
}

export interface FindingFigures {
  discoveryOngoing?: number | null
  discoveryFinished?: number | null
  discoveryTarget?: number | null
}

export interface ProjectFigures {
  kaizenOngoing?: number | null
  kaizenFinished?: number | null
  kaizenTarget?: number | null
}
