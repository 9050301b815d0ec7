/*
 * Runs the punch screen under a fake clock, with a fake source of places and a fake backend, and
 * looks at the requests that leave it. world() fixes the answers and has to come before open(),
 * which sets the clock, renders the screen and lets 6.5 seconds pass. wait() lets further readings
 * follow, and punches() gives back what was written.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { dispatch } from '../../src/models'
import { readPlace } from '../../src/platform/place'
import type { PunchRecord } from '../../src/records/attendance'
import { PunchInOut } from '../../src/screens/attendance/PunchInOut'
import { formatDateTime } from '../../src/services/dates'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { saveToken, storage } from '../../src/services/storage'
import { setToastDisplay } from '../../src/services/toast'
import { backend, writes } from '../backend'

// Jest hoists this above the imports, so the readPlace imported here is the mock itself.
jest.mock('../../src/platform/place', () => ({ readPlace: jest.fn() }))
jest.mock('../../src/screens/attendance/FenceMap', () => ({ FenceMap: () => null }))

/**
 * As raw numbers the gate lies over a kilometre from the rule's place, though the radius is 500.
 * The readings and the rule use different coordinate systems, and without conversion nobody would
 * count as present.
 */
const [gate, street] = [
  { latitude: 30.7491, longitude: 120.7497 },
  { latitude: 30.757, longitude: 120.748 },
]
/**
 * The times are seconds since midnight: 28800 is 08:00 and 63000 is 17:30.
 */
const rule = { geoLongitude: 120.7606, geoLatitude: 30.7527, geoRadius: 500, geoTimeIn: 28800, geoTimeOut: 63000 }
const me = { userId: 7, realName: '吴浩然', departmentName: '工艺部', isDirectLabor: 0 }
const toasts: string[] = []
const goBack = jest.fn()

interface World {
  rules?: object[]
  person?: object
  /** What is known of the day, before and after the punch. */
  records?: object[]
  save?: () => unknown
}
const world = ({ rules = [rule], person = me, records = [], save = () => ({ code: 200 }) }: World = {}) =>
  backend(({ method, url }) => {
    // Whatever is not a GET gets the answer of save. A promise it rejects makes fetch reject, as a
    // lost connection does.
    if (method !== 'GET') return save()
    return { code: 200, dataSource: url.includes('mine') ? rules : url.includes('employee') ? [person] : records }
  })
const open = async (clock: string, params: { punchStatus: 0 | 1; punchId?: number } = { punchStatus: 0 }) => {
  jest.setSystemTime(new Date(`2027-01-05T${clock}`))
  await render(
    <>
      <PunchInOut params={params} />
      <OverlayHost />
    </>,
  )
  await wait()
}
/** Some readings. */
const wait = () => act(() => jest.advanceTimersByTimeAsync(6500))
const punches = () => writes().map(({ method, body }) => [method, body])

beforeEach(async () => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation()
  // Emptied in place, because the toast display and the tests hold the same array.
  toasts.length = 0
  goBack.mockClear()
  storage.save('acts', [])
  saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200_000 })
  setToastDisplay(text => void toasts.push(text))
  setTopLevelNavigator({ navigate: jest.fn(), goBack })
  dispatch({ type: 'login/save', payload: { userId: 7 } })
  // The reset drops the calls and the place left by the test before; otherwise the first test's
  // changes would leak into later ones.
  jest.mocked(readPlace).mockReset().mockResolvedValue(gate)
})
afterEach(() => jest.useRealTimers())

test('who is too far away reads how far, and punches once when he is there', async () => {
  world()
  jest.mocked(readPlace).mockResolvedValue(street)
  await open('08:00:40')
  // A full distance of 4xx metres would already be inside the radius of 500, so the figure is what
  // remains to its edge.
  expect(screen.getByText(/距离打卡区域还有 4\d\d 米/)).toBeOnTheScreen()
  expect(jest.mocked(readPlace).mock.calls).toEqual([[true], [false], [false]])
  expect(punches()).toEqual([])
  // Three waits of 6.5 seconds lead from 08:00:40 to 08:00:59.5, just short of 08:01, from which
  // on he would be late.
  jest.mocked(readPlace).mockResolvedValue(gate)
  await wait()
  await wait()
  // 08:00 on the local clock is 00:00 in UTC here, so the tests have to run in a time zone of
  // UTC+8.
  expect(punches()).toEqual([
    [
      'POST',
      {
        departmentName: '工艺部',
        punchDate: expect.stringMatching(/^2027-01-05T00:00:\d\d\.\d{3}Z$/),
        employeeName: '吴浩然',
        employeeId: 7,
        punchIn: 1,
      },
    ],
  ])
  expect(screen.getByText('打卡成功，请点击下方“返回”按钮退出')).toBeOnTheScreen()
})

// An hour after the start only a plain 0 in isDirectLabor leads to the mark for lateness, -1. An
// unknown value counts like 1.
test.each([
  ['an office worker', 0, -1],
  ['somebody from the lines', 1, 1],
  ['somebody of whom nothing is known', null, 1],
])('%s at nine', async (_, isDirectLabor, punchIn) => {
  world({ person: { ...me, isDirectLabor } })
  await open('09:00:00')
  expect(punches()).toEqual([['POST', expect.objectContaining({ punchIn })]])
})

test.each([
  ['refused', () => ({ code: 500 })],
  ['lost', () => Promise.reject(new Error('offline'))],
])('a punch that is %s is not called done, and not sent again', async (_, save) => {
  world({ save })
  await open('07:50:00')
  // Leaves time for a second request, which must not come.
  await wait()
  expect(punches()).toHaveLength(1)
  expect(screen.getByText('打卡失败，请点击下方“返回”按钮后重新打卡')).toBeOnTheScreen()
  expect(toasts).toHaveLength(1)
})

// The question is answered at 17:29:56.5, still before 17:30. Cancelling writes nothing and goes
// back once; confirming sends the mark -1 and stays on the screen.
test.each([
  ['取消', []],
  ['确定', [['PUT', { id: 5, punchOut: -1 }]]],
])('before the end of work leaving is asked about: %s', async (answer, expected) => {
  world({ records: [{ id: 5, punchIn: 1 }] })
  await open('17:29:50', { punchStatus: 1, punchId: 5 })
  expect(punches()).toEqual([])
  await fireEvent.press(screen.getByText(answer))
  await wait()
  expect(punches()).toEqual(expected)
  expect(goBack).toHaveBeenCalledTimes(answer === '取消' ? 1 : 0)
})

test('who leaves after the end of work has not left early', async () => {
  world({ records: [{ id: 5, punchIn: 1 }] })
  await open('17:31:00', { punchStatus: 1, punchId: 5 })
  expect(punches()).toEqual([['PUT', { id: 5, punchOut: 1 }]])
})

// The records already hold the punch in question, so the screen must look at them before it
// writes.
test.each([
  ['come', '08:30:00', { punchStatus: 0 as const }, { id: 5, punchIn: 1 }],
  ['gone', '17:40:00', { punchStatus: 1 as const, punchId: 5 }, { id: 5, punchIn: 1, punchOut: -1 }],
])('who has %s by another device is not punched again', async (_, clock, params, record) => {
  world({ records: [record] })
  await open(clock, params)
  expect(punches()).toEqual([])
  expect(screen.getByText('您已在其他设备上打过卡，本次不再记录')).toBeOnTheScreen()
})

// The night shift runs from 22:00 to 06:00, so 00:30 belongs to 4 January and is moved to the last
// second of that day. For a shift from midnight, 23:50 is moved forward to the first second of 6
// January.
test.each([
  ['comes after midnight for the night before', '00:30:00', 79200, 21600, '2027-01-04 23:59:59'],
  ['comes before midnight for the next day', '23:50:00', 0, 28800, '2027-01-06 00:00:00'],
])('the record of who %s has the date of his working day', async (_, clock, geoTimeIn, geoTimeOut, expected) => {
  world({ rules: [{ ...rule, geoTimeIn, geoTimeOut }] })
  await open(clock)
  const [[, body] = []] = punches()
  expect(formatDateTime((body as PunchRecord).punchDate)).toBe(expected)
})

// A latitude of 0 counts as no place, with the same toast as a missing rule.
test.each([
  ['no rule', { rules: [] }, '获取打卡区域数据失败，请检查网络，重新尝试'],
  ['a rule without a place', { rules: [{ ...rule, geoLatitude: 0 }] }, '获取打卡区域数据失败，请检查网络，重新尝试'],
])('with %s nothing is measured', async (_, some, toast) => {
  world(some)
  await open('08:00:00')
  expect(toasts).toEqual([toast])
  expect(readPlace).not.toHaveBeenCalled()
})
