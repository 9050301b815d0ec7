import type { PunchRule } from './attendance.ts'

type Shift = Pick<PunchRule, 'geoTimeIn' | 'geoTimeOut'>

const wholeDay = 24 * 3600
/** How long before and after the shift somebody may still come or go. */
const margin = 2 * 3600

/** Times count from the midnight of the day to which the shift belongs, in seconds. */
const place = ({ geoTimeIn, geoTimeOut }: Shift, moment: Date) => {
  const [start, stop] = [Number(geoTimeIn ?? 0), Number(geoTimeOut ?? 0)]
  const end = stop < start ? stop + wholeDay : stop
  // who works around midnight has his next day begin in the middle of his free hours
  const isAtMidnight = end > start && (start < margin || end > wholeDay - margin)
  const change = isAtMidnight ? (start + end - wholeDay) / 2 : 0
  const day = new Date(moment.getTime() - 1000 * change).setHours(0, 0, 0, 0)
  // a minute that has begun does not count
  return { start, end, day, time: 60 * Math.floor((moment.getTime() - day) / 60_000) }
}

export const isLate = (shift: Shift, moment: Date) => {
  const { start, time } = place(shift, moment)
  return time > start
}

export const isEarly = (shift: Shift, moment: Date) => {
  const { end, time } = place(shift, moment)
  return time < end
}

/** The midnight with which the working day began to which a punch belongs: at night it may be yesterday's, or tomorrow's. */
export const workday = (shift: Shift, moment: Date) => new Date(place(shift, moment).day)
