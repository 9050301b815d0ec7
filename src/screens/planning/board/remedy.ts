import { bookInTurn, figure, storing } from '../../../components/saving/bookings'
import { readRows, unchanged } from '../../../models'
import { exact, numberOf, type Id } from '../../../records/fields'
import type { MpsRow, SalesOrder } from '../../../records/planning'
import type { LineShiftRecord, ProductLineRecord } from '../../../records/production'
import { formatDate } from '../../../services/dates'
import type { Look } from '../../../services/decisions'
import { inWorktime, putMps, putWork, queryMpsLength, saveMps } from '../../../services/operations/planning'
import { dayCapacity, wholeSeconds } from '../schedule/capacity'
import { dayStamp } from '../schedule/days'

const amountOf = (value: unknown) => numberOf(value) ?? 0

/** The pieces that a run still lacks, and the seconds that were planned for them. */
export const restOf = ({ scheduleAmount, finishedAmount, scheduleLength }: MpsRow) => {
  const amount = exact(amountOf(scheduleAmount) - amountOf(finishedAmount))
  return { amount, length: amount ? (amount * amountOf(scheduleLength)) / amountOf(scheduleAmount) : 0 }
}

/** Why the rest of a run cannot be made on this day; all days as "2027-01-20". */
export const dateFault = (day: string, planned: string | undefined, shipDay: string | undefined) =>
  shipDay && day >= shipDay
    ? '计划时间不能晚于发货前一天'
    : planned && day < planned
      ? '不允许持生产计划前移'
      : undefined

/** What is made on another day, or on another line, than was planned. */
export interface Remedy {
  /** The run whose rest it is, as it was seen; none when a planner asks for more on his own account. */
  run?: Pick<MpsRow, 'id' | 'status' | 'finishedAmount'>
  orderNb: SalesOrder['orderNb']
  materialNb: SalesOrder['materialNb']
  lineId: Id
  demand: number
  /** As "2027-01-20". */
  scheduleDay: string
}

export interface LineDay {
  product: ProductLineRecord
  shifts: LineShiftRecord | undefined
  /** What the line makes of the product that day already. */
  runs: readonly MpsRow[]
  /** Seconds that are booked within the working time and outside it. */
  inside: number
  outside: number
}

/** Needed and free seconds, the latter without and with overtime. */
export const compare = ({ product, shifts, runs, inside, outside }: LineDay, demand: number) => {
  const need = wholeSeconds(demand * amountOf(product.ct) + (runs.length ? 0 : 60 * amountOf(product.setUpTime)))
  const regular = dayCapacity(shifts) - inside
  const breaks = 60 * amountOf(shifts?.breakTimeLength) * amountOf(shifts?.shifts)
  // a line that has no shifts has nobody who could stay longer
  return { need, regular, overtime: shifts ? 86_400 - inside - outside - breaks : regular }
}

/** Nothing when a figure could not be read, null when the line does not make the product. */
export const readLineDay = async (remedy: Remedy): Promise<LineDay | null | undefined> => {
  const { lineId, materialNb, scheduleDay: day } = remedy
  const products = await readRows('productLineInfo', { LINE_ID$eq: lineId, MATERIAL_NB$eq: materialNb })
  if (!products) return undefined
  const [product] = products
  if (!product) return null
  const lengthOf = (flag: 0 | 1) =>
    readRows(queryMpsLength, { lineIds: [lineId], start: day, end: day, ...inWorktime(flag) })
  const [settings, runs, inside, outside] = await Promise.all([
    readRows('wrt', { LINE_ID$eq: lineId }),
    readRows('mps', { LINE_ID$eq: lineId, MATERIAL_NB$eq: materialNb, SCHEDULE_DAY$eq: day }),
    lengthOf(1),
    lengthOf(0),
  ])
  if (!settings || !runs || !inside || !outside) return undefined
  return {
    product,
    shifts: settings[0],
    runs,
    inside: amountOf(inside[0]?.mpsLength),
    outside: amountOf(outside[0]?.mpsLength),
  }
}

/** Seconds that a line works longer on a day. */
const overtime = (line: Pick<MpsRow, 'lineId' | 'lineName'>, day: string, seconds: number, ...restsOn: Look[]) =>
  storing(
    putWork,
    { shiftNb: 'e', scheduleDay: dayStamp(day), shiftDurance: seconds / 60, ...line },
    { LINE_ID$eq: line.lineId, SCHEDULE_DAY$eq: day, SHIFT_NB$eq: 'e' },
    ...restsOn,
  )

/** The rest of the run is made elsewhere. */
const transfer = (id: Id) => ({
  send: () => putMps({ id, status: 3 }),
  read: figure('mps', { ID$eq: id }, 'status'),
  by: 3,
  from: 0,
})

const closed = '该计划已完成或已转移，请返回刷新'

const readOpen = async (id: Id) => {
  const rows = await readRows('mps', { ID$eq: id })
  return rows && (rows.find(({ status }) => String(status) === '0') ?? null)
}

/** The line makes the rest of a run after its last shift of the same day. */
export const workLonger = async (id: Id) => {
  const run = await readOpen(id)
  if (!run) return run === null ? closed : undefined
  const { lineId, lineName, scheduleDay } = run
  const hours = overtime({ lineId, lineName }, formatDate(scheduleDay) ?? '', restOf(run).length)
  return bookInTurn('overtime', run, [hours, transfer(id)])
}

export const planAnew = async (remedy: Remedy, line: LineDay, withOvertime: boolean) => {
  const { run, orderNb, materialNb, lineId, demand, scheduleDay } = remedy
  // more pieces may have been made by now
  const restsOn = run ? [unchanged('mps', { ID$eq: run.id }, [run], 'status', 'finishedAmount')] : []
  const { product, runs } = line
  const { lineName, materialName, unit, consumerId } = product
  const { need, regular } = compare(line, demand)
  const row = storing(
    saveMps,
    {
      lineId,
      lineName,
      orderNb,
      matetialNb: materialNb,
      materialName,
      unit,
      isFg: consumerId ? 0 : 1,
      scheduleAmount: demand,
      scheduleDay: dayStamp(scheduleDay),
      scheduleLength: need,
      // after its own kind, which is set up already, or at the end of the day
      prdSequence: runs[0]?.prdSequence ?? 1,
    },
    { ORDER_NB$eq: orderNb, LINE_ID$eq: lineId, MATERIAL_NB$eq: materialNb, SCHEDULE_DAY$eq: scheduleDay },
    ...restsOn,
  )
  return bookInTurn('remedies', { id: JSON.stringify([remedy, withOvertime]) }, [
    ...(withOvertime ? [overtime({ lineId, lineName }, scheduleDay, need - regular, ...restsOn)] : []),
    row,
    ...(run?.id ? [transfer(run.id)] : []),
  ])
}
