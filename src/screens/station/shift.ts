import { exact, numberOf } from '../../records/fields'
import type { MpsRow } from '../../records/planning'
import { formatDate, getFrontDay } from '../../services/dates'

/** The day that a moment belongs to at the lines: it begins with the first shift, at eight. */
export const productionDay = (now = new Date()) => (now.getHours() < 8 ? getFrontDay(now.getTime()) : formatDate(now))

/** The pieces that are still to be made. */
export const restOf = ({ scheduleAmount, finishedAmount }: MpsRow) =>
  exact((numberOf(scheduleAmount) ?? 0) - (numberOf(finishedAmount) ?? 0))

/** The seconds that they take; a set-up has no pieces and counts whole. */
const secondsOf = (plan: MpsRow) => {
  const length = numberOf(plan.scheduleLength) ?? 0
  const amount = numberOf(plan.scheduleAmount) ?? 0
  return amount > 0 ? Math.floor((length * Math.max(0, restOf(plan))) / amount) : length
}

/** Set-ups and finished runs are nothing to make, also where the backend does not close them. */
export const isToMake = (plan: MpsRow) => restOf(plan) > 0

/** The runs of a day, in their order, up to the one in which a shift of so many minutes ends. */
export const fitToShift = (plans: readonly MpsRow[], minutes: number) => {
  let left = minutes * 60
  const begun = plans.filter(plan => {
    const isReached = left > 0
    left -= secondsOf(plan)
    return isReached
  })
  return begun.filter(isToMake)
}
