import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    DefectDeal: Unbuilt
    DefectReport: Unbuilt
    IIS: Unbuilt
    IISdetail: Unbuilt
    IISreport: Unbuilt
    PutIisReport: Unbuilt
    SurfaceFlaw: Unbuilt
    NewSurfaceFlaw: Unbuilt
    DefectStat: Unbuilt
    RDC: Unbuilt
    RDCdetail: Unbuilt
    NewRDC: Unbuilt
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
    InsType: Unbuilt
    PutInsType: Unbuilt
    InsList: Unbuilt
    InsListDetail: Unbuilt
    NewInsList: Unbuilt
    PutInsList: Unbuilt
  }
}

// Until the screens of the station run are there
const stationRun = () => import('../StationRun').then(m => m.StationRun)

export const shopFloor = {
  DefectDeal: { title: '缺陷待处理' },
  DefectReport: { title: '缺陷处理报告' },
  IIS: { title: '来料检验' },
  IISdetail: { title: '待检栏目详情' },
  IISreport: { title: '来料检验报告' },
  PutIisReport: { title: '编辑报告' },
  SurfaceFlaw: { title: '缺陷识别' },
  NewSurfaceFlaw: { title: '新建外观缺陷' },
  DefectStat: { title: '缺陷统计' },
  RDC: { title: '在线抽检', create: 'NewRDC' },
  RDCdetail: { title: '抽检详情' },
  NewRDC: { title: '新建抽检项' },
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
  InsType: { title: '检验类别' },
  PutInsType: { title: '新建或编辑' },
  InsList: { title: '检验项目管理' },
  InsListDetail: { title: '检验项目详情' },
  NewInsList: { title: '新增' },
  PutInsList: { title: '编辑' },
} satisfies RouteTable
