import { bookInTurn, figure, storing, type Booking } from '../../../components/saving/bookings'
import { readRows } from '../../../models'
import { exact, numberOf, sameId, type Id } from '../../../records/fields'
import type { MpsRow, SalesOrder } from '../../../records/planning'
import type { BomChildRow, LineShiftRecord, ProductLineRecord } from '../../../records/production'
import { succeeded } from '../../../services/api'
import { formatDate, noonOf } from '../../../services/dates'
import {
  inWorktime,
  putLfs,
  putMps,
  putWork,
  queryLfs,
  queryMpsLength,
  removeLfs,
  saveMps,
} from '../../../services/operations/planning'
import { supplyOf } from '../handPlan'
import { dayCapacity, wholeSeconds } from '../schedule/capacity'
import { dayStamp } from '../schedule/days'
import { readBoms } from '../wizard/plans'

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
  /** The run whose rest it is; none when a planner asks for more on his own account. */
  run?: Pick<MpsRow, 'id' | 'lineId'>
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
  pbomdata: readonly BomChildRow[]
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
  const [settings, boms, runs, inside, outside] = await Promise.all([
    readRows('wrt', { LINE_ID$eq: lineId }),
    readBoms([{ lineId, materialNb }]),
    readRows('mps', { LINE_ID$eq: lineId, MATERIAL_NB$eq: materialNb, SCHEDULE_DAY$eq: day }),
    lengthOf(1),
    lengthOf(0),
  ])
  if (!settings || !boms || !runs || !inside || !outside) return undefined
  return {
    product,
    shifts: settings[0],
    pbomdata: boms[0],
    runs,
    inside: amountOf(inside[0]?.mpsLength),
    outside: amountOf(outside[0]?.mpsLength),
  }
}

/** Seconds that a line works longer on a day. */
const overtime = (line: Pick<MpsRow, 'lineId' | 'lineName'>, day: string, seconds: number) =>
  storing(
    putWork,
    { shiftNb: 'e', scheduleDay: dayStamp(day), shiftDurance: seconds / 60, ...line },
    { LINE_ID$eq: line.lineId, SCHEDULE_DAY$eq: day, SHIFT_NB$eq: 'e' },
  )

/** The rest of the run is made elsewhere. */
const transfer = (id: Id) => ({
  send: () => putMps({ id, status: 3 }),
  read: figure('mps', { ID$eq: id }, 'status'),
  by: 3,
  from: 0,
})

type Run = Parameters<typeof saveMps>[0]

const runOf = (run: Run) =>
  storing(saveMps, run, {
    ORDER_NB$eq: run.orderNb,
    LINE_ID$eq: run.lineId,
    MATERIAL_NB$eq: run.matetialNb,
    SCHEDULE_DAY$eq: formatDate(run.scheduleDay),
  })

/**
 * The train brings the open rest of what a run needs to the one that takes its place, which also uses what lies at the
 * line. `at` is the place of the new run among the bookings.
 */
const bringTo = ({ scheduleDay, prdSequence }: Run, from: Id, at: number): Booking => {
  const readLeft = () => readRows(queryLfs, { MPS_ID$eq: from })
  return {
    send: async saved => {
      const rows = await readLeft()
      for (const { id } of rows ?? []) {
        const answer = await putLfs({
          id,
          mpsId: saved[at],
          scheduleDay: noonOf(scheduleDay!),
          sequence: numberOf(prdSequence),
        })
        if (!succeeded(answer)) return answer
      }
      return rows && { code: 200 }
    },
    // done when the last one has moved
    read: async () => {
      const rows = await readLeft()
      return rows && (rows.length ? 0 : 1)
    },
  }
}

/** The train has nothing more to bring for a run. */
const callOff = (mpsId: Id): Booking => ({
  send: () => removeLfs({ MPS_ID$eq: mpsId }),
  read: figure(queryLfs, { MPS_ID$eq: mpsId }, 'totalDemand'),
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
  const { lineId, lineName, orderNb, materialNb, materialName, unit, isFg, scheduleDay, prdSequence } = run
  const { amount, length } = restOf(run)
  const rest = {
    lineId,
    lineName,
    orderNb,
    matetialNb: materialNb,
    materialName,
    unit,
    isFg,
    scheduleDay,
    prdSequence,
    scheduleAmount: amount,
    scheduleLength: wholeSeconds(length),
  }
  return bookInTurn('overtime', run, [
    overtime({ lineId, lineName }, formatDate(scheduleDay) ?? '', length),
    runOf(rest),
    bringTo(rest, id, 1),
    transfer(id),
  ])
}

export const planAnew = async (remedy: Remedy, line: LineDay, withOvertime: boolean) => {
  const { run, orderNb, materialNb, lineId, scheduleDay } = remedy
  const now = run && (await readOpen(run.id!))
  if (run && !now) return now === null ? closed : undefined
  // the line has gone on while its planner decided
  const demand = now ? restOf(now).amount : remedy.demand
  const { product, pbomdata, runs } = line
  const { lineName, materialName, unit, consumerId } = product
  const agreed = compare(line, remedy.demand)
  const row = {
    lineId,
    lineName,
    orderNb,
    matetialNb: materialNb,
    materialName,
    unit,
    isFg: consumerId ? 0 : 1,
    scheduleAmount: demand,
    scheduleDay: dayStamp(scheduleDay),
    scheduleLength: compare(line, demand).need,
    // after its own kind, which is set up already, or at the end of the day
    prdSequence: runs[0]?.prdSequence ?? 1,
  }
  const hours = withOvertime ? [overtime({ lineId, lineName }, scheduleDay, agreed.need - agreed.regular)] : []
  const at = hours.length
  const { buy, feed } = supplyOf({ ...row, pbomdata }, orderNb, at)
  // what is bought for the order is there, but another line has other sites
  const supply = !run
    ? [buy, feed]
    : sameId(run.lineId, lineId)
      ? [bringTo(row, run.id!, at)]
      : [callOff(run.id!), feed]
  return bookInTurn('remedies', { id: JSON.stringify([remedy, withOvertime]) }, [
    ...hours,
    runOf(row),
    ...supply,
    ...(run ? [transfer(run.id!)] : []),
  ])
}
