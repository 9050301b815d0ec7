import type { Fields, RecordOf } from './fields'

export const teamMemberRow = {
  id: 'id',
} satisfies Fields
export type TeamMemberRow = RecordOf<typeof teamMemberRow>

export const productLineRecord = {
  id: 'id',
} satisfies Fields
export type ProductLineRecord = RecordOf<typeof productLineRecord>

export const lineStationRecord = {
  id: 'id',
} satisfies Fields
export type LineStationRecord = RecordOf<typeof lineStationRecord>

export const bomChildRow = {
  id: 'id',
} satisfies Fields
export type BomChildRow = RecordOf<typeof bomChildRow>

export const lineShiftRecord = {
  id: 'id',
} satisfies Fields
export type LineShiftRecord = RecordOf<typeof lineShiftRecord>

export const workInstructionRow = {
  id: 'id',
} satisfies Fields
export type WorkInstructionRow = RecordOf<typeof workInstructionRow>

export const scrRecord = {
  id: 'id',
} satisfies Fields
export type ScrRecord = RecordOf<typeof scrRecord>

export const startCheckItem = {
  id: 'id',
} satisfies Fields
export type StartCheckItem = RecordOf<typeof startCheckItem>
