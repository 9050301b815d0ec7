import { endsLastNight, isEarly, isLate } from '../../src/screens/attendance/punctuality'

const rule = (from: number, to: number) => ({ geoTimeIn: 3600 * from, geoTimeOut: 3600 * to })
const at = (clock: string) => new Date(`2027-01-05T${clock}`)
const [day, evening, night] = [rule(8, 17.5), rule(16, 24), rule(22, 6)]

test.each([
  ['08:00:59', day, false],
  ['08:01:00', day, true],
  ['15:59:00', evening, false],
  ['16:01:00', evening, true],
  ['21:50:00', night, false],
  ['22:01:00', night, true],
  ['00:30:00', night, true],
])('who comes at %s', (clock, shift, late) => expect(isLate(shift, at(clock))).toBe(late))

test.each([
  ['17:29:59', day, true],
  ['17:30:00', day, false],
  ['23:30:00', evening, true],
  ['00:05:00', evening, false],
  ['23:00:00', night, true],
  ['05:59:00', night, true],
  ['06:00:00', night, false],
])('who goes at %s', (clock, shift, early) => expect(isEarly(shift, at(clock))).toBe(early))

test.each([
  ['00:05:00', evening, true],
  ['15:50:00', evening, false],
  ['06:10:00', night, true],
  ['21:50:00', night, false],
  ['23:00:00', night, false],
  ['00:05:00', day, false],
])('a punch at %s ends the shift of the evening before', (clock, shift, ends) =>
  expect(endsLastNight(shift, at(clock))).toBe(ends),
)
