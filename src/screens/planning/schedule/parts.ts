import { sameId } from '../../../records/fields'
import type { MpsPlanGroup, MpsRow } from '../../../records/planning'
import type { LineShiftRecord, ProductLineRecord } from '../../../records/production'
import type { MadeChild } from './bom'
import { dayCapacity, type Match } from './capacity'
import { creatDayArr, daysUntil } from './days'
import { book, type Bookings, schedule } from './mpsScheduler'

/** A line that can make a product, compared with what is needed. */
export interface LineMatch
  extends
    Match,
    Pick<ProductLineRecord, 'lineId' | 'lineName' | 'materialNb' | 'materialName' | 'ct' | 'setUpTime'>,
    Pick<LineShiftRecord, 'shifts' | 'shiftDurance' | 'breakTimeLength'> {
  /** Pieces to be made. */
  volume: number
}

/** A part, the line that makes it, and the first day on which it can. */
export type PartMatch = LineMatch &
  Pick<MadeChild, 'consumerId' | 'parentNb' | 'childAmount'> & { childTheoryStartOfProd: string }

/** The runs of the product for which a part is made. */
export const runsOfParent = ({ consumerId, parentNb }: PartMatch, groups: readonly MpsPlanGroup[]) => {
  const onLine = groups.filter(({ lineId }) => sameId(lineId, consumerId))
  return (onLine.find(({ materialNb }) => materialNb === parentNb) ?? onLine[0])?.childPrdPlanArr ?? []
}

/** Plans a part so that it is made before the day of each run that uses it, and books its line. */
export const schedulePart = (
  part: PartMatch,
  parentRuns: readonly MpsRow[],
  bookings: Bookings,
): Required<Pick<MpsPlanGroup, 'scheduleArr' | 'childPrdPlanArr'>> => {
  const rows = new Set<MpsRow>()
  const childPrdPlanArr: MpsRow[] = []
  const ct = Number(part.ct)
  for (const { scheduleDay, scheduleAmount } of parentRuns) {
    const day = scheduleDay ?? 0
    const { scheduleArr, prdPlanArr } = schedule(
      creatDayArr(day, daysUntil(part.childTheoryStartOfProd, day)),
      bookings,
      Number(scheduleAmount) * part.childAmount * ct,
      dayCapacity(part),
      60 * Number(part.setUpTime),
      part.materialNb,
      ct,
    )
    scheduleArr.forEach(row => rows.add(row))
    childPrdPlanArr.push(...prdPlanArr)
    book(bookings, scheduleArr)
  }
  // a new set-up that a later run made needless is no row of its own
  const counts = (row: MpsRow) => row.id != null || row.scheduleLength || row.scheduleAmount
  return { scheduleArr: [...rows].filter(counts), childPrdPlanArr }
}
