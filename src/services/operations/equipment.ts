import type { Id } from '../../records/fields'
import type { CareItem, CarePlan, Equipment, EquipmentPart, EquipmentSystem, SparePart } from '../../records/equipment'
import type { StockMove } from '../../records/warehouse'
import { paged, remove, save, send } from '../api'

interface SpareMove {
  spareId?: Id | null
  drawAmount?: number | string
}

export const queryEquipment = paged<Equipment>('/ma/maEquipment')
/** `equArr` is the JSON text of several machines of one station. */
export const putEquipment = save<Equipment, { equArr?: string }>('/ma/maEquipment')
export const removeEquipment = remove<Equipment>('/ma/maEquipment')
export const querySystem = paged<EquipmentSystem>('/ma/maSystem')
export const putSystem = save<EquipmentSystem>('/ma/maSystem')
export const removeSystem = remove<EquipmentSystem, { id?: Id | null }>('/ma/maSystem')
export const queryParts = paged<EquipmentPart>('/ma/maEquPart')
/** `partArr` is the JSON text of several parts of one machine and system. */
export const putParts = save<EquipmentPart, { partArr?: string }>('/ma/maEquPart')
export const removeParts = remove<EquipmentPart>('/ma/maEquPart')
export const querySpare = paged<SparePart>('/ma/maSparepart')
export const putSpare = save<SparePart, StockMove>('/ma/maSparepart')
export const removeSpare = remove<SparePart>('/ma/maSparepart')
export const drawSpare = send<SpareMove>('PUT', '/ma/maSparepart/draw', 'spareId')
export const depositSpare = send<SpareMove>('PUT', '/ma/maSparepart/deposit', 'spareId')
/** `EC_DAY` asks for the plans of one day. */
export const queryEcPlan = paged<CarePlan, { EC_DAY?: string }>('/ma/maEcPlan')
export const putEcPlan = save<CarePlan>('/ma/maEcPlan')
export const deleteEcPlan = remove<CarePlan>('/ma/maEcPlan')
export const deleteEcList = remove<CareItem>('/ma/maEcList')
export const queryEcList = paged<CareItem>('/ma/maEcList')
export const putEcList = save<CareItem>('/ma/maEcList')
