import { act, savedBy, step, still } from '../../../components/kit'
import { readRows } from '../../../models'
import { exact, numberOf, sameId, type Id } from '../../../records/fields'
import type { FeedingPlanRow, MpsRow, SalesOrder } from '../../../records/planning'
import type { BomChildRow, LineShiftRecord, ProductLineRecord } from '../../../records/production'
import { formatDate, noonOf } from '../../../services/dates'
import {
  inWorktime,
  putLfs,
  putMps,
  putWork,
  queryLfs,
  queryMpsLength,
  removeLfs,
  removeMps,
  saveMps,
} from '../../../services/operations/planning'
import { supplyOf } from '../handPlan'
import { hasLeft, planOnce, readBoms, readOrders } from '../openPlan'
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
    runs: runs.filter(run => !hasLeft(run)),
    inside: amountOf(inside[0]?.mpsLength),
    outside: amountOf(outside[0]?.mpsLength),
  }
}

/** A line works so many seconds longer on a day. */
const overtime = (line: Pick<MpsRow, 'lineId' | 'lineName'>, day: string, seconds: number) =>
  step(putWork, { shiftNb: 'e', scheduleDay: dayStamp(day), shiftDurance: seconds / 60, ...line })

type Run = Parameters<typeof saveMps>[0]

/**
 * The train brings the open rest of what a run needs to the one that takes its place, which also uses what lies at the
 * line. `at` is the place of the new run among the steps.
 */
const bringTo = ({ scheduleDay, prdSequence }: Run, feeding: readonly FeedingPlanRow[], at: number) =>
  feeding.map(({ id }) =>
    step(putLfs, { id, mpsId: savedBy(at), scheduleDay: noonOf(scheduleDay!), sequence: numberOf(prdSequence) }),
  )

/** The rest of a run is made elsewhere. That comes first: two planners may move it at once. */
const leave = ({ id }: MpsRow) => step(putMps, { id, status: 3 })
/** Only an open run is moved, or one that this phone has left before its rest was refused. */
const openOf = ({ finishedAmount }: MpsRow) => ({ status: 0, finishedAmount })

/**
 * The runs that make as much of the same for an order. A colleague who moves the run while this phone has no network adds
 * one: the mark alone does not tell who has set it.
 */
const readSame = async ({ orderNb, materialNb }: MpsRow, amount: number) => {
  const question = { ORDER_NB$eq: orderNb, MATERIAL_NB$eq: materialNb, SCHEDULE_AMOUNT$eq: amount }
  const rows = await readRows('mps', question)
  return rows && still('mps', question, rows)
}

/** A run as it is by now, or why nothing more is made of it. */
const readRun = async (id: Id): Promise<MpsRow | string | undefined> => {
  const rows = await readRows('mps', { ID$eq: id })
  const run = rows?.at(0)
  if (!run) return rows && '该计划已删除，请返回刷新'
  const orders = await readOrders(run.orderNb)
  return orders && (orders.some(({ status }) => Number(status) === 2) ? '该订单已发货，不能排产' : run)
}

/** The line makes the rest of a run after its last shift of the same day. */
export const workLonger = async (id: Id) => {
  const run = await readRun(id)
  if (typeof run !== 'object') return run
  const { amount, length } = restOf(run)
  const [feeding, isOpen] = await Promise.all([readRows(queryLfs, { MPS_ID$eq: id }), readSame(run, amount)])
  if (!feeding || !isOpen) return undefined
  const { lineId, lineName, orderNb, materialNb, materialName, unit, isFg, scheduleDay, prdSequence } = run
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
  const hours = overtime({ lineId, lineName }, formatDate(scheduleDay) ?? '', length)
  const steps = [leave(run), ...planOnce(isOpen, 1, [step(saveMps, rest), hours, ...bringTo(rest, feeding, 1)])]
  return act(`${materialName ?? ''} ${amount}${unit ?? ''} 当日加班`, steps, openOf(run))
}

/** The set-ups that nobody needs any more once a run has left its day: one that was begun had its own. */
const readSetUps = async ({ id, lineId, materialNb, scheduleDay, finishedAmount }: MpsRow) => {
  if (Number(finishedAmount)) return []
  const rows = await readRows('mps', {
    LINE_ID$eq: lineId,
    MATERIAL_NB$eq: materialNb,
    SCHEDULE_DAY$eq: formatDate(scheduleDay),
  })
  const others = rows?.filter(row => !sameId(row.id, id) && !hasLeft(row))
  return others?.some(({ scheduleAmount }) => Number(scheduleAmount) > 0) ? [] : others
}

export const planAnew = async (remedy: Remedy, line: LineDay, withOvertime: boolean) => {
  const { run, orderNb, materialNb, lineId, scheduleDay } = remedy
  const now = run && (await readRun(run.id!))
  if (typeof now === 'string' || (run && !now)) return now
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
  const made = [step(saveMps, row), ...hours]
  const name = `${materialName ?? ''} ${demand}${unit ?? ''} 排至 ${scheduleDay}`
  if (!now) {
    const { buy, feed } = supplyOf({ ...row, pbomdata }, orderNb, 0)
    return act(name, [...made, buy, feed])
  }
  const isSameLine = sameId(now.lineId, lineId)
  const stays = isSameLine && formatDate(now.scheduleDay) === scheduleDay
  const [setUps, feeding, isOpen] = await Promise.all([
    stays ? [] : readSetUps(now),
    readRows(queryLfs, { MPS_ID$eq: now.id }),
    readSame(now, demand),
  ])
  if (!setUps || !feeding || !isOpen) return undefined
  // what is bought for the order is there, but another line has other sites
  const supply = isSameLine
    ? bringTo(row, feeding, 1)
    : [step(removeLfs, { MPS_ID$eq: now.id }), supplyOf({ ...row, pbomdata }, orderNb, 1).feed]
  const removals = setUps.map(({ id }) => step(removeMps, { ID$eq: id }))
  return act(name, [leave(now), ...planOnce(isOpen, 1, [...made, ...removals, ...supply])], openOf(now))
}
