import { exact, total } from '../../../records/fields'
import { bookedSeconds, type MpsRow } from '../../../records/planning'
import { dayStamp } from './days'

/** The rows of one line by their day. */
export type Bookings = Map<number, MpsRow[]>

/** Adds rows that are not there yet. */
export const book = (bookings: Bookings, rows: Iterable<MpsRow>) => {
  for (const row of rows) {
    const day = dayStamp(row.scheduleDay ?? 0)
    const others = bookings.get(day)
    if (!others) bookings.set(day, [row])
    else if (!others.includes(row)) others.push(row)
  }
  return bookings
}

const first = 20
const last = 1

/** 3 × 1.1 seconds must not count as 4 pieces. */
const up = (value: number) => Math.max(0, Math.ceil(exact(value)))

type Sequence = MpsRow['prdSequence']
const isInside = (sequence: Sequence) => !!sequence && sequence !== last

const inner = Array.from({ length: first - last - 1 }, (_, place) => last + 1 + place)
/** Between the first run of a day and its last, where no other product stands yet. */
const placeNear = (wanted: number, rows: readonly MpsRow[]) => {
  const free = inner.filter(place => !rows.some(({ prdSequence }) => prdSequence === place))
  return free.filter(place => place <= wanted).at(-1) ?? free[0] ?? wanted
}

const facts = (rows: readonly MpsRow[], capacity: number, materialNb: MpsRow['materialNb']) => {
  const own = rows.filter(row => row.materialNb === materialNb)
  return {
    rows,
    free: capacity - total(rows, bookedSeconds),
    hasFirst: rows.some(({ prdSequence }) => prdSequence === first),
    hasLast: rows.some(({ prdSequence }) => prdSequence === last),
    own,
    /** Where the product stands on that day, if it does. */
    at: own[0]?.prdSequence,
  }
}

/**
 * Places the seconds that a product still needs on one line, from the day before the last given one
 * backwards, into what the line's rows leave free. A run over midnight ends one day and opens the next, so
 * that it needs no new set-up: rows that stand in its way get another place in their day, and the changed
 * ones are part of `scheduleArr`. `prdPlanArr` holds the new runs alone. What finds no room is left out.
 *
 * The first two days are never filled: the work on a day depends on the one before it.
 */
export const schedule = (
  days: readonly number[],
  bookings: Bookings,
  demand: number,
  dayCapacity: number,
  setUpLength: number,
  materialNb: MpsRow['materialNb'],
  ct: number,
): { prdPlanArr: MpsRow[]; scheduleArr: MpsRow[] } => {
  const prdPlanArr: MpsRow[] = []
  const scheduleArr = new Set<MpsRow>()
  const factsOf = (day: number | undefined) => facts(bookings.get(day!) ?? [], dayCapacity, materialNb)

  const dayAfter = factsOf(days.at(-1))
  /** The run goes on over midnight: the day after opens with it and needs no set-up any more. */
  const openDayAfter = () => {
    for (const row of dayAfter.own) {
      row.prdSequence = first
      if (!row.scheduleAmount) row.scheduleLength = 0
      scheduleArr.add(row)
    }
  }

  let nextAt: Sequence = dayAfter.at
  let today = factsOf(days.at(-2))
  for (let i = days.length - 3; i > 0; i--) {
    const scheduleDay = days[i + 1]
    const before = factsOf(days[i])
    const endDayBefore = () => before.own.forEach(row => (row.prdSequence = last))

    if (today.free <= 0) {
      nextAt = undefined
      today = before
      continue
    }
    const overflows = demand > today.free
    let length = overflows ? today.free : demand
    let prdSequence: number
    let needsSetUp: boolean
    if (overflows && !today.hasFirst) {
      prdSequence = first
      needsSetUp = false
      endDayBefore()
      before.hasLast = !!before.at
      before.at = before.at ? last : undefined
    } else if (today.at != null) {
      prdSequence = today.at
      needsSetUp = overflows
    } else {
      // behind another product's first run: what does not fit there waits for the day before
      if (overflows) length = 0
      const neighbour = today.rows.at(overflows ? -2 : -1)
      prdSequence = neighbour ? placeNear((neighbour.prdSequence ?? 0) + 1, today.rows) : 2
      if (!today.hasLast && isInside(nextAt)) {
        prdSequence = last
        openDayAfter()
      }
      if (!overflows && !today.hasFirst && before.at && before.at !== first) {
        prdSequence = first
        endDayBefore()
        before.own.forEach(row => scheduleArr.add(row))
        before.at = last
        before.hasLast = true
      }
      needsSetUp = overflows || prdSequence !== first
    }
    if (overflows || length > 0) {
      const scheduleAmount = up(length / ct)
      const run = { scheduleDay, scheduleLength: up(length), prdSequence, materialNb, scheduleAmount }
      prdPlanArr.push(run)
      scheduleArr.add(run)
      if (needsSetUp)
        scheduleArr.add({ scheduleDay, scheduleLength: setUpLength, prdSequence, materialNb, scheduleAmount: 0 })
      demand = exact(demand - scheduleAmount * ct)
    }
    if (!overflows && demand <= 0) break
    nextAt = prdSequence
    today = before
  }
  return { prdPlanArr, scheduleArr: [...scheduleArr] }
}
