import type { Draft } from '../../records/fields'
import type {
  CentsFlowEntry,
  CentsRule,
  Finding,
  JudgeScore,
  KaizenCategory,
  KaizenProject,
  KaizenTask,
  PointsAccount,
  ProjectStages,
  RatingSheetRow,
  TeamMember,
} from '../../records/kaizen'
import { paged, plain, remove, save, send } from '../families'

export const queryDiscovery = paged<Finding>('/kaizen/discovery')
export const putDiscovery = save<Finding>('/kaizen/discovery')
export const approveDiscovery = send<Draft<Finding>>('PUT', '/kaizen/discovery/approve', 'id')
export const queryKaizen = paged<KaizenProject>('/kaizen/kaizen')
export const putKaizen = save<KaizenProject>('/kaizen/kaizen')
export const claimKaizen = save<KaizenProject>('/kaizen/kaizen/claim')
export const queryProject = paged<ProjectStages>('/kaizen/kaizenDetail')
export const putProject = save<ProjectStages>('/kaizen/kaizenDetail')
export const queryTeam = paged<TeamMember>('/kaizen/kaizenTeam')
export const putTeam = save<TeamMember>('/kaizen/kaizenTeam')
export const putTeamBt = send<Draft<TeamMember>>('POST', '/kaizen/kaizenTeam/batch')
export const deleteTeam = remove<TeamMember>('/kaizen/kaizenTeam')
export const queryTask = paged<KaizenTask>('/kaizen/kaizenTask')
export const putTask = save<KaizenTask>('/kaizen/kaizenTask')
export const putTaskByBatch = send<Draft<KaizenTask>>('POST', '/kaizen/kaizenTask/map')
export const queryKaizenRatingSheet = paged<RatingSheetRow>('/kaizen/kaizenRatingSheet')
export const putKaizenRatingSheet = save<RatingSheetRow>('/kaizen/kaizenRatingSheet')
export const deleteKaizenRatingSheet = remove<RatingSheetRow>('/kaizen/kaizenRatingSheet')
export const queryScore = paged<JudgeScore>('/kaizen/kaizenScore')
export const putScore = save<JudgeScore>('/kaizen/kaizenScore')
export const queryRank = plain<CentsFlowEntry>('/kaizen/kaizenCentsFlow/rank')
export const queryTaskKpi = plain<KaizenTask>('/kaizen/kaizenTask/taskKpi')
export const queryDiscoveryKpi = plain<Finding>('/kaizen/discovery/discoveryKpi')
export const queryMyKaizenKpi = plain<KaizenProject>('/kaizen/kaizen/kaizenKpi')
export const queryKaizenCat = paged<KaizenCategory>('/kaizen/kaizenCat')
export const putKaizenCat = save<KaizenCategory>('/kaizen/kaizenCat')
export const deleteKaizenCat = remove<KaizenCategory>('/kaizen/kaizenCat')
export const queryCents = paged<PointsAccount>('/kaizen/kaizenCents')
export const putCents = save<PointsAccount>('/kaizen/kaizenCents')
export const queryCentsFlow = paged<CentsFlowEntry>('/kaizen/kaizenCentsFlow')
export const putCentsFlow = save<CentsFlowEntry>('/kaizen/kaizenCentsFlow')
export const queryCentsRule = paged<CentsRule>('/kaizen/kaizenCentsRule')
export const putCentsRule = save<CentsRule>('/kaizen/kaizenCentsRule')
export const transferCents = send<Draft<PointsAccount>>('POST', '/kaizen/kaizenCents/transfer')
