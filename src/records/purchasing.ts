import type { FieldKinds, RecordOf } from './fields'

export const purchaseOrder = {
  id: 'id',
  purOrderNb: 'text',
  supplierName: 'text',
  materialNb: 'text',
  materialName: 'text',
  purAmount: 'number',
  unit: 'text',
  /** Yuan. */
  unitPrice: 'number',
  arriveDate: 'time',
  /** 1 when the goods go to the store without an inspection. */
  insExempted: 'number',
  paymentStatus: 'number',
  status: 'number',
  /** What was put into the store, and what was sent back, so far. */
  depositAmount: 'number',
  returnAmount: 'number',
} satisfies FieldKinds
export type PurchaseOrder = RecordOf<typeof purchaseOrder>

export const purchaseOrderStatuses = [
  '未交付',
  '提前交付未完成',
  '准时交付未完成',
  '延迟交付未完成',
  '提前交付完成',
  '准时交付完成',
  '延迟交付完成',
] as const
export const inspectionKinds = ['常规检', '免检'] as const
export const paymentStatuses = ['未付款', '已付款'] as const
export const paymentStatusesInDetail = ['未付款', '已结清'] as const
export const paymentStatusesInFilter = ['未支付', '已支付'] as const

/** A material that a planned production needs and that must be bought. */
export const purchaseDemand = {
  id: 'id',
  customerOrderNb: 'text',
  materialNb: 'text',
  materialName: 'text',
  volume: 'number',
  deadline: 'time',
  unit: 'text',
  /** 1 once it is part of an order. */
  status: 'number',
} satisfies FieldKinds
export type PurchaseDemand = RecordOf<typeof purchaseDemand>

/** The terms on which one supplier sells one material. */
export const supplyOffer = {
  id: 'id',
  supplierId: 'id',
  supplierName: 'text',
  materialNb: 'text',
  materialName: 'text',
  supplyClass: 'text',
  /** Yuan. */
  unitPrice: 'number',
  unit: 'text',
  /** Hours. */
  leadTime: 'number',
  capacityPerMonth: 'number',
  insExempted: 'number',
  imgUrl: 'text',
} satisfies FieldKinds
export type SupplyOffer = RecordOf<typeof supplyOffer>

export const supplyClasses = ['A', 'B', 'C'] as const

export const supplierRecord = {
  id: 'id',
  supplierName: 'text',
  supplierAddress: 'text',
  salesman: 'text',
  saleMobile: 'text',
  saleEmail: 'text',
  afterSaleMan: 'text',
  afterSaleMobile: 'text',
  afterSaleEmail: 'text',
  banker: 'text',
  bankAccount: 'text',
  orgCode: 'text',
} satisfies FieldKinds
export type SupplierRecord = RecordOf<typeof supplierRecord>
