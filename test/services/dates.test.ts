import * as dates from '../../src/services/dates'

const morning = new Date(2026, 4, 31, 9, 7, 3)

test.each([
  [dates.formatDate, '2026-05-31'],
  [dates.formatDateTime, '2026-05-31 09:07:03'],
  [dates.formatDateMinute, '2026-05-31 9:07'],
  [dates.formatTime, '09:07:03'],
  [dates.formatMonth, '2026-05'],
])('%o writes a moment however it is given, and nothing for none', (format, text) => {
  const milliseconds = morning.getTime()
  const given = [morning, milliseconds, String(milliseconds), morning.toISOString(), '2026-05-31 09:07:03']
  expect(given.map(format)).toEqual(given.map(() => text))
  expect([null, undefined, '', 0].map(format)).toEqual(Array(4).fill(undefined))
})

test('a time with its offset names the same moment everywhere', () => {
  const text = dates.isoTime(morning)
  expect(text).toMatch(/^2026-05-31T09:07:03[+-]\d\d:\d\d$/)
  expect(new Date(text)).toEqual(morning)
})

test('texts without a time zone mean local time', () => {
  const texts = ['2026-05-31', '2026-5-1 9:07', '2026-05-31T21:07:03', '2026-05', '待定']
  expect(texts.map(dates.formatDateTime)).toEqual([
    '2026-05-31 00:00:00',
    '2026-05-01 09:07:00',
    '2026-05-31 21:07:03',
    '2026-05-01 00:00:00',
    '待定',
  ])
})

test.each([
  ['2026-05-31', ['2026-05-25', '2026-05-31', '2026-05-01', '2026-04-01', '2026-01-01'], '2026-05-31'],
  ['2026-06-01', ['2026-06-01', '2026-06-07', '2026-06-01', '2026-04-01', '2026-01-01'], '2026-06-30'],
  ['2028-02-29', ['2028-02-28', '2028-03-05', '2028-02-01', '2028-01-01', '2028-01-01'], '2028-02-29'],
  ['2026-12-31', ['2026-12-28', '2027-01-03', '2026-12-01', '2026-10-01', '2026-01-01'], '2026-12-31'],
])('around %s', (text, firstDays, lastOfMonth) => {
  const date = new Date(`${text}T09:07:03`)
  const { getFirstDayOfWeek, getLastDayOfWeek, getFirstDayOfMonth, getFirstDayOfSeason, getFirstDayOfYear } = dates
  const moves = [getFirstDayOfWeek, getLastDayOfWeek, getFirstDayOfMonth, getFirstDayOfSeason, getFirstDayOfYear]
  expect(moves.map(move => move(date))).toEqual(firstDays.map(day => `${day} 09:07:03`))
  expect(dates.formatDateTime(dates.getLastDayOfMonth(date))).toBe(`${lastOfMonth} 00:00:00`)
  expect(dates.formatDateTime(dates.getLastDayOfYear(date))).toBe(`${text.slice(0, 4)}-12-31 00:00:00`)
})

test('the day before and the day after cross the year', () => {
  expect(dates.getNextDay(new Date(2026, 11, 31).getTime())).toBe('2027-01-01')
  expect(dates.getFrontDay(new Date(2026, 0, 1).getTime())).toBe('2025-12-31')
})

test.each([
  [5400, '01 : 30'],
  [61200, '17 : 00'],
  [3599, '01 : 00'],
  [1, '00 : 01'],
  [360000, '100 : 00'],
  [0, '00 : 00'],
  [-90, '00 : 00'],
])('%i seconds are %s', (seconds, text) => expect(dates.secondsToTime(seconds)).toBe(text))

test('both ends of a span count, in either order', () => {
  expect(dates.dateDifference('2026-05-31', '2026-05-31')).toBe(1)
  expect(dates.dateDifference('2026-06-01', '2026-05-31')).toBe(2)
  expect(dates.dateDifference('2026-01-01', '2026-12-31')).toBe(365)
})

test('minutes that have begun count as passed', () => {
  const now = Date.now()
  jest.spyOn(Date, 'now').mockReturnValue(now)
  expect([now - 61_000, now - 60_000, now, now + 30_000].map(dates.timeDiff2Minute)).toEqual([2, 1, 0, 0])
})

test.each([
  [44, 'a few seconds ago'],
  [60, 'a minute ago'],
  [44 * 60, '44 minutes ago'],
  [50 * 60, 'an hour ago'],
  [21 * 3600, '21 hours ago'],
  [2 * 86400, '2 days ago'],
  [28 * 86400, 'a month ago'],
  [800 * 86400, '2 years ago'],
])('%d seconds are called %s', (seconds, words) => {
  expect(dates.timeAgo(Date.now() - 1000 * seconds)).toBe(words)
})
