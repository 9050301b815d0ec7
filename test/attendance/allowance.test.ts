/*
 * Checks how hours of leave are summed by type and year, and which allowance each type gets, on
 * one shared list of applications.
 */
import { allowedHours, usedHours } from '../../src/screens/attendance/allowance'

const leave = (absenseType: number, year: number, absenseLength: number, status = 4) => ({
  absenseType,
  absenseDate: new Date(year, 0, 1).getTime(),
  absenseLength,
  status,
})
/**
 * The third entry has status 2 instead of 4, so annual leave in 2027 comes to 39.5 hours and not
 * to 47.5.
 */
const applications = [
  leave(2, 2027, 39.5),
  leave(2, 2026, 8),
  leave(2, 2027, 8, 2),
  leave(3, 2020, 100),
  ...[0.3, 2.3, 1.4].map(hours => leave(1, 2027, hours)),
]

// toBe compares exactly, so 0.3, 2.3 and 1.4 must add up to 4 with no binary remainder.
test.each([
  ['annual leave of that year alone', 2, 2027, 39.5],
  ['annual leave of the year before', 2, 2026, 8],
  ['sick leave by itself', 1, 2027, 4],
  ['maternity leave of all time', 3, 2027, 100],
  ['nothing yet', 5, 2027, 0],
])('for leave counts %s', (_, type, year, hours) =>
  expect(usedHours(type, applications, new Date(year, 0, 5))).toBe(hours),
)

test('each type has its own allowance; work injuries need none', () => {
  const allowance = {
    sickLeave: 1,
    annualLeave: 2,
    maternityLeave: 3,
    paternityLeave: 4,
    marriageLeave: 5,
    convalescentLeave: 7,
  }
  // Type 6 has no field in the allowance and still gets 365.
  expect([1, 2, 3, 4, 5, 6, 7].map(type => allowedHours(type, allowance))).toEqual([1, 2, 3, 4, 5, 365, 7])
  expect(allowedHours(2, undefined)).toBe(0)
})
