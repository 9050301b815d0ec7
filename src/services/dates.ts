/** A moment as records and screens hold it. A text without a time zone means the device's own time. */
export type Moment = Date | number | string

type Unset = null | undefined | false | 0 | ''

interface Format {
  (moment: Date): string
  (moment: Moment | Unset): string | undefined
}

const day = 24 * 60 * 60 * 1000

const pad = (n: number) => String(n).padStart(2, '0')

// Engines disagree on such texts: some take a bare day for midnight in UTC, some refuse the blank
const localText = /^(\d+)-(\d+)(?:-(\d+))?(?:[ T](\d+):(\d+)(?::(\d+))?)?$/

export const toDate = (moment: Moment) => {
  if (typeof moment !== 'string') return new Date(moment)
  // the milliseconds of a record, from a service that sends long numbers as text
  if (/^\d{9,}$/.test(moment)) return new Date(+moment)
  const [, year, month, date = 1, hours = 0, minutes = 0, seconds = 0] = localText.exec(moment) ?? []
  return year ? new Date(+year, +month - 1, +date, +hours, +minutes, +seconds) : new Date(moment)
}

/** Nothing for an unset moment; a text that is no date stays as it is. */
const format = (write: (date: Date) => string) =>
  ((moment: Moment | Unset) => {
    if (!moment) return undefined
    const date = toDate(moment)
    return Number.isNaN(date.getTime()) ? String(moment) : write(date)
  }) as Format

const month = (date: Date) => `${date.getFullYear()}-${pad(date.getMonth() + 1)}`
const dayText = (date: Date) => `${month(date)}-${pad(date.getDate())}`
const clock = (date: Date) => `${pad(date.getHours())}:${pad(date.getMinutes())}`
const time = (date: Date) => `${clock(date)}:${pad(date.getSeconds())}`

export const timeFormat = (date: Date) => `${dayText(date)} ${time(date)}`

export const formatMonth = format(month)
export const formatDate = format(dayText)
export const formatTime = format(time)
export const formatClock = format(clock)
export const formatDateTime = format(timeFormat)
export const formatDateClock = format(date => `${dayText(date)} ${clock(date)}`)
/** Some lists write the hour as it is said: 2027-01-05 9:07. */
export const formatDateMinute = format(date => `${dayText(date)} ${date.getHours()}:${pad(date.getMinutes())}`)

/** With the offset from UTC: 2027-01-20T08:00:00+08:00. */
export const isoTime = (date: Date) => {
  const offset = -date.getTimezoneOffset()
  const hours = Math.floor(Math.abs(offset) / 60)
  return `${dayText(date)}T${time(date)}${offset < 0 ? '-' : '+'}${pad(hours)}:${pad(Math.abs(offset) % 60)}`
}

/** For a field that keeps a day: at noon it is the same one for a backend that counts its days in UTC. */
export const noonOf = (moment: Moment) => new Date(toDate(moment).setHours(12, 0, 0, 0)).toISOString()

/** Its last second. */
export const endOfDay = (moment: Moment) => new Date(toDate(moment).setHours(23, 59, 59, 0))

export const yearStart = (moment: Moment = Date.now()) => new Date(toDate(moment).getFullYear(), 0, 1)

/** The whole minutes that have passed since then, rounded up. */
export const timeDiff2Minute = (moment: Moment) => Math.ceil((Date.now() - toDate(moment).getTime()) / 60000) || 0

/** How long ago something was, in minutes; a month has thirty days here. */
export const ageText = (minutes: number) => {
  const hours = minutes / 60
  if (hours < 1) return `${Math.max(0, minutes)}分钟 前`
  if (hours < 24) return `${Math.floor(hours)}小时 前`
  if (hours < 720) return `${Math.floor(hours / 24)}天 前`
  return `${Math.floor(hours / 720)}月 前`
}

const ages = [
  ['minute', 60, 45],
  ['hour', 3600, 22],
  ['day', 86400, 26],
  ['month', 30.4 * 86400, 11],
  ['year', 365 * 86400, Infinity],
] as const

/** The age of applications in the English words that they have everywhere: "2 days ago". */
export const timeAgo = (moment: Moment) => {
  const seconds = (Date.now() - toDate(moment).getTime()) / 1000
  if (!(seconds >= 45)) return 'a few seconds ago'
  const [unit, length] = ages.find(([, size, most]) => Math.round(seconds / size) < most)!
  const count = Math.round(seconds / length)
  return count > 1 ? `${count} ${unit}s ago` : `${unit === 'hour' ? 'an' : 'a'} ${unit} ago`
}

/** The same time of day on another day. */
const moved = (date: Date, months: number, days: number) => {
  const result = new Date(date)
  result.setFullYear(date.getFullYear(), months, days)
  return timeFormat(result)
}

/** 0 for Monday to 6 for Sunday. */
const weekday = (date: Date) => (date.getDay() + 6) % 7

export const getFirstDayOfWeek = (date: Date) => moved(date, date.getMonth(), date.getDate() - weekday(date))
export const getLastDayOfWeek = (date: Date) => moved(date, date.getMonth(), date.getDate() + 6 - weekday(date))
export const getFirstDayOfMonth = (date: Date) => moved(date, date.getMonth(), 1)
export const getFirstDayOfSeason = (date: Date) => moved(date, Math.floor(date.getMonth() / 3) * 3, 1)
export const getFirstDayOfYear = (date: Date) => moved(date, 0, 1)

export const getLastDayOfMonth = (date: Date) => new Date(date.getFullYear(), date.getMonth() + 1, 0)
export const getLastDayOfYear = (date: Date) => new Date(date.getFullYear(), 11, 31)

const neighbour = (days: number) => (milliseconds: number) => {
  const date = new Date(milliseconds)
  return dayText(new Date(date.getFullYear(), date.getMonth(), date.getDate() + days))
}
export const getNextDay = neighbour(1)
export const getFrontDay = neighbour(-1)

/** "01 : 30" for an hour and a half; a minute that has begun counts whole. */
export const secondsToTime = (seconds: number) => {
  const minutes = Math.max(0, Math.ceil(seconds / 60))
  return `${pad(Math.floor(minutes / 60))} : ${pad(minutes % 60)}`
}

/** The days from one date to the other, both of them counted, in either order. */
export const dateDifference = (one: Moment, other: Moment) => {
  // Days are counted on the calendar's clock: the day on which summer time begins has only 23 hours
  const [a, b] = [one, other].map(toDate).map(date => date.getTime() - date.getTimezoneOffset() * 60000)
  return Math.floor(Math.abs(a - b) / day) + 1
}
