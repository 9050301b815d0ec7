import type { BomChildRow } from '../../src/records/production'
import { bookInTurn } from '../../src/components/saving/bookings'
import { bookingsOf, newItem, needsOf, type PlanItem } from '../../src/screens/planning/handPlan'
import { savedEntry, saveEntry, startEntry, type OrderEntry } from '../../src/screens/planning/orderEntry'
import { backend, sent, signIn, writes } from '../backend'

const mockSure = jest.fn()
jest.mock('../../src/components/ask', () => ({ isSure: () => mockSure() }))

beforeAll(signIn)

type Fault = 'refused' | 'unanswered' | undefined

/** Keeps what is sent, each path its own rows. `faults` says what becomes of each write: it is refused, or stored unseen. */
const open = (faults: Fault[], start: Record<string, object[]> = {}) => {
  const stored: Record<string, object[]> = { ...start }
  let id = 100
  backend(({ method, url, body }) => {
    const [path] = url.replace(/\/(save|batch|page)(?=$|\?)/, '').split('?')
    const rows = (stored[path] ??= [])
    if (method === 'GET') return { code: 200, dataSource: rows.toReversed() }
    const fault = faults.shift()
    if (fault === 'refused') return { code: 500 }
    const { purData, lfsData } = (body ?? {}) as { purData?: string; lfsData?: string }
    const list = purData ?? lfsData
    const added = list ? (JSON.parse(list) as object[]) : method === 'POST' ? [body as object] : []
    for (const row of added) rows.push({ id: ++id, ...row })
    if (method === 'DELETE') rows.length = 0
    const changed = method === 'PUT' && rows.find(row => (row as { id: number }).id === (body as { id: number }).id)
    if (changed) Object.assign(changed, body)
    if (fault) throw new Error('The network is gone')
    return { code: 200, savedId: id }
  })
  return stored
}
const calls = () => writes().map(({ method, url }) => `${method} ${url}`)

const part = (childNb: string, flags: Partial<BomChildRow>): BomChildRow => ({
  childNb,
  childAmount: 2,
  isDirMt: 1,
  isChildMake: 0,
  hasChildStock: 1,
  hasLrs: 1,
  ...flags,
})
const item: PlanItem = {
  ...newItem({ materialNb: '10007', materialName: '水泵', unit: '台' }),
  lineId: 22,
  ct: 60.01,
  scheduleAmount: '30',
  pbomdata: [
    part('bought', { hasChildStock: 0, hasLrs: 0 }),
    part('at the line', { hasChildStock: 0 }),
    part('made', { isChildMake: 1, hasChildStock: 0, hasLrs: 0 }),
    part('glue', { isDirMt: 0, hasChildStock: 0, hasLrs: 0 }),
  ],
}

test('a run needs parts bought and brought to its line', () => {
  const { demands, feeding } = needsOf(item, 'XS-1')
  expect(demands.map(({ materialNb, volume }) => [materialNb, volume])).toEqual([
    ['bought', 60],
    ['at the line', 60],
  ])
  expect(feeding.map(({ materialNb, totalDemand }) => [materialNb, totalDemand])).toEqual([
    ['bought', 60],
    ['made', 60],
  ])
})

test.each<[string, Fault[], number]>([
  ['at once', [], 0],
  ['after each of its parts was refused', ['refused', undefined, 'refused', undefined, 'refused'], 3],
  ['though each answer gets lost', Array(7).fill('unanswered'), 0],
])('runs that are planned by hand %s are stored once, with what they need', async (_, faults, failures) => {
  const stored = open(faults, {
    '/lg/lgMps2': [{ id: 5 }],
    '/pur/purDemand': [{ id: 6 }],
    '/sale/saleOrder': [{ id: 3 }],
  })
  const plan = { id: 3, items: [item, { ...item, lineId: 21 }] }
  const bookings = bookingsOf(plan, { orderNb: 'XS-1' }).map(([, booking]) => booking)
  const save = () => bookInTurn('handPlan', plan, bookings)
  for (let i = 0; i < failures; i++) expect(await save()).toMatchObject({ code: 500 })
  expect(await save()).toMatchObject({ code: 200 })
  const [, ...runs] = stored['/lg/lgMps2'] as { id: number }[]
  expect(runs).toMatchObject([22, 21].map(lineId => ({ lineId, matetialNb: '10007', scheduleLength: 1801, isFg: 1 })))
  expect(stored['/pur/purDemand']).toHaveLength(1 + 2 * 2)
  expect(stored['/lg/lgLfs']).toMatchObject(runs.flatMap(({ id }) => Array(2).fill({ mpsId: id })))
  expect(stored['/sale/saleOrder']).toMatchObject([{ status: 1 }])
})

test('a plan takes the place of another one, though each answer gets lost', async () => {
  const old = [{ id: 5, scheduleAmount: 9, totalDemand: 9 }]
  const stored = open(Array(9).fill('unanswered'), { '/lg/lgMps2': [...old], '/lg/lgLfs': [...old] })
  const plan = { id: 4, items: [item], isAnew: true }
  const bookings = bookingsOf(plan, { orderNb: 'XS-1', status: 1 }).map(([, booking]) => booking)
  expect(await bookInTurn('handPlan', plan, bookings)).toMatchObject({ code: 200 })
  const [run, ...others] = stored['/lg/lgMps2'] as { id: number }[]
  expect(others).toEqual([])
  expect(stored['/lg/lgLfs']).toMatchObject(Array(2).fill({ mpsId: run.id }))
  expect(calls()).not.toContain('PUT /sale/saleOrder')
})

const entry: OrderEntry = {
  orderNb: 'XS-1',
  materialNb: '10007',
  materialName: '水泵',
  unit: '台',
  volume: '1500',
  unitPrice: '12.5',
  shipDate: 1_800_000_000.25,
  arriveDate: 1_800_000_900_000,
  customerInfo: { customerName: '远帆客车' },
}

const save = (changes: Partial<OrderEntry> = {}, status = 0) => saveEntry({ ...entry, ...changes }, { status })
const orders = '/sale/saleOrder'
const plan = ['DELETE /lg/lgLfs?ORDER_NB$eq=XS-1', 'DELETE /lg/lgMps2?ORDER_NB$eq=XS-1']

test('an order that is saved again stays one order, and only what was touched is sent', async () => {
  const stored = open(['refused', 'unanswered', 'unanswered'])
  startEntry()
  expect(await save()).toMatchObject({ code: 500 })
  expect(await save()).toMatchObject({ code: 200 })
  expect(stored[orders]).toMatchObject([
    { unitPrice: 12_500, shipDate: 1_800_000_000_250, status: 0, paymentStatus: 0 },
  ])
  expect(await save({ unitPrice: '13' })).toBeUndefined()
  // it has arrived, and is taken back
  expect(await save()).toMatchObject({ code: 200 })
  expect(await save()).toMatchObject({ code: 200 })
  expect(sent.filter(({ method }) => method === 'PUT').map(({ body }) => body)).toEqual([
    { id: 101, unitPrice: 13_000 },
    { id: 101, unitPrice: 12_500 },
  ])
})

test('a plan that a colleague has made stays, unless the planner wants another', async () => {
  const stored = open([])
  startEntry()
  await save()
  Object.assign(stored[orders][0], { status: 1 })
  stored['/lg/lgMps2'] = [{ id: 5, materialNb: '10007', scheduleAmount: 1500 }]
  expect(await save({ unitPrice: '13' })).toMatchObject({ code: 200 })
  mockSure.mockReturnValueOnce(false)
  expect(await save({ unitPrice: '13', volume: '90' })).toBe('原计划已保留，订单未修改')
  expect(calls()).toEqual(['POST /sale/saleOrder', 'PUT /sale/saleOrder'])
  expect(stored[orders]).toMatchObject([{ status: 1, unitPrice: 13_000, orderVolume: '1500' }])
  // nor does it go when its order can't be changed any more
  Object.assign(stored[orders][0], { unitPrice: 15_000 })
  expect(await save({ unitPrice: '14', volume: '90' })).toMatch(/^该订单已由他人修改/)
  expect(calls()).toHaveLength(2)
  Object.assign(stored[orders][0], { unitPrice: 13_000 })
  mockSure.mockReturnValueOnce(true)
  expect(await save({ unitPrice: '13', volume: '90' })).toMatchObject({ code: 200 })
  expect(calls().slice(2)).toEqual([...plan, 'PUT /sale/saleOrder'])
  expect(stored[orders]).toMatchObject([{ status: 0, orderVolume: '90' }])

  stored['/lg/lgMps2'] = [{ id: 6, finishedAmount: 1 }]
  expect(await save({}, 1)).toBe('该订单已开始生产，不能重新排产')
  Object.assign(stored[orders][0], { status: 3 })
  expect(await save()).toMatch(/^该订单已取消/)
})

const made = { id: 5, lineId: 22, materialNb: '10007', scheduleAmount: 1500 }
test.each([
  ['of a new order', 0, [], '订单编号已存在', undefined],
  ['of a planned order', 1, [made], '订单编号已存在', undefined],
  ['of an order that nobody went on planning', 1, [], { code: 200 }, 3],
  ['of a cancelled order', 3, [], { code: 200 }, 101],
])('the number %s', async (_, status, runs, answer, id) => {
  startEntry()
  mockSure.mockReturnValueOnce(true)
  open([], { [orders]: [{ id: 3, status, materialNb: '10007' }], '/lg/lgMps2': runs })
  expect(await save()).toEqual(typeof answer === 'string' ? answer : expect.objectContaining(answer))
  expect(savedEntry('XS-1')?.id).toBe(id)
})
