import type { Draft, Id } from '../../records/fields'
import type {
  BookedLength,
  Customer,
  CustomerComplaint,
  DayLength,
  FeedingPlanRow,
  FeedingTask,
  Freight,
  MpsPlanGroup,
  MpsRow,
  PurchaseChildGroup,
  SalesOrder,
  ShiftArrangement,
  ShiftHours,
  ShiftOperator,
} from '../../records/planning'
import type { TeamMemberRow } from '../../records/production'
import { grouped, paged, plain, remove, save, send } from '../api'

interface Period {
  lineIds?: Id | readonly Id[] | null
  start?: string
  end?: string
}
interface FinishedAmount {
  id?: Id | null
  updateAmount?: number
  isFg?: number | null
  /** The stock row that takes the pieces in. */
  invId?: Id | null
}
/** `RANGE` is "所有", "常规" or "加班". */
interface Company {
  ORG_ID?: Id | null
  RANGE?: string
}

/** With 1 only what lies in working time counts, with 0 only what lies outside it. Backends know either name. */
export const inWorktime = (flag: 0 | 1) => ({ useWorktime: flag, userWorktime: flag })
export const queryMpsLength = plain<BookedLength, Period & Partial<ReturnType<typeof inWorktime>>>(
  '/lg/lgMps2/mpsLength',
)
export const queryDayMpsLength = plain<DayLength, Period>('/lg/lgMps2/dayLength')
export const putMps = save<MpsRow, { scheduleData?: MpsPlanGroup[]; purData?: PurchaseChildGroup[] }>('/lg/lgMps2')
/** The material number is called `matetialNb` here. */
export const saveMps = send<Draft<Omit<MpsRow, 'materialNb'>> & { matetialNb?: string | null }>(
  'POST',
  '/lg/lgMps2/save',
)
export const updateMps = send<FinishedAmount>('PUT', '/lg/lgMps2/finishedAmount', 'id')
export const updateShiftPrdPlan = updateMps
export const removeMps = remove<MpsRow>('/lg/lgMps2')
export const queryArrangeLength = plain<
  { arrangeLength?: number | null },
  { ORG_ID?: Id | null; START?: string; END?: string }
>('/prd/prdShiftArrangement/arrangeLength')
export const queryArrangeOrg = plain<TeamMemberRow>('/hr/orgTeam/org')
export const queryArrangeTeam = plain<TeamMemberRow, { ORG_ID?: Id | null }>('/hr/orgTeam/team')
/** With `id` and `isFrom` only that delivery. */
export const queryShiftFeedingPlan = plain<
  FeedingTask,
  { trainNb?: string | null; scheduleDay?: string } & Pick<FeedingTask, 'id' | 'isFrom'>
>('/lg/lgLfs/shiftPlan')
export const queryLfs = paged<FeedingPlanRow>('/lg/lgLfs')
export const putLfs = save<FeedingPlanRow>('/lg/lgLfs')
/** `lfsData` is the JSON text of rows. */
export const putBtLfs = save<FeedingPlanRow, { lfsData?: string }>('/lg/lgLfs/batch')
/** `jsonString` is the JSON text of materials, sites and amounts; negative amounts were used up. */
export const updateLfsConsume = send<{ mpsId?: Id | null; jsonString: string }>('PUT', '/lg/lgLfs/consume')
export const updateLfsSupply = send<{ id?: Id | null; updateAmount?: number | null }>('PUT', '/lg/lgLfs/supply')
export const removeLfs = remove<FeedingPlanRow>('/lg/lgLfs')
export const queryShiftArrange = paged<ShiftArrangement>('/prd/prdShiftArrangement')
export const putShiftArrange = save<ShiftArrangement>('/prd/prdShiftArrangement')
export const putWork = putShiftArrange
export const removeShiftArrange = remove<ShiftArrangement>('/prd/prdShiftArrangement')
export const queryShiftOperator = paged<ShiftOperator>('/prd/prdShiftOperator')
export const putShiftOperator = save<ShiftOperator>('/prd/prdShiftOperator')
export const removeShiftOperator = remove<ShiftOperator>('/prd/prdShiftOperator')
/** Minutes of the person's shift on a line. */
export const queryPersonalShiftDurance = plain<
  { durance?: number | null },
  { USER_ID?: Id | null; ORG_ID?: Id | null; SCHEDULE_DAY?: string }
>('/prd/prdShiftOperator/personalShiftDurance')
export const queryPersonalWeekArrange = paged<ShiftArrangement, { WEEK?: number; USER_ID?: Id | null }>(
  '/prd/prdShiftOperator/weekArrange',
)
export const queryPersonalSts = paged<ShiftHours, { USER_ID?: Id | null }>('/prd/prdShiftOperator/personalSts')
export const queryComWeekArrange = paged<ShiftArrangement, Company & { WEEK?: number }>(
  '/prd/prdShiftArrangement/weekArrange',
)
export const queryComSts = paged<ShiftHours, Company>('/prd/prdShiftArrangement/comSts')
export const queryOrder = paged<SalesOrder, { CUSTOMER_Name$like?: string }>('/sale/saleOrder')
export const putOrder = save<SalesOrder>('/sale/saleOrder')
export const removeOrder = remove<SalesOrder>('/sale/saleOrder')
export const queryCustomer = paged<Customer>('/sale/saleCustomer')
export const putCustomer = save<Customer>('/sale/saleCustomer')
export const queryFreight = paged<Freight>('/lg/lgFreight')
export const putFreight = save<Freight>('/lg/lgFreight')
export const queryCustomerComplaint = paged<CustomerComplaint>('/sale/saleCustomerComplaint')
export const putCustomerComplaint = save<CustomerComplaint>('/sale/saleCustomerComplaint')
export const deleteCustomerComplaint = remove<CustomerComplaint>('/sale/saleCustomerComplaint')

// The whole schedule lies under an older path than its filtered lists
const schedule = paged<MpsRow, { PRD_SEQUENCE$orderby?: 'ASC' | 'DESC' }>('/lg/lgMps2')
const wholeSchedule = paged<MpsRow>('/lg/lgMps')
export const queryMps: typeof schedule = Object.assign(
  (filter?: Parameters<typeof schedule>[0]) => (filter ? schedule(filter) : wholeSchedule()),
  { path: schedule.path, isPaged: schedule.isPaged },
)
export const queryShiftPrdPlan = queryMps

const orderFigures = grouped<SalesOrder>('/sale/saleOrder/map')
export const queryOrderMap: typeof orderFigures = (filter = {}) => orderFigures(filter)
