import type { Fields, RecordOf } from './fields'

export const andonRecord = {
  id: 'id',
} satisfies Fields
export type AndonRecord = RecordOf<typeof andonRecord>

export const andonResponder = {
  id: 'id',
} satisfies Fields
export type AndonResponder = RecordOf<typeof andonResponder>

export const andonHandling = {
  id: 'id',
} satisfies Fields
export type AndonHandling = RecordOf<typeof andonHandling>

export const andonCategory = {
  id: 'id',
} satisfies Fields
export type AndonCategory = RecordOf<typeof andonCategory>
