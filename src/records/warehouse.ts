import type { Fields, RecordOf } from './fields'

export const stockLocation = {
  id: 'id',
} satisfies Fields
export type StockLocation = RecordOf<typeof stockLocation>

export const stockDeviation = {
  id: 'id',
} satisfies Fields
export type StockDeviation = RecordOf<typeof stockDeviation>

export const toolLocation = {
  id: 'id',
} satisfies Fields
export type ToolLocation = RecordOf<typeof toolLocation>

export const rmFlowRecord = {
  id: 'id',
} satisfies Fields
export type RmFlowRecord = RecordOf<typeof rmFlowRecord>

export const goodsMovement = {
  id: 'id',
} satisfies Fields
export type GoodsMovement = RecordOf<typeof goodsMovement>

export const toolMovement = {
  id: 'id',
} satisfies Fields
export type ToolMovement = RecordOf<typeof toolMovement>

export const consumablesMovement = {
  id: 'id',
} satisfies Fields
export type ConsumablesMovement = RecordOf<typeof consumablesMovement>

export const kpiRule = {
  id: 'id',
} satisfies Fields
export type KpiRule = RecordOf<typeof kpiRule>

export const lineStock = {
  id: 'id',
} satisfies Fields
export type LineStock = RecordOf<typeof lineStock>
