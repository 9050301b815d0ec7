/*
 * Checks that work saved in several requests can break off at any of the tested points and be
 * taken up again without storing something twice or undoing a colleague's work. Two things are
 * saved: runs planned by hand, through `stepsOf` and `act`, and an order, through `saveEntry`.
 * `open` starts a plant and deals out faults to the writes in their order; the test then repeats
 * the same save and looks at the tables. Tests of an order call `startEntry` first, as the entry
 * is remembered between saves, and `mockSure` answers the question put to the planner.
 */
import type { MpsRow } from '../../src/records/planning'
import type { BomChildRow } from '../../src/records/production'
import { act } from '../../src/components/saving/acts'
import { newItem, needsOf, type PlanItem, stepsOf } from '../../src/screens/planning/handPlan'
import { savedEntry, saveEntry, startEntry, type OrderEntry } from '../../src/screens/planning/orderEntry'
import { storage } from '../../src/services/storage'
import type { Db } from '../../demo/db'
import { startPlant } from '../plant'

/**
 * Jest lifts `jest.mock` above the imports and lets its factory refer to outer variables whose
 * names begin with `mock`. The inner arrow function reads this one when the question is asked, by
 * which time it has been set.
 */
const mockSure = jest.fn()
jest.mock('../../src/components/ask', () => ({ isSure: () => mockSure() }))

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation()
})

type Fault = 'refused' | 'unanswered' | undefined
type Rows = Partial<Record<Parameters<Db['table']>[0], object[]>>

let db: Db
let writes: { call: string; body?: object }[] = []

/** A plant with some rows. `faults` say what becomes of each write: it is refused, or stored unseen. */
const open = async (faults: Fault[], rows: Rows = {}) => {
  storage.remove('acts')
  ;({ db } = await startPlant(fresh => {
    for (const [path, some] of Object.entries(rows)) fresh.table(path as keyof Rows).insertAll(some)
  }))
  const plant = globalThis.fetch
  writes = []
  globalThis.fetch = (async (url: string, init: RequestInit = {}) => {
    // Reads pass untouched and use up no fault, so a list of faults counts writes alone.
    if ((init.method ?? 'GET') === 'GET') return plant(url, init)
    // Noted before the fault is applied, so `calls` includes refused and unanswered writes. A
    // write without a body is noted with null.
    writes.push({ call: `${init.method} ${url}`, body: JSON.parse(String(init.body ?? 'null')) })
    // Each write takes the next fault; once the list is used up, writes succeed.
    const fault = faults.shift()
    // A refused write never reaches the plant, whereas an unanswered one is stored first and then
    // fails for the caller.
    if (fault === 'refused') return Response.json({ code: 500 })
    const answer = await plant(url, init)
    if (fault) throw new Error('The network is gone')
    return answer
  }) as typeof fetch
}
const calls = () => writes.map(({ call }) => call)
const rowsOf = (path: keyof Rows) => db.table(path).rows as readonly Record<string, unknown>[]

const part = (childNb: string, flags: Partial<BomChildRow>): BomChildRow => ({
  childNb,
  childAmount: 2,
  isDirMt: 1,
  isChildMake: 0,
  hasChildStock: 1,
  hasLrs: 1,
  ...flags,
})
/**
 * 30 pieces at 60.01 s take 1800.3 s, which is stored as 1801: the length is rounded up. The four
 * parts differ in their flags so that each takes another way through `needsOf`.
 */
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
  // 30 pieces with two parts each need 60. What is made in the plant isn't bought, and glue, with
  // `isDirMt` 0, is in neither list.
  expect(demands.map(({ materialNb, volume }) => [materialNb, volume])).toEqual([
    ['bought', 60],
    ['at the line', 60],
  ])
  // A part with `hasLrs` 1 isn't brought to the line, so 'at the line' is bought but not fed.
  // 'made' is the reverse.
  expect(feeding.map(({ materialNb, totalDemand }) => [materialNb, totalDemand])).toEqual([
    ['bought', 60],
    ['made', 60],
  ])
})

const planByHand = (items: PlanItem[], old: MpsRow[] = [], order: object = {}) =>
  act('手动排产', stepsOf(items, { orderId: 3, orderNb: 'XS-1', materialNb: '10007', ...order }, old))

const [mps, orders, demands, feeding] = ['/lg/lgMps2', '/sale/saleOrder', '/pur/purDemand', '/lg/lgLfs'] as const

// Columns are the case, the faults and how many saves fail. In the second case each save gets one
// write further than the one before: three refusals, three failures, and the fourth save finishes.
// Two runs need seven writes: one for the order and three for each run.
test.each<[string, Fault[], number]>([
  ['at once', [], 0],
  ['after each of its parts was refused', ['refused', undefined, 'refused', undefined, 'refused'], 3],
  ['though each answer gets lost', Array(7).fill('unanswered'), 0],
])('runs that are planned by hand %s are stored once, with what they need', async (_, faults, failures) => {
  await open(faults, { [mps]: [{ id: 5 }], [orders]: [{ id: 3, orderNb: 'XS-1', status: 0 }] })
  const save = () => planByHand([item, { ...item, lineId: 21 }])
  for (let i = 0; i < failures; i++) expect(await save()).toMatchObject({ code: 500 })
  expect(await save()).toMatchObject({ code: 200 })
  // Row 5 was there before and belongs to no order of this test, so it has to survive and is
  // skipped.
  const runs = rowsOf(mps).slice(1)
  expect(runs).toMatchObject([22, 21].map(lineId => ({ lineId, materialNb: '10007', scheduleLength: 1801, isFg: 1 })))
  expect(rowsOf(demands)).toHaveLength(2 * 2)
  // The parts have to carry the ids of the stored runs, even where the answer that would have told
  // the id was lost.
  expect(rowsOf(feeding)).toMatchObject(runs.flatMap(({ id }) => Array(2).fill({ mpsId: id })))
  expect(rowsOf(orders)).toMatchObject([{ status: 1 }])
})

test('a plan takes the place of another one, though each answer gets lost', async () => {
  const old = { id: 5, orderNb: 'XS-1', scheduleAmount: 9 }
  await open(Array(9).fill('unanswered'), {
    [mps]: [old],
    [feeding]: [{ orderNb: 'XS-1', mpsId: 5 }],
    [orders]: [{ id: 3, orderNb: 'XS-1', status: 1 }],
  })
  expect(await planByHand([item], [old], { status: 1 })).toMatchObject({ code: 200 })
  const [run, ...others] = rowsOf(mps)
  // One run is left and it isn't the old one. Had a lost answer led to a second attempt at storing
  // it, `others` would not be empty.
  expect([run!.id === old.id, others]).toEqual([false, []])
  expect(rowsOf(feeding)).toMatchObject(Array(2).fill({ mpsId: run!.id }))
  // The order has status 1 already, so there is nothing to change in it.
  expect(calls()).not.toContain('PUT /sale/saleOrder')
})

const [noDemands, noFeeding] = ['采购需求', '循环配料计划'].map(what => `${what}创建失败，请查找补齐缺失数据！`)
// Columns are what is refused, the run, the faults, the rows stored as demands and feeding, and
// the message. A run without parts still sends both requests, so both can be refused.
test.each<[string, PlanItem, Fault[], number[], string]>([
  ['the demands', item, ['refused'], [0, 2], noDemands],
  ['the feeding', item, [undefined, 'refused'], [2, 0], noFeeding],
  [
    'both, though it needs nothing,',
    { ...item, pbomdata: [] },
    ['refused', 'refused'],
    [0, 0],
    `${noDemands}\n${noFeeding}`,
  ],
])('a backend that refuses %s of a run is asked for the rest all the same', async (_, run, faults, stored, msg) => {
  // Two writes that succeed come first, so the faults of the case meet the demands and the
  // feeding. By then the run is stored, which is why the answer is 200 with `isPartly` and not a
  // failure.
  await open([undefined, undefined, ...faults], { [orders]: [{ id: 3, orderNb: 'XS-1', status: 0 }] })
  expect(await planByHand([run])).toMatchObject({ code: 200, isPartly: true, msg })
  expect(calls().slice(2)).toEqual(['POST /pur/purDemand/batch', 'POST /lg/lgLfs/batch'])
  expect([demands, feeding].map(path => rowsOf(path).length)).toEqual(stored)
})

test('what a run needs is left alone once a colleague has planned the order anew', async () => {
  // The order is changed, then storing the run is refused. That leaves the plan half done, to be
  // continued by the next save.
  await open([undefined, 'refused'], { [orders]: [{ id: 3, orderNb: 'XS-1', status: 0 }] })
  expect(await planByHand([item])).toMatchObject({ code: 500, isPartly: true })
  db.table(mps).remove(() => true)
  db.table(mps).insert({ orderNb: 'XS-1', materialNb: '10007', scheduleAmount: 40 })
  expect(await planByHand([item])).toMatchObject({ code: 200, isPartly: true })
  // The one run is the colleague's, with 40 pieces. Demands or feeding for the 30 planned here
  // would belong to a run that doesn't exist.
  expect([rowsOf(mps).length, rowsOf(demands), rowsOf(feeding)]).toEqual([1, [], []])
})

/**
 * Amounts are texts, as typed. `shipDate` is in seconds and stored in milliseconds, so
 * 1,800,000,000.25 becomes 1,800,000,000,250, and a price of 12.5 becomes 12,500.
 */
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
const removals = ['DELETE /lg/lgLfs?ORDER_NB$eq=XS-1', 'DELETE /lg/lgMps2?ORDER_NB$eq=XS-1']

test('an order that is saved again stays one order, and only what was touched is sent', async () => {
  // The first save is refused. The second is stored without an answer and must be recognised as
  // stored, or the order would exist twice. The last fault meets the change of price.
  await open(['refused', 'unanswered', 'unanswered'])
  startEntry()
  expect(await save()).toMatchObject({ code: 500 })
  expect(await save()).toMatchObject({ code: 200 })
  expect(rowsOf(orders)).toMatchObject([
    { unitPrice: 12_500, shipDate: 1_800_000_000_250, status: 0, paymentStatus: 0 },
  ])
  expect(await save({ unitPrice: '13' })).toMatchObject({ code: 200 })
  expect(await save()).toMatchObject({ code: 200 })
  expect(await save()).toMatchObject({ code: 200 })
  const { id } = rowsOf(orders)[0]!
  // Four writes in all: the refused one, the stored one and two changes of price. The last save
  // differs in nothing from what is stored, so it sends nothing.
  expect(writes.slice(2)).toMatchObject([{ body: { id, unitPrice: 13_000 } }, { body: { id, unitPrice: 12_500 } }])
})

test('a plan that a colleague has made stays, unless the planner wants another', async () => {
  await open([])
  startEntry()
  await save()
  const colleague = (changes: object) => db.table(orders).update({ orderNb: 'XS-1' }, changes)
  colleague({ status: 1 })
  db.table(mps).insert({ orderNb: 'XS-1', materialNb: '10007', scheduleAmount: 1500 })
  // A new price leaves the plan valid, so it is saved without a question. A new volume doesn't,
  // and there the planner is asked.
  expect(await save({ unitPrice: '13' })).toMatchObject({ code: 200 })
  mockSure.mockReturnValueOnce(false)
  expect(await save({ unitPrice: '13', volume: '90' })).toBe('原计划已保留，订单未修改')
  expect(calls()).toEqual(['POST /sale/saleOrder', 'PUT /sale/saleOrder'])
  expect(rowsOf(orders)).toMatchObject([{ status: 1, unitPrice: 13_000, orderVolume: 1500 }])
  // nor does it go when its order can't be changed any more
  colleague({ unitPrice: 15_000 })
  // The planner agrees this time, but the price he started from, 13,000, is now 15,000. The
  // conflict has to be noticed before anything is deleted.
  mockSure.mockReturnValue(true)
  expect(await save({ unitPrice: '14', volume: '90' })).toMatch(/^该订单已由他人修改/)
  expect(calls()).toHaveLength(2)
  colleague({ unitPrice: 13_000 })
  expect(await save({ unitPrice: '13', volume: '90' })).toMatchObject({ code: 200 })
  // The order is changed first and its plan removed afterwards, so a refused change leaves the
  // plan in place.
  expect(calls().slice(2)).toEqual(['PUT /sale/saleOrder', ...removals])
  expect([rowsOf(mps), rowsOf(orders)]).toMatchObject([[], [{ status: 0, orderVolume: 90 }]])

  // One finished piece is enough to rule out planning anew, whatever the planner would answer.
  db.table(mps).insert({ orderNb: 'XS-1', finishedAmount: 1 })
  expect(await save({}, 1)).toBe('该订单已开始生产，不能重新排产')
  colleague({ status: 3 })
  expect(await save()).toMatch(/^该订单已取消/)
})

test.each([
  ['the same order', '90'],
  ['another volume', '80'],
  ['the first volume', '1500'],
])('who saves %s after the removal of its plan was refused goes on with his own work', async (_, volume) => {
  // The order is created and changed and the feeding deleted, but deleting the runs is refused.
  // The order then has its new volume beside a run for the old one.
  await open([undefined, undefined, undefined, 'refused'])
  startEntry()
  mockSure.mockReturnValue(true)
  await save()
  db.table(mps).insert({ orderNb: 'XS-1', materialNb: '10007', scheduleAmount: 1500 })
  expect(await save({ volume: '90' })).toMatchObject({ code: 500, isPartly: true })
  // The removal is still owed whichever volume is saved now, even the first one of 1500, for which
  // the leftover run would seem to fit.
  expect(await save({ volume })).toMatchObject({ code: 200 })
  expect([rowsOf(mps), rowsOf(orders)]).toMatchObject([[], [{ status: 0, orderVolume: Number(volume) }]])
})

test('who enters an order anew as it is goes on with that one', async () => {
  await open([])
  mockSure.mockReturnValue(true)
  startEntry()
  await save({}, 1)
  // Forgets the entry, so the next save has only the order number to go by and finds the order
  // that exists.
  startEntry()
  expect(await save()).toMatchObject({ code: 200 })
  expect(savedEntry('XS-1')?.id).toBe(rowsOf(orders)[0]!.id)
})

const made = { id: 5, orderNb: 'XS-1', lineId: 22, materialNb: '10007', scheduleAmount: 1500 }
/**
 * The motor is made in the plant, so a plan that holds just the run of the pump is incomplete.
 */
const motor = { lineId: 22, parentNb: '10007', childNb: '20007', isDirMt: 1, isChildMake: 1, hasChildStock: 0 }
// The last column is the message of a refusal, 'again' when order 3 is taken up once more, or
// 'free' when the number goes to a new order. Two cases have the same run and differ in
// `salesManId`, which marks the plan that was made automatically.
test.each([
  ['of a new order', { status: 0 }, [], '订单编号已存在'],
  ['of an order that was planned by hand', { status: 1 }, [made], '订单编号已存在'],
  ['of an order that was planned automatically, but not its parts', { status: 1, salesManId: 7 }, [made], 'again'],
  ['of an order that nobody went on planning', { status: 1 }, [], 'again'],
  ['of a cancelled order', { status: 3 }, [], 'free'],
])('the number %s', async (_, order, runs, meaning) => {
  startEntry()
  mockSure.mockReturnValue(true)
  await open([], {
    [orders]: [{ id: 3, orderNb: 'XS-1', materialNb: '10007', ...order }],
    [mps]: runs,
    '/prd/prdBom': [motor],
    '/prd/prdProductLineInfo': [{ lineId: 23, materialNb: '20007', consumerId: 22 }],
  })
  const answer = await save()
  // Sorts the two marks from the messages by length: 'again' has five characters and 'free' four.
  if (meaning.length > 5) expect(answer).toBe(meaning)
  else expect(answer).toMatchObject({ code: 200 })
  // Order 3 is in the table already, so a newly created one gets id 4. After a refusal no entry is
  // remembered.
  expect(savedEntry('XS-1')?.id).toBe(meaning === 'again' ? 3 : meaning === 'free' ? 4 : undefined)
})
