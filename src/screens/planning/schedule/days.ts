import { formatDate, type Moment, toDate } from '../../../services/dates'

/** The midnight by which schedule rows name their day, or that of a day so much later. */
export const dayStamp = (moment: Moment, later = 0) => {
  const date = toDate(moment)
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + later).getTime()
}

/** The days from one to the other; less than 0 when the other comes first. */
export const daysUntil = (from: Moment, to: Moment) => Math.round((dayStamp(to) - dayStamp(from)) / 86_400_000)

const daysBefore = new Map<number, number>()
/** Remembered: whoever plans many orders asks for the same days again and again. */
const dayBefore = (day: number) => {
  const known = daysBefore.get(day) ?? dayStamp(day, -1)
  daysBefore.set(day, known)
  return known
}

/** So many days in a row, the given one last. */
export const creatDayArr = (last: Moment, count: number) => {
  const days: number[] = []
  for (let day = dayStamp(last); days.length < count; day = dayBefore(day)) days.push(day)
  return days.reverse()
}

/** Year, month and day as somebody types them. */
export const dayParts = (moment: Moment) => {
  const date = toDate(moment)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(String)
}

/** The typed day as "2027-01-05"; nothing for one that the calendar does not have. */
export const typedDay = (parts: readonly string[]) => {
  const [year, month, day] = parts.map(Number)
  const date = new Date(year, month - 1, day)
  return year > 999 && date.getMonth() === month - 1 && date.getDate() === day ? formatDate(date) : undefined
}
