import type { Code } from '../../records/codes'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    CapacityQuery: undefined
    PanelSet: undefined
    FpWorld: Code<'finishedGoods'>
    SpWorld: Code<'semiFinished'>
    CsWorld: Code<'consumables'>
    RmWorld: Code<'rawMaterial'>
    RbWorld: Code<'returnedGoods'>
    LmWorld: Code<'lineSide'>
    EquWorld: Code<'equipment'>
    MrWorld: Code<'meetingRoom'>
  }
}

export const dashboard = {
  ...screens(() => import('../../screens/dashboard/CapacityQuery'), {
    CapacityQuery: {
      title: '产能查询',
    },
  }),
  ...screens(() => import('../../screens/dashboard/PanelSet'), {
    PanelSet: {
      title: '指标面板设置',
    },
  }),
  ...screens(() => import('../../screens/dashboard/pivots/locations'), {
    FpWorld: { title: '制成品数据透视', left: 'work' },
    SpWorld: { title: '半成品数据透视', left: 'work' },
    CsWorld: { title: '易耗品数据透视', left: 'work' },
    RmWorld: { title: '原料数据透视', left: 'work' },
    RbWorld: { title: '退回品数据透视', left: 'work' },
    LmWorld: { title: '线边物料数据透视', left: 'work' },
  }),
  ...screens(() => import('../../screens/dashboard/pivots/EquWorld'), {
    EquWorld: {
      title: '设备数据透视',
      left: 'work',
    },
  }),
  ...screens(() => import('../../screens/dashboard/pivots/MrWorld'), {
    MrWorld: {
      title: '会议室数据透视',
      left: 'work',
    },
  }),
} satisfies RouteTable
