import type { FieldKinds, Id, RecordOf } from './fields'

/** One production run or planned stop of a line on one day. */
export const mpsRow = {
  id: 'id',
  lineId: 'id',
  lineName: 'text',
  orderNb: 'text',
  materialNb: 'text',
  materialName: 'text',
  scheduleDay: 'time',
  /** 0 for the set-up before a run. */
  scheduleAmount: 'number',
  finishedAmount: 'number',
  /** Seconds. */
  scheduleLength: 'number',
  /** The larger, the earlier in the day: 20 is the first run and 1 the last, 21 and 0 are stops around them. */
  prdSequence: 'number',
  scheduleType: 'number',
  isFg: 'number',
  unit: 'text',
  /** 0 open, 1 finished, 3 when the rest was moved elsewhere. */
  status: 'number',
} satisfies FieldKinds
export type MpsRow = RecordOf<typeof mpsRow>

/** The seconds that a row takes of its line's day. Pieces that are made elsewhere take none. */
export const bookedSeconds = ({ status, scheduleAmount, finishedAmount, scheduleLength }: MpsRow) => {
  const length = Number(scheduleLength ?? 0)
  const isMoved = Number(status) === 3 && Number(scheduleAmount) > 0
  return isMoved ? (length * Number(finishedAmount ?? 0)) / Number(scheduleAmount) : length
}

export const scheduleTypes = ['计划生产', '法定假期', '计划保养', '升级改造', '会议培训', '其他'] as const
/** Production rows show their material instead. */
export const stopTypesShort: Record<number, string> = {
  1: '假期',
  2: '保养',
  3: '升级改造',
  4: '会议培训',
  5: '其他',
}
export const stopSequences = [
  { label: '起始', value: 21 },
  { label: '末尾', value: 0 },
] as const

/** What the scheduler made for one product on one line; the backend makes rows of `scheduleArr`. */
export interface MpsPlanGroup {
  lineId?: Id | null
  lineName?: string | null
  materialNb?: string | null
  materialName?: string | null
  orderNb?: string | null
  scheduleArr: MpsRow[]
  childPrdPlanArr?: MpsRow[]
}

/** Bought materials of a product, by the line that uses them. */
export interface PurchaseChildGroup {
  consumerId?: Id | null
  purChildArr: {
    materialNb?: string | null
    materialName?: string | null
    childAmount?: number | null
    unit?: string | null
    lfSiteSn?: number | null
    hasChildStock?: number | null
    hasLrs?: number | null
    trainNb?: string | null
    safetyStock?: number | null
    maxStock?: number | null
  }[]
}

/** Seconds booked on a line. */
export interface BookedLength {
  lineId?: Id | null
  mpsLength?: number | null
}

/** Seconds of one day: production, and the planned stops before and after it. */
export interface DayLength {
  prdLength?: number | null
  bfSdLenght?: number | null
  afSdLenght?: number | null
}

/** What one production run needs delivered to one site at the line. */
export const feedingPlanRow = {
  id: 'id',
  mpsId: 'id',
  orderNb: 'text',
  lineName: 'text',
  lfSiteSn: 'number',
  /** Where the tugger train picks it up. */
  lpSiteSn: 'number',
  trainNb: 'text',
  scheduleDay: 'time',
  sequence: 'number',
  materialNb: 'text',
  materialName: 'text',
  totalDemand: 'number',
  /** What the train has brought of it, and what the station has used: the rest lies at the site. */
  suppliedAmount: 'number',
  usedAmount: 'number',
  maxStock: 'number',
  safetyStock: 'number',
  unit: 'text',
} satisfies FieldKinds
export type FeedingPlanRow = RecordOf<typeof feedingPlanRow>

/** Material that a station has used, as a negative amount, or that goes back to it. */
export interface ConsumptionItem {
  materialNb?: string | null
  updateAmount: number
  lfSiteSn?: number | null
}

/** One stop of a tugger train: a delivery of the feeding plan or of line-side stock. */
export interface FeedingTask {
  id?: Id | null
  isFrom?: 'lfs' | 'lrs'
  /** The place in the store. */
  lpSiteSn?: Id | null
  lfSiteSn?: number | null
  lineName?: string | null
  materialNb?: string | null
  materialName?: string | null
  amount?: number | null
}

/** One shift of one line on one day. */
export const shiftArrangement = {
  id: 'id',
  orgId: 'id',
  orgName: 'text',
  scheduleDay: 'time',
  /** A number, or "e" for hours added to a day that is already running. */
  shiftNb: 'id',
  shiftTeam: 'text',
  shiftStart: 'time',
  shiftEnd: 'time',
  /** Minutes; only on added hours, like the line. */
  shiftDurance: 'number',
  lineId: 'id',
  lineName: 'text',
} satisfies FieldKinds
export type ShiftArrangement = RecordOf<typeof shiftArrangement>

export const shifts: Record<number, string> = { 1: '早班', 2: '中班', 3: '晚班', 6: '加班' }
/** Every other code reads "加". */
export const shiftsShort: Record<number, string> = { 1: '早', 2: '中', 3: '晚' }

export const shiftOperator = {
  id: 'id',
  shiftId: 'id',
  userId: 'id',
  userName: 'text',
  realName: 'text',
  workStation: 'text',
} satisfies FieldKinds
export type ShiftOperator = RecordOf<typeof shiftOperator>

/** Minutes arranged in one month. */
export interface ShiftHours {
  month?: string | null
  monthWorktime?: number | null
  monthOvertime?: number | null
}

export const salesOrder = {
  id: 'id',
  orderNb: 'text',
  customerName: 'text',
  materialNb: 'text',
  materialName: 'text',
  orderVolume: 'number',
  unit: 'text',
  /** Thousandths of a yuan. */
  unitPrice: 'number',
  shipDate: 'time',
  arriveDate: 'time',
  status: 'number',
  salesManId: 'id',
  paymentStatus: 'number',
} satisfies FieldKinds
export type SalesOrder = RecordOf<typeof salesOrder>

export const orderStatuses = ['未排产', '已排产', '已发货', '已取消'] as const
export const paymentStatuses = ['未付款', '已结清'] as const

export const customer = {
  id: 'id',
  customerName: 'text',
  customerSname: 'text',
  customerEname: 'text',
  customerAddress: 'text',
  purchasor: 'text',
  customerPhoneNb: 'text',
  customerEmail: 'text',
  /** Minutes of transport by air, rail, road and water. */
  airSlt: 'number',
  trainSlt: 'number',
  truckSlt: 'number',
  seaSlt: 'number',
  /** Goods for the customer leave between these two seconds of the day. */
  minFixedSheepTime: 'number',
  maxFixedSheepTime: 'number',
  currency: 'text',
  payAgreement: 'text',
} satisfies FieldKinds
export type Customer = RecordOf<typeof customer>

export const freight = {
  id: 'id',
  orderId: 'id',
  destination: 'text',
  freightSupplier: 'text',
  freightCharge: 'text',
  driverName: 'text',
  driverPhoneNb: 'text',
  loadingStart: 'time',
  others: 'text',
} satisfies FieldKinds
export type Freight = RecordOf<typeof freight>

export const customerComplaint = {
  id: 'id',
  customerName: 'text',
  orderNb: 'text',
  ccType: 'number',
  ccTitle: 'text',
  ccDics: 'text',
  /** Yuan. */
  ccClaim: 'number',
  responder: 'text',
  responderId: 'id',
  status: 'number',
} satisfies FieldKinds
export type CustomerComplaint = RecordOf<typeof customerComplaint>

export const complaintTypes: Record<number, string> = {
  1: '内部质量投诉',
  2: '外部质量投诉',
  3: '内部交付投诉',
  4: '外部交付投诉',
}
export const complaintStatuses = ['未处理', '处理中', '处理完毕'] as const
/** What a complaint can be moved to. */
export const complaintStatusChoices: Record<number, string> = { 1: '处理中', 2: '已完成' }
