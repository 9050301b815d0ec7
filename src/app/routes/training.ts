import type { Id } from '../../records/fields'
import type { Curriculum, TrainingProgramme, TutorPolicy } from '../../records/talent'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    InstructorPlatform: undefined
    CurriculumMgn: undefined
    MyCourse: undefined
    MyCourseMgn: TrainingProgramme
    NewCurriculum: undefined
    CurriculumCertification: undefined
    CurriculumDetail: Curriculum
    EditCurriculum: Curriculum
    EmployeeComments: undefined
    TrainingPlan: undefined
    NewTrainingPlan: undefined
    EditTrainingPlan: TrainingProgramme
    InviteTrainees: { trainingProgramId: Id }
    TrainingPlanDetail: TrainingProgramme
    TutorPolicy: undefined
    PutTutorPolicy: TutorPolicy | undefined
  }
}

export const training = {
  ...screens(() => import('../../screens/training/InstructorPlatform'), { InstructorPlatform: { title: '导师平台' } }),
  ...screens(() => import('../../screens/training/courses'), {
    CurriculumMgn: { title: '课程资源库' },
    NewCurriculum: { title: '新课入驻申请' },
    CurriculumDetail: { title: '课程详情' },
    EditCurriculum: { title: '更新课程' },
  }),
  ...screens(() => import('../../screens/training/CurriculumCertification'), {
    CurriculumCertification: { title: '课程认证' },
  }),
  ...screens(() => import('../../screens/training/MyCourse'), { MyCourse: { title: '我的授课' } }),
  ...screens(() => import('../../screens/training/MyCourseMgn'), { MyCourseMgn: { title: '授课管理' } }),
  ...screens(() => import('../../screens/training/comments'), { EmployeeComments: { title: '员工评论区' } }),
  ...screens(() => import('../../screens/training/plans'), {
    TrainingPlan: { title: '培训计划' },
    TrainingPlanDetail: { title: '培训计划详情' },
  }),
  ...screens(() => import('../../screens/training/planForms'), {
    NewTrainingPlan: { title: '新建培训计划' },
    EditTrainingPlan: { title: '修改计划' },
    InviteTrainees: { title: '邀请学员' },
  }),
  ...screens(() => import('../../screens/training/policy'), {
    TutorPolicy: { title: '导师政策' },
    PutTutorPolicy: { title: '新建导师政策' },
  }),
} satisfies RouteTable
