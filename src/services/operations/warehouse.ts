import type { Draft, Id } from '../../records/fields'
import type {
  ConsumablesMovement,
  GoodsMovement,
  KpiRule,
  LineStock,
  RmFlowRecord,
  StockDeviation,
  StockLocation,
  StockMove,
  ToolLocation,
  ToolMovement,
} from '../../records/warehouse'
import { grouped, paged, plain, remove, save, send, type ListAnswer } from '../api'

export interface RmDeposit extends StockMove {
  id?: Id | null
  materialNb?: string | null
  purStatus?: number
  /** A thousandth of a yuan. */
  unitPrice?: number | null
}

/** A bar of a Pareto chart and the share, up to 1, that its line reaches there. */
export interface ParetoRow {
  xValue?: string | null
  yBarValue?: number | null
  yLineValue?: number | null
}

/** How many deliveries of a supplier were not on time. */
export interface LateSupplier {
  supplier?: string | null
  notd?: number | null
}

export const queryFgInventory = paged<StockLocation>('/lg/lgFpInventory')
export const putFgInventory = save<StockLocation, StockMove>('/lg/lgFpInventory')
export const updateFpCurrInv = save<StockLocation, StockMove>('/lg/lgFpInventory/updateCurrInv')
export const removeFgInventory = remove<StockLocation>('/lg/lgFpInventory')
export const querySpInventory = paged<StockLocation>('/lg/lgSpInventory')
export const putSpInventory = save<StockLocation, StockMove>('/lg/lgSpInventory')
export const updateSpCurrInv = save<StockLocation, StockMove>('/lg/lgSpInventory/updateCurrInv')
export const removeSpInventory = remove<StockLocation>('/lg/lgSpInventory')
export const queryRbInventory = paged<StockLocation>('/lg/lgRbInventory')
export const putRbInventory = save<StockLocation, StockMove>('/lg/lgRbInventory')
export const removeRbInventory = remove<StockLocation>('/lg/lgRbInventory')
export const queryInvDev = paged<StockDeviation>('/lg/lgInvDeviationRecord')
export const putInvDev = save<StockDeviation>('/lg/lgInvDeviationRecord')
export const queryRmInventory = paged<StockLocation>('/lg/lgRmInventory')
export const putRmInventory = save<StockLocation, StockMove>('/lg/lgRmInventory')
export const updateRmCurrInv = send<RmDeposit>('PUT', '/lg/lgRmInventory/updateCurrInv')
export const removeRmInventory = remove<StockLocation>('/lg/lgRmInventory')
export const queryTjInventory = paged<ToolLocation>('/lg/lgTjInventory')
export const putTjInventory = save<ToolLocation>('/lg/lgTjInventory')
export const removeTjInventory = remove<ToolLocation>('/lg/lgTjInventory')
export const queryTopRepLt = plain<StockLocation, unknown, ListAnswer<ParetoRow>>('/lg/lgRmInventory/topRepLt')
export const queryTopNotd = plain<StockLocation, unknown, ListAnswer<LateSupplier>>('/lg/lgRmFlow/topNotd')
export const queryTopInvDays = plain<StockLocation>('/lg/lgRmInventory/topInvDays')
export const queryTopInvMoney = plain<StockLocation>('/lg/lgRmInventory/topInvMoney')
export const queryFgFlow = paged<GoodsMovement>('/lg/lgFgFlow')
export const putFgFlow = save<GoodsMovement>('/lg/lgFgFlow')
export const queryTjFlow = paged<ToolMovement, { operatorId?: Id; isBorrow?: number }>('/lg/lgTjFlow')
export const putTjFlow = save<ToolMovement>('/lg/lgTjFlow')
export const updateTjInventory = send<Draft<ToolLocation>>('PUT', '/lg/lgTjInventory', undefined, 'materialNb')
export const queryCsFlow = paged<ConsumablesMovement>('/lg/lgCsFlow')
export const queryCsFlowMap = grouped<ConsumablesMovement>('/lg/lgCsFlow/map')
export const queryCsFlowWithApplicator = plain<
  ConsumablesMovement,
  { STATUS_ARR?: readonly number[] },
  ListAnswer<ConsumablesMovement & { realName?: string | null }>
>('/lg/lgCsFlow/listInclApplicator')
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
export const updateLrsConsume = send<{ lineId?: Id | null; jsonString: string }>('POST', '/prd/prdLineRmStock/consume')
export const updateLrsSupply = send<{ id?: Id | null; updateAmount?: number | string | null }>(
  'POST',
  '/prd/prdLineRmStock/supply',
)
