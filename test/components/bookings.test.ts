import { renderHook } from '@testing-library/react-native'
import { ask } from '../../src/components/ask'
import { succeeded } from '../../src/services/api'
import { book, bookInTurn, useBooking, type Booking } from '../../src/components/saving/bookings'
import { plainValues } from '../../src/platform/keyValue'

jest.mock('../../src/components/ask', () => ({ ask: jest.fn() }))

const weathers = ['fine', 'request lost', 'answer lost', 'cut off after it arrived', 'refused', 'no network'] as const
type Weather = (typeof weathers)[number]

/** A stock of 50 behind a network with a weather of its own. */
const shelf = () => {
  let isCut = false
  const store = {
    stock: 50,
    weather: 'fine' as Weather,
    add: (by: number): Booking => ({
      read: async () => (store.weather === 'no network' || isCut ? undefined : store.stock),
      send: async () => {
        if (store.weather === 'refused') return { code: 400 }
        if (store.weather === 'request lost') return undefined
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

/** Everything that can happen at three presses, and then a fine day. */
const runs = weathers.flatMap(a => weathers.flatMap(b => weathers.map(c => [a, b, c, 'fine'] as const)))

test('whoever presses until it has worked has moved the goods once', async () => {
  for (const run of runs) {
    const store = shelf()
    const memory = {}
    for (const weather of run) {
      store.change(weather)
      if (succeeded(await book(store.add(-7), memory))) break
    }
    expect([run, store.stock]).toEqual([run, 43])
  }
  expect(ask).not.toHaveBeenCalled()
})

test('what belongs together is booked once each, in its order', async () => {
  for (const [id, run] of runs.entries()) {
    const [flow, stock] = [shelf(), shelf()]
    for (const weather of run) {
      flow.change(weather)
      stock.change(weather)
      const isDone = succeeded(await bookInTurn('test', { id }, [flow.add(1), stock.add(20)]))
      expect(stock.stock === 50 || flow.stock === 51).toBe(true)
      if (isDone) break
    }
    expect([run, flow.stock, stock.stock]).toEqual([run, 51, 70])
  }
})

test('where others have booked meanwhile, the storekeeper says whether his own arrived', async () => {
  for (const [answer, expected] of [
    [0, 50 - 3 - 7],
    [1, 50 - 3],
  ]) {
    const store = shelf()
    const memory = {}
    store.change('request lost')
    await book(store.add(-7), memory)
    store.stock -= 3
    store.change('fine')
    jest.mocked(ask).mockResolvedValueOnce(answer!)
    expect(succeeded(await book(store.add(-7), memory))).toBe(true)
    expect(store.stock).toBe(expected)
  }
})

test('a record that somebody else has moved on is left alone', async () => {
  const store = shelf()
  expect(await book({ ...store.add(1), from: 49 }, {})).toMatchObject({ code: 409 })
  const memory = {}
  store.change('request lost')
  await book({ ...store.add(1), from: 50 }, memory)
  store.stock = 52
  store.change('fine')
  expect(await book({ ...store.add(1), from: 50 }, memory)).toMatchObject({ code: 409 })
  expect(store.stock).toBe(52)
})

test('another amount is not sent before the last one is known to have failed', async () => {
  const { result } = await renderHook(() => useBooking())
  const submit = (amount: number) => result.current({ amount }, store.add(amount))
  const store = shelf()
  store.change('cut off after it arrived')
  expect(await submit(5)).toBeUndefined()
  store.change('fine')
  expect(await submit(6)).toMatch('已经记入')
  expect(store.stock).toBe(55)
  expect(await submit(6)).toMatchObject({ code: 200 })
  store.change('request lost')
  expect(await submit(5)).toBeUndefined()
  store.change('fine')
  expect(await submit(4)).toMatchObject({ code: 200 })
  expect(store.stock).toBe(55 + 6 + 4)
})

test('whoever has left a form without an answer and fills in the same again is asked before it counts twice', async () => {
  const open = async () => (await renderHook(() => useBooking())).result.current
  for (const [weather, answer, expected] of [
    ['cut off after it arrived', 0, 55],
    ['cut off after it arrived', 1, 60],
    ['request lost', undefined, 55],
  ] as const) {
    jest.mocked(ask).mockClear()
    const store = shelf()
    store.change(weather)
    expect(await (await open())({ amount: 5 }, store.add(5))).toBeUndefined()
    store.change('fine')
    if (answer !== undefined) jest.mocked(ask).mockResolvedValueOnce(answer)
    expect(await (await open())({ amount: 5 }, store.add(5))).toMatchObject({ code: 200 })
    expect([store.stock, jest.mocked(ask).mock.calls.length]).toEqual([expected, answer === undefined ? 0 : 1])
  }
})

test('what a colleague has taken over from a phone without a network is not booked again', async () => {
  const [flow, order, stock] = [shelf(), shelf(), shelf()]
  const bookings = () => [{ ...flow.add(1), from: 50 }, order.add(5), stock.add(20)]
  const press = () => bookInTurn('shelf', { id: 9 }, bookings())
  flow.change('request lost')
  expect(await press()).toBeUndefined()
  flow.change('fine')
  // he has come as far as the order
  flow.stock++
  order.stock += 5
  stock.change('no network')
  expect(await press()).toBeUndefined()
  stock.change('fine')
  stock.stock += 20
  expect(await press()).toMatchObject({ code: 200 })
  expect([flow.stock, order.stock, stock.stock]).toEqual([51, 55, 70])
})

test('what is pressed again while it is still on its way is booked once', async () => {
  const [form, again] = [(await renderHook(() => useBooking())).result, (await renderHook(() => useBooking())).result]
  const store = shelf()
  await Promise.all([form, again].map(({ current }) => current({ amount: 9 }, store.add(9))))
  expect(store.stock).toBe(59)
  await Promise.all([1, 2].map(() => bookInTurn('shelf', { id: 8 }, [store.add(1), store.add(20)])))
  expect(store.stock).toBe(80)
})

test('an app that was closed half-way goes on where it was', async () => {
  const [flow, stock] = [shelf(), shelf()]
  const bookings = () => [flow.add(1), stock.add(20)]
  stock.change('cut off after it arrived')
  expect(await bookInTurn('shelf', { id: 7 }, bookings())).toBeUndefined()
  stock.change('fine')
  const kept = await plainValues.get('begunBookings')

  await jest.isolateModulesAsync(async () => {
    await require('../../src/platform/keyValue').plainValues.set('begunBookings', kept)
    const restarted =
      require('../../src/components/saving/bookings') as typeof import('../../src/components/saving/bookings')
    expect(await restarted.bookInTurn('shelf', { id: 7 }, bookings())).toMatchObject({ code: 200 })
  })
  expect([flow.stock, stock.stock]).toEqual([51, 70])
})
