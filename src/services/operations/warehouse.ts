import type { Draft } from '../../records/fields'
import type {
  ConsumablesMovement,
  GoodsMovement,
  KpiRule,
  LineStock,
  RmFlowRecord,
  StockDeviation,
  StockLocation,
  ToolLocation,
  ToolMovement,
} from '../../records/warehouse'
import { paged, plain, remove, save, send } from '../families'

export const queryFgInventory = paged<StockLocation>('/lg/lgFpInventory')
export const putFgInventory = save<StockLocation>('/lg/lgFpInventory')
export const updateFpCurrInv = save<StockLocation>('/lg/lgFpInventory/updateCurrInv')
export const removeFgInventory = remove<StockLocation>('/lg/lgFpInventory')
export const querySpInventory = paged<StockLocation>('/lg/lgSpInventory')
export const putSpInventory = save<StockLocation>('/lg/lgSpInventory')
export const updateSpCurrInv = save<StockLocation>('/lg/lgSpInventory/updateCurrInv')
export const removeSpInventory = remove<StockLocation>('/lg/lgSpInventory')
export const queryRbInventory = paged<StockLocation>('/lg/lgRbInventory')
export const putRbInventory = save<StockLocation>('/lg/lgRbInventory')
export const removeRbInventory = remove<StockLocation>('/lg/lgRbInventory')
export const queryInvDev = paged<StockDeviation>('/lg/lgInvDeviationRecord')
export const putInvDev = save<StockDeviation>('/lg/lgInvDeviationRecord')
export const queryRmInventory = paged<StockLocation>('/lg/lgRmInventory')
export const putRmInventory = save<StockLocation>('/lg/lgRmInventory')
export const updateRmCurrInv = send<Draft<StockLocation>>('PUT', '/lg/lgRmInventory/updateCurrInv')
export const removeRmInventory = remove<StockLocation>('/lg/lgRmInventory')
export const queryTjInventory = paged<ToolLocation>('/lg/lgTjInventory')
export const putTjInventory = save<ToolLocation>('/lg/lgTjInventory')
export const removeTjInventory = remove<ToolLocation>('/lg/lgTjInventory')
export const queryTopRepLt = plain<StockLocation>('/lg/lgRmInventory/topRepLt')
export const queryTopNotd = plain<RmFlowRecord>('/lg/lgRmFlow/topNotd')
export const queryTopInvDays = plain<StockLocation>('/lg/lgRmInventory/topInvDays')
export const queryTopInvMoney = plain<StockLocation>('/lg/lgRmInventory/topInvMoney')
export const queryFgFlow = paged<GoodsMovement>('/lg/lgFgFlow')
export const putFgFlow = save<GoodsMovement>('/lg/lgFgFlow')
export const queryTjFlow = paged<ToolMovement>('/lg/lgTjFlow')
export const putTjFlow = save<ToolMovement>('/lg/lgTjFlow')
export const updateTjInventory = send<Draft<ToolLocation>>('PUT', '/lg/lgTjInventory')
export const queryCsFlow = paged<ConsumablesMovement>('/lg/lgCsFlow')
export const queryCsFlowMap = plain<ConsumablesMovement>('/lg/lgCsFlow/map')
export const queryCsFlowWithApplicator = plain<ConsumablesMovement>('/lg/lgCsFlow/listInclApplicator')
export const putCsFlow = save<ConsumablesMovement>('/lg/lgCsFlow')
export const applyCs = send<Draft<ConsumablesMovement>>('POST', '/lg/lgCsFlow/apply')
export const querySpFlow = paged<GoodsMovement>('/lg/lgSpFlow')
export const putSpFlow = save<GoodsMovement>('/lg/lgSpFlow')
export const queryRbFlow = paged<GoodsMovement>('/lg/lgRbFlow')
export const putRbFlow = save<GoodsMovement>('/lg/lgRbFlow')
export const queryRmFlow = paged<RmFlowRecord>('/lg/lgRmFlow')
export const putRmFlow = save<RmFlowRecord>('/lg/lgRmFlow')
export const queryKpiRule = paged<KpiRule>('/kpi/kpiRule')
export const putKpiRule = save<KpiRule>('/kpi/kpiRule')
export const queryLrs = paged<LineStock>('/prd/prdLineRmStock')
export const putLrs = save<LineStock>('/prd/prdLineRmStock')
export const removeLrs = remove<LineStock>('/prd/prdLineRmStock')
export const updateLrsConsume = send<Draft<LineStock>>('POST', '/prd/prdLineRmStock/consume')
export const updateLrsSupply = send<Draft<LineStock>>('POST', '/prd/prdLineRmStock/supply')
