const minute = 60_000
export const day = 24 * 60 * minute

/** The moments of a seed, counted back from the time at which it is planted; none lies ahead of it. */
export const clock = (now: number) => {
  const midnight = (days: number) => {
    const date = new Date(now)
    return new Date(date.getFullYear(), date.getMonth(), date.getDate() - days).getTime()
  }
  return {
    now,
    midnight,
    /** `at(3, 8.5)` is half past eight three days ago, `at(-2, 9)` nine o'clock the day after tomorrow. */
    at: (days: number, hours: number) => midnight(days) + Math.round(hours * 60) * minute,
    /** As `at`, but never later than now: what has already happened. */
    past: (days: number, hours: number) => Math.min(midnight(days) + Math.round(hours * 60) * minute, now - minute),
    minutesAgo: (minutes: number) => now - minutes * minute,
  }
}

export const isWeekend = (time: number) => new Date(time).getDay() % 6 === 0

/** The same numbers at every start, so that a screen looks the same tomorrow. */
export const dice = (seed: number) => {
  const next = () => {
    seed = (seed + 0x6d2b79f5) | 0
    let mixed = Math.imul(seed ^ (seed >>> 15), 1 | seed)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  return {
    /** A fraction from `low` up to `high`. */
    between: (low: number, high: number) => low + next() * (high - low),
    whole: (low: number, high: number) => low + Math.floor(next() * (high - low + 1)),
    one: <T>(list: readonly T[]) => list[Math.floor(next() * list.length)]!,
    chance: (share: number) => next() < share,
  }
}

/** "20260901", as the numbers of documents have it. */
export const compact = (time: number) => {
  const date = new Date(time)
  return `${date.getFullYear()}${String(date.getMonth() + 1).padStart(2, '0')}${String(date.getDate()).padStart(2, '0')}`
}

/** How many days ago each of some events was: closer together towards today, which always has the last. */
export const backwards = (count: number, days: number) =>
  Array.from({ length: count }, (_, place) => Math.round((place / Math.max(1, count - 1)) ** 1.3 * days)).toReversed()
