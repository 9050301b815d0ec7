import { backend, signIn } from '../backend'

const weathers = ['fine', 'request lost', 'answer lost', 'cut off after it arrived', 'refused', 'no network'] as const
type Weather = (typeof weathers)[number]

type App = typeof import('../../src/screens/station/pieces') &
  typeof import('../../src/screens/station/consumption') &
  typeof import('../../src/components/saving/acts') &
  typeof import('../../src/components/saving/aftermath')
/** The app as it starts; what the phone has kept is there again. */
const start = () => {
  let app!: App
  jest.isolateModules(() => {
    app = {
      ...require('../../src/screens/station/pieces'),
      ...require('../../src/screens/station/consumption'),
      ...require('../../src/components/saving/acts'),
      ...require('../../src/components/saving/aftermath'),
    }
  })
  return app
}
const mockKept = new Map<string, string>()
jest.mock('../../src/platform/keyValue', () => {
  const values = {
    get: async (key: string) => mockKept.get(key) ?? null,
    set: async (key: string, text: string) => void mockKept.set(key, text),
    remove: async (key: string) => void mockKept.delete(key),
  }
  return { plainValues: values, protectedValues: values }
})
jest.mock('../../src/components/ask', () => ({ ask: async () => 0 }))

/** A run and the stock beside its line, which the pieces change, behind a network with a weather for each piece. */
const plant = () => {
  const books = { finished: 0, stock: 0 }
  let weather: Weather = 'fine'
  let isCut = false
  const lost = () => {
    throw new TypeError('Network request failed')
  }
  backend(({ method, url, body }) => {
    if (weather === 'no network' || isCut) lost()
    if (method === 'GET') {
      const row = url.includes('lgMps2')
        ? { finishedAmount: books.finished, gmtModified: `run ${books.finished}` }
        : { currentInv: books.stock, gmtModified: `stock ${books.stock}` }
      return { code: 200, dataSource: [{ id: 1, ...row }] }
    }
    if (weather === 'refused') return { code: 500 }
    if (weather === 'request lost') lost()
    const { updateAmount = 0, jsonString } = body as { updateAmount?: number; jsonString?: string }
    if (url.includes('lgMps2')) books.finished += updateAmount
    else books.stock += JSON.parse(jsonString!)[0].updateAmount
    isCut = weather === 'cut off after it arrived'
    return weather === 'fine' ? { code: 200 } : lost()
  })
  return {
    books,
    change: (next: Weather) => {
      weather = next
      isCut = false
    },
  }
}

const parts = [{ childNb: 'A', childAmount: 2, lfSiteSn: 7, hasLrs: 1 }]
const make = (app: App, id: number) => app.reportPiece('水泵 1件', [{ id }, 22, parts], async () => true)

/** Every weather that three pieces can meet. */
const runs = weathers.flatMap(a => weathers.flatMap(b => weathers.map(c => [a, b, c])))

beforeEach(async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] })
  jest.spyOn(console, 'log').mockImplementation()
  jest.spyOn(console, 'warn').mockImplementation()
  mockKept.clear()
  signIn()
})
/** A cycle is longer than the phone waits before it asks again. */
const cycle = () => jest.advanceTimersByTimeAsync(5000)

test('each piece is booked once, whatever became of its report and of those before it', async () => {
  const app = start()
  for (const [id, run] of runs.entries()) {
    const { books, change } = plant()
    for (const weather of run) {
      change(weather)
      void make(app, id + 1)
      await cycle()
    }
    change('no network')
    void app.reportAgain()
    await cycle()
    change('fine')
    await cycle()
    // what follows the first booking of a piece goes on by itself
    await jest.advanceTimersByTimeAsync(30_000)
    const again = app.reportAgain()
    await cycle()
    expect([run, await again, books]).toEqual([run, expect.objectContaining({ code: 200 }), books])
    void app.goOn()
    await jest.advanceTimersByTimeAsync(30_000)
    expect([run, books]).toEqual([run, { finished: 3, stock: -6 }])
  }
})

test('a piece of a run that was deleted does not wait for ever', async () => {
  const app = start()
  plant().change('no network')
  await make(app, 8)
  backend(() => ({ code: 404 }))
  expect(await app.reportAgain()).toMatchObject({ code: 404 })
  expect(await app.reportAgain()).toMatchObject({ code: 200 })
})

test('pieces that waited when the app was closed still wait hours later, and are then booked once each', async () => {
  const { books, change } = plant()
  const app = start()
  for (const weather of ['request lost', 'cut off after it arrived', 'no network'] as const) {
    change(weather)
    void make(app, 5)
    await cycle()
  }
  jest.clearAllTimers()
  change('fine')
  const restarted = start()
  await jest.advanceTimersByTimeAsync(7_200_000)
  void restarted.goOn()
  await cycle()
  expect(books).toEqual({ finished: 1, stock: 0 })
  const again = restarted.reportAgain()
  await cycle()
  expect(await again).toMatchObject({ code: 200 })
  expect(books).toEqual({ finished: 3, stock: -6 })
})

test('who takes over the station does not wait for the one before him', async () => {
  const { books, change } = plant()
  const app = start()
  change('cut off after it arrived')
  void make(app, 6)
  await cycle()
  signIn(2)
  change('fine')
  void make(app, 6)
  await jest.advanceTimersByTimeAsync(30_000)
  expect(books).toEqual({ finished: 2, stock: -4 })
})

test('what one tab of the browser has reported, another does not report again', async () => {
  const { books, change } = plant()
  const tab = start()
  change('no network')
  void make(tab, 5)
  await cycle()
  change('fine')
  const other = start()
  await cycle()
  for (const app of [tab, other]) {
    const again = app.reportAgain()
    await cycle()
    expect(await again).toMatchObject({ code: 200 })
  }
  expect(books).toEqual({ finished: 1, stock: -2 })
})

test('whoever takes over the station does not wait for what the one before him has booked beside his pieces', async () => {
  const { books, change } = plant()
  const app = start()
  change('cut off after it arrived')
  void app.act('报废', [app.bookStocked(22, [{ materialNb: 'A', updateAmount: -1 }])])
  await cycle()
  void make(app, 6)
  await cycle()
  signIn(2)
  change('fine')
  void make(app, 6)
  await jest.advanceTimersByTimeAsync(30_000)
  expect(books.finished).toBe(2)
})

test('the material of a piece is booked after a restart, whoever stands there by then', async () => {
  const { books, change } = plant()
  const app = start()
  void make(app, 6)
  // its first request is on its way
  const send = globalThis.fetch
  globalThis.fetch = (async (url: string, init: RequestInit = {}) => {
    if (books.finished && init.method && init.method !== 'GET') change('no network')
    return send(url, init)
  }) as typeof fetch
  await cycle()
  expect(books).toEqual({ finished: 1, stock: 0 })
  jest.clearAllTimers()
  change('fine')
  globalThis.fetch = send
  signIn(2)
  const restarted = start()
  await jest.advanceTimersByTimeAsync(30_000)
  void restarted.goOn()
  await jest.advanceTimersByTimeAsync(30_000)
  expect(books).toEqual({ finished: 1, stock: -2 })
})
