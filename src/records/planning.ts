import type { Fields, RecordOf } from './fields'

export const mpsRow = {
  id: 'id',
} satisfies Fields
export type MpsRow = RecordOf<typeof mpsRow>

export const shiftArrangement = {
  id: 'id',
} satisfies Fields
export type ShiftArrangement = RecordOf<typeof shiftArrangement>

export const feedingPlanRow = {
  id: 'id',
} satisfies Fields
export type FeedingPlanRow = RecordOf<typeof feedingPlanRow>

export const shiftOperator = {
  id: 'id',
} satisfies Fields
export type ShiftOperator = RecordOf<typeof shiftOperator>

export const salesOrder = {
  id: 'id',
} satisfies Fields
export type SalesOrder = RecordOf<typeof salesOrder>

export const customer = {
  id: 'id',
} satisfies Fields
export type Customer = RecordOf<typeof customer>

export const freight = {
  id: 'id',
} satisfies Fields
export type Freight = RecordOf<typeof freight>

export const customerComplaint = {
  id: 'id',
} satisfies Fields
export type CustomerComplaint = RecordOf<typeof customerComplaint>
