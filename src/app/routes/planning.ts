import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    WorkArrange: Unbuilt
    NewWorkArrange: Unbuilt
    ComArrangeDetail: Unbuilt
    EditShiftArrange: Unbuilt
    EditShiftOperator: Unbuilt
    ArrangeConfirm: Unbuilt
    OrderMgn: Unbuilt
    CreatOrder: Unbuilt
    HandPrdPlan: Unbuilt
    EditOrder: Unbuilt
    SaleOrderDetail: Unbuilt
    Layer1Confirm: Unbuilt
    SubConfirm: Unbuilt
    Layer3Confirm: Unbuilt
    Layer1GenerateMps: Unbuilt
    SubGenerateMPS: Unbuilt
    Layer3GenerateMps: Unbuilt
    CustomerMgn: Unbuilt
    CustomerDetail: Unbuilt
    PutCustomer: Unbuilt
    TransPlan: Unbuilt
    Freight: Unbuilt
    EditFreight: Unbuilt
    PrdPlan: Unbuilt
    NewIdlePlan: Unbuilt
    IdleConfirm: Unbuilt
    NewReschedulePlan: Unbuilt
    NewRescheduleConfirm: Unbuilt
    RescheduleWay: Unbuilt
    CustomerComplaint: Unbuilt
    NewCusComplaint: Unbuilt
    CusComplaintDetail: Unbuilt
  }
}

export const planning = {
  WorkArrange: { title: '排班管理' },
  NewWorkArrange: { title: '新建排班' },
  ComArrangeDetail: { title: '排班详情' },
  EditShiftArrange: { title: '编辑排班' },
  EditShiftOperator: { title: '编辑班组' },
  ArrangeConfirm: { title: '排班确认' },
  OrderMgn: { title: '订单管理' },
  CreatOrder: { title: '新建订单' },
  HandPrdPlan: { title: '手动排产' },
  EditOrder: { title: '编辑订单' },
  SaleOrderDetail: { title: '订单详情' },
  Layer1Confirm: { title: '成品产能确认' },
  SubConfirm: { title: '半成品产能确认' },
  Layer3Confirm: { title: '半成品产能确认' },
  Layer1GenerateMps: { title: '生产主计划' },
  SubGenerateMPS: { title: '生产子计划' },
  Layer3GenerateMps: { title: '生产子计划' },
  CustomerMgn: { title: '客户管理' },
  CustomerDetail: { title: '\u00a0信息详情' },
  PutCustomer: { title: '编辑客户' },
  TransPlan: { title: '发货计划' },
  Freight: { title: '货运信息' },
  EditFreight: { title: '编辑货运信息' },
  PrdPlan: { title: '生产计划' },
  NewIdlePlan: { title: '新建计划停机' },
  IdleConfirm: { title: '确认计划停机' },
  NewReschedulePlan: { title: '新建补救计划' },
  NewRescheduleConfirm: { title: '确认补救计划' },
  RescheduleWay: { title: '补救方式' },
  CustomerComplaint: { title: '客诉管理' },
  NewCusComplaint: { title: '新增客诉' },
  CusComplaintDetail: { title: '客诉详情' },
} satisfies RouteTable
