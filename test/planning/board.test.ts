/*
 * Checks the date and time arithmetic behind the planning board, the shift charts and the loading
 * form. The functions are called directly with small inputs, mostly at the edge of a range: the
 * last permitted day, the turn of a year, the hour 24. Dates are built in local time.
 */
import { compare, dateFault, restOf } from '../../src/screens/planning/board/remedy'
import { typedDay } from '../../src/screens/planning/schedule/days'
import { chartOf, shiftName, stepWeek, weekOf } from '../../src/screens/planning/shifts/weeks'
import { loadingTime } from '../../src/screens/shipping/loading'

test('what a run still lacks takes its share of the planned time', () => {
  // 60 of 100 pieces are left, so 60 % of the 3600 planned remain: 2160.
  expect(restOf({ scheduleAmount: 100, finishedAmount: 40, scheduleLength: 3600 })).toEqual({
    amount: 60,
    length: 2160,
  })
  expect(restOf({ scheduleAmount: 7, finishedAmount: 7, scheduleLength: 700 })).toEqual({ amount: 0, length: 0 })
})

const twoShifts = { shifts: 2, shiftDurance: 480, breakTimeLength: 60 }
/**
 * `compare` works in seconds, while the table below is in minutes. A hundred pieces of 60 seconds
 * and 30 minutes of setup need 130. Two shifts of 480 less a break of 60 each give 840 regular
 * minutes, and the whole day less both breaks gives 1320 with overtime.
 */
const minutes = (demand: number, day: object) => {
  const { need, regular, overtime } = compare(
    { product: { ct: 60, setUpTime: 30 }, shifts: twoShifts, pbomdata: [], runs: [], inside: 0, outside: 0, ...day },
    demand,
  )
  return [need / 60, regular / 60, overtime / 60]
}

// A run of the same product saves the setup. Work `inside` the shifts, 600 minutes, reduces both
// times; the 60 `outside` reduce only the one with overtime: 1320 − 600 − 60 = 660.
test.each([
  ['an empty day', 100, {}, [130, 840, 1320]],
  ['a line that makes the product already', 100, { runs: [{}] }, [100, 840, 1320]],
  ['a day with work and a stop after it', 100, { inside: 36_000, outside: 3600 }, [130, 240, 660]],
  ['a line without shifts', 1, { shifts: undefined }, [31, 0, 0]],
])('the time for a remedy on %s', (_, demand, day, expected) => expect(minutes(demand, day)).toEqual(expected))

// Both ends are allowed: the day the run was planned for and the day before shipment.
test.each([
  ['2027-03-09', undefined],
  ['2027-03-10', '计划时间不能晚于发货前一天'],
  ['2027-03-11', '计划时间不能晚于发货前一天'],
  ['2027-03-05', undefined],
  ['2027-03-04', '不允许持生产计划前移'],
])('the rest of a run of 5 March that ships on the 10th, on %s', (day, fault) =>
  expect(dateFault(day, '2027-03-05', '2027-03-10')).toBe(fault),
)

test('a typed day is one of the calendar', () => {
  // The fourth and later entries fail by a month beyond 12, an empty part, a year of two digits
  // and letters; the third is a 29 February the year doesn't have.
  const days = ['2027 3 5', '2028 2 29', '2027 2 29', '2027 13 1', '2027  1', '27 1 1', 'x y z']
  expect(days.map(day => typedDay(day.split(' ')))).toEqual(['2027-03-05', '2028-02-29', ...Array(5).fill(undefined)])
})

test('weeks have the numbers of the calendar, and go round from 0 to 52', () => {
  const days = [
    [2026, 11, 28, 53],
    [2027, 0, 3, 53],
    [2027, 0, 4, 1],
    [2024, 11, 30, 1],
    [2027, 2, 28, 12],
  ]
  // At 23 o'clock the hour must not push a date into the next week. Weeks start on Monday, so 3
  // January 2027, a Sunday, still belongs to week 53.
  for (const [year, month, day, week] of days) expect(weekOf(new Date(year, month, day, 23))).toBe(week)
  // `weekOf` can give 53 although the round ends at 52, so stepping from 53 must lead back into
  // it, to 52 or 0.
  expect([1, 0, 52, 53].map(week => [stepWeek(week, -1), stepWeek(week, 1)])).toEqual([
    [0, 2],
    [52, 1],
    [51, 0],
    [52, 0],
  ])
})

test('shifts and months read as the plant says them', () => {
  expect([1, '2', 3, 6, 'e'].map(shiftNb => shiftName({ shiftNb }))).toEqual(['早班', '中班', '晚班', '加班', '加班'])
  // Worktime that is no number is drawn as 0 and labelled '--', and a numeric month becomes text.
  // Minutes turn into hours: 450 are 7.5.
  const nonsense = { month: 7, monthWorktime: '若干', monthOvertime: 60 } as object
  expect(chartOf([{ month: '2027-01', monthWorktime: 450 }, nonsense])).toMatchObject({
    xValue: ['2027-01', '7'],
    yValue: [
      { y: [7.5, 0], marker: ['常规7.5', '加班0'] },
      { y: [0, 1], marker: ['常规--', '加班1'] },
    ],
  })
})

test('loading begins on the day of shipment', () => {
  const shipDate = new Date(2027, 2, 10).getTime()
  const at = (...clock: string[]) => loadingTime(shipDate, clock)
  expect(at('8', '0')).toBe(new Date(2027, 2, 10, 8).getTime())
  expect(at('0', '05')).toBe(new Date(2027, 2, 10, 0, 5).getTime())
  // An empty part means the time is still unfinished and gives undefined; a filled but impossible
  // one gives null.
  expect([at('8', ''), at('', '30'), at('24', '0'), at('8', '60'), at('八', '0')]).toEqual([
    undefined,
    undefined,
    null,
    null,
    null,
  ])
})
