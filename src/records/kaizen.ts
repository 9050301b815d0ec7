import type { Fields, RecordOf } from './fields'

export const finding = {
  id: 'id',
} satisfies Fields
export type Finding = RecordOf<typeof finding>

export const kaizenProject = {
  id: 'id',
} satisfies Fields
export type KaizenProject = RecordOf<typeof kaizenProject>

export const projectStages = {
  id: 'id',
} satisfies Fields
export type ProjectStages = RecordOf<typeof projectStages>

export const teamMember = {
  id: 'id',
} satisfies Fields
export type TeamMember = RecordOf<typeof teamMember>

export const kaizenTask = {
  id: 'id',
} satisfies Fields
export type KaizenTask = RecordOf<typeof kaizenTask>

export const ratingSheetRow = {
  id: 'id',
  subject: 'text',
  options: 'text',
  weight: 'number',
} satisfies Fields
export type RatingSheetRow = RecordOf<typeof ratingSheetRow>

export const judgeScore = {
  id: 'id',
} satisfies Fields
export type JudgeScore = RecordOf<typeof judgeScore>

export const centsFlowEntry = {
  id: 'id',
} satisfies Fields
export type CentsFlowEntry = RecordOf<typeof centsFlowEntry>

export const kaizenCategory = {
  id: 'id',
} satisfies Fields
export type KaizenCategory = RecordOf<typeof kaizenCategory>

export const pointsAccount = {
  id: 'id',
} satisfies Fields
export type PointsAccount = RecordOf<typeof pointsAccount>

export const centsRule = {
  id: 'id',
} satisfies Fields
export type CentsRule = RecordOf<typeof centsRule>
