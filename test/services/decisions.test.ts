import { unchanged } from '../../src/models'
import { holds, sameValue } from '../../src/services/contents'
import { outdated, shaken } from '../../src/services/decisions'
import { queryDiscovery, putTask } from '../../src/services/operations/kaizen'
import { deleteEcPlan } from '../../src/services/operations/equipment'
import { backend, writes } from '../backend'

test.each([
  ['amount', 80, '80', true],
  ['amount', '80', 80.0, true],
  ['amount', 0, null, false],
  ['status', 0, null, true],
  ['taskStatus', undefined, '', true],
  ['status', 1, undefined, false],
  ['title', null, '', true],
  ['materialNb', '0080', '80', false],
  ['isFirst', true, 1, true],
  ['deadline', 1799042400123, new Date(1799042400000).toISOString(), true],
  ['deadline', 1799042400123, 1799042400000, true],
  ['deadline', '2027-01-05 08:00:00', new Date(2027, 0, 5, 8).getTime(), true],
  ['deadline', '2027-01-05', '2027-01-06', false],
  ['output', [{ piecePrice: 15, opName: null }], [{ piecePrice: '15' }], true],
  ['output', [{ piecePrice: 15 }], [{ piecePrice: 16 }], false],
  ['output', [{ piecePrice: 15 }], [], false],
])('%s: whether %j means %j', (field, one, other, isSame) => {
  expect(sameValue(field, one, other)).toBe(isSame)
  expect(sameValue(field, other, one)).toBe(isSame)
})

test('a record with other photos is another one', () => {
  const sent = { employeeId: 8, applicationDoc: '["a.png"]' }
  expect(holds({ employeeId: 8, applicationDoc: '["a.png"]' }, sent)).toBe(true)
  expect(holds({ employeeId: 8, applicationDoc: '["b.png"]' }, sent)).toBe(false)
})

type Row = Record<string, unknown>

/** One stored record behind a network that may lose a request, or only the answer to it. */
const store = (stored: Row | undefined) => {
  type Weather = 'fine' | 'request lost' | 'answer lost' | 'cut off after it arrived' | 'offline'
  const state = { record: stored, weather: 'fine' as Weather }
  jest.spyOn(console, 'warn').mockImplementation()
  backend(({ method, body }) => {
    const { weather, record } = state
    if (weather === 'offline') throw Error('no network')
    if (method === 'GET') return { code: 200, page: { records: record ? [record] : [], current: 1, pages: 1 } }
    if (weather !== 'request lost') state.record = method === 'DELETE' ? undefined : { ...record, ...(body as Row) }
    if (weather === 'cut off after it arrived') state.weather = 'offline'
    if (weather !== 'fine') throw Error('no network')
    return { code: 200 }
  })
  return state
}

test('a decision is sent only while its record is as the user saw it', async () => {
  const finish = () => putTask({ id: 5, taskStatus: 5 }, { taskStatus: 2, submitDate: 1799042400000 })
  const seen = { id: 5, taskStatus: '2', submitDate: new Date(1799042400000).toISOString() }

  const state = store({ ...seen, action: 'somebody has changed this, which does not matter' })
  expect(await finish()).toEqual({ code: 200 })
  expect(state.record).toMatchObject({ taskStatus: 5 })

  for (const now of [{ ...seen, taskStatus: 1 }, { ...seen, submitDate: 1799042500000 }, undefined]) {
    store(now)
    expect(await finish()).toEqual(outdated)
    expect(writes()).toHaveLength(0)
  }
  store(seen).weather = 'offline'
  expect(await finish()).toBeUndefined()
  expect(writes()).toHaveLength(0)
})

test('a backend that does not take the question judges by itself', async () => {
  backend(({ method }) => (method === 'GET' ? { code: 400, msg: 'ID$eq?' } : { code: 200 }))
  expect(await putTask({ id: 5, taskStatus: 5 }, { taskStatus: 2 })).toEqual({ code: 200 })
})

test('what arrived although its answer was lost is no work of somebody else', async () => {
  const take = (at: number) => putTask({ id: 6, taskStatus: 4, submitDate: at }, { taskStatus: 1 })
  const state = store({ id: 6, taskStatus: 1, action: '清理导轨' })
  const first = Date.now() - 100_000
  jest.spyOn(Date, 'now').mockReturnValue(first)
  for (const weather of ['request lost', 'answer lost'] as const) {
    state.weather = weather
    expect(await take(first)).toEqual(weather === 'answer lost' ? { code: 200 } : { name: '清理导轨' })
  }
  jest.restoreAllMocks()
  state.weather = 'fine'
  const before = writes().length
  expect(await take(Date.now())).toEqual({ code: 200 })
  expect([writes().length, state.record]).toEqual([
    before,
    { id: 6, taskStatus: 4, action: '清理导轨', submitDate: first },
  ])

  // the answer has been found, so this screen is as old as any other
  expect(await take(Date.now())).toEqual(outdated)
})

test('a decision whose answer was lost waits for the network, and learns that it has arrived', async () => {
  jest.useFakeTimers()
  const state = store({ id: 8, taskStatus: 1 })
  state.weather = 'cut off after it arrived'
  let answer: unknown = 'waits'
  void putTask({ id: 8, taskStatus: 4 }, { taskStatus: 1 }).then(told => (answer = told))
  await jest.advanceTimersByTimeAsync(10_000)
  expect([state.record, answer]).toEqual([{ id: 8, taskStatus: 4 }, 'waits'])
  state.weather = 'fine'
  await jest.advanceTimersByTimeAsync(4000)
  expect([writes().length, answer]).toEqual([1, { code: 200 }])
  jest.useRealTimers()
})

test('somebody may correct what he sent without an answer, but not what a colleague made of it', async () => {
  const report = (reworkAdvice: string) => putTask({ id: 7, reworkAdvice }, { reworkAdvice: null })
  const state = store({ id: 7 })
  state.weather = 'answer lost'
  await report('first')
  state.weather = 'fine'
  expect(await report('second')).toEqual({ code: 200 })
  expect(state.record).toEqual({ id: 7, reworkAdvice: 'second' })

  state.record = { id: 7 }
  state.weather = 'answer lost'
  await report('first')
  state.weather = 'fine'
  state.record = { id: 7, reworkAdvice: 'of a colleague' }
  expect(await report('second')).toEqual(outdated)
})

test('a record is deleted as the user saw it, and one that is gone is deleted', async () => {
  const cancel = () => deleteEcPlan({ ID$eq: 3 }, { checkReport: '' })
  const state = store({ id: 3, checkReport: 'all is well' })
  expect(await cancel()).toEqual(outdated)
  state.record = { id: 3, checkReport: null }
  expect(await cancel()).toEqual({ code: 200 })
  expect(state.record).toBeUndefined()
  expect(await cancel()).toEqual({ code: 200 })
  expect(writes()).toHaveLength(1)
})

test('a decision that rests on other records looks at them right before it is sent', async () => {
  const shown = [
    { id: 1, status: 0, title: 'a' },
    { id: 2, status: 1 },
  ]
  const isFine = async () => true
  const decide = () => putTask({ action: 'new' }, isFine, unchanged(queryDiscovery, { STATUS$le: 1 }, shown, 'status'))
  const table: [unknown, unknown][] = [
    [
      {
        code: 200,
        dataSource: [
          { id: '2', status: '1' },
          { id: 1, title: 'b' },
        ],
      },
      { code: 200, savedId: 1 },
    ],
    [{ code: 200, dataSource: [{ id: 1, status: 0 }] }, shaken],
    [{ code: 200, dataSource: [...shown, { id: 3 }] }, shaken],
    [{ code: 200, dataSource: [shown[0], { id: 2, status: 2 }] }, shaken],
    [{ code: 200, page: { records: [], current: 1, pages: 1 } }, shaken],
    // not every backend takes the question
    [{ code: 400 }, { code: 200, savedId: 1 }],
    [new Response(''), undefined],
  ]
  jest.spyOn(console, 'warn').mockImplementation()
  for (const [rows, result] of table) {
    backend(({ method }) => (method === 'GET' ? rows : { code: 200, savedId: 1 }))
    expect(await decide()).toEqual(result)
    expect(writes()).toHaveLength(result && result !== shaken ? 1 : 0)
  }
})
