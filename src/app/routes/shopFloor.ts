import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    DefectDeal: Unbuilt
    DefectReport: Unbuilt
    DefectStat: Unbuilt
    ShiftPrdPlan: Unbuilt
    NextPrdMission: Unbuilt
    ProSetUp: Unbuilt
    FirstPartOk: Unbuilt
    Production: Unbuilt
    NewDefect: Unbuilt
    ChangeOver: Unbuilt
    Pick: Unbuilt
    Feed: Unbuilt
    TrainQRCode: Unbuilt
  }
}

// Until the screens of the station run are there
const stationRun = () => import('../StationRun').then(m => m.StationRun)

export const shopFloor = {
  DefectDeal: { title: '缺陷待处理' },
  DefectReport: { title: '缺陷处理报告' },
  DefectStat: { title: '缺陷统计' },
  ShiftPrdPlan: { title: '当班生产计划', screen: stationRun },
  NextPrdMission: { title: '当前生产任务', screen: stationRun },
  ProSetUp: { title: '启动', left: 'none' },
  FirstPartOk: { title: '首检', left: 'none' },
  Production: { title: '生产', left: 'none', screen: stationRun },
  NewDefect: { title: '缺陷' },
  ChangeOver: { title: '切换', left: 'none' },
  Pick: { title: '取料', left: 'none' },
  Feed: { title: '送料', left: 'none' },
  TrainQRCode: { title: '配送二维码' },
} satisfies RouteTable
