/*
 * Checks lateness, early leaving and the working day of a punch for four shifts, two of which end
 * at or after midnight.
 */
import { isEarly, isLate, workday } from '../../src/records/punctuality'
import { formatDate } from '../../src/services/dates'

/**
 * Hours become seconds since midnight: 17.5 gives 63000, and 24 gives 86400, the end of the day
 * and not its start.
 */
const rule = (from: number, to: number) => ({ geoTimeIn: 3600 * from, geoTimeOut: 3600 * to })
const at = (clock: string) => new Date(`2027-01-05T${clock}`)
const [day, evening, night, small] = [rule(8, 17.5), rule(16, 24), rule(22, 6), rule(0, 8)]

// Lateness starts with the next full minute, so 08:00:59 is still in time. At 23:50 the shift from
// midnight lies ahead, not almost a day behind.
test.each([
  ['08:00:59', day, false],
  ['08:01:00', day, true],
  ['15:59:00', evening, false],
  ['16:01:00', evening, true],
  ['21:50:00', night, false],
  ['22:01:00', night, true],
  ['00:30:00', night, true],
  ['23:50:00', small, false],
  ['00:01:00', small, true],
])('who comes at %s', (clock, shift, late) => expect(isLate(shift, at(clock))).toBe(late))

// Leaving is judged to the second, without the minute of grace for coming. A rule from 0 to 0 has
// no end that one could miss.
test.each([
  ['17:29:59', day, true],
  ['17:30:00', day, false],
  ['23:30:00', evening, true],
  ['00:05:00', evening, false],
  ['23:00:00', night, true],
  ['05:59:00', night, true],
  ['06:00:00', night, false],
  ['07:59:00', small, true],
  ['08:00:00', small, false],
  ['12:00:00', rule(0, 0), false],
])('who goes at %s', (clock, shift, early) => expect(isEarly(shift, at(clock))).toBe(early))

// After its end a night shift keeps the date it began on: 06:10 on 5 January gives the 4th.
// Shortly before midnight the shift from 0 to 8 is already that of the next day, but the rule from
// 0 to 0 is not moved.
test.each([
  ['00:05:00', '2027-01-05', day],
  ['23:55:00', '2027-01-05', day],
  ['00:05:00', '2027-01-04', evening],
  ['15:50:00', '2027-01-05', evening],
  ['06:10:00', '2027-01-04', night],
  ['21:50:00', '2027-01-05', night],
  ['08:05:00', '2027-01-05', small],
  ['23:50:00', '2027-01-06', small],
  ['23:50:00', '2027-01-05', rule(0, 0)],
])('a punch at %s belongs to the shift of %s', (clock, date, shift) =>
  expect(formatDate(workday(shift, at(clock)))).toBe(date),
)
