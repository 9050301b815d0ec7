import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    CapacityQuery: undefined
    PanelSet: undefined
    FpWorld: Unbuilt
    SpWorld: Unbuilt
    CsWorld: Unbuilt
    RmWorld: Unbuilt
    RbWorld: Unbuilt
    LmWorld: Unbuilt
    EquWorld: Unbuilt
    MrWorld: Unbuilt
  }
}

export const dashboard = {
  CapacityQuery: {
    title: '产能查询',
    screen: () => import('../../screens/dashboard/CapacityQuery').then(m => m.CapacityQuery),
  },
  PanelSet: {
    title: '指标面板设置',
    screen: () => import('../../screens/dashboard/PanelSet').then(m => m.PanelSet),
  },
  FpWorld: { title: '制成品数据透视', left: 'work' },
  SpWorld: { title: '半成品数据透视', left: 'work' },
  CsWorld: { title: '易耗品数据透视', left: 'work' },
  RmWorld: { title: '原料数据透视', left: 'work' },
  RbWorld: { title: '退回品数据透视', left: 'work' },
  LmWorld: { title: '线边物料数据透视', left: 'work' },
  EquWorld: { title: '设备数据透视', left: 'work' },
  MrWorld: { title: '会议室数据透视', left: 'work' },
} satisfies RouteTable
