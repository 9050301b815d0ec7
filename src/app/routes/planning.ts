import type { Customer, CustomerComplaint, SalesOrder } from '../../records/planning'
import type { HandPrdPlanParams } from '../../screens/planning/handPlan'
import type { Layer1ConfirmParams } from '../../screens/planning/wizard/good'
import type { PartsConfirmParams } from '../../screens/planning/wizard/parts'
import type { GoodToPlan, PartsToPlan } from '../../screens/planning/wizard/plans'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    WorkArrange: Unbuilt
    NewWorkArrange: Unbuilt
    ComArrangeDetail: Unbuilt
    EditShiftArrange: Unbuilt
    EditShiftOperator: Unbuilt
    ArrangeConfirm: Unbuilt
    OrderMgn: undefined
    CreatOrder: Customer
    HandPrdPlan: HandPrdPlanParams
    EditOrder: SalesOrder
    SaleOrderDetail: SalesOrder
    Layer1Confirm: Layer1ConfirmParams
    SubConfirm: PartsConfirmParams
    Layer3Confirm: PartsConfirmParams
    Layer1GenerateMps: GoodToPlan
    SubGenerateMPS: PartsToPlan
    Layer3GenerateMps: PartsToPlan
    CustomerMgn: undefined
    CustomerDetail: Customer
    PutCustomer: Customer | undefined
    TransPlan: Unbuilt
    Freight: Unbuilt
    EditFreight: Unbuilt
    PrdPlan: Unbuilt
    NewIdlePlan: Unbuilt
    IdleConfirm: Unbuilt
    NewReschedulePlan: Unbuilt
    NewRescheduleConfirm: Unbuilt
    RescheduleWay: Unbuilt
    CustomerComplaint: undefined
    NewCusComplaint: undefined
    CusComplaintDetail: CustomerComplaint
  }
}

export const planning = {
  WorkArrange: { title: '排班管理' },
  NewWorkArrange: { title: '新建排班' },
  ComArrangeDetail: { title: '排班详情' },
  EditShiftArrange: { title: '编辑排班' },
  EditShiftOperator: { title: '编辑班组' },
  ArrangeConfirm: { title: '排班确认' },
  TransPlan: { title: '发货计划' },
  Freight: { title: '货运信息' },
  EditFreight: { title: '编辑货运信息' },
  PrdPlan: { title: '生产计划' },
  NewIdlePlan: { title: '新建计划停机' },
  IdleConfirm: { title: '确认计划停机' },
  NewReschedulePlan: { title: '新建补救计划' },
  NewRescheduleConfirm: { title: '确认补救计划' },
  RescheduleWay: { title: '补救方式' },
  ...screens(() => import('../../screens/planning/customers'), {
    CustomerMgn: { title: '客户管理' },
    CustomerDetail: { title: '\u00a0信息详情' },
    PutCustomer: { title: '编辑客户' },
  }),
  ...screens(() => import('../../screens/planning/orders'), {
    OrderMgn: { title: '订单管理' },
    SaleOrderDetail: { title: '订单详情' },
    EditOrder: { title: '编辑订单' },
  }),
  ...screens(() => import('../../screens/planning/CreatOrder'), { CreatOrder: { title: '新建订单' } }),
  ...screens(() => import('../../screens/planning/HandPrdPlan'), { HandPrdPlan: { title: '手动排产' } }),
  ...screens(() => import('../../screens/planning/wizard/good'), {
    Layer1Confirm: { title: '成品产能确认' },
    Layer1GenerateMps: { title: '生产主计划' },
  }),
  ...screens(() => import('../../screens/planning/wizard/parts'), {
    SubConfirm: { title: '半成品产能确认' },
    SubGenerateMPS: { title: '生产子计划' },
    Layer3Confirm: { title: '半成品产能确认' },
    Layer3GenerateMps: { title: '生产子计划' },
  }),
  ...screens(() => import('../../screens/planning/complaints'), {
    CustomerComplaint: { title: '客诉管理' },
    NewCusComplaint: { title: '新增客诉' },
    CusComplaintDetail: { title: '客诉详情' },
  }),
} satisfies RouteTable
