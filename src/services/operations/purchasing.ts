import type { Draft } from '../../records/fields'
import type { PurchaseDemand, PurchaseOrder, SupplierRecord, SupplyOffer } from '../../records/purchasing'
import { paged, save, send } from '../families'

export const queryPurOrder = paged<PurchaseOrder>('/pur/purOrder')
export const putPurOrder = save<PurchaseOrder>('/pur/purOrder')
export const rodPurOrder = send<Draft<PurchaseOrder>>('PUT', '/pur/purOrder/returnAndDeposit')
export const queryPurDemand = paged<PurchaseDemand>('/pur/purDemand')
export const putPurDemand = send<Draft<PurchaseDemand>>('PUT', '/pur/purDemand')
export const putBtPurDemand = send<Draft<PurchaseDemand>>('POST', '/pur/purDemand/batch')
export const queryQcccd = paged<SupplyOffer>('/pur/purQcccd')
export const putQcccd = save<SupplyOffer>('/pur/purQcccd')
export const querySupplier = paged<SupplierRecord>('/pur/purSupplierInfo')
export const putSupplier = save<SupplierRecord>('/pur/purSupplierInfo')
