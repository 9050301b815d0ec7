import type { Code } from '../../records/codes'
import type { Id } from '../../records/fields'
import type { FeedingTask, MpsRow } from '../../records/planning'
import type { LineDefectRecord } from '../../records/quality'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    /** The scanned station itself lies in the store. */
    ShiftPrdPlan: Code<'station'> | undefined
    NextPrdMission: Code<'station'> | undefined
    ProSetUp: MpsRow | undefined
    Production: MpsRow | undefined
    FirstPartOk: MpsRow | undefined
    ChangeOver: MpsRow | undefined
    /** The plan in production, and where its pieces are counted. */
    NewDefect: MpsRow & { invId?: Id | null }
    DefectDeal: undefined
    DefectReport: LineDefectRecord
    DefectStat: undefined
    TrainQRCode: undefined
    Pick: Code<'train'> | undefined
    Feed: { feedData: FeedingTask[] } | undefined
  }
}

export const shopFloor = {
  ...screens(() => import('../../screens/station/plans'), {
    ShiftPrdPlan: { title: '当班生产计划', left: 'work' },
    NextPrdMission: { title: '当前生产任务', left: 'work' },
  }),
  ...screens(() => import('../../screens/station/checks'), {
    ProSetUp: { title: '启动', left: 'none' },
    FirstPartOk: { title: '首检', left: 'none' },
  }),
  ...screens(() => import('../../screens/station/ChangeOver'), {
    ChangeOver: { title: '切换', left: 'none' },
  }),
  ...screens(() => import('../../screens/station/Production'), {
    Production: { title: '生产', left: 'none' },
  }),
  ...screens(() => import('../../screens/station/NewDefect'), {
    NewDefect: { title: '缺陷' },
  }),
  ...screens(() => import('../../screens/station/defects/DefectDeal'), {
    DefectDeal: { title: '缺陷待处理' },
  }),
  ...screens(() => import('../../screens/station/defects/DefectReport'), {
    DefectReport: { title: '缺陷处理报告' },
  }),
  ...screens(() => import('../../screens/station/defects/DefectStat'), {
    DefectStat: { title: '缺陷统计' },
  }),
  ...screens(() => import('../../screens/station/trains'), {
    TrainQRCode: { title: '配送二维码' },
    Pick: { title: '取料', left: 'none' },
    Feed: { title: '送料', left: 'none' },
  }),
} satisfies RouteTable
