import type {
  CompetencyDemand,
  EmployeeCompetency,
  PositionCompetency,
  PromotionApplication,
} from '../../records/talent'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    PromotionMgn: undefined
    NewPromotionApplication: undefined
    PromotionApplicationDetail: PromotionApplication
    CompetencyDemand: undefined
    CompetencyDemandDetail: CompetencyDemand
    NewCompetencyDemand: undefined
    /** The demand that the trainee is to meet. */
    CompetencyPreAssessment: CompetencyDemand
    CompetencySelfAssessment: undefined
    CompetencyAssessment: undefined
    CompetencyEvidence: EmployeeCompetency
    MyQualification: undefined
    QualifyDetail: undefined
    PositionCompetency: undefined
    PcDetail: PositionCompetency
    PutPc: PositionCompetency | undefined
  }
}

export const talent = {
  ...screens(() => import('../../screens/talent/promotions'), {
    PromotionMgn: { title: '晋升管理' },
    NewPromotionApplication: { title: '新建晋升申请' },
    PromotionApplicationDetail: { title: '晋升申请详情' },
  }),
  ...screens(() => import('../../screens/talent/demands'), {
    CompetencyDemand: { title: '才智规划' },
    CompetencyDemandDetail: { title: '才智规划详情' },
    NewCompetencyDemand: { title: '新建才智规划' },
  }),
  ...screens(() => import('../../screens/talent/claims'), {
    CompetencyPreAssessment: { title: '素质预评' },
    CompetencySelfAssessment: { title: '能力自评' },
  }),
  ...screens(() => import('../../screens/talent/assessments'), {
    CompetencyAssessment: { title: '素质考评' },
    CompetencyEvidence: { title: '能力证明' },
  }),
  ...screens(() => import('../../screens/talent/qualification'), {
    MyQualification: { title: '综合素质' },
    QualifyDetail: { title: '素质详情' },
  }),
  ...screens(() => import('../../screens/talent/positions'), {
    PositionCompetency: { title: '任职资格管理' },
    PcDetail: { title: '任职资格详情' },
    PutPc: { title: '更新或新增' },
  }),
} satisfies RouteTable
