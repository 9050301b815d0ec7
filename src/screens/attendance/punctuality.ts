import type { PunchRule } from '../../records/attendance'

const wholeDay = 24 * 3600

/** Seconds after midnight; those of a minute that has begun do not count. */
const timeOfDay = (moment: Date) => 3600 * moment.getHours() + 60 * moment.getMinutes()

type Shift = Pick<PunchRule, 'geoTimeIn' | 'geoTimeOut'>

/** Who starts at 16:00 may end at 24:00, which is 0:00 of the next day. */
const shiftOf = ({ geoTimeIn, geoTimeOut }: Shift) => {
  const [start, end] = [Number(geoTimeIn ?? 0), Number(geoTimeOut ?? 0) % wholeDay]
  return { start, end, isOverMidnight: end < start }
}

export const isLate = (rule: Shift, moment: Date) => {
  const { start, end, isOverMidnight } = shiftOf(rule)
  const time = timeOfDay(moment)
  return time > start || (isOverMidnight && time < end)
}

export const isEarly = (rule: Shift, moment: Date) => {
  const { start, end, isOverMidnight } = shiftOf(rule)
  const time = timeOfDay(moment)
  return time < end || (isOverMidnight && time >= start)
}

/** Whether a punch belongs to the shift that began the evening before: it lies nearer to its end than to the next start. */
export const endsLastNight = (rule: Shift, moment: Date) => {
  const { start, end, isOverMidnight } = shiftOf(rule)
  return isOverMidnight && 2 * timeOfDay(moment) < start + end
}
