import { exact, numberOf } from '../../../records/fields'
import type { LineShiftRecord, ProductLineRecord } from '../../../records/production'
import { newtoFixed } from '../../../services/common'
import type { Moment } from '../../../services/dates'
import { daysUntil } from './days'

type Shifts = Pick<LineShiftRecord, 'shifts' | 'shiftDurance' | 'breakTimeLength'>

/** The seconds in which a line produces on one day; none while nobody has set its shifts. */
export const dayCapacity = ({ shifts, shiftDurance, breakTimeLength }: Shifts = {}) =>
  Number(shifts) * (Number(shiftDurance) - Number(breakTimeLength)) * 60 || 0

/** Both days counted; none when the end comes before the start. */
export const productionDays = (start: Moment, end: Moment) => Math.max(0, daysUntil(start, end) + 1)

/** The seconds that a quantity takes with its set-up. */
const demandSeconds = ({ ct, setUpTime }: Pick<ProductLineRecord, 'ct' | 'setUpTime'>, quantity: number) =>
  exact(Number(ct) * quantity + 60 * Number(setUpTime))

/** A run takes whole seconds on the schedule. */
export const wholeSeconds = (seconds: number) => Math.ceil(exact(seconds))

/** What somebody has typed is a number of pieces. */
export const isPieces = (typed: unknown) => Number(typed) > 0 && Number.isInteger(Number(typed))

export const inMinutes = (seconds: unknown, digits = 1) => newtoFixed((numberOf(seconds) ?? 0) / 60, digits)

/** Free and needed seconds of a line over some days. */
export interface Match {
  restCapacity: number
  demandCapacity: number
  notFeasible: boolean
}

interface Window {
  days: number
  /** Seconds that are taken already. */
  booked: number
  /** Whether a line fits that has just as much time as is needed. */
  exactFits: boolean
}

export const matchLine = (
  product: Pick<ProductLineRecord, 'ct' | 'setUpTime'>,
  shifts: Shifts | undefined,
  quantity: number,
  { days, booked, exactFits }: Window,
): Match => {
  const restCapacity = dayCapacity(shifts) * days - booked
  const demandCapacity = demandSeconds(product, quantity)
  // a product whose cycle time nobody has entered would fit anywhere
  const isKnown = Number(product.ct) > 0
  const fits = isKnown && days > 0 && (restCapacity > demandCapacity || (exactFits && restCapacity === demandCapacity))
  return { restCapacity, demandCapacity, notFeasible: !fits }
}
