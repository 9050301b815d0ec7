import type { Fields, RecordOf } from './fields'

export const purchaseOrder = {
  id: 'id',
} satisfies Fields
export type PurchaseOrder = RecordOf<typeof purchaseOrder>

export const purchaseDemand = {
  id: 'id',
} satisfies Fields
export type PurchaseDemand = RecordOf<typeof purchaseDemand>

export const supplyOffer = {
  id: 'id',
} satisfies Fields
export type SupplyOffer = RecordOf<typeof supplyOffer>

export const supplierRecord = {
  id: 'id',
} satisfies Fields
export type SupplierRecord = RecordOf<typeof supplierRecord>
