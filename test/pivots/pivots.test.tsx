/*
 * Renders the dashboards opened from a scanned code, checking both the query keys they send and
 * the rows they show. Each part of a dashboard loads by its own request, so the tests can delay,
 * fail or fill one part and watch the others. `answer` picks rows by a piece of the path, and
 * `keysTo` reads a sent query back as an object. The faked date settles which year, month and day
 * the queries start from.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { EquWorld } from '../../src/screens/dashboard/pivots/EquWorld'
import { FpWorld, RmWorld } from '../../src/screens/dashboard/pivots/locations'
import { MrWorld } from '../../src/screens/dashboard/pivots/MrWorld'
import { backend, sent, signIn } from '../backend'

beforeAll(() => {
  // The faked clock runs on with real time, so that `findBy` and `waitFor` can still time out and
  // retry. The date is 17 December 2026, 15:00.
  jest.useFakeTimers({ advanceTimers: true, now: new Date(2026, 11, 17, 15) })
  signIn()
})
afterAll(() => jest.useRealTimers())

const code = { lineId: null, locationNb: 'C-01-01', materialNb: 'M1', qrcodeType: 2 }

/** Answers each path with its rows, and all others with none. */
const answer = (rows: Record<string, object[]>) =>
  backend(({ url }) => ({
    code: 200,
    dataSource: rows[Object.keys(rows).find(path => url.includes(path)) ?? ''] ?? [],
  }))

/**
 * Takes the first request whose URL contains the path. If none does, the result is an empty
 * object, so a missing request shows up as missing keys.
 */
const keysTo = (path: string) =>
  Object.fromEntries(new URLSearchParams(sent.find(({ url }) => url.includes(path))?.url.split('?')[1]))

test('a slow and a lost answer leave the other parts standing, and each can be asked for again', async () => {
  let refuses = true
  backend(({ url }) => {
    // Never settles, so this part stays loading for the whole test.
    if (url.includes('saleOrder/map')) return new Promise(() => {})
    if (url.includes('prdBom')) return refuses ? new Response('') : { code: 200, dataSource: [{ childName: '叶轮' }] }
    return { code: 200, dataSource: url.includes('lgFpInventory') ? [{ locationNb: 'C-01-01' }] : [] }
  })
  await render(<FpWorld params={code} />)
  expect(await screen.findByText('C-01-01')).toBeVisible()
  // Of the six parts one is waiting, one has failed and one has a row, which leaves three without
  // data.
  expect(screen.getAllByText('暂无数据')).toHaveLength(3)
  refuses = false
  await fireEvent.press(await screen.findByText('点此重试'))
  expect(await screen.findByText('叶轮')).toBeVisible()
  // Pressing retry repeats only the part that failed; the inventory was asked for once.
  expect(sent.filter(({ url }) => url.includes('lgFpInventory'))).toHaveLength(1)
})

test('what counts is the scanned place and line, since the year or the month began', async () => {
  answer({})
  await render(<FpWorld params={code} />)
  await waitFor(() => expect(sent).toHaveLength(6))
  const year = '2026-01-01 00:00:00'
  expect(keysTo('lgInvDeviationRecord')).toEqual({
    LOCATION_NB$eq: 'C-01-01',
    MATERIAL_NB$eq: 'M1',
    STATUS$gt: '0',
    GMT_CREAT$ge: year,
  })
  expect(keysTo('saleOrder/map')).toMatchObject({ MATERIAL_NB$eq: 'M1', GMT_CREAT$ge: year })
  // A code without a line sends the text 'null' as its line, so the key stays in the query.
  // Quality records count from the start of the month, deviations and sale orders from the start
  // of the year.
  const month = { MATERIAL_NB$eq: 'M1', LINE_ID$eq: 'null', GMT_CREAT$ge: '2026-12-01 00:00:00' }
  expect(keysTo('qaLdr')).toEqual(month)
  expect(keysTo('qaRcr')).toEqual({ ...month, NC_NB$gt: '0' })
})

test('codes are shown in words, and a surplus with its sign', async () => {
  answer({
    lgInvDeviationRecord: [
      { status: 1, systemAmount: 9, checkedAmount: 7 },
      { status: 4, systemAmount: 7, checkedAmount: 10 },
    ],
    qaLdr: [{ dealResult: 1 }, { dealResult: null }],
    qaRcr: [{ insResult: '1' }, { insResult: '0' }],
  })
  await render(<FpWorld params={code} />)
  for (const text of ['盘亏待查', '2', '盘盈解决', '-3', '修复返工', '集中处理', '通过', '不通过'])
    expect(await screen.findByText(text)).toBeVisible()
})

test('suppliers go by the first six characters of their names', async () => {
  // The first name is longer than six characters and gets cut, the second is shorter and shown
  // whole.
  answer({ qaIir: [{ supplier: '瑞丰精密压铸有限公司' }], purOrder: [{ supplierName: '芯禾电子' }] })
  await render(<RmWorld params={code} />)
  expect(await screen.findByText('瑞丰精密压铸')).toBeVisible()
  expect(await screen.findByText('芯禾电子')).toBeVisible()
})

test('a machine tells of its own stops', async () => {
  answer({})
  await render(<EquWorld params={{ equipmentId: 2, equipmentName: '激光焊机' }} />)
  const stops = () => sent.filter(({ url }) => url.includes('andonDetail/map'))
  await waitFor(() => expect(stops()).toHaveLength(2))
  // Stops are looked up by the machine's name, not its id. The URL is decoded first because the
  // name is sent encoded.
  for (const { url } of stops()) expect(decodeURIComponent(url)).toContain('BREAKDOWN_EQUIPMENT$eq=激光焊机')
})

test('a room lists what is held in it today, without what was cancelled', async () => {
  const meeting = (meetingTopic: string, meetingStart: string, status = 1) => ({ meetingTopic, meetingStart, status })
  answer({
    'kaizenMeeting?': [
      meeting('早会', '2026-12-17 08:30:00'),
      meeting('取消的会', '2026-12-17 09:00:00', 0),
      meeting('明天的会', '2026-12-18 00:00:00'),
    ],
  })
  await render(<MrWorld params={{ roomId: 3, roomName: '启明' }} />)
  expect(await screen.findByText('08:30:00')).toBeVisible()
  expect(screen.queryByText(/取消|明天/)).toBeNull()
  expect(keysTo('kaizenMeeting?')).toEqual({ MEETING_ROOM$eq: '启明', MEETING_START$ge: '2026-12-17 00:00:00' })
})
