import type { Customer } from '../../../records/planning'
import { getNextDay } from '../../../services/dates'
import { dayStamp } from './days'

/**
 * When the goods have to leave the plant so that they arrive in time: within the customer's daily window,
 * and at its end where the latest possible moment lies outside.
 */
export const shipTime = (
  arrival: number,
  transportMinutes: number,
  { minFixedSheepTime, maxFixedSheepTime }: Pick<Customer, 'minFixedSheepTime' | 'maxFixedSheepTime'>,
) => {
  const latest = arrival - transportMinutes * 60_000
  const clock = Math.floor((latest - dayStamp(latest)) / 1000)
  const end = Number(maxFixedSheepTime) * 1000
  if (clock > Number(maxFixedSheepTime)) return dayStamp(latest) + end
  if (clock < Number(minFixedSheepTime)) return dayStamp(latest, -1) + end
  return latest
}

/** The day after the one on which a first piece that is begun now would be finished. */
export const earliestStart = (leadMinutes: number | null | undefined, now = Date.now()) =>
  getNextDay(now + Number(leadMinutes ?? 0) * 60_000)
