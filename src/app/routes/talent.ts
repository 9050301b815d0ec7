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
    InstructorPlatform: Unbuilt
    CurriculumMgn: Unbuilt
    MyCourse: Unbuilt
    MyCourseMgn: Unbuilt
    NewCurriculum: Unbuilt
    CurriculumCertification: Unbuilt
    CurriculumDetail: Unbuilt
    EditCurriculum: Unbuilt
    EmployeeComments: Unbuilt
    MyQualification: Unbuilt
    QualifyDetail: Unbuilt
    TrainingPlan: Unbuilt
    NewTrainingPlan: Unbuilt
    EditTrainingPlan: Unbuilt
    InviteTrainees: Unbuilt
    TrainingPlanDetail: Unbuilt
    PositionCompetency: Unbuilt
    PcDetail: Unbuilt
    PutPc: Unbuilt
    TutorPolicy: Unbuilt
    PutTutorPolicy: Unbuilt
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
  InstructorPlatform: { title: '导师平台' },
  CurriculumMgn: { title: '课程资源库' },
  MyCourse: { title: '我的授课' },
  MyCourseMgn: { title: '授课管理' },
  NewCurriculum: { title: '新课入驻申请' },
  CurriculumCertification: { title: '课程认证' },
  CurriculumDetail: { title: '课程详情' },
  EditCurriculum: { title: '更新课程' },
  EmployeeComments: { title: '员工评论区' },
  MyQualification: { title: '综合素质' },
  QualifyDetail: { title: '素质详情' },
  TrainingPlan: { title: '培训计划' },
  NewTrainingPlan: { title: '新建培训计划' },
  EditTrainingPlan: { title: '修改计划' },
  InviteTrainees: { title: '邀请学员' },
  TrainingPlanDetail: { title: '培训计划详情' },
  PositionCompetency: { title: '任职资格管理' },
  PcDetail: { title: '任职资格详情' },
  PutPc: { title: '更新或新增' },
  TutorPolicy: { title: '导师政策' },
  PutTutorPolicy: { title: '新建导师政策' },
} satisfies RouteTable
