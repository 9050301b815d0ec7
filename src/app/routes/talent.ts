import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    PromotionMgn: Unbuilt
    NewPromotionApplication: Unbuilt
    PromotionApplicationDetail: Unbuilt
    CompetencyDemand: Unbuilt
    CompetencyDemandDetail: Unbuilt
    NewCompetencyDemand: Unbuilt
    CompetencyPreAssessment: Unbuilt
    CompetencySelfAssessment: Unbuilt
    CompetencyAssessment: Unbuilt
    CompetencyEvidence: Unbuilt
    MyQualification: Unbuilt
    QualifyDetail: Unbuilt
    PositionCompetency: Unbuilt
    PcDetail: Unbuilt
    PutPc: Unbuilt
  }
}

export const talent = {
  PromotionMgn: { title: '晋升管理' },
  NewPromotionApplication: { title: '新建晋升申请' },
  PromotionApplicationDetail: { title: '晋升申请详情' },
  CompetencyDemand: { title: '才智规划' },
  CompetencyDemandDetail: { title: '才智规划详情' },
  NewCompetencyDemand: { title: '新建才智规划' },
  CompetencyPreAssessment: { title: '素质预评' },
  CompetencySelfAssessment: { title: '能力自评' },
  CompetencyAssessment: { title: '素质考评' },
  CompetencyEvidence: { title: '能力证明' },
  MyQualification: { title: '综合素质' },
  QualifyDetail: { title: '素质详情' },
  PositionCompetency: { title: '任职资格管理' },
  PcDetail: { title: '任职资格详情' },
  PutPc: { title: '更新或新增' },
} satisfies RouteTable
