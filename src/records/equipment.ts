import type { Fields, RecordOf } from './fields'

export const equipment = {
  id: 'id',
} satisfies Fields
export type Equipment = RecordOf<typeof equipment>

export const equipmentSystem = {
  id: 'id',
} satisfies Fields
export type EquipmentSystem = RecordOf<typeof equipmentSystem>

export const equipmentPart = {
  id: 'id',
} satisfies Fields
export type EquipmentPart = RecordOf<typeof equipmentPart>

export const sparePart = {
  id: 'id',
} satisfies Fields
export type SparePart = RecordOf<typeof sparePart>

export const carePlan = {
  id: 'id',
} satisfies Fields
export type CarePlan = RecordOf<typeof carePlan>

export const careItem = {
  id: 'id',
} satisfies Fields
export type CareItem = RecordOf<typeof careItem>
