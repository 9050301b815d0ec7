import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    EquipmentCare: Unbuilt
    ECList: Unbuilt
    EcListDetail: Unbuilt
    EcPlanDetail: Unbuilt
    PutEcList: Unbuilt
    PutEcPlan: Unbuilt
    EquSys: Unbuilt
    PutEquSys: Unbuilt
    EquPart: Unbuilt
    EquPartDetail: Unbuilt
    NewEquPart: Unbuilt
    PutEquPart: Unbuilt
    EquList: Unbuilt
    EquListDetail: Unbuilt
    NewEquList: Unbuilt
    PutEquList: Unbuilt
  }
}

export const equipment = {
  EquipmentCare: { title: '设备保养' },
  ECList: { title: '保养清单' },
  EcListDetail: { title: '保养项目详情' },
  EcPlanDetail: { title: '保养报告' },
  PutEcList: { title: '编辑保养项目' },
  PutEcPlan: { title: '编辑保养计划' },
  EquSys: { title: '设备系统' },
  PutEquSys: { title: '增加或修改' },
  EquPart: { title: '设备组件' },
  EquPartDetail: { title: '设备组件详情' },
  NewEquPart: { title: '批量增加' },
  PutEquPart: { title: '编辑' },
  EquList: { title: '设备台账' },
  EquListDetail: { title: '设备详情' },
  NewEquList: { title: '新增' },
  PutEquList: { title: '编辑' },
} satisfies RouteTable
