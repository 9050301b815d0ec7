import type { Draft, Id } from '../../records/fields'
import type {
  CentsFlowEntry,
  CentsRule,
  Finding,
  FindingFigures,
  JudgeScore,
  KaizenCategory,
  KaizenProject,
  KaizenTask,
  PointsAccount,
  PointsRank,
  ProjectFigures,
  RatingQuestion,
  RatingSheetRow,
  ProjectStages,
  TaskFigures,
  TeamMember,
} from '../../records/kaizen'
import { type ListAnswer, paged, plain, remove, save, send } from '../api'

interface Transfer {
  /** User ids. */
  from?: Id | null
  to?: Id | null
  amount?: number | string | null
  fromName?: string | null
  toName?: string | null
  fromDepartment?: string | null
  toDepartment?: string | null
}

export const queryDiscovery = paged<Finding>('/kaizen/discovery')
export const putDiscovery = save<Finding>('/kaizen/discovery')
export const approveDiscovery = send<Draft<Finding>>('PUT', '/kaizen/discovery/approve', 'id')
export const queryKaizen = paged<KaizenProject>('/kaizen/kaizen')
export const putKaizen = save<KaizenProject>('/kaizen/kaizen')
/** A refusal is code 304 and a reason in `msg`. */
export const claimKaizen = save<KaizenProject>('/kaizen/kaizen/claim')
export const queryProject = paged<ProjectStages>('/kaizen/kaizenDetail')
export const putProject = save<ProjectStages>('/kaizen/kaizenDetail')
export const queryTeam = paged<TeamMember>('/kaizen/kaizenTeam')
export const putTeam = save<TeamMember>('/kaizen/kaizenTeam')
/** `invitees` is the JSON text of employees. */
export const putTeamBt = send<Draft<TeamMember> & { invitees?: string }>(
  'POST',
  '/kaizen/kaizenTeam/batch',
  undefined,
  ({ invitees, ...member }) => ({ shows: { ...member, memberId: JSON.parse(invitees ?? '[]')[0]?.userId } }),
)
export const deleteTeam = remove<TeamMember>('/kaizen/kaizenTeam')
export const queryTask = paged<KaizenTask>('/kaizen/kaizenTask')
export const putTask = save<KaizenTask>('/kaizen/kaizenTask')
/** `owners` is the JSON text of people with `employeeId` and `employeeName`: each gets a task. */
export const putTaskByBatch = send<Draft<KaizenTask> & { owners?: string }>(
  'POST',
  '/kaizen/kaizenTask/map',
  undefined,
  ({ owners, ...task }) => ({ shows: { ...task, ownerId: JSON.parse(owners ?? '[]')[0]?.employeeId } }),
)
export const queryKaizenRatingSheet = paged<RatingSheetRow, unknown, ListAnswer<RatingQuestion>>(
  '/kaizen/kaizenRatingSheet',
)
/** `optionArr` is the JSON text of the answers to a new question. */
export const putKaizenRatingSheet = save<RatingSheetRow, { optionArr?: string }>('/kaizen/kaizenRatingSheet')
export const deleteKaizenRatingSheet = remove<RatingSheetRow>('/kaizen/kaizenRatingSheet')
export const queryScore = paged<JudgeScore>('/kaizen/kaizenScore')
export const putScore = save<JudgeScore>('/kaizen/kaizenScore')
/** `TYPE` 1 ranks by completed projects, 2 by adopted findings. */
export const queryRank = plain<PointsRank, { TYPE?: 1 | 2 }>('/kaizen/kaizenCentsFlow/rank')
export const queryTaskKpi = plain<TaskFigures>('/kaizen/kaizenTask/taskKpi')
export const queryDiscoveryKpi = plain<FindingFigures>('/kaizen/discovery/discoveryKpi')
export const queryMyKaizenKpi = plain<ProjectFigures>('/kaizen/kaizen/kaizenKpi')
export const queryKaizenCat = paged<KaizenCategory>('/kaizen/kaizenCat')
export const putKaizenCat = save<KaizenCategory>('/kaizen/kaizenCat')
export const deleteKaizenCat = remove<KaizenCategory>('/kaizen/kaizenCat')
export const queryCents = paged<PointsAccount>('/kaizen/kaizenCents')
/** Adds `updateCents` to the account of `userId`. */
export const putCents = save<PointsAccount, { updateType?: 1; updateCents?: number }>('/kaizen/kaizenCents')
export const queryCentsFlow = paged<CentsFlowEntry>('/kaizen/kaizenCentsFlow')
export const putCentsFlow = save<CentsFlowEntry>('/kaizen/kaizenCentsFlow')
export const queryCentsRule = paged<CentsRule>('/kaizen/kaizenCentsRule')
export const putCentsRule = save<CentsRule>('/kaizen/kaizenCentsRule')
/** `res` is "success" or what went wrong. */
export const transferCents = send<Transfer>('POST', '/kaizen/kaizenCents/transfer')
