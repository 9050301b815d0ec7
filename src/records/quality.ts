import type { Fields, RecordOf } from './fields'

export const incomingInspectionRow = {
  id: 'id',
} satisfies Fields
export type IncomingInspectionRow = RecordOf<typeof incomingInspectionRow>

export const lineDefectRecord = {
  id: 'id',
} satisfies Fields
export type LineDefectRecord = RecordOf<typeof lineDefectRecord>

export const samplingRecord = {
  id: 'id',
} satisfies Fields
export type SamplingRecord = RecordOf<typeof samplingRecord>

export const surfaceFlawRecord = {
  id: 'id',
} satisfies Fields
export type SurfaceFlawRecord = RecordOf<typeof surfaceFlawRecord>

export const inspectionItem = {
  id: 'id',
} satisfies Fields
export type InspectionItem = RecordOf<typeof inspectionItem>

export const inspectionCategory = {
  id: 'id',
} satisfies Fields
export type InspectionCategory = RecordOf<typeof inspectionCategory>

export const scrapRow = {
  id: 'id',
} satisfies Fields
export type ScrapRow = RecordOf<typeof scrapRow>
