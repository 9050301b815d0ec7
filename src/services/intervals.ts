/** Both in whole seconds: since the epoch or, for the rests of a day, since midnight. */
export interface Interval {
  startTime: number
  endTime: number
}

const day = 86400

const midnight = (time: number) => new Date(time * 1000).setHours(0, 0, 0, 0) / 1000

const length = ({ startTime, endTime }: Interval) => endTime - startTime

/** The instant from which the intervals hold so many seconds to their end, and how much was walked over. */
const countBack = (intervals: readonly Interval[], need: number, isEnough = (held: number) => held >= need) => {
  let held = 0
  for (const interval of [...intervals].reverse()) {
    held += length(interval)
    if (isEnough(held)) return { held, instant: interval.startTime + held - need }
  }
  return { held, instant: undefined }
}

/** The times between start and end in which somebody works and nothing else is planned. */
export const generateAT = (
  rests: readonly Interval[],
  start: number,
  end: number,
  busy: readonly Interval[],
  shiftsPerDay: number,
  shiftLength: number,
) => {
  const free: Interval[] = []
  if (!(shiftLength > 0)) return free
  // one shift a day leaves two free, two shifts leave one free after every second
  const gaps = { 1: [2, 2], 3: [0, 0] }[shiftsPerDay] ?? [0, 1]
  for (let shift = 0, from = start; from < end; shift++) {
    const to = Math.min(from + shiftLength, end)
    const today = midnight(from + 1200)
    const blocks = [
      ...rests.map(rest => ({ startTime: today + rest.startTime, endTime: today + rest.endTime })),
      ...busy,
    ]
      .filter(block => block.startTime >= from && block.endTime <= to)
      .sort((a, b) => a.startTime - b.startTime)
    let cursor = from
    for (const block of blocks) {
      if (block.startTime > cursor) free.push({ startTime: cursor, endTime: block.startTime })
      cursor = Math.max(cursor, block.endTime)
    }
    free.push({ startTime: cursor, endTime: to })
    from = to + gaps[shift % 2] * shiftLength
  }
  return free
}

/**
 * Fills the free intervals from the last one backwards and says how many pieces each takes. The earliest
 * row starts earlier by the lead time, at the first interval's beginning when they hold too little.
 */
export const generateNPS = (intervals: readonly Interval[], need: number, cycle: number, lead: number) => {
  const rows: (Interval & { plan: number })[] = []
  let open = need
  for (const interval of [...intervals].reverse()) {
    if (length(interval) > open) {
      const startTime = countBack(intervals, need + lead).instant ?? intervals[0].startTime
      return [...rows, { startTime, endTime: interval.endTime, plan: Math.round(open / cycle) }]
    }
    rows.push({ ...interval, plan: Math.round(length(interval) / cycle) })
    open -= length(interval)
  }
  return rows
}

/** The latest moment up to the given one at which somebody works and nothing else is planned. */
export const generatePET = (
  time: number,
  busy: readonly Interval[],
  rests: readonly Interval[],
  shiftsPerDay: number,
  shiftLength: number,
  workStart: number,
): number => {
  const today = midnight(time)
  const clock = time - today
  const workEnd = workStart + shiftsPerDay * shiftLength
  const isInside = (moment: number) => (interval: Interval) =>
    interval.startTime <= moment && moment <= interval.endTime

  const task = busy.find(isInside(time))
  const rest = rests.find(isInside(clock))
  let end: number | undefined
  if (task) end = task.startTime
  else if (rest) end = today + rest.startTime
  else if (shiftsPerDay === 3) return time
  else if (clock < workStart) end = midnight(today - day / 2) + workEnd
  else if (clock > workEnd) end = today + workEnd
  // a night shift that goes on past midnight has not ended yet
  if (end === undefined || end - 5 >= time) return time
  return generatePET(end - 5, busy, rests, shiftsPerDay, shiftLength, workStart)
}

/**
 * When production has to start so that it is done at the end of the intervals (`pst`), and the preparation
 * before it (`bst`). When they hold too little, `fpst` and `fbst` are the earliest moments from now on.
 */
export const generatePST = (intervals: readonly Interval[], need: number, _ignored: unknown, lead: number) => {
  const { held: at, instant } = countBack(intervals, need)
  const none = { pst: null, bst: null, fpst: null, fbst: null }
  if (instant !== undefined) return { ...none, at, pst: instant, bst: lead ? instant - lead : null }
  const tomorrow = new Date().setHours(24 + 4, 0, 0, 0) / 1000
  return { ...none, at, fpst: tomorrow + lead, fbst: lead ? tomorrow : null }
}

const until = (intervals: readonly Interval[], index: number, end: number) => [
  ...intervals.slice(0, index),
  { startTime: intervals[index].startTime, endTime: end },
]

/** The instant from which the intervals hold the need up to an end inside one of them, if they do. */
export const generateS = (intervals: readonly Interval[], need: number, index: number, end: number) =>
  countBack(until(intervals, index, end), need).instant

/** As `generateS`, but an interval that is just used up gives way to the one before it. */
export const generateE = (intervals: readonly Interval[], need: number, index: number, end: number) =>
  countBack(until(intervals, index, end), need, held => held > need).instant
