import type { CareItem, CarePlan, Equipment, EquipmentPart, EquipmentSystem } from '../../records/equipment'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    EquipmentCare: undefined
    ECList: undefined
    EcListDetail: CareItem
    EcPlanDetail: CarePlan
    PutEcList: CareItem | undefined
    /** A plan to change, or the care item of a new one. */
    PutEcPlan: CarePlan
    EquSys: undefined
    PutEquSys: EquipmentSystem | undefined
    EquPart: undefined
    EquPartDetail: EquipmentPart
    NewEquPart: undefined
    PutEquPart: EquipmentPart
    EquList: undefined
    EquListDetail: Equipment
    NewEquList: undefined
    PutEquList: Equipment
  }
}

export const equipment = {
  ...screens(() => import('../../screens/equipment/EquipmentCare'), { EquipmentCare: { title: '设备保养' } }),
  ...screens(() => import('../../screens/equipment/EcPlanDetail'), { EcPlanDetail: { title: '保养报告' } }),
  ...screens(() => import('../../screens/equipment/PutEcPlan'), { PutEcPlan: { title: '编辑保养计划' } }),
  ...screens(() => import('../../screens/equipment/careItems'), {
    ECList: { title: '保养清单' },
    EcListDetail: { title: '保养项目详情' },
    PutEcList: { title: '编辑保养项目' },
  }),
  ...screens(() => import('../../screens/equipment/systems'), {
    EquSys: { title: '设备系统' },
    PutEquSys: { title: '增加或修改' },
  }),
  ...screens(() => import('../../screens/equipment/machineParts'), {
    EquPart: { title: '设备组件' },
    EquPartDetail: { title: '设备组件详情' },
    NewEquPart: { title: '批量增加' },
    PutEquPart: { title: '编辑' },
  }),
  ...screens(() => import('../../screens/equipment/machines'), {
    EquList: { title: '设备台账' },
    EquListDetail: { title: '设备详情' },
    NewEquList: { title: '新增' },
    PutEquList: { title: '编辑' },
  }),
} satisfies RouteTable
