import type { Fields, RecordOf } from './fields'

export const kpiValue = {
  id: 'id',
} satisfies Fields
export type KpiValue = RecordOf<typeof kpiValue>
