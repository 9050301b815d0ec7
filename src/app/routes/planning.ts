import type {
  Customer,
  CustomerComplaint,
  MpsRow,
  SalesOrder,
  ShiftArrangement,
  ShiftOperator,
} from '../../records/planning'
import type { NewReschedulePlanParams } from '../../screens/planning/board/remedies'
import type { Remedy } from '../../screens/planning/board/remedy'
import type { IdleConfirmParams } from '../../screens/planning/board/stops'
import type { HandPrdPlanParams } from '../../screens/planning/handPlan'
import type { ArrangeConfirmParams } from '../../screens/planning/shifts/entry'
import type { Layer1ConfirmParams } from '../../screens/planning/wizard/good'
import type { PartsConfirmParams } from '../../screens/planning/wizard/confirm'
import type { GoodToPlan, PartsToPlan } from '../../screens/planning/wizard/plans'
import type { EditFreightParams } from '../../screens/shipping/freight'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    WorkArrange: undefined
    NewWorkArrange: undefined
    ComArrangeDetail: ShiftArrangement
    EditShiftArrange: ShiftArrangement
    EditShiftOperator: ShiftOperator
    ArrangeConfirm: ArrangeConfirmParams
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
    TransPlan: undefined
    Freight: SalesOrder
    EditFreight: EditFreightParams
    PrdPlan: undefined
    NewIdlePlan: undefined
    IdleConfirm: IdleConfirmParams
    NewReschedulePlan: NewReschedulePlanParams | undefined
    NewRescheduleConfirm: Remedy
    RescheduleWay: MpsRow
    CustomerComplaint: undefined
    NewCusComplaint: undefined
    CusComplaintDetail: CustomerComplaint
  }
}

export const planning = {
  ...screens(() => import('../../screens/planning/shifts/WorkArrange'), { WorkArrange: { title: '排班管理' } }),
  ...screens(() => import('../../screens/planning/shifts/entry'), {
    NewWorkArrange: { title: '新建排班' },
    ArrangeConfirm: { title: '排班确认' },
  }),
  ...screens(() => import('../../screens/planning/shifts/detail'), {
    ComArrangeDetail: { title: '排班详情' },
    EditShiftArrange: { title: '编辑排班' },
    EditShiftOperator: { title: '编辑班组' },
  }),
  ...screens(() => import('../../screens/shipping/TransPlan'), { TransPlan: { title: '发货计划' } }),
  ...screens(() => import('../../screens/shipping/freight'), {
    Freight: { title: '货运信息' },
    EditFreight: { title: '编辑货运信息' },
  }),
  ...screens(() => import('../../screens/planning/board/PrdPlan'), { PrdPlan: { title: '生产计划' } }),
  ...screens(() => import('../../screens/planning/board/stops'), {
    NewIdlePlan: { title: '新建计划停机' },
    IdleConfirm: { title: '确认计划停机' },
  }),
  ...screens(() => import('../../screens/planning/board/remedies'), {
    NewReschedulePlan: { title: '新建补救计划' },
    NewRescheduleConfirm: { title: '确认补救计划' },
    RescheduleWay: { title: '补救方式' },
  }),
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
  ...screens(() => import('../../screens/planning/wizard/confirm'), {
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
