/*
 * Checks where the punch button leads, depending on the day's records, the shift rule and whether
 * the user is still waiting. The outcome is read from the navigation, dialog and toast mocks. The
 * second argument of the function under test tells it whether it may still navigate.
 */
import { punch } from '../../src/app/hubs/punch'
import { ask } from '../../src/components/ask'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn } from '../backend'

// The automatic mock opens no dialog and only records its calls.
jest.mock('../../src/components/ask')
const navigate = jest.fn()
const toast = jest.fn()

/**
 * Addresses containing "mine" get the shift rules, all others the punch records.
 */
const day = (records: object[], rules: object[] = []) =>
  backend(({ url }) => ({ code: 200, dataSource: url.includes('mine') ? rules : records }))

beforeEach(async () => {
  jest.clearAllMocks()
  setTopLevelNavigator({ navigate, goBack: jest.fn() })
  setToastDisplay(toast)
  signIn()
})

// Of several records the first one counts, so id 5 is used and not 6.
test.each([
  ['without a record the user comes', [], { punchStatus: 0 }],
  ['who has come goes', [{ id: 5, punchIn: 1, punchOut: null }, { id: 6 }], { punchStatus: 1, punchId: 5 }],
  ['an empty record is completed', [{ id: 5, punchIn: 0 }], { punchStatus: 1, punchId: 5 }],
])('%s', async (_, dataSource, params) => {
  day(dataSource)
  await punch(7, () => true)
  expect(navigate.mock.calls).toEqual([['PunchInOut', params]])
})

// In the second row the start is greater than the end, so the shift runs past midnight, and at
// 06:30 on 5 January the records of the 4th are wanted.
test.each([
  ['the day is that on the clock, early in the morning too', {}, '2027-01-05'],
  ['a night shift ends the day before', { geoTimeIn: 79200, geoTimeOut: 21600 }, '2027-01-04'],
])('%s', async (_, rule, date) => {
  // In a zone eight hours ahead of UTC it is still 4 January there, so a date taken from UTC would
  // fail the first row.
  jest.useFakeTimers({ now: new Date(2027, 0, 5, 6, 30), advanceTimers: true })
  day([], [rule])
  await punch(7, () => true)
  jest.useRealTimers()
  expect(sent.at(-1)!.url).toContain(`PUNCH_DATE$eq=${date}`)
})

test('who has gone on to something else stays there', async () => {
  day([])
  await punch(7, () => false)
  expect(navigate).not.toHaveBeenCalled()
})

test('who has come and gone is told so', async () => {
  day([{ id: 5, punchIn: 1, punchOut: 2 }])
  await punch(7, () => true)
  expect(ask).toHaveBeenCalledWith({ title: '今日已完成下班打卡！' })
  expect(navigate).not.toHaveBeenCalled()
})

test('a backend may say by another code that there is no record', async () => {
  backend(() => ({ code: 404 }))
  await punch(7, () => true)
  expect(navigate.mock.calls).toEqual([['PunchInOut', { punchStatus: 0 }]])
})

test('without an answer no second record begins', async () => {
  backend(() => Promise.reject(new Error('offline')))
  await punch(7, () => true)
  // The failed lookup ends the matter: unlike the 404 above, it does not count as having no
  // record.
  expect(sent).toHaveLength(1)
  expect(toast).toHaveBeenCalledWith('操作失败，请重新尝试', expect.anything())
  expect(navigate).not.toHaveBeenCalled()
})
