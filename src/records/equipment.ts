import type { FieldKinds, RecordOf } from './fields'

export const equipment = {
  id: 'id',
  equipmentName: 'text',
  lineId: 'id',
  lineName: 'text',
  /** The station where it stands. */
  opName: 'text',
  assetNb: 'text',
  assetValue: 'number',
  modelMn: 'text',
  manufacturer: 'text',
  purchaseTime: 'time',
  /** Hours. */
  designedLife: 'number',
  afterSaleServiceContact: 'text',
} satisfies FieldKinds
export type Equipment = RecordOf<typeof equipment>

export const equipmentSystem = {
  id: 'id',
  systemName: 'text',
} satisfies FieldKinds
export type EquipmentSystem = RecordOf<typeof equipmentSystem>

/** A component of an equipment; system and equipment are referred to by name. */
export const equipmentPart = {
  id: 'id',
  systemName: 'text',
  equipmentName: 'text',
  partName: 'text',
  modelMn: 'text',
  manufacturer: 'text',
  /** Hours. */
  designedLife: 'number',
  lastRepairTime: 'time',
  purchaseContact: 'text',
} satisfies FieldKinds
export type EquipmentPart = RecordOf<typeof equipmentPart>

/** One location of the consumables store. Repairs read the same rows as spare parts, under names of their own. */
export const sparePart = {
  id: 'id',
  locationNb: 'text',
  materialName: 'text',
  materialNb: 'text',
  materialUrl: 'text',
  unit: 'text',
  maxInventory: 'number',
  safeInventory: 'number',
  currentInventory: 'number',
  /** Minutes. */
  replenishLt: 'number',
  replenishStrategy: 'number',
  partName: 'text',
  modelMn: 'text',
  position: 'text',
  inventory: 'number',
  safetyStock: 'number',
} satisfies FieldKinds
export type SparePart = RecordOf<typeof sparePart>

/** One care point of an equipment: what is checked there, how and how often. */
export const careItem = {
  id: 'id',
  lineName: 'text',
  opStation: 'text',
  equipmentName: 'text',
  checkPoint: 'text',
  checkItems: 'text',
  checkMethod: 'text',
  repairMethod: 'text',
  /** Minutes. */
  needTime: 'number',
  checkFrequency: 'text',
} satisfies FieldKinds
export type CareItem = RecordOf<typeof careItem>

/** One dated occurrence of a care item, which lends it line, station and equipment. */
export const carePlan = {
  id: 'id',
  ecListId: 'id',
  lineName: 'text',
  opStation: 'text',
  equipmentName: 'text',
  owner: 'text',
  ecDay: 'time',
  ecStart: 'time',
  ecEnd: 'time',
  /** 1 once the owner has checked in at the care point. */
  status: 'number',
  checkReport: 'text',
  ecPicBefore: 'text',
  ecPicAfter: 'text',
} satisfies FieldKinds
export type CarePlan = RecordOf<typeof carePlan>
