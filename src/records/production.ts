import type { FieldKinds, RecordOf } from './fields'

/** One member of a production team; rows with the same organisation and team name make a team. */
export const teamMemberRow = {
  id: 'id',
  orgId: 'id',
  orgName: 'text',
  teamName: 'text',
  memberId: 'id',
  memberName: 'text',
  workStation: 'text',
} satisfies FieldKinds
export type TeamMemberRow = RecordOf<typeof teamMemberRow>

/** How one product is made on one line. */
export const productLineRecord = {
  id: 'id',
  lineId: 'id',
  lineName: 'text',
  /** The line that uses the product; empty for finished goods. */
  consumerId: 'id',
  materialNb: 'text',
  materialName: 'text',
  unit: 'text',
  /** Seconds for one piece. */
  ct: 'number',
  /** Minutes from the first station to the last. */
  fglt: 'number',
  /** Minutes. */
  setUpTime: 'number',
  mpsOrder: 'number',
  status: 'number',
  /** Work cycles of the first station for one finished piece. */
  fstWipRatio: 'number',
} satisfies FieldKinds
export type ProductLineRecord = RecordOf<typeof productLineRecord>

export const productLineStatuses = ['暂停', '正常'] as const

export const lineStationRecord = {
  id: 'id',
  lineId: 'id',
  lineName: 'text',
  opName: 'text',
} satisfies FieldKinds
export type LineStationRecord = RecordOf<typeof lineStationRecord>

export type LineRef = Pick<LineStationRecord, 'lineId' | 'lineName'>

/** A part that a station uses for one piece of a product. Flags are 0 or 1. */
export const bomChildRow = {
  id: 'id',
  lineId: 'id',
  parentNb: 'text',
  parentName: 'text',
  opName: 'text',
  isFirstOp: 'number',
  childNb: 'text',
  childName: 'text',
  childAmount: 'number',
  childUnit: 'text',
  /** Yuan for one unit. */
  childBomCost: 'number',
  isDirMt: 'number',
  isChildMake: 'number',
  hasChildStock: 'number',
  hasLrs: 'number',
  /** Minutes. */
  childDeliveryLt: 'number',
  trainNb: 'text',
  lfSiteSn: 'number',
  /** Where the tugger train picks it up. */
  lpSiteSn: 'number',
  siteMaxStock: 'number',
  siteSafetyStock: 'number',
} satisfies FieldKinds
export type BomChildRow = RecordOf<typeof bomChildRow>

/** The working time of a line: shifts a day, minutes of a shift, minutes of rest in it. */
export const lineShiftRecord = {
  id: 'id',
  lineId: 'id',
  lineName: 'text',
  shifts: 'number',
  shiftDurance: 'number',
  breakTimeLength: 'number',
} satisfies FieldKinds
export type LineShiftRecord = RecordOf<typeof lineShiftRecord>

export const workInstructionRow = {
  id: 'id',
  lineId: 'id',
  materialNb: 'text',
  opStation: 'text',
  wi: 'text',
  /** Seconds. */
  ct: 'number',
  /** JSON text of the picture keys. */
  keyPointPics: 'text',
} satisfies FieldKinds
export type WorkInstructionRow = RecordOf<typeof workInstructionRow>

/** No screen reads or writes these rows. */
export const scrRecord = {
  id: 'id',
} satisfies FieldKinds
export type ScrRecord = RecordOf<typeof scrRecord>

export const startCheckItem = {
  id: 'id',
  lineId: 'id',
  opStation: 'text',
  materialNb: 'text',
  checkType: 'text',
  sequence: 'number',
  checkPoint: 'text',
  checkSpecs: 'text',
  checkMethod: 'text',
  reactPlan: 'text',
} satisfies FieldKinds
export type StartCheckItem = RecordOf<typeof startCheckItem>

/** Without pages the backend answers one row for each check type, with its items in `checkList`. */
export type StartCheckRow = StartCheckItem & { checkList?: StartCheckItem[] | null }
