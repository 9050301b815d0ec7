import type { FieldKinds, RecordOf } from './fields'

/** What is inspected on a material, and the name of the category that it belongs to. */
export const inspectionItem = {
  id: 'id',
  materialNb: 'text',
  materialName: 'text',
  insType: 'text',
  insName: 'text',
  insSpec: 'text',
} satisfies FieldKinds
export type InspectionItem = RecordOf<typeof inspectionItem>

export const inspectionCategory = {
  id: 'id',
  insType: 'text',
} satisfies FieldKinds
export type InspectionCategory = RecordOf<typeof inspectionCategory>

/** One inspection item applied to one delivery; without `insResult` it is still to be done. */
export const incomingInspectionRow = {
  id: 'id',
  rmFlowId: 'id',
  supplier: 'text',
  materialNb: 'text',
  materialName: 'text',
  insType: 'text',
  insName: 'text',
  insSpec: 'text',
  insResult: 'text',
  ncDisc: 'text',
  ncNb: 'number',
  sampleSize: 'number',
  insImg: 'text',
} satisfies FieldKinds
export type IncomingInspectionRow = RecordOf<typeof incomingInspectionRow>

/** Of a delivery's items and of samples; nothing as long as it is not reported. */
export const inspectionResults = ['不符合要求', '符合要求'] as const
type Inspected = Pick<IncomingInspectionRow, 'insResult'>
export const isPassed = ({ insResult }: Inspected) => Number(insResult) === 1
export const isFaulty = ({ insResult }: Inspected) => !!String(insResult ?? '') && Number(insResult) === 0

/** A sample taken from a running line. */
export const samplingRecord = {
  id: 'id',
  lineId: 'id',
  lineName: 'text',
  materialNb: 'text',
  materialName: 'text',
  insResult: 'text',
  ncDisc: 'text',
  ncNb: 'number',
  sampleSize: 'number',
  ncImg: 'text',
  inspector: 'text',
} satisfies FieldKinds
export type SamplingRecord = RecordOf<typeof samplingRecord>

export const samplingResults = ['不合格', '合格'] as const

/** A defective piece found at a station. */
export const lineDefectRecord = {
  id: 'id',
  /** The plan row that was in production. */
  mpsId: 'id',
  reporter: 'text',
  lineId: 'id',
  lineName: 'text',
  stationName: 'text',
  materialNb: 'text',
  materialName: 'text',
  defectCat: 'number',
  defectAmount: 'number',
  /** The name of an inspection category. */
  defectType: 'text',
  /** 1 when the line makes finished goods. */
  isFg: 'number',
  /** The stock location that the product goes to. */
  invId: 'id',
  lfSiteSn: 'number',
  /** Yuan for one piece. */
  bomCost: 'number',
  /** 1 once it is dealt with. */
  status: 'number',
  dealResult: 'number',
  /** The name of an inspection item. */
  defectDisc: 'text',
  /** 1 when the line is fed by the feeding plan. */
  isPull: 'number',
} satisfies FieldKinds
export type LineDefectRecord = RecordOf<typeof lineDefectRecord>

export const defectSources: Record<number, string> = { 1: '原材料', 2: '本工序半成品', 3: '前工序半成品' }
export const defectResults: Record<number, string> = { 1: '修复返回', 2: '报废拆解', 3: '集中处理' }
export const defectResultsInPivot: Record<number, string> = { ...defectResults, 1: '修复返工' }

/** An entry of the catalogue of surface flaws. */
export const surfaceFlawRecord = {
  id: 'id',
  flawName: 'text',
  flawDisc: 'text',
  flawPic: 'text',
} satisfies FieldKinds
export type SurfaceFlawRecord = RecordOf<typeof surfaceFlawRecord>

/** A material that was thrown away because of a defect. */
export const scrapRow = {
  id: 'id',
  lineId: 'id',
  materialNb: 'text',
  materialName: 'text',
  scrapAmount: 'number',
  /** In tens of yuan. */
  scrapCash: 'number',
  defectType: 'text',
} satisfies FieldKinds
export type ScrapRow = RecordOf<typeof scrapRow>
