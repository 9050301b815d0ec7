import type { Fields, RecordOf } from './fields'

export const userAccount = {
  id: 'id',
} satisfies Fields
export type UserAccount = RecordOf<typeof userAccount>
