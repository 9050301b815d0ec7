import type { SalesOrder } from '../../records/planning'
import { toDate } from '../../services/dates'

/**
 * The moment at which loading begins on the day of shipment. Nothing as long as the hour or the minute is missing,
 * null when they are no time of day.
 */
export const loadingTime = (shipDate: SalesOrder['shipDate'], [hour, minute]: readonly string[]) => {
  if (!hour || !minute || !shipDate) return undefined
  const [hours, minutes] = [hour, minute].map(Number)
  if (!(hours >= 0 && hours < 24 && minutes >= 0 && minutes < 60)) return null
  return toDate(shipDate).setHours(hours, minutes, 0, 0)
}
