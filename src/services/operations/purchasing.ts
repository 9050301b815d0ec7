import type { PurchaseDemand, PurchaseOrder, SupplierRecord, SupplyOffer } from '../../records/purchasing'
import { paged, save, send } from '../api'

/** Received goods that were put into the store or sent back, booked on their order. */
interface OrderBooking {
  PUR_ORDER_NB$eq: string | null | undefined
  updateType: 'deposit' | 'return'
  depositAmount?: number | string | null
  returnAmount?: number | string | null
}

export const queryPurOrder = paged<PurchaseOrder>('/pur/purOrder')
export const putPurOrder = save<PurchaseOrder>('/pur/purOrder')
export const rodPurOrder = send<OrderBooking>('PUT', '/pur/purOrder/returnAndDeposit')
export const queryPurDemand = paged<PurchaseDemand, { DEADLINE$orderby?: 'ASC' | 'DESC' }>('/pur/purDemand')
/** `ids` is the JSON text of the demands' ids and new states. */
export const putPurDemand = send<{ ids?: string }>('PUT', '/pur/purDemand', undefined, ({ ids }) => {
  const demands = JSON.parse(ids ?? '[]') as readonly PurchaseDemand[]
  return { of: { ID$in: demands.map(({ id }) => id) }, shows: { status: demands[0]?.status } }
})
export const putBtPurDemand = send<{ purData: string }>('POST', '/pur/purDemand/batch')
export const queryQcccd = paged<SupplyOffer, { MATERIAL_NB?: string | null }>('/pur/purQcccd')
export const putQcccd = save<SupplyOffer>('/pur/purQcccd')
export const querySupplier = paged<SupplierRecord>('/pur/purSupplierInfo')
export const putSupplier = save<SupplierRecord>('/pur/purSupplierInfo')
