import type { Code } from '../../records/codes'
import type { RouteTable } from './route'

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

const locations = () => import('../../screens/dashboard/pivots/locations')

export const dashboard = {
  CapacityQuery: {
    title: '产能查询',
    screen: () => import('../../screens/dashboard/CapacityQuery').then(m => m.CapacityQuery),
  },
  PanelSet: {
    title: '指标面板设置',
    screen: () => import('../../screens/dashboard/PanelSet').then(m => m.PanelSet),
  },
  FpWorld: { title: '制成品数据透视', left: 'work', screen: () => locations().then(m => m.FpWorld) },
  SpWorld: { title: '半成品数据透视', left: 'work', screen: () => locations().then(m => m.SpWorld) },
  CsWorld: { title: '易耗品数据透视', left: 'work', screen: () => locations().then(m => m.CsWorld) },
  RmWorld: { title: '原料数据透视', left: 'work', screen: () => locations().then(m => m.RmWorld) },
  RbWorld: { title: '退回品数据透视', left: 'work', screen: () => locations().then(m => m.RbWorld) },
  LmWorld: { title: '线边物料数据透视', left: 'work', screen: () => locations().then(m => m.LmWorld) },
  EquWorld: {
    title: '设备数据透视',
    left: 'work',
    screen: () => import('../../screens/dashboard/pivots/EquWorld').then(m => m.EquWorld),
  },
  MrWorld: {
    title: '会议室数据透视',
    left: 'work',
    screen: () => import('../../screens/dashboard/pivots/MrWorld').then(m => m.MrWorld),
  },
} satisfies RouteTable
