/*
 * Plans on which days a finished good and the parts it needs are made. Both planners read the rows
 * already booked on the lines concerned, hand them to the scheduling code and pass the resulting
 * groups to withBoms, which adds the missing amounts and the split boms. If the bookings or the
 * boms can't be read, the result is undefined, so callers must check before they use a plan.
 */
import { readRows } from '../../../models'
import { exact, numberOf, sameId, total } from '../../../records/fields'
import type { MpsPlanGroup, SalesOrder } from '../../../records/planning'
import { formatDate } from '../../../services/dates'
import { hasLeft, readBoms } from '../openPlan'
import { splitBoms } from '../schedule/bom'
import { dayCapacity } from '../schedule/capacity'
import { creatDayArr, dayStamp } from '../schedule/days'
import { book, schedule } from '../schedule/mpsScheduler'
import { type LineMatch, type PartMatch, runsOfParent, schedulePart } from '../schedule/parts'
import type { LevelPlan } from './planRun'

/** The rows of some lines from today on; what is counted may come as text. */
const bookedUntil = async (day: string | undefined, lines: readonly LineMatch[]) => {
  const rows = await readRows('mps', {
    SCHEDULE_DAY$le: day,
    SCHEDULE_DAY$ge: formatDate(Date.now()),
    LINE_ID$in: lines.map(({ lineId }) => lineId ?? ''),
  })
  // A falsy answer is passed on as it is, while an empty list is truthy and simply means that
  // nothing is booked. Lengths and amounts without a number count as 0.
  return (
    rows &&
    rows
      .filter(row => !hasLeft(row))
      .map(row => ({
        ...row,
        prdSequence: numberOf(row.prdSequence) ?? null,
        scheduleLength: numberOf(row.scheduleLength) ?? 0,
        scheduleAmount: numberOf(row.scheduleAmount) ?? 0,
      }))
  )
}

type OrderNb = SalesOrder['orderNb']

const headOf = ({ lineId, lineName, materialNb, materialName }: LineMatch, orderNb: OrderNb) => ({
  lineId,
  lineName,
  materialNb,
  materialName,
  orderNb,
})

/** Adds to the runs what the products are made of. */
const withBoms = async (lines: readonly LineMatch[], scheduleData: MpsPlanGroup[]): Promise<LevelPlan | undefined> => {
  const boms = await readBoms(lines)
  if (!boms) return undefined
  // Lines and groups are paired by position, so both lists must have the same order and length.
  const missing = lines.map(({ volume }, place) => {
    const runs = scheduleData[place].childPrdPlanArr ?? []
    // For a volume of 100, runs of 40 and 35 leave 25 missing; runs of 120 give 0, not -20.
    return Math.max(0, exact(volume - total(runs, ({ scheduleAmount }) => scheduleAmount)))
  })
  return { scheduleData, missing, ...splitBoms(lines, boms) }
}

/** The finished good on its chosen line. */
export interface GoodToPlan extends LineMatch {
  orderNb: OrderNb
  /**
   * In seconds; planGood multiplies it by 1000 before formatting.
   */
  shipDate: number
  theoryEndOfProd: string
  theoryPrdDays: number
}

/** Plans the finished good so that it is ready the day before it leaves. */
export const planGood = async (line: GoodToPlan) => {
  const { orderNb, shipDate, theoryEndOfProd, theoryPrdDays } = line
  const booked = await bookedUntil(formatDate(1000 * shipDate), [line])
  if (!booked) return undefined
  // The set-up time goes from minutes to seconds, the unit of ct: 15 becomes 900.
  const { scheduleArr, prdPlanArr } = schedule(
    creatDayArr(dayStamp(theoryEndOfProd, 1), theoryPrdDays + 2),
    book(new Map(), booked),
    line.demandCapacity,
    dayCapacity(line),
    60 * Number(line.setUpTime),
    line.materialNb,
    Number(line.ct),
  )
  // The good's own runs are stored as childPrdPlanArr, the field that withBoms sums for parts too.
  return withBoms([line], [{ ...headOf(line, orderNb), scheduleArr, childPrdPlanArr: prdPlanArr }])
}

export interface PartsToPlan {
  orderNb: OrderNb
  /** The runs that need the parts. */
  parents: MpsPlanGroup[]
  theoryEndOfProd: string
  lineData: PartMatch[]
}

/** Plans parts so that each is made before the run that uses it. */
export const planParts = async ({ orderNb, parents, theoryEndOfProd, lineData = [] }: PartsToPlan) => {
  const booked = await bookedUntil(theoryEndOfProd, lineData)
  if (!booked) return undefined
  // One read covers the lines of all parts, so each part picks out its own line's rows first.
  const groups = lineData.map(part => {
    const ofLine = booked.filter(row => sameId(row.lineId, part.lineId))
    return { ...headOf(part, orderNb), ...schedulePart(part, runsOfParent(part, parents), book(new Map(), ofLine)) }
  })
  const plan = await withBoms(lineData, groups)
  return plan && { ...plan, lineData }
}
