import type { Id } from '../../records/fields'
import type {
  BomChildRow,
  LineRef,
  LineShiftRecord,
  LineStationRecord,
  ProductLineRecord,
  ScrRecord,
  StartCheckItem,
  StartCheckRow,
  TeamMemberRow,
  WorkInstructionRow,
} from '../../records/production'
import { bare, paged, remove, save } from '../api'

export const queryOrgTeam = paged<TeamMemberRow>('/hr/orgTeam')
export const putOrgTeam = save<TeamMemberRow, { teamArr?: string }>('/hr/orgTeam')
export const removeOrgTeam = remove<TeamMemberRow>('/hr/orgTeam')
export const queryProductLineInfo = paged<ProductLineRecord>('/prd/prdProductLineInfo')
export const putProductLineInfo = save<ProductLineRecord>('/prd/prdProductLineInfo')
export const removeProductLineInfo = remove<ProductLineRecord>('/prd/prdProductLineInfo')
export const queryLineStation = paged<LineStationRecord>('/prd/prdLineStation')
export const queryLine = bare<LineRef>('/prd/prdLineStation/line')
export const putLineStation = save<LineStationRecord>('/prd/prdLineStation')
export const removeLineStation = remove<LineStationRecord, { id?: Id | null }>('/prd/prdLineStation')
export const queryPbom = paged<BomChildRow>('/prd/prdBom')
export const putPbom = save<BomChildRow, { bomData?: string }>('/prd/prdBom')
export const removePbom = remove<BomChildRow>('/prd/prdBom')
export const queryWrt = paged<LineShiftRecord>('/prd/prdWrt')
export const putWrt = save<LineShiftRecord>('/prd/prdWrt')
export const queryWi = paged<WorkInstructionRow>('/prd/prdWi')
export const putWi = save<WorkInstructionRow, { wiData?: string }>('/prd/prdWi')
export const removeWi = remove<WorkInstructionRow>('/prd/prdWi')
export const queryScr = paged<ScrRecord>('/prd/prdScr')
export const putScr = save<ScrRecord>('/prd/prdScr')
export const queryStartCheck = paged<StartCheckRow>('/prd/prdStartCheck')
export const putStartCheck = save<StartCheckItem, { scData?: string }>('/prd/prdStartCheck')
export const deleteStartCheck = remove<StartCheckItem>('/prd/prdStartCheck')
