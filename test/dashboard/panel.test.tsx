/*
 * Renders the dashboard against a scripted backend and checks both what it shows and which
 * requests it sends. The cases cover refused, missing, unreadable and late answers, the filters
 * for a whole plant and for a single line, and the settings that are saved. The requests recorded
 * by the backend helper are read back as plain objects, so that the filters can be compared by
 * name.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { DashboardPanel } from '../../src/screens/dashboard/DashboardPanel'
import { createdIn } from '../../src/screens/dashboard/pies'
import { PanelSet } from '../../src/screens/dashboard/PanelSet'
import { saveDashboardSettings, storage, type PanelSettings } from '../../src/services/storage'
import { backend, sent, signIn } from '../backend'

// The fake clock is told to advance along with real time, so that awaited work still finishes.
beforeAll(() => {
  // a request that is never answered would hold the whole run until it gives up
  jest.useFakeTimers({ advanceTimers: true })
  signIn()
})
afterAll(() => jest.useRealTimers())

const plant: PanelSettings = { orgId: '0', orgName: '工厂', part1: ['报废率', '加班时长'] }
const line: PanelSettings = { orgId: 3, orgName: '装配线', part2: ['报废率'] }

/**
 * Finds requests by a part of their address, so "saleOrder" also catches "saleOrder/map". Values
 * come back as strings, which is why organisation 3 is expected as '3'.
 */
const keysTo = (path: string) =>
  sent
    .filter(({ url }) => url.includes(path))
    .map(({ url }) => Object.fromEntries(new URLSearchParams(url.split('?')[1])))

test.each([
  // a Sunday belongs to the week of the Monday before it
  { period: '本周', from: '2027-02-22 00:00:00', to: '2027-02-28 23:59:59' },
  { period: '本月', from: '2027-02-01 00:00:00', to: '2027-02-28 23:59:59' },
  { period: '今年', from: '2027-01-01 00:00:00', to: '2027-12-31 23:59:59' },
] as const)('$period reaches from $from to $to', ({ period, from, to }) => {
  // Months count from zero, so this is 28 February 2027 at 15:00. It is the last day of both its
  // week and its month, so those two ranges differ only in where they start.
  expect(createdIn(period, new Date(2027, 1, 28, 15))).toEqual({ GMT_CREAT$ge: from, GMT_CREAT$le: to })
})

test('a refused and a missing answer leave the other figures standing', async () => {
  backend(({ url }) => {
    // The name travels percent-encoded in the address, so it has to be searched for in that form.
    if (url.includes(encodeURIComponent('报废率'))) return { code: 500 }
    if (url.includes('qaScrap')) return new Promise(() => {})
    // One answer serves all remaining figures, since its row carries the fields of several kinds
    // of chart at once.
    return { code: 200, average: 7, dataSource: [{ xValue: '1月', yValue: 84, label: '水泵', value: 9 }] }
  })
  await render(<DashboardPanel panel={plant} />)
  expect(await screen.findByText('84.00')).toBeVisible()
  expect(screen.getAllByText('暂无数据')).toHaveLength(1)
  expect(keysTo('saleOrder/map')).toHaveLength(1)
})

test('a pull without a network keeps what was there and says so', async () => {
  const answer = { code: 200, average: 7, dataSource: [{ yValue: 84, targetValue: 90, value: 9 }] }
  backend(() => answer)
  await render(<DashboardPanel panel={{ ...plant, part1: ['人均小时产出'], part2: ['人均小时产出'] }} />)
  const figures = ['84.00', '7.00', '目标']
  for (const figure of figures) await screen.findByText(figure)
  // An empty body cannot be parsed as JSON, and the panel must treat that as a failed load, not as
  // an answer without data.
  backend(() => new Response(''))
  // The pull is made by calling the handler on the root's refresh control, so the panel's
  // outermost element has to be the one that carries it.
  await act(async () => screen.root!.props.refreshControl.props.onRefresh())
  const retry = await screen.findByText('加载失败，请检查网络')
  for (const figure of figures) expect(screen.getByText(figure)).toBeVisible()
  expect(screen.queryByText('暂无数据')).toBeNull()
  backend(() => answer)
  await fireEvent.press(retry)
  await waitFor(() => expect(screen.queryByText('加载失败，请检查网络')).toBeNull())
})

test('a line asks for its own figures only', async () => {
  backend()
  await render(<DashboardPanel panel={line} />)
  await waitFor(() => expect(keysTo('andon/map')).toHaveLength(1))
  expect(keysTo('saleOrder')).toEqual([])
  expect(keysTo('andon/map')[0]).toMatchObject({ LINE_NAME$eq: '装配线' })
  expect(keysTo('qaScrap/map')[0]).toMatchObject({ LINE_ID$eq: '3' })
  expect(keysTo('kpiDay')[0]).toMatchObject({ KPI_NAME$eq: '报废率', ORG_ID$eq: '3' })
})

test('the period that was chosen last is shown, whichever answer comes last, and a pull keeps it', async () => {
  const waiting: Record<string, (answer: object) => void> = {}
  backend(({ url }) => {
    // Only the weekly and monthly requests are held back; the others are answered at once without
    // rows.
    const period = /kpi(Week|Month)\?/.exec(url)?.[1]
    return period ? new Promise(resolve => (waiting[period] = resolve)) : { code: 200, dataSource: [] }
  })
  await render(<DashboardPanel panel={line} />)
  await fireEvent.press(screen.getByText('周'))
  await fireEvent.press(screen.getByText('月'))
  // Both requests must be on their way before either is answered, or there would be no resolver to
  // call.
  await waitFor(() => expect(Object.keys(waiting)).toEqual(['Week', 'Month']))
  await act(async () => waiting.Month(new Response('')))
  expect(await screen.findByText('加载失败，点此重试')).toBeVisible()
  // The week's good answer comes after the month's failure. As the month was chosen last, its
  // message has to stay.
  await act(async () => waiting.Week({ code: 200, dataSource: [] }))
  expect(screen.getByText('加载失败，点此重试')).toBeVisible()

  await act(async () => screen.root!.props.refreshControl.props.onRefresh())
  // The pull repeats the month, while the day keeps the single request of the first load.
  await waitFor(() => expect(keysTo('kpiMonth')).toHaveLength(2))
  expect(keysTo('kpiDay')).toHaveLength(1)
})

test('the settings keep what was chosen before, without a panel that has no organisation', async () => {
  backend()
  // The assertion forces a panel without an organisation past the type check; saving has to drop
  // it and keep the other two in order.
  saveDashboardSettings([plant, line, { ...line, orgId: undefined! }])
  await render(<PanelSet />)
  await fireEvent.press(await screen.findByText('保存'))
  expect(await storage.read('dashboardSettings')).toEqual([plant, line])
})
