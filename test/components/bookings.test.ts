/*
 * Runs the booking functions against stocks held in memory and checks that an amount counts once
 * although requests or answers get lost. shelf() plays the backend, press() starts a booking and
 * looks at it 4 seconds of fake time later, and mockAsk gives the user's answers. start() loads
 * fresh copies of the modules, while mockKept lives outside them and so carries over what an
 * earlier app or another tab has kept. The tests of saveOnce and figure go through backend()
 * instead and answer whole requests.
 */
import { succeeded, type Answer } from '../../src/services/api'
import { saveToken } from '../../src/services/storage'
import { backend, sent } from '../backend'
import type { Booking } from '../../src/components/saving/bookings'

/**
 * Jest lifts jest.mock above the imports, and its factories may use outer variables only if their
 * names begin with "mock". The arrow function reads mockAsk when a question is asked, since the
 * constant does not exist yet while the imports run.
 */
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

/** An app that has just been started, or another tab of the browser. */
const start = () => {
  // The "!" is needed because TypeScript cannot know that isolateModules calls its callback at
  // once, before app is returned.
  let app!: typeof import('../../src/components/saving/bookings') &
    typeof import('../../src/services/operations/equipment')
  // Each call gets a module registry of its own, so variables at the top of the modules start
  // afresh. Both modules are loaded in the same registry and share whatever they both import.
  jest.isolateModules(() => {
    app = { ...require('../../src/components/saving/bookings'), ...require('../../src/services/operations/equipment') }
  })
  return app
}

const signIn = (userId: number) => saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200, userId })

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'log').mockImplementation()
  mockAsk.mockReset()
  // Clearing comes before signing in, because the other way round it would wipe whatever saveToken
  // had put into the Map.
  mockKept.clear()
  signIn(7)
})

const weathers = ['fine', 'request lost', 'answer lost', 'cut off after it arrived', 'refused', 'no network'] as const
type Weather = (typeof weathers)[number]

/** A stock of 50 behind a network with a weather of its own. */
const shelf = () => {
  // Set by a send that arrives under 'cut off after it arrived'. From then on read gives
  // undefined, until change() lifts it.
  let isCut = false
  const store = {
    stock: 50,
    weather: 'fine' as Weather,
    add: (by: number): Booking => ({
      // Undefined means that no answer came. That differs from null, which a later test uses for a
      // backend that answers without showing the amount.
      read: async () => (store.weather === 'no network' || isCut ? undefined : store.stock),
      send: async () => {
        if (store.weather === 'refused') return { code: 400 }
        if (store.weather === 'request lost') return undefined
        // Whatever gets this far is stored, even if the caller hears nothing: with 'answer lost' a
        // send of 5 leaves 55 and returns undefined. 'no network' has no branch of its own here
        // and does the same.
        store.stock += by
        isCut = store.weather === 'cut off after it arrived'
        return store.weather === 'fine' ? { code: 200 } : undefined
      },
      by,
    }),
    change: (weather: Weather) => {
      isCut = false
      store.weather = weather
    },
  }
  return store
}

/** Presses, and looks some seconds later what has become of it. */
const press = async (start: () => Promise<Answer | undefined>) => {
  let answer: Answer | undefined
  // The promise is not awaited, since it may stay pending for as long as the network is gone.
  // Undefined from press therefore means "no answer within 4 seconds", and the booking can go on
  // in the background while the test continues.
  void start().then(told => (answer = told))
  await jest.advanceTimersByTimeAsync(4000)
  return answer
}

/** Everything that can happen at three presses, and then a fine day. */
const runs = weathers.flatMap(a => weathers.flatMap(b => weathers.map(c => [a, b, c, 'fine'] as const)))

test('what belongs together is booked once each, in its order, by who presses until it has worked', async () => {
  const { bookInTurn } = start()
  // Six weathers at three presses make 216 runs. Each has its own id and its own shelves, so that
  // nothing kept from one run fits the bookings of another.
  for (const [id, run] of runs.entries()) {
    const [flow, stock] = [shelf(), shelf()]
    const bookings = [flow.add(1), stock.add(-7)].map(booking => ({ ...booking, isOwn: true }))
    for (const weather of run) {
      flow.change(weather)
      stock.change(weather)
      if (succeeded(await press(() => bookInTurn('test', { id }, bookings)))) break
      // The second booking may not overtake the first. A flow of 51 with a stock of 50 is allowed
      // half-way, a flow of 50 with a stock of 43 is not.
      expect(stock.stock === 50 || flow.stock === 51).toBe(true)
    }
    // The run is compared along with the figures so that a failure names the weathers that led to
    // it.
    expect([run, flow.stock, stock.stock]).toEqual([run, 51, 43])
  }
  expect(mockAsk).not.toHaveBeenCalled()
})

test('the phone goes on asking until it knows what became of a request', async () => {
  const { bookOnce } = start()
  const store = shelf()
  store.change('cut off after it arrived')
  const ended = jest.fn()
  void bookOnce('shelf', { ...store.add(5), isOwn: true }).then(ended)
  // Ten minutes without a successful read must neither end the booking nor give it up.
  await jest.advanceTimersByTimeAsync(600_000)
  expect(ended).not.toHaveBeenCalled()
  store.change('fine')
  await jest.advanceTimersByTimeAsync(4000)
  // The lost send returned undefined, and a second one would have made 60. With the stock at 55,
  // the 200 must come from reading the amount again.
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ code: 200 }))
  expect(store.stock).toBe(55)
})

test.each([
  ['looks first', 0, 409, 90],
  ['says that his own are missing', 1, 200, 130],
  ['knows that they are his', 2, 200, 90],
])('who finds the amount there after a while, maybe brought by a colleague, %s', async (_, choice, code, stock) => {
  const { bookOnce } = start()
  const store = shelf()
  const isAnother = 0
  store.change('request lost')
  // Without isOwn, a matching amount may as well be a colleague's. Each press builds a new object,
  // so the earlier attempt cannot be recognised by object identity.
  const send = () => bookOnce('shelf', store.add(40))
  expect(await press(send)).toBeUndefined()
  // The request was lost at 50 and somebody else brings 40, which looks exactly as if it had
  // arrived. Answer 1 sends again and gives 130, while answers 0 and 2 leave 90.
  store.stock += 40
  store.change('fine')
  mockAsk.mockResolvedValueOnce(choice).mockResolvedValueOnce(isAnother)
  expect(await press(send)).toMatchObject({ code })
  expect(mockAsk.mock.calls[0]).toMatchObject([{ message: expect.stringContaining('原为 50，现为 90。上次的 40 ') }])
  expect(store.stock).toBe(stock)
})

test('who has said that his own are missing is not asked again', async () => {
  const { bookOnce } = start()
  const store = shelf()
  const booking = store.add(40)
  // Replaces the shelf's own send: nothing is stored, and reads fail from here on too, so the
  // first press cannot find out what happened.
  const send = async () => void store.change('no network')
  expect(await press(() => bookOnce('shelf', { ...booking, send }))).toBeUndefined()
  store.stock += 40
  store.change('fine')
  // One answer is queued for both bookings. The stock goes from 50 to 90 through the colleague and
  // to 130 through the user's own 40, with a single question in total.
  mockAsk.mockResolvedValueOnce(1)
  await jest.advanceTimersByTimeAsync(4000)
  expect(await press(() => bookOnce('shelf', booking))).toMatchObject({ code: 200 })
  expect([store.stock, mockAsk.mock.calls.length]).toEqual([130, 1])
})

test.each([
  ['the amount', {}],
  ['the only record of its kind', { by: undefined, from: 0 }],
])('where the backend does not show %s, the user is asked', async (_, kind) => {
  const { bookOnce } = start()
  const store = shelf()
  store.change('answer lost')
  mockAsk.mockResolvedValueOnce(2)
  // Spreading kind may remove the property "by", but send still adds 5, because it uses the
  // parameter of add(). The lost answer leaves 55, and choice 2 accepts that without sending
  // again.
  const booking = { ...store.add(5), ...kind, read: async () => null }
  expect(await press(() => bookOnce('shelf', booking))).toMatchObject({ code: 200 })
  expect(mockAsk).toHaveBeenCalledTimes(1)
  expect(store.stock).toBe(55)
})

test('a record that somebody else has moved on is left alone', async () => {
  const { bookInTurn } = start()
  const store = shelf()
  // "from" is the figure that the record must still have before the step. 49 does not fit a stock
  // of 50, so the move ends with 409 and adds nothing.
  const move = (from: number) => press(() => bookInTurn('test', { id: 1 }, [{ ...store.add(1), from }]))
  expect(await move(49)).toMatchObject({ code: 409 })
  store.change('request lost')
  expect(await move(50)).toBeUndefined()
  // Had the lost request arrived, the figure would be 51. 52 is neither that nor the 50 from
  // before, so somebody else has moved the record and the step is not repeated.
  store.stock = 52
  store.change('fine')
  expect(await move(50)).toMatchObject({ code: 409 })
  expect(store.stock).toBe(52)
})

test('what a colleague has taken over from a phone without a network is not booked again unasked', async () => {
  const { bookInTurn } = start()
  const [flow, order, stock] = [shelf(), shelf(), shelf()]
  const bookings = [{ ...flow.add(1), from: 50 }, order.add(5), stock.add(20)]
  flow.change('request lost')
  expect(await press(() => bookInTurn('shelf', { id: 9 }, bookings))).toBeUndefined()
  flow.change('fine')
  flow.stock++
  order.stock += 5
  // he has come as far as the order
  mockAsk.mockResolvedValueOnce(2)
  expect(await press(() => bookInTurn('shelf', { id: 9 }, bookings))).toMatchObject({ code: 200 })
  // Flow and order keep the colleague's 51 and 55, and just the last step is still booked, from 50
  // to 70. An order of 60 would mean that his 5 had been counted twice.
  expect([flow.stock, order.stock, stock.stock]).toEqual([51, 55, 70])
})

test('whoever has left a form without an answer and fills in the same again is asked before it counts twice', async () => {
  for (const [weather, answer, expected] of [
    ['cut off after it arrived', 0, 55],
    ['cut off after it arrived', 1, 60],
    ['request lost', undefined, 55],
  ] as const) {
    for (const isClosed of [false, true]) {
      // All rounds run inside one test, where beforeEach does not step in. The answers and the
      // kept bookings must go by hand, or a round would meet the same 'shelf' and 5 of the one
      // before.
      mockAsk.mockReset()
      mockKept.delete('begunBookings')
      const app = start()
      const store = shelf()
      const booking = { ...store.add(5), isOwn: true }
      store.change(weather)
      expect(await press(() => app.bookOnce('shelf', booking))).toBeUndefined()
      store.change('fine')
      if (answer !== undefined) mockAsk.mockResolvedValueOnce(answer)
      // Clearing the timers stands for closing the app: what the old copy was waiting for does not
      // come back to life beside the new one.
      if (isClosed) jest.clearAllTimers()
      const { bookOnce } = isClosed ? start() : app
      expect(await press(() => bookOnce('shelf', booking))).toMatchObject({ code: 200 })
      // Answer 0 leaves the 55 that had arrived, and answer 1 adds another 5. A lost request left
      // the stock at 50, so there is nothing to ask about and it is simply sent.
      expect([store.stock, mockAsk.mock.calls.length]).toEqual([expected, answer === undefined ? 0 : 1])
    }
  }
})

test('an app that was closed half-way goes on where it was', async () => {
  const [flow, stock] = [shelf(), shelf()]
  const bookings = [flow.add(1), { ...stock.add(20), isOwn: true }]
  stock.change('cut off after it arrived')
  // start() is called inside both presses, so the second app can know of the first one's progress
  // only through mockKept. Booking the flow again would give 52, and the stock again 90.
  expect(await press(() => start().bookInTurn('shelf', { id: 7 }, bookings))).toBeUndefined()
  jest.clearAllTimers()
  stock.change('fine')
  expect(await press(() => start().bookInTurn('shelf', { id: 7 }, bookings))).toMatchObject({ code: 200 })
  expect([flow.stock, stock.stock]).toEqual([51, 70])
})

test('two tabs of a browser do not forget what the other one has begun', async () => {
  const tabs = [start(), start()]
  const shelves = tabs.map(() => [shelf(), shelf()] as const)
  const bookings = shelves.map(([flow, stock]) => [flow.add(1), stock.add(20)])
  for (const [id, { bookInTurn }] of tabs.entries()) {
    // Each tab gets its first step through and has the second refused, which leaves one
    // half-finished entry per tab in the shared storage.
    shelves[id]![1].change('refused')
    expect(await press(() => bookInTurn('shelf', { id }, bookings[id]!))).toMatchObject({ code: 400 })
  }
  // A third app has to find both entries. If the second tab had written over the first one's, the
  // flow of id 0 would be booked again and reach 52.
  const { bookInTurn } = start()
  for (const [id, [flow, stock]] of shelves.entries()) {
    stock.change('fine')
    expect(await press(() => bookInTurn('shelf', { id }, bookings[id]!))).toMatchObject({ code: 200 })
    expect([flow.stock, stock.stock]).toEqual([51, 70])
  }
})

test('who signs in on the phone of somebody else has nothing to do with his answers', async () => {
  const { bookOnce } = start()
  const store = shelf()
  store.change('cut off after it arrived')
  const ended = jest.fn()
  void bookOnce('shelf', store.add(5)).then(ended)
  await jest.advanceTimersByTimeAsync(10_000)
  signIn(8)
  store.change('fine')
  await jest.advanceTimersByTimeAsync(10_000)
  expect(ended).not.toHaveBeenCalled()
  expect(await press(() => bookOnce('shelf', store.add(5)))).toMatchObject({ code: 200 })
  // The 5 of user 7 had arrived, and user 8 books the same amount in the same place. It counts as
  // a new booking, 55 to 60, without a question, and the promise of user 7 stays open.
  expect([store.stock, mockAsk.mock.calls]).toEqual([60, []])
})

test('a new record is found by its names, whatever colleagues add and take away meanwhile', async () => {
  const { saveOnce, putEcPlan } = start()
  const ofItem = (id: number, ecListId: number) => ({ id, ecListId })
  let plans = [ofItem(3, 40), ofItem(2, 41), ofItem(1, 41)]
  let change = () => {}
  backend(({ method, url }) => {
    // A request without this filter gives NaN, which equals no id, and so finds no plans.
    const asked = Number(/EC_LIST_ID\$eq=(\d+)/.exec(decodeURIComponent(url))?.[1])
    if (method === 'GET') return { code: 200, page: { records: plans.filter(({ ecListId }) => ecListId === asked) } }
    // The change takes place before the error is thrown, so the caller sees the same failure
    // whether the plan was stored or not.
    change()
    throw new TypeError('Network request failed')
  })
  jest.spyOn(console, 'warn').mockImplementation()
  const save = () => press(() => saveOnce(putEcPlan, { ecListId: 41, owner: '王建国' }))
  // it never arrives, and somebody plans the care of another machine
  change = () => (plans = [ofItem(4, 40), ...plans])
  expect(await save()).toBeUndefined()
  // it is stored, and somebody cancels an older one
  change = () => (plans = [ofItem(5, 41), ...plans.slice(0, -1)])
  // List 41 held plans 2 and 1 and now holds 5 and 2. Their number is the same as before, so the
  // new plan can be told by its id but not by counting.
  expect(await save()).toMatchObject({ code: 200, savedId: 5 })
})

test('what cannot be recognised later is sent only while the backend answers', async () => {
  const { saveOnce, putEcPlan } = start()
  backend(() => new Response('Internal Server Error', { status: 500 }))
  jest.spyOn(console, 'warn').mockImplementation()
  expect(await press(() => saveOnce(putEcPlan, {}))).toBeUndefined()
  // The read comes first and fails with 500, so no write follows it.
  expect(sent.map(({ method }) => method)).toEqual(['GET'])
  expect(mockAsk).not.toHaveBeenCalled()
})

test.each([
  ['adds up what lies at several places', [{ inventory: 5 }, { inventory: '2.5' }, { inventory: null }], 7.5],
  ['is 0 where there is no place', [], 0],
  ['is unknown where the backend does not name the field', [{ id: 1 }], null],
])('a figure %s', async (_, dataSource, figure) => {
  const app = start()
  backend(() => ({ code: 200, dataSource }))
  // figure() returns a function to be called for each reading. Numbers sent as text are added and
  // a null adds nothing, but a field missing from the rows gives null instead of a misleading 0.
  expect(await app.figure(app.querySpare, { MATERIAL_NB$eq: '40013' }, 'inventory')()).toBe(figure)
})
