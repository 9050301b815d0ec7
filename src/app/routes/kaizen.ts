import type { Id } from '../../records/fields'
import type {
  CentsRule,
  KaizenCategory,
  KaizenProject,
  KaizenTask,
  ProjectStages,
  RatingSheetRow,
} from '../../records/kaizen'
import type { EmployeeRecord } from '../../records/people'
import { screens, type RouteTable } from './route'

/** A project made from a finding, with the record of its stages as soon as that is known. */
type WithStages = KaizenProject & { stages?: ProjectStages }
type StageEditor = ProjectStages & { currentStage: number }

declare module '../../services/navigation' {
  interface Routes {
    NewMission: KaizenProject | undefined
    TakeKaizen: KaizenProject
    Score: KaizenProject
    RegularMeeting: KaizenProject
    MyTask: undefined
    MyFinding: undefined
    NewFinding: undefined
    Check: undefined
    MyCents: undefined
    TransferCents: undefined
    /** Whom the account belongs to that was found. */
    ConfirmTransfer: EmployeeRecord & { toAccount?: string }
    TransferResult: {
      /** "success" or what went wrong. */
      result?: string
      amount?: number | string | null
      toName?: string | null
      toAccount?: string
    }
    CollectCents: KaizenProject
    MyKaizen: undefined
    EditKaizen: { id?: Id | null }
    EditBasic: WithStages
    NewCI: KaizenProject | undefined
    EditCI: { id?: Id | null }
    NewMember: Pick<KaizenProject, 'id' | 'title'>
    EditDefine: StageEditor
    EditMeasure: StageEditor
    EditAnalysis: StageEditor
    EditImplement: StageEditor
    EditControl: StageEditor
    EditTask: KaizenTask
    Project: KaizenProject
    Basic: WithStages
    Define: ProjectStages | undefined
    Measure: ProjectStages | undefined
    Analysis: ProjectStages | undefined
    Implement: ProjectStages | undefined
    Control: ProjectStages | undefined
    /** Who looks up how points are earned does not change that. */
    CentsRule: { isReadOnly: true } | undefined
    EditCr: CentsRule | undefined
    KaizenCat: undefined
    PutKc: KaizenCategory | undefined
    KaizenRatingSheet: undefined
    NewKrs: undefined
    EditKrs: RatingSheetRow
  }
}

export const kaizen = {
  ...screens(() => import('../../screens/kaizen/TakeKaizen'), {
    TakeKaizen: { title: '领取项目' },
  }),
  ...screens(() => import('../../screens/kaizen/Score'), {
    Score: { title: '项目评审' },
  }),
  ...screens(() => import('../../screens/kaizen/RegularMeeting'), {
    RegularMeeting: { title: '例行会议' },
  }),
  ...screens(() => import('../../screens/kaizen/CollectCents'), {
    CollectCents: { title: '积分结算' },
  }),
  ...screens(() => import('../../screens/kaizen/MyKaizen'), {
    MyKaizen: { title: '我的改善' },
  }),
  ...screens(() => import('../../screens/kaizen/boards'), {
    EditKaizen: { title: '编辑项目' },
    EditCI: { title: '编辑项目' },
  }),
  ...screens(() => import('../../screens/kaizen/EditBasic'), {
    EditBasic: { title: '编辑基础信息' },
  }),
  ...screens(() => import('../../screens/kaizen/NewCI'), {
    NewCI: { title: '新建持续改善型例会' },
  }),
  ...screens(() => import('../../screens/kaizen/NewMember'), {
    NewMember: { title: '添加组员' },
  }),
  ...screens(() => import('../../screens/kaizen/stageEditors'), {
    EditDefine: { title: '编辑定义' },
    EditMeasure: { title: '编辑测量' },
    EditAnalysis: { title: '编辑分析' },
    EditImplement: { title: '编辑实施' },
    EditControl: { title: '编辑控制' },
  }),
  ...screens(() => import('../../screens/kaizen/details'), {
    Project: { title: '项目详情' },
    Basic: { title: '项目基本信息' },
    Define: { title: '改善定义' },
    Measure: { title: '改善测量' },
    Analysis: { title: '改善分析' },
    Implement: { title: '改善实施' },
    Control: { title: '改善控制' },
  }),
  ...screens(() => import('../../screens/ideas/MyTask'), {
    MyTask: { title: '我的任务' },
  }),
  ...screens(() => import('../../screens/ideas/taskForms'), {
    NewMission: { title: '新建任务' },
    EditTask: { title: '编辑任务' },
  }),
  ...screens(() => import('../../screens/ideas/findings'), {
    MyFinding: { title: '我的发现' },
    NewFinding: { title: '新建发现' },
  }),
  ...screens(() => import('../../screens/ideas/inbox/Check'), {
    Check: { title: '核查批复' },
  }),
  ...screens(() => import('../../screens/ideas/points'), {
    MyCents: { title: '我的积分' },
  }),
  ...screens(() => import('../../screens/ideas/transfer'), {
    TransferCents: { title: '转到对方账户', largeTitle: true },
    ConfirmTransfer: { title: '转账', largeTitle: true },
    TransferResult: { title: '转账结果', largeTitle: true },
  }),
  ...screens(() => import('../../screens/ideas/rule'), {
    CentsRule: { title: '积分规则' },
    EditCr: { title: '更新积分规则' },
  }),
  ...screens(() => import('../../screens/ideas/categories'), {
    KaizenCat: { title: '改善类别' },
    PutKc: { title: '新增或修改' },
  }),
  ...screens(() => import('../../screens/ideas/ratingSheet'), {
    KaizenRatingSheet: { title: '改善评估表' },
    NewKrs: { title: '新增' },
    EditKrs: { title: '修改' },
  }),
} satisfies RouteTable
