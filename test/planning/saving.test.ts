import type { BomChildRow } from '../../src/records/production'
import { bookInTurn } from '../../src/components/saving/bookings'
import { bookingsOf, newItem, needsOf, type PlanItem } from '../../src/screens/planning/handPlan'
import { saveEntry, startEntry, type OrderEntry } from '../../src/screens/planning/orderEntry'
import { outdated } from '../../src/services/decisions'
import { saveToken } from '../../src/services/storage'
import { backend, sent } from '../backend'

beforeAll(() => saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200 }))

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
    const changed = method === 'PUT' && rows.find(row => (row as { id: number }).id === (body as { id: number }).id)
    if (changed) Object.assign(changed, body)
    if (fault) throw new Error('The network is gone')
    return { code: 200, savedId: id }
  })
  return stored
}
const writes = () => sent.filter(({ method }) => method !== 'GET').map(({ method, url }) => `${method} ${url}`)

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
  const bookings = bookingsOf(plan, 'XS-1').map(([, booking]) => booking)
  const save = () => bookInTurn('handPlan', plan, bookings)
  for (let i = 0; i < failures; i++) expect(await save()).toMatchObject({ code: 500 })
  expect(await save()).toMatchObject({ code: 200 })
  const [, ...runs] = stored['/lg/lgMps2'] as { id: number }[]
  expect(runs).toMatchObject([22, 21].map(lineId => ({ lineId, matetialNb: '10007', scheduleLength: 1801, isFg: 1 })))
  expect(stored['/pur/purDemand']).toHaveLength(1 + 2 * 2)
  expect(stored['/lg/lgLfs']).toMatchObject(runs.flatMap(({ id }) => Array(2).fill({ mpsId: id })))
  expect(stored['/sale/saleOrder']).toMatchObject([{ status: 1 }])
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

test('an order that is saved again stays one order, without what was planned for it before', async () => {
  const stored = open(['refused', 'unanswered'])
  startEntry()
  expect(await saveEntry(entry, { status: 0 })).toMatchObject({ code: 500 })
  expect(await saveEntry(entry, { status: 0 })).toMatchObject({ code: 200, savedId: 101 })
  expect(await saveEntry(entry, { status: 1 })).toMatchObject({ code: 200, savedId: 101 })
  expect(stored['/sale/saleOrder']).toMatchObject([{ unitPrice: 12_500, shipDate: 1_800_000_000_250 }])
  expect(writes().slice(2)).toEqual([
    'PUT /sale/saleOrder',
    'DELETE /lg/lgMps2?ORDER_NB$eq=XS-1',
    'DELETE /lg/lgLfs?ORDER_NB$eq=XS-1',
  ])
})

test('an order that somebody else has planned or cancelled meanwhile stays as it is', async () => {
  const stored = open([])
  startEntry()
  await saveEntry(entry, { status: 0 })
  Object.assign(stored['/sale/saleOrder'][0], { status: 3 })
  expect(await saveEntry({ ...entry, volume: '1' }, { status: 0 })).toBe(outdated)
  expect(writes()).toEqual(['POST /sale/saleOrder'])
})

test('an order does not take the number of another one', async () => {
  startEntry()
  open([], { '/sale/saleOrder': [{ id: 3 }] })
  expect(await saveEntry(entry, { status: 0 })).toBe('订单编号已存在')
  expect(writes()).toEqual([])
})
