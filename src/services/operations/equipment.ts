import type { Id } from '../../records/fields'
import type { CareItem, CarePlan, Equipment, EquipmentPart, EquipmentSystem, SparePart } from '../../records/equipment'
import { paged, remove, save, send } from '../families'

export const queryEquipment = paged<Equipment>('/ma/maEquipment')
export const putEquipment = save<Equipment>('/ma/maEquipment')
export const removeEquipment = remove<Equipment>('/ma/maEquipment')
export const querySystem = paged<EquipmentSystem>('/ma/maSystem')
export const putSystem = save<EquipmentSystem>('/ma/maSystem')
export const removeSystem = remove<EquipmentSystem>('/ma/maSystem')
export const queryParts = paged<EquipmentPart>('/ma/maEquPart')
export const putParts = save<EquipmentPart>('/ma/maEquPart')
export const removeParts = remove<EquipmentPart>('/ma/maEquPart')
export const querySpare = paged<SparePart>('/ma/maSparepart')
export const putSpare = save<SparePart>('/ma/maSparepart')
export const removeSpare = remove<SparePart>('/ma/maSparepart')
export const drawSpare = send<{ spareId?: Id | null; drawAmount?: number | string }>(
  'PUT',
  '/ma/maSparepart/draw',
  'spareId',
)
export const depositSpare = send<{ spareId?: Id | null; drawAmount?: number | string }>(
  'PUT',
  '/ma/maSparepart/deposit',
  'spareId',
)
export const queryEcPlan = paged<CarePlan>('/ma/maEcPlan')
export const putEcPlan = save<CarePlan>('/ma/maEcPlan')
export const deleteEcPlan = remove<CarePlan>('/ma/maEcPlan')
export const deleteEcList = remove<CareItem>('/ma/maEcList')
export const queryEcList = paged<CareItem>('/ma/maEcList')
export const putEcList = save<CareItem>('/ma/maEcList')
