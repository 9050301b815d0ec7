import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    InstructorPlatform: Unbuilt
    CurriculumMgn: Unbuilt
    MyCourse: Unbuilt
    MyCourseMgn: Unbuilt
    NewCurriculum: Unbuilt
    CurriculumCertification: Unbuilt
    CurriculumDetail: Unbuilt
    EditCurriculum: Unbuilt
    EmployeeComments: Unbuilt
    TrainingPlan: Unbuilt
    NewTrainingPlan: Unbuilt
    EditTrainingPlan: Unbuilt
    InviteTrainees: Unbuilt
    TrainingPlanDetail: Unbuilt
    TutorPolicy: Unbuilt
    PutTutorPolicy: Unbuilt
  }
}

export const training = {
  InstructorPlatform: { title: '导师平台' },
  CurriculumMgn: { title: '课程资源库' },
  MyCourse: { title: '我的授课' },
  MyCourseMgn: { title: '授课管理' },
  NewCurriculum: { title: '新课入驻申请' },
  CurriculumCertification: { title: '课程认证' },
  CurriculumDetail: { title: '课程详情' },
  EditCurriculum: { title: '更新课程' },
  EmployeeComments: { title: '员工评论区' },
  TrainingPlan: { title: '培训计划' },
  NewTrainingPlan: { title: '新建培训计划' },
  EditTrainingPlan: { title: '修改计划' },
  InviteTrainees: { title: '邀请学员' },
  TrainingPlanDetail: { title: '培训计划详情' },
  TutorPolicy: { title: '导师政策' },
  PutTutorPolicy: { title: '新建导师政策' },
} satisfies RouteTable
