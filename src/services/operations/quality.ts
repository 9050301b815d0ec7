import type { Id } from '../../records/fields'
import type {
  IncomingInspectionRow,
  InspectionCategory,
  InspectionItem,
  LineDefectRecord,
  SamplingRecord,
  ScrapRow,
  SurfaceFlawRecord,
} from '../../records/quality'
import { grouped, paged, remove, save } from '../api'

export const queryIir = paged<IncomingInspectionRow>('/qa/qaIir')
export const putIir = save<IncomingInspectionRow>('/qa/qaIir')
export const queryLdr = paged<LineDefectRecord>('/qa/qaLdr')
export const queryDefectByMonth = paged<LineDefectRecord>('/qa/qaLdr')
export const queryDefectByGroup = grouped<LineDefectRecord>('/qa/qaLdr/map')
export const putLdr = save<LineDefectRecord>('/qa/qaLdr')
export const queryRcr = paged<SamplingRecord>('/qa/qaRcr')
export const putRcr = save<SamplingRecord>('/qa/qaRcr')
export const querySurfaceFlaw = paged<SurfaceFlawRecord>('/qa/qaSurfaceFlaw')
export const putSurfaceFlaw = save<SurfaceFlawRecord>('/qa/qaSurfaceFlaw')
export const deleteSurfaceFlaw = remove<SurfaceFlawRecord>('/qa/qaSurfaceFlaw')
export const queryInspectInfo = paged<InspectionItem>('/qa/qaInspectInfo')
export const putInspectInfo = save<InspectionItem, { insArr?: string }>('/qa/qaInspectInfo')
export const removeInspectInfo = remove<InspectionItem>('/qa/qaInspectInfo')
export const queryInspectType = paged<InspectionCategory>('/qa/qaInspectType')
export const putInspectType = save<InspectionCategory>('/qa/qaInspectType')
export const removeInspectType = remove<InspectionCategory, { id?: Id | null }>('/qa/qaInspectType')
export const queryScrap = paged<ScrapRow>('/qa/qaScrap')
export const queryScrapMap = grouped<ScrapRow>('/qa/qaScrap/map')
export const putScrap = save<ScrapRow, { jsonString?: string }>('/qa/qaScrap')
