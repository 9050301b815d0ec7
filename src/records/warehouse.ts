import type { FieldKinds, RecordOf } from './fields'

/**
 * One material at one place of the finished-goods, semi-finished, returned-goods or raw-material
 * store. Quantities are in `unit`; a store leaves the fields empty that it has no use for.
 */
export const stockLocation = {
  id: 'id',
  locationNb: 'text',
  lineId: 'id',
  lineName: 'text',
  supplierId: 'id',
  supplierName: 'text',
  materialNb: 'text',
  materialName: 'text',
  /** A picture of it. */
  materialUrl: 'text',
  unit: 'text',
  maxInventory: 'number',
  safeInventory: 'number',
  currentInventory: 'number',
  replenishStrategy: 'number',
  /** Minutes. */
  replenishLt: 'number',
  /** Brought with one replenishment. */
  bbbCount: 'number',
} satisfies FieldKinds
export type StockLocation = RecordOf<typeof stockLocation>

export const replenishStrategies = ['M2O', 'M2S'] as const
export const replenishStrategyChoices = ['M2O（按计划）', 'M2S（拉动）'] as const

/** Goods that come (`updateType` 1) or go (0); the amount travels under one of the two names. */
export interface StockMove {
  updateType?: 0 | 1
  updateAmount?: number | string | null
  drawAmount?: number | string | null
}

/** A material that waits beside the line, at the stop of a tugger train. */
export const lineStock = {
  id: 'id',
  lineId: 'id',
  materialNb: 'text',
  materialName: 'text',
  unit: 'text',
  maxInv: 'number',
  safeInv: 'number',
  currentInv: 'number',
  /** Where the train delivers, where it is loaded, and the code of its route. */
  lfSiteSn: 'number',
  lpSiteSn: 'number',
  trainNb: 'text',
} satisfies FieldKinds
export type LineStock = RecordOf<typeof lineStock>

export const toolLocation = {
  id: 'id',
  locationNb: 'text',
  materialNb: 'text',
  materialName: 'text',
  funcStatus: 'number',
  locaStatus: 'number',
} satisfies FieldKinds
export type ToolLocation = RecordOf<typeof toolLocation>

export const toolConditions: Record<number, string> = { 1: '正常', 2: '故障待修', 3: '维修中' }
export const toolPlaces: Record<number, string> = { 1: '在库', 2: '借出', 3: '外送' }
/** Both states of a tool are coded from 1; a stored 0 is an old way to write the first. */
export const toolState = (code: number | null | undefined) => (code === 0 ? 1 : code)

export const toolMovement = {
  id: 'id',
  materialNb: 'text',
  materialName: 'text',
  /** The line that borrows. */
  orgName: 'text',
  operator: 'text',
  operatorId: 'id',
  /** 1 in hand, 0 returned, 3 handed over. */
  isBorrow: 'number',
  /** When it was returned or handed over. */
  gmtUpDate: 'time',
} satisfies FieldKinds
export type ToolMovement = RecordOf<typeof toolMovement>

/** The result of one stock count. */
export const stockDeviation = {
  id: 'id',
  /** For line-side stock the stop of the tugger train. */
  locationNb: 'text',
  materialNb: 'text',
  materialName: 'text',
  systemAmount: 'number',
  checkedAmount: 'number',
  status: 'number',
  reason: 'text',
  action: 'text',
  preventMeasure: 'text',
  creator: 'text',
} satisfies FieldKinds
export type StockDeviation = RecordOf<typeof stockDeviation>

export const deviationStatuses = [
  '账实一致',
  '盘亏,处理中',
  '盘亏，处理完成',
  '盘盈，处理中',
  '盘盈，处理完成',
] as const
export const deviationStatusesShort = ['账实相符', '盘亏待查', '盘亏解决', '盘盈待查', '盘盈解决'] as const

/** One raw-material delivery on a purchase order. */
export const rmFlowRecord = {
  id: 'id',
  supplier: 'text',
  materialNb: 'text',
  materialName: 'text',
  orderNb: 'text',
  recievedAmount: 'number',
  isOntime: 'number',
  status: 'number',
  creator: 'text',
} satisfies FieldKinds
export type RmFlowRecord = RecordOf<typeof rmFlowRecord>

export const deliveryStatuses = ['待检', '待入库', '已入库', '已出库', '待退货', '已退货'] as const
export const deliveryStatusesShort = ['待检', '待入', '已入', '已出', '待退', '已退'] as const

/** A delivery of consumables, or with `applicatorId` somebody's application for some. */
export const consumablesMovement = {
  ...rmFlowRecord,
  amount: 'number',
  applicatorId: 'id',
  /** What the applicant shows at the store desk. */
  randomCode: 'text',
} satisfies FieldKinds
export type ConsumablesMovement = RecordOf<typeof consumablesMovement>

export const consumablesStatuses: Record<number, string> = {
  0: '待检',
  1: '待入库',
  2: '已入库',
  4: '待退货',
  5: '已退货',
  6: '申请待处理',
  7: '申请通过',
  8: '申请驳回',
  9: '已出库',
}
export const applicationStatuses: Record<number, string> = { 6: '待审批', 7: '审批通过', 8: '驳回', 9: '已出货' }

/** Finished, semi-finished or returned goods that were moved. */
export const goodsMovement = {
  id: 'id',
  locationNb: 'text',
  materialNb: 'text',
  materialName: 'text',
  amount: 'number',
} satisfies FieldKinds
export type GoodsMovement = RecordOf<typeof goodsMovement>

/** A named value by which figures are judged, such as how late a delivery still counts as on time. */
export const kpiRule = {
  id: 'id',
  ruleName: 'text',
  ruleValue: 'number',
} satisfies FieldKinds
export type KpiRule = RecordOf<typeof kpiRule>
