import { createApp } from '../../demo/app'
import type { Db } from '../../demo/db'
import type { Answer } from '../../src/services/api'

const mockAsk = jest.fn()
jest.mock('../../src/components/ask', () => ({ ask: (question: unknown) => mockAsk(question) }))
const mockKept = new Map<string, string>()
jest.mock('../../src/platform/keyValue', () => {
  const values = {
    get: async (key: string) => mockKept.get(key) ?? null,
    set: async (key: string, text: string) => void mockKept.set(key, text),
    remove: async (key: string) => void mockKept.delete(key),
  }
  return { plainValues: values, protectedValues: values }
})

type App = typeof import('../../src/components/saving/acts') &
  typeof import('../../src/components/saving/aftermath') &
  typeof import('../../src/components/saving/credit') &
  typeof import('../../src/components/saving/truth') &
  typeof import('../../src/services/operations/warehouse') &
  typeof import('../../src/services/operations/attendance') &
  typeof import('../../src/services/operations/equipment') &
  typeof import('../../src/services/operations/people') &
  typeof import('../../src/services/operations/purchasing') &
  typeof import('../../src/services/operations/planning') &
  typeof import('../../src/services/operations/talent') &
  typeof import('../../src/services/session') &
  typeof import('../../src/models') &
  Pick<typeof import('../../src/screens/station/deliveries'), 'draw'> &
  Pick<typeof import('../../src/components/overlays'), 'leaveLayers'>

/** An app that has just been started, or another tab of the browser. */
const start = () => {
  let app!: App
  jest.isolateModules(() => {
    app = {
      ...require('../../src/components/saving/acts'),
      ...require('../../src/components/saving/aftermath'),
      ...require('../../src/components/saving/credit'),
      ...require('../../src/components/saving/truth'),
      ...require('../../src/services/operations/warehouse'),
      ...require('../../src/services/operations/attendance'),
      ...require('../../src/services/operations/equipment'),
      ...require('../../src/services/operations/people'),
      ...require('../../src/services/operations/purchasing'),
      ...require('../../src/services/operations/planning'),
      ...require('../../src/services/operations/talent'),
      ...require('../../src/services/session'),
      ...require('../../src/models'),
      draw: require('../../src/screens/station/deliveries').draw,
      leaveLayers: require('../../src/components/overlays').leaveLayers,
    }
  })
  return app
}

const weathers = [
  'fine',
  'request lost',
  'answer lost',
  'cut off before it arrived',
  'cut off after it arrived',
  'refused',
  'fault',
  'offline',
] as const
type Weather = (typeof weathers)[number]

let db: Db
let app: App
let weather: Weather
/** That of the writes to come, one after the other; then it stays as it is. */
let forecast: Weather[] = []

const wait = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000)

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] })
  jest.spyOn(console, 'log').mockImplementation()
  jest.spyOn(console, 'warn').mockImplementation()
  mockAsk.mockReset()
  mockKept.clear()
  const seeds = {
    plant: (fresh: Db) => {
      db = fresh
      db.table('/rbac/user').insertAll([
        { id: 7, username: 'li', password: 'x' },
        { id: 8, username: 'wang', password: 'x' },
      ])
      db.table('/lg/lgRmFlow').insert({ id: 1, orderNb: 'CG-1', recievedAmount: 5, status: 1 })
      db.table('/lg/lgRmInventory').insert({ id: 1, locationNb: 'A-1', materialNb: '30131', currentInventory: 50 })
      db.table('/pur/purOrder').insert({ id: 1, purOrderNb: 'CG-1', purAmount: 100, status: 0 })
      db.table('/lg/lgCsFlow').insert({ id: 1, materialNb: '40013', amount: 3, status: 6 })
      db.table('/ma/maSparepart').insert({ id: 1, locationNb: 'E-1', materialNb: '40013', currentInventory: 9 })
    },
  }
  const plant = createApp({ seeds, seed: 'plant', tokenSeconds: 1e6, log: () => {} })
  weather = 'fine'
  forecast = []
  globalThis.fetch = (async (url: string, init: RequestInit = {}) => {
    const isWrite = !!init.method && init.method !== 'GET' && !url.includes('/oauth/')
    if (isWrite && weather !== 'offline') weather = forecast.shift() ?? weather
    if (isWrite && weather === 'cut off before it arrived') weather = 'offline'
    if (weather === 'offline' || (isWrite && weather === 'request lost')) throw new TypeError('Network request failed')
    if (!isWrite) return plant.request(url, init)
    if (weather === 'fault') return Response.json({ code: 500, msg: '后台出错' })
    if (weather === 'refused') return Response.json({ code: 400, msg: '仓库已锁定' })
    const answer = await plant.request(url, init)
    if (weather === 'fine') return answer
    if (weather === 'cut off after it arrived') weather = 'offline'
    throw new TypeError('Network request failed')
  }) as typeof fetch
  app = start()
  await app.login({ username: 'li', password: 'x', deviceId: 'phone' })
})

/** Presses, and looks some seconds later what has become of it. */
const press = async (send: () => Promise<Answer | undefined>) => {
  let answer: Answer | undefined | 'waits' = 'waits'
  void send().then(told => (answer = told))
  await wait(4)
  return answer as Answer | undefined | 'waits'
}
const isDone = (answer: Answer | undefined | 'waits') => answer !== 'waits' && answer?.code === 200

const delivery = { orderNb: 'CG-1', materialNb: '30131', recievedAmount: 60, status: 1 }
const receive = (more: object = {}) => app.saveOnce(app.putRmFlow, { ...delivery, ...more })
const amounts = () => db.table('/lg/lgRmFlow').rows.map(({ recievedAmount }) => recievedAmount)

test.each([false, true])(
  'what is said again before its user knows what became of it is asked about, and only then; app closed: %s',
  async isClosed => {
    weather = 'cut off after it arrived'
    expect(await press(receive)).toBe('waits')
    weather = 'fine'
    if (isClosed) {
      jest.clearAllTimers()
      app = start()
    }
    // what differs is another one
    void receive({ recievedAmount: 61 })
    mockAsk.mockResolvedValueOnce(0)
    expect(await press(receive)).toMatchObject({ code: 200, savedId: 2 })
    expect(amounts()).toEqual([5, 60, 61])
    expect(await press(receive)).toMatchObject({ code: 200 })
    expect(amounts()).toEqual([5, 60, 61, 60])
    const message = '“CG-1”刚才已经提交过，并且已经记入。是否再记一次？'
    expect(mockAsk.mock.calls).toMatchObject([[{ message }]])
  },
)

const stored = () => [
  db.table('/lg/lgRmFlow').rows[0]!.status,
  db.table('/lg/lgRmInventory').rows[0]!.currentInventory,
  db.table('/lg/lgRmFlow').rows.length - 1,
]
/** Takes a delivery out of its queue, puts it on the shelf, and writes that down. */
const shelve = (isOwn = true) => {
  const { step, putRmFlow, putRmInventory, amountIn, savedBy } = app
  const move = { id: 1, materialNb: '30131', updateType: 1 as const, updateAmount: 5 }
  return app.act(
    '齿轮 5件 入库',
    [
      step(putRmFlow, { id: 1, status: 2 }),
      step(
        putRmInventory,
        move,
        amountIn('rmInventory', { ID$eq: 1 }, 'currentInventory', { called: '库存', by: 5, isOwn }),
      ),
      step(putRmFlow, { orderNb: savedBy(0), recievedAmount: 5 }),
    ],
    { status: 1 },
  )
}

/** Presses until it is done. The network never stays away for ever. */
const insist = async (send: () => Promise<Answer | undefined>, meanwhile = () => {}) => {
  for (let isStored = false; !isStored;) {
    let isOver = false
    void send().then(answer => {
      isOver = true
      isStored = isDone(answer)
    })
    for (; !isOver; await wait(4)) {
      meanwhile()
      if (weather === 'offline') weather = 'fine'
    }
  }
}

test.each(weathers)('a record is stored once and is nobody else’s: %s', async bad => {
  // a colleague receives something else of the same order at the same moment
  forecast = [bad, 'fine']
  await insist(receive, () => void db.table('/lg/lgRmFlow').insert({ ...delivery, recievedAmount: 40 }))
  expect(amounts().filter(amount => amount !== 40)).toEqual([5, 60])
  expect(mockAsk).not.toHaveBeenCalled()
})

const runs = weathers.flatMap(a => weathers.flatMap(b => weathers.map(c => [a, b, c, 'fine'] as const)))

test('what belongs together is done once each, in its order, whatever becomes of each request', async () => {
  const { shelves, flow } = { shelves: db.table('/lg/lgRmInventory'), flow: db.table('/lg/lgRmFlow') }
  for (const run of runs) {
    shelves.update({ id: 1 }, { currentInventory: 50 })
    flow.update({ id: 1 }, { status: 1 })
    flow.remove(row => row.id !== 1)
    mockKept.delete('acts')
    forecast = [...run]
    await insist(() => shelve())
    expect([run, stored()]).toEqual([run, [2, 55, 1]])
  }
  expect(mockAsk).not.toHaveBeenCalled()
})

test.each(['request lost', 'answer lost'] as const)('two alike are two: %s', async bad => {
  const { act, step, putRmFlow } = app
  const store = step(putRmFlow, delivery)
  forecast = ['fine', bad, 'fine']
  void act('两次收货', [store, store])
  await wait(20)
  expect(amounts()).toEqual([5, 60, 60])
})

test.each(['request lost', 'answer lost'] as const)('what changes several records shows in them: %s', async bad => {
  const demands = db.table('/hr/hrCompetencyDemand')
  const ids = demands.insertAll([{ status: 0 }, { status: 0 }]).map(({ id }) => id)
  const { id: trainingProgramId } = db.table('/hr/hrTrainingProgram').insert({})
  forecast = [bad]
  const invitation = { trainingProgramId, ids: JSON.stringify(ids) }
  const answer = await press(() => app.saveOnce(app.updateCompetencyDemand, invitation))
  expect(isDone(answer)).toBe(bad === 'answer lost')
})

test.each(['request lost', 'answer lost'] as const)(
  'what was there before proves nothing of the rest: %s',
  async bad => {
    db.table('/rbac/user/myMenuList').insert({ id: '1', name: '账户管理' })
    db.table('/rbac/roleMenu').insert({ roleId: 3, menuId: '1' })
    db.table('/rbac/role').insertAll([{ id: 3 }, { id: 4 }])
    const grants = db.table('/rbac/userRole')
    grants.insertAll([
      { userId: 7, roleId: 3 },
      { userId: 8, roleId: 4 },
    ])
    forecast = [bad]
    const answer = await press(() => app.putUserRoles({ id: 8, roleIdList: [3, 4] }))
    expect([isDone(answer), grants.rows.length]).toEqual(bad === 'answer lost' ? [true, 3] : [false, 2])
  },
)

test.each(['request lost', 'answer lost', 'fault', 'offline'] as const)(
  'an app that was closed halfway ends what is owed by itself: %s',
  async bad => {
    forecast = ['fine', bad, 'offline']
    await press(() => shelve())
    jest.clearAllTimers()
    app = start()
    weather = 'fine'
    forecast = []
    await app.goOn()
    expect(stored()).toEqual([2, bad === 'answer lost' ? 55 : 50, 0])
    await wait(30)
    mockAsk.mockResolvedValue(0)
    const tabs = [app, start()]
    void Promise.all(tabs.map(({ goOn }) => goOn()))
    await wait(30)
    expect(stored()).toEqual([2, 55, 1])
    expect(mockAsk.mock.calls).toMatchObject([[{ message: expect.stringMatching(/^“齿轮 5件 入库 [\d:]+”已提交$/) }]])
  },
)

test('a password is never written down', async () => {
  weather = 'cut off after it arrived'
  void app.saveOnce(app.putUser, { username: 'zhao', password: 'geheim' })
  await wait(4)
  expect([...mockKept.values()].join()).not.toContain('geheim')
})

/** The app is closed in a dead spot, and started again after so many hours. */
const startAfter = async (hours: number) => {
  const now = Date.now()
  jest.clearAllTimers()
  // that has set the clock back
  jest.setSystemTime(now)
  app = start()
  weather = 'fine'
  forecast = []
  await wait(hours * 3600)
  void app.goOn()
  await wait(30)
}

test.each([
  ['gives it up', 0, [5]],
  ['wants it', 1, [5, 60]],
])('what has never arrived waits at the next start for its user, who %s', async (_, choice, left) => {
  weather = 'cut off before it arrived'
  void receive()
  await wait(4)
  mockAsk.mockResolvedValueOnce(choice)
  await startAfter(0.1)
  expect(amounts()).toEqual(left)
  expect(mockAsk.mock.calls[0]).toMatchObject([{ buttons: ['放弃', '重新提交'] }])
})

test.each([false, true])('what is owed is done after a night as well; after an update: %s', async isOld => {
  forecast = ['fine', 'cut off before it arrived']
  void shelve()
  await wait(4)
  // earlier versions wrote down no state
  if (isOld) mockKept.set('acts', mockKept.get('acts')!.replace('"state":"going",', ''))
  await startAfter(10)
  expect(stored()).toEqual([2, 55, 1])
})

test('who closed the app on a refused rest is told once what is missing, and nothing is sent again', async () => {
  forecast = ['fine', 'refused', 'fine']
  expect(await press(() => shelve())).toMatchObject({ isPartly: true })
  mockAsk.mockResolvedValue(0)
  await startAfter(12)
  await startAfter(0.1)
  const message = expect.stringMatching(/^“齿轮 5件 入库 .*”：库存、来料记录尚未记入$/)
  expect(mockAsk.mock.calls).toMatchObject([[{ message, buttons: ['确定'] }]])
  expect(stored()).toEqual([2, 50, 0])
})

const colleague = (by: number) => {
  const [place] = db.table('/lg/lgRmInventory').rows
  db.table('/lg/lgRmInventory').update({ id: 1 }, { currentInventory: place!.currentInventory! + by })
}

test.each([
  ['nobody has touched it', 'request lost', [], 55, undefined],
  ['a colleague has brought as much', 'request lost', [5], 60, '库存原为 50，现为 55。'],
  [
    'a colleague has brought as much, and it has never left',
    'cut off before it arrived',
    [5],
    60,
    '库存原为 50，现为 55。',
  ],
  ['a colleague has taken away as much', 'cut off after it arrived', [-5], 50, '库存原为 50，现为 50。'],
  ['a colleague has taken something else', 'cut off after it arrived', [-2], 53, '库存原为 50，现为 53。'],
] as const)('late, an amount is his who remembers it: %s', async (_, bad, changes, stock, figures) => {
  forecast = ['fine', bad, 'fine']
  void shelve(false)
  await wait(1)
  weather = 'offline'
  await wait(5)
  changes.forEach(colleague)
  weather = 'fine'
  // what is sent anew gets lost once more
  forecast = ['request lost', 'fine']
  const hasArrived = bad === 'cut off after it arrived'
  mockAsk.mockResolvedValue(hasArrived ? 2 : 1)
  await wait(60)
  expect(stored()).toEqual([2, stock, 1])
  const asked = { message: expect.stringContaining(`”提交后没有收到答复。${figures}是否已经记入？`) }
  expect(mockAsk.mock.calls).toMatchObject(figures ? [[asked]] : [])
})

const finder = { userId: 7, employeeName: '刘敏', department: '物流部', cents: 5, type: 2, record: '采纳' } as const
test.each([
  ['the material of a train', () => app.draw({ materialNb: '30131', amount: 5 }, async () => true), '库存', -5],
  ['the points for a finding', () => app.act('采纳', app.creditOf(finder)), '积分', 5],
])('late, a colleague may have booked the same of %s', async (_, send, called, by) => {
  const points = db.table('/kaizen/kaizenCents')
  points.insert({ userId: 7, totalCents: 50 })
  weather = 'cut off before it arrived'
  expect(await press(send)).toBe('waits')
  colleague(by)
  points.update({ userId: 7 }, { totalCents: 50 + by })
  weather = 'fine'
  await wait(4)
  const figures = `${called}原为 50，现为 ${50 + by}。`
  expect(mockAsk.mock.calls).toMatchObject([[{ message: expect.stringContaining(figures) }]])
})

test.each(['request lost', 'answer lost'] as const)(
  'an order of which nothing has come shows its first: %s',
  async bad => {
    const { act, step, rodPurOrder, amountIn } = app
    const PUR_ORDER_NB$eq = 'CG-1'
    const amount = amountIn('purOrder', { PUR_ORDER_NB$eq }, 'depositAmount', { called: '订单累计入库', by: 5 })
    forecast = [bad]
    const booking = { PUR_ORDER_NB$eq, updateType: 'deposit', depositAmount: 5 } as const
    const answer = await press(() => act('CG-1 入库 5', [step(rodPurOrder, booking, amount)]))
    expect([isDone(answer), mockAsk.mock.calls]).toEqual([bad === 'answer lost', []])
  },
)

test('what its user has found stored is no failure, though the network is gone again', async () => {
  const { act, step, putRmInventory, amountIn } = app
  const move = { id: 1, materialNb: '30131', updateType: 1 as const, updateAmount: 5 }
  const amount = amountIn('rmInventory', { ID$eq: 1 }, 'currentInventory', { called: '库存', by: 5 })
  const bring = () => act('A-1 入库 5', [step(putRmInventory, move, amount)])
  weather = 'cut off after it arrived'
  const first = bring()
  await wait(4)
  weather = 'fine'
  mockAsk.mockResolvedValueOnce(0)
  await press(() => first)
  mockAsk.mockImplementationOnce(async () => {
    weather = 'offline'
    return 2
  })
  mockAsk.mockResolvedValueOnce(0)
  expect(await press(bring)).toMatchObject({ code: 200 })
  expect(mockAsk.mock.calls.at(-1)).toMatchObject([{ buttons: ['不再记入', '再记一次'] }])
})

test('a colleague who has gone on with a delivery meanwhile has also put it on the shelf', async () => {
  weather = 'cut off before it arrived'
  expect(await press(() => shelve(false))).toBe('waits')
  db.table('/lg/lgRmFlow').update({ id: 1 }, { status: 2 })
  colleague(5)
  weather = 'fine'
  mockAsk.mockResolvedValue(2)
  await wait(60)
  expect(stored()).toEqual([2, 55, 1])
})

test('a colleague who has stored the same meanwhile has also stored what follows', async () => {
  const { act, step, putRmFlow } = app
  const rest = { ...delivery, recievedAmount: 7 }
  weather = 'cut off before it arrived'
  void act('CG-1 计划', [step(putRmFlow, delivery), step(putRmFlow, rest)])
  await wait(4)
  db.table('/lg/lgRmFlow').insertAll([{ ...delivery }, rest])
  weather = 'fine'
  await wait(20)
  expect(amounts()).toEqual([5, 60, 7])
})

test('of two who put a delivery on the shelf at the same moment one does, though the other gets no answer', async () => {
  const send = globalThis.fetch
  globalThis.fetch = (url, init) => {
    if (init?.method === 'PUT') {
      globalThis.fetch = send
      db.table('/lg/lgRmFlow').update({ id: 1 }, { status: 2 })
      colleague(5)
    }
    return send(url, init)
  }
  forecast = ['answer lost', 'fine']
  mockAsk.mockResolvedValue(2)
  await press(() => shelve(false))
  expect(stored()).toEqual([2, 55, 1])
  expect(mockAsk.mock.calls).toMatchObject([[{ message: expect.stringContaining('库存原为 50，现为 55。') }]])
})

test.each([
  ['goes on', false, [5, 60, 7], 200],
  ['leaves out what a colleague has made pointless', true, [5], 200],
])('what was held up %s', async (_, isRemoved, left, code) => {
  const { step, putRmFlow, onlyIf, still, savedBy } = app
  const itself = still('rmFlow', { ID$eq: savedBy(0) }, [{ id: savedBy(0) }])
  const rest = onlyIf(itself, step(putRmFlow, { ...delivery, recievedAmount: 7 }))
  forecast = ['fine', 'request lost']
  let answer: Answer | undefined
  void app.act('60件 收货', [step(putRmFlow, delivery), ...rest]).then(told => (answer = told))
  await wait(1)
  if (isRemoved) db.table('/lg/lgRmFlow').remove(row => row.recievedAmount === 60)
  weather = 'fine'
  await wait(30)
  expect(amounts()).toEqual(left)
  expect(answer).toMatchObject({ code })
})

test.each([false, true])(
  'what follows late leaves alone what a colleague has gone on with meanwhile; app closed: %s',
  async isClosed => {
    const order = () => db.table('/pur/purOrder').rows[0]!.status
    const receiveOnOrder = () =>
      app.act('CG-1 收货 60', [
        app.step(app.putRmFlow, delivery),
        ...app.onlyIf(
          app.still('purOrder', { ID$eq: 1 }, [{ id: 1, status: 0 }], 'status'),
          app.step(app.putPurOrder, { id: 1, status: 3 }),
        ),
      ])
    expect(await press(receiveOnOrder)).toMatchObject({ code: 200 })
    expect(order()).toBe(3)
    db.table('/pur/purOrder').update({ id: 1 }, { status: 0 })
    weather = 'cut off after it arrived'
    expect(await press(receiveOnOrder)).toBe('waits')
    // he has received the rest
    db.table('/pur/purOrder').update({ id: 1 }, { status: 5 })
    weather = 'fine'
    if (isClosed) {
      jest.clearAllTimers()
      app = start()
      await wait(30)
      void app.goOn()
    }
    await wait(5)
    expect([order(), amounts()]).toEqual([5, [5, 60, 60]])
  },
)

test.each(['refused', 'fault'] as const)('who presses again does only the rest, as he says it now: %s', async bad => {
  const { act, step, putRmFlow, putPurOrder } = app
  const receiveOnOrder = (next: number) =>
    act('CG-1 收货 60', [step(putRmFlow, delivery), step(putPurOrder, { id: 1, status: next })])
  forecast = ['fine', bad, 'fine']
  expect(await press(() => receiveOnOrder(3))).toMatchObject({ msg: expect.stringMatching(/^采购订单尚未记入：/) })
  // in another form it may be another one
  app.leaveLayers()
  mockAsk.mockResolvedValueOnce(0)
  expect(await press(() => receiveOnOrder(4))).toMatchObject({ code: 200 })
  mockAsk.mockResolvedValueOnce(1)
  expect(await press(() => receiveOnOrder(5))).toMatchObject({ code: 200 })
  expect([db.table('/pur/purOrder').rows[0]!.status, amounts()]).toEqual([5, [5, 60, 60]])
})

test('what a fault has held up goes on by itself, what was refused once its user says so', async () => {
  forecast = ['fine', 'fault', 'fault', 'refused', 'fine']
  expect(await press(() => shelve())).toMatchObject({ code: 500 })
  const goOn = async (seconds: number) => {
    await wait(seconds)
    await press(async () => void (await app.goOn()))
    return stored()
  }
  mockAsk.mockResolvedValueOnce(1).mockResolvedValueOnce(0)
  expect(await goOn(30)).toEqual([2, 50, 0])
  expect(mockAsk).not.toHaveBeenCalled()
  expect(await goOn(30)).toEqual([2, 55, 1])
  const message = expect.stringMatching(/^“齿轮 5件 入库 [\d:]+”：库存、来料记录尚未记入：仓库已锁定$/)
  expect(mockAsk.mock.calls[0]).toMatchObject([{ message, buttons: ['放弃', '重新提交'] }])
})

test('a refusal holds up nobody where that is allowed, but what is never answered is none', async () => {
  const { act, step, putRmFlow, putPurOrder } = app
  const receive = (recievedAmount: number) =>
    act(`CG-1 收货 ${recievedAmount}`, [
      step(putRmFlow, { ...delivery, recievedAmount }),
      { ...step(putPurOrder, { id: 1, status: recievedAmount })!, refusal: '' },
    ])
  const status = () => db.table('/pur/purOrder').rows[0]!.status
  forecast = ['fine', 'refused', 'fine']
  expect(await press(() => receive(3))).toMatchObject({ code: 200 })
  expect(status()).toBe(0)
  forecast = ['fine', 'request lost', 'request lost', 'request lost', 'fine']
  void receive(4)
  await wait(60)
  expect(status()).toBe(4)
})

test('one finds his own record among those that all others store at the same time', async () => {
  const { act, step, putPunchRecord } = app
  const punches = db.table('/hr/hrPunchRecord')
  const punch = { employeeId: 7, punchIn: 1 }
  weather = 'cut off after it arrived'
  const end = act('上班打卡', [{ ...step(putPunchRecord, punch)!, among: { EMPLOYEE_ID$eq: 7 } }])
  await wait(4)
  punches.insertAll(Array.from({ length: 100 }, (_, place) => ({ employeeId: 100 + place, punchIn: 1 })))
  weather = 'fine'
  expect(await press(() => end)).toMatchObject({ code: 200 })
  expect([punches.rows.length, mockAsk.mock.calls]).toEqual([101, []])
})

test('what is sent once more after a restart, and then refused halfway, can be finished', async () => {
  const { act, step, putRmFlow, putPurOrder } = app
  weather = 'cut off before it arrived'
  await press(() => act('CG-1 收货 60', [step(putRmFlow, delivery), step(putPurOrder, { id: 1, status: 3 })]))
  jest.clearAllTimers()
  app = start()
  weather = 'fine'
  forecast = ['fine', 'refused', 'fine']
  mockAsk.mockResolvedValueOnce(1).mockResolvedValueOnce(1).mockResolvedValueOnce(0)
  await wait(30)
  await press(async () => void (await app.goOn()))
  expect([db.table('/pur/purOrder').rows[0]!.status, amounts()]).toEqual([3, [5, 60]])
})

test('a claim is the same when its photo is uploaded once more, but a photo may be changed', async () => {
  const claim = (photo: string, id?: number) =>
    app.saveOnce(app.putCompetencyEvidence, { id, employeeId: 7, applicationDoc: JSON.stringify([photo]) })
  for (const id of [undefined, 1]) {
    weather = 'cut off after it arrived'
    await press(() => claim('1.jpg', id))
    jest.clearAllTimers()
    app = start()
    weather = 'fine'
    mockAsk.mockResolvedValueOnce(0)
    expect(await press(() => claim('2.jpg', id))).toMatchObject({ code: 200 })
    const applicationDoc = id ? '["2.jpg"]' : '["1.jpg"]'
    expect(db.table('/hr/hrCompetencyEvidence').rows).toMatchObject([{ applicationDoc }])
  }
})

test('what is stored before a fault comes is not booked again', async () => {
  const send = globalThis.fetch
  globalThis.fetch = async (url, init) => {
    const answer = await send(url, init)
    return init?.method && init.method !== 'GET' ? Response.json({ code: 500 }) : answer
  }
  expect(await press(() => shelve(false))).toMatchObject({ code: 200 })
  await wait(30)
  await press(async () => void (await app.goOn()))
  expect(stored()).toEqual([2, 55, 1])
})

test('nothing of it is sent while one of its requests lacks what names its record', async () => {
  const { act, step, putRmFlow, removeLfs } = app
  const plan = () => act('CG-1 计划', [step(putRmFlow, delivery), step(removeLfs, { ORDER_NB$eq: undefined })])
  expect([await press(plan), amounts()]).toEqual([undefined, [5]])
})

const draw = (site: string) => {
  const { act, step, putRmInventory, amountIn } = app
  const amount = amountIn('rmInventory', { ID$eq: 1 }, 'currentInventory', { called: '库存', by: -5 })
  const body = { id: 1, materialNb: '30131', updateType: 0 as const, updateAmount: 5 }
  return act(`螺钉 5件 ${site}`, [step(putRmInventory, body, amount)])
}

test('who went to look first is asked once more when he does it again, and the next one is another one', async () => {
  weather = 'cut off after it arrived'
  expect(await press(() => draw('1号线'))).toBe('waits')
  colleague(5)
  weather = 'fine'
  mockAsk.mockResolvedValueOnce(0).mockResolvedValueOnce(2).mockResolvedValueOnce(0)
  await wait(4)
  expect(await press(() => draw('1号线'))).toMatchObject({ code: 200 })
  expect(stored()).toEqual([1, 50, 0])
  expect(await press(() => draw('1号线'))).toMatchObject({ code: 200 })
  expect(stored()).toEqual([1, 45, 0])
  expect(mockAsk).toHaveBeenCalledTimes(3)
})

test('equal amounts for two deliveries are two acts, also after a lost answer', async () => {
  forecast = ['answer lost', 'fine']
  expect(await press(() => draw('1号线'))).toMatchObject({ code: 200 })
  expect(await press(() => draw('2号线'))).toMatchObject({ code: 200 })
  expect(stored()).toEqual([1, 40, 0])
  expect(mockAsk).not.toHaveBeenCalled()
})

test('what no record shows of a change is sent once more, and never called failed', async () => {
  db.table('/rbac/user/myMenuList').insert({ id: '1', name: '账户管理' })
  db.table('/rbac/roleMenu').insert({ roleId: 1, menuId: '1' })
  db.table('/rbac/userRole').insert({ roleId: 1, userId: 7 })
  const change = () => app.saveOnce(app.putUser, { id: 8, password: 'neu' })
  forecast = ['answer lost', 'fine']
  expect(await press(change)).toMatchObject({ code: 200 })
  forecast = ['answer lost', 'answer lost', 'fine']
  expect(await press(change)).toMatchObject({ msg: '请先核对，再决定是否重新提交' })
})

test('a care plan that was moved to another hour shows that hour alone', async () => {
  db.table('/ma/maEcPlan').insert({ id: 1, status: 0, ecStart: new Date('2027-01-05T02:00:00').getTime() })
  forecast = ['answer lost', 'fine']
  const ecStart = new Date('2027-01-05T03:00:00').toISOString()
  expect(await press(() => app.saveOnce(app.putEcPlan, { id: 1, ecStart }))).toMatchObject({ code: 200 })
})

/** Every request takes a second. */
const slowDown = () => {
  const send = globalThis.fetch
  globalThis.fetch = (url, init) => new Promise(resolve => setTimeout(() => resolve(send(url, init)), 1000))
}

test('two alike deliveries of one train are two acts, also before the first has an answer', async () => {
  const take = (id: number) => app.draw({ id, materialNb: '30131', amount: 5 }, async () => true)
  slowDown()
  void take(1)
  await wait(1)
  expect(await press(() => take(2))).toMatchObject({ code: 200 })
  expect(stored()).toEqual([1, 40, 0])
  expect(mockAsk).not.toHaveBeenCalled()
})

test('of two amounts on their way at once, one without an answer, each is counted for itself', async () => {
  forecast = ['request lost', 'fine']
  mockAsk.mockResolvedValue(1)
  const both = Promise.all([draw('1号线'), draw('2号线')])
  await wait(60)
  expect((await both).map(answer => answer?.code)).toEqual([undefined, 200])
  expect(stored()).toEqual([1, 45, 0])
})

test('an equal delivery that is received before the first has an answer is not lost in silence', async () => {
  const shown = db.table('/lg/lgRmFlow').rows.map(row => ({ ...row }))
  const receiveOnOrder = () =>
    app.saveOnce(app.putRmFlow, delivery, app.unchanged('rmFlow', { ORDER_NB$eq: 'CG-1' }, shown, 'recievedAmount'))
  slowDown()
  void receiveOnOrder()
  await wait(1)
  expect([await press(receiveOnOrder), amounts()]).toMatchObject([{ code: 409 }, [5, 60]])
})

test('who does the same once more and is held up goes on with that one', async () => {
  const { step, putRmFlow } = app
  const both = () => app.act('CG-1', [step(putRmFlow, delivery), step(putRmFlow, { id: 1, recievedAmount: 7 })])
  forecast = ['answer lost', 'fine']
  expect(await press(both)).toMatchObject({ code: 200 })
  forecast = ['fine', 'refused', 'fine']
  expect(await press(both)).toMatchObject({ code: 400 })
  expect(await press(both)).toMatchObject({ code: 200 })
  expect(amounts()).toEqual([7, 60, 60])
  expect(mockAsk).not.toHaveBeenCalled()
})

test('a plan that took the place of another may come back', async () => {
  const { act, step, putRmFlow, putPurOrder } = app
  const plan = (recievedAmount: number) =>
    act('CG-1 计划', [step(putPurOrder, { id: 1, status: 3 }), step(putRmFlow, { ...delivery, recievedAmount })])
  forecast = ['fine', 'answer lost', 'fine']
  mockAsk.mockResolvedValueOnce(1)
  for (const amount of [50, 30, 50]) expect(await press(() => plan(amount))).toMatchObject({ code: 200 })
  expect(amounts()).toEqual([5, 50, 30, 50])
})

test('who has decided without an answer does not decide once more on an old screen', async () => {
  const { act, step, putRmFlow } = app
  const move = (recievedAmount: number) =>
    act('CG-1', [step(putRmFlow, { id: 1, status: 2 }), step(putRmFlow, { ...delivery, recievedAmount })], {
      status: 1,
    })
  forecast = ['answer lost', 'fine']
  expect(await press(() => move(50))).toMatchObject({ code: 200 })
  expect(await press(() => move(30))).toMatchObject({ code: 409 })
  expect(amounts()).toEqual([5, 50])
})

test('who signs in on the phone of somebody else has nothing to do with his answers', async () => {
  weather = 'cut off after it arrived'
  expect(await press(receive)).toBe('waits')
  weather = 'fine'
  await app.login({ username: 'wang', password: 'x', deviceId: 'phone' })
  expect(await press(receive)).toMatchObject({ code: 200 })
  expect(amounts()).toEqual([5, 60, 60])
  expect(mockAsk).not.toHaveBeenCalled()
  // his own wait for him
  await app.login({ username: 'li', password: 'x', deviceId: 'phone' })
  mockAsk.mockResolvedValueOnce(0)
  expect(await press(receive)).toMatchObject({ code: 200 })
  expect(amounts()).toEqual([5, 60, 60])
})

test('who signs in next does not finish what his colleague has begun', async () => {
  forecast = ['fine', 'request lost', 'fine']
  void shelve()
  await wait(1)
  await app.login({ username: 'wang', password: 'x', deviceId: 'phone' })
  await wait(60)
  expect(stored()).toEqual([2, 50, 0])
  await app.login({ username: 'li', password: 'x', deviceId: 'phone' })
  await wait(20)
  expect(stored()).toEqual([2, 55, 1])
})

/** The next write hangs until its request is given up. */
const hang = () => {
  const send = globalThis.fetch
  globalThis.fetch = (url, init) => {
    if (!init?.method || init.method === 'GET') return send(url, init)
    globalThis.fetch = send
    return new Promise((_, reject) => setTimeout(() => reject(new TypeError('Network request failed')), 40_000))
  }
}

test.each([
  ['an amount', () => draw('1号线')],
  ['a decision', () => app.putEcPlan({ id: 1, checkReport: '漏油' }, { status: 0 })],
] as const)('who signs in while %s of his colleague still hangs has nothing to do with it', async (_, send) => {
  const plans = db.table('/ma/maEcPlan')
  plans.insert({ id: 1, status: 0 })
  hang()
  expect(await press(send)).toBe('waits')
  await app.login({ username: 'wang', password: 'x', deviceId: 'phone' })
  colleague(-2)
  await wait(60)
  expect(mockAsk).not.toHaveBeenCalled()
  expect(plans.rows[0]).not.toHaveProperty('checkReport')
})

test.each([false, true])(
  'what waits for another one is not sent hours later, nor by somebody else; another user: %s',
  async isLeft => {
    weather = 'cut off after it arrived'
    expect(await press(() => draw('1号线'))).toBe('waits')
    let answer: Answer | undefined
    void draw('2号线').then(told => (answer = told))
    if (isLeft) {
      weather = 'fine'
      await app.login({ username: 'wang', password: 'x', deviceId: 'phone' })
    }
    await wait(20)
    expect(answer).toMatchObject({ name: expect.stringContaining('2号线') })
    expect(answer).not.toHaveProperty('code')
    weather = 'fine'
    await wait(60)
    expect(stored()).toEqual([1, 45, 0])
  },
)

test('a change of an earlier start is not sent again unasked, also where no record shows it', async () => {
  db.table('/ma/maEcPlan').insert({ id: 1, status: 0 })
  weather = 'cut off before it arrived'
  await press(() => app.saveOnce(app.putEcPlan, { id: 1, checkReport: '漏油' }))
  mockAsk.mockResolvedValue(0)
  await startAfter(10)
  expect(db.table('/ma/maEcPlan').rows[0]).not.toHaveProperty('checkReport')
  expect(mockAsk.mock.calls).toMatchObject([[{ message: expect.stringContaining('没有提交成功') }]])
})

test('what is half done can be finished hours later, in its form and by who has left that', async () => {
  const { act, step, putRmFlow, putPurOrder, tell } = app
  const receiveOnOrder = () => act('CG-1 收货 60', [step(putRmFlow, delivery), step(putPurOrder, { id: 1, status: 3 })])
  const order = db.table('/pur/purOrder')
  for (const isLeft of [false, true]) {
    forecast = ['fine', 'refused', 'fine']
    const answer = (await press(receiveOnOrder)) as Answer
    mockAsk.mockResolvedValueOnce(1).mockResolvedValueOnce(0)
    await wait(7200)
    await press(isLeft ? async () => void (await tell(answer)) : receiveOnOrder)
    expect([order.rows[0]!.status, amounts()]).toEqual([3, isLeft ? [5, 60, 60] : [5, 60]])
    order.update({ id: 1 }, { status: 0 })
  }
})
