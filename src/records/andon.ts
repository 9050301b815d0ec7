import type { FieldKinds, RecordOf } from './fields'

/** A call for help from a station of a line. */
export const andonRecord = {
  id: 'id',
  lineId: 'id',
  lineName: 'text',
  stationName: 'text',
  breakdownCategory: 'text',
  discription: 'text',
  andonImages: 'text',
  claimer: 'text',
  claimerId: 'id',
  startTime: 'time',
  responder: 'text',
  responderId: 'id',
  deviceId: 'text',
  respondTime: 'time',
  /** Minutes that production stood still. */
  durance: 'number',
  endTime: 'time',
  status: 'number',
  andonDetailId: 'id',
} satisfies FieldKinds
export type AndonRecord = RecordOf<typeof andonRecord>

export const andonStatuses = ['待响应', '维修中', '待确认', '已恢复', '已结案']
/** The list of recently solved calls has its own word for the last state. */
export const solvedAndonStatuses = ['待响应', '维修中', '待确认', '已恢复', '已完结']

/** Who answers the calls of one category at one station. */
export const andonResponder = {
  id: 'id',
  lineName: 'text',
  stationName: 'text',
  andonCat: 'text',
  responder: 'text',
  responderId: 'id',
  deviceId: 'text',
} satisfies FieldKinds
export type AndonResponder = RecordOf<typeof andonResponder>

/** What the responder found and did: the diagnosis, the repair and the report of one call. */
export const andonHandling = {
  id: 'id',
  andonId: 'id',
  claimer: 'text',
  responder: 'text',
  /** Who got the call handed over. */
  responderName: 'text',
  breakdownEquipment: 'text',
  breakdownSystem: 'text',
  breakdownPart: 'text',
  tempMeasure: 'text',
  repairImages: 'text',
  breakdownReason: 'text',
  detectMethod: 'text',
  preventMeasure: 'text',
  diagnoseMethod: 'text',
  repairSteps: 'text',
  durance: 'number',
} satisfies FieldKinds
export type AndonHandling = RecordOf<typeof andonHandling>

export const tempMeasures = ['修复', '换新', '放行']

export const andonCategory = {
  id: 'id',
  /** The short name, by which calls and responders refer to the category. */
  andonCatName: 'text',
  andonCatEname: 'text',
} satisfies FieldKinds
export type AndonCategory = RecordOf<typeof andonCategory>
