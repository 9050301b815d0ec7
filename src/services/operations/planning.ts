import type { Draft } from '../../records/fields'
import type {
  Customer,
  CustomerComplaint,
  FeedingPlanRow,
  Freight,
  MpsRow,
  SalesOrder,
  ShiftArrangement,
  ShiftOperator,
} from '../../records/planning'
import type { TeamMemberRow } from '../../records/production'
import { type Filter, paged, plain, remove, save, send } from '../families'

export const queryMpsLength = plain<MpsRow>('/lg/lgMps2/mpsLength')
export const queryDayMpsLength = plain<MpsRow>('/lg/lgMps2/dayLength')
export const putMps = save<MpsRow>('/lg/lgMps2')
export const saveMps = send<Draft<MpsRow>>('POST', '/lg/lgMps2/save')
export const updateMps = send<Draft<MpsRow>>('PUT', '/lg/lgMps2/finishedAmount', 'id')
export const removeMps = remove<MpsRow>('/lg/lgMps2')
export const putWork = save<ShiftArrangement>('/prd/prdShiftArrangement')
export const queryArrangeLength = plain<ShiftArrangement>('/prd/prdShiftArrangement/arrangeLength')
export const queryArrangeOrg = plain<TeamMemberRow>('/hr/orgTeam/org')
export const queryArrangeTeam = plain<TeamMemberRow>('/hr/orgTeam/team')
export const queryShiftFeedingPlan = plain<FeedingPlanRow>('/lg/lgLfs/shiftPlan')
export const queryLfs = paged<FeedingPlanRow>('/lg/lgLfs')
export const putLfs = save<FeedingPlanRow>('/lg/lgLfs')
export const putBtLfs = save<FeedingPlanRow>('/lg/lgLfs/batch')
export const updateLfsConsume = send<Draft<FeedingPlanRow>>('PUT', '/lg/lgLfs/consume')
export const updateLfsSupply = send<Draft<FeedingPlanRow>>('PUT', '/lg/lgLfs/supply')
export const removeLfs = remove<FeedingPlanRow>('/lg/lgLfs')
export const queryShiftArrange = paged<ShiftArrangement>('/prd/prdShiftArrangement')
export const putShiftArrange = save<ShiftArrangement>('/prd/prdShiftArrangement')
export const removeShiftArrange = remove<ShiftArrangement>('/prd/prdShiftArrangement')
export const queryShiftOperator = paged<ShiftOperator>('/prd/prdShiftOperator')
export const putShiftOperator = save<ShiftOperator>('/prd/prdShiftOperator')
export const removeShiftOperator = remove<ShiftOperator>('/prd/prdShiftOperator')
export const queryPersonalShiftDurance = plain<ShiftOperator>('/prd/prdShiftOperator/personalShiftDurance')
export const queryPersonalWeekArrange = paged<ShiftOperator>('/prd/prdShiftOperator/weekArrange')
export const queryPersonalSts = paged<ShiftOperator>('/prd/prdShiftOperator/personalSts')
export const queryComWeekArrange = paged<ShiftArrangement>('/prd/prdShiftArrangement/weekArrange')
export const queryComSts = paged<ShiftArrangement>('/prd/prdShiftArrangement/comSts')
export const queryOrder = paged<SalesOrder>('/sale/saleOrder')
export const putOrder = save<SalesOrder>('/sale/saleOrder')
export const removeOrder = remove<SalesOrder>('/sale/saleOrder')
export const queryCustomer = paged<Customer>('/sale/saleCustomer')
export const putCustomer = save<Customer>('/sale/saleCustomer')
export const queryFreight = paged<Freight>('/lg/lgFreight')
export const putFreight = save<Freight>('/lg/lgFreight')
export const updateShiftPrdPlan = send<Draft<MpsRow>>('PUT', '/lg/lgMps2/finishedAmount', 'id')
export const queryCustomerComplaint = paged<CustomerComplaint>('/sale/saleCustomerComplaint')
export const putCustomerComplaint = save<CustomerComplaint>('/sale/saleCustomerComplaint')
export const deleteCustomerComplaint = remove<CustomerComplaint>('/sale/saleCustomerComplaint')

// The whole schedule lies under an older path than its filtered lists
const schedule = paged<MpsRow>('/lg/lgMps2')
const wholeSchedule = paged<MpsRow>('/lg/lgMps')
export const queryMps = (filter?: Filter<MpsRow>) => (filter ? schedule(filter) : wholeSchedule())
export const queryShiftPrdPlan = queryMps

const orderFigures = plain<SalesOrder>('/sale/saleOrder/map')
export const queryOrderMap = (filter: Filter<SalesOrder> = {}) => orderFigures(filter)
