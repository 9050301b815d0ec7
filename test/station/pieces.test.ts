import { plainValues } from '../../src/platform/keyValue'
import { bookingsOf } from '../../src/screens/station/consumption'
import { reportAgain, reportPiece } from '../../src/screens/station/pieces'
import { succeeded } from '../../src/services/api'

jest.mock('../../src/screens/station/consumption')

const weathers = ['fine', 'request lost', 'answer lost', 'cut off after it arrived', 'refused', 'no network'] as const
type Weather = (typeof weathers)[number]

/** A plan and a stock that the pieces change, behind a network with a weather for each piece. */
const plant = () => {
  const books = { finished: 0, stock: 0 }
  let weather: Weather = 'fine'
  let isCut = false
  const booking = (name: keyof typeof books, by: number) => ({
    by,
    isOwn: true,
    read: async () => (weather === 'no network' || isCut ? undefined : books[name]),
    send: async () => {
      if (weather === 'refused') return { code: 400 }
      if (weather === 'request lost') return undefined
      books[name] += by
      isCut = weather === 'cut off after it arrived'
      return weather === 'fine' ? { code: 200 } : undefined
    },
  })
  jest.mocked(bookingsOf).mockImplementation(() => [booking('finished', 1), booking('stock', -2)])
  return {
    books,
    change: (next: Weather) => {
      weather = next
      isCut = false
    },
  }
}

/** Every weather that three pieces can meet. */
const runs = weathers.flatMap(a => weathers.flatMap(b => weathers.map(c => [a, b, c])))

beforeEach(() => void jest.useFakeTimers())
/** A cycle is longer than the phone waits before it asks again. */
const cycle = () => jest.advanceTimersByTimeAsync(5000)

test('each piece is booked once, whatever became of its report and of those before it', async () => {
  for (const [id, run] of runs.entries()) {
    const { books, change } = plant()
    for (const weather of run) {
      change(weather)
      void reportPiece({ id }, 22, [])
      await cycle()
    }
    change('no network')
    void reportAgain()
    await cycle()
    change('fine')
    await cycle()
    expect(succeeded(await reportAgain())).toBe(true)
    expect([run, books]).toEqual([run, { finished: 3, stock: -6 }])
  }
})

test('pieces that waited when the app was closed can still be reported, once each', async () => {
  const { books, change } = plant()
  for (const weather of ['request lost', 'cut off after it arrived', 'no network'] as const) {
    change(weather)
    void reportPiece({ id: 'closed' }, 22, [])
    await cycle()
  }
  jest.clearAllTimers()
  const kept = await Promise.all((['unbookedPieces', 'begunBookings'] as const).map(plainValues.get))
  const bookings = jest.mocked(bookingsOf).getMockImplementation()
  change('fine')

  await jest.isolateModulesAsync(async () => {
    const { plainValues: restored } = require('../../src/platform/keyValue') as { plainValues: typeof plainValues }
    await restored.set('unbookedPieces', kept[0]!)
    await restored.set('begunBookings', kept[1]!)
    const { bookingsOf: again } = require('../../src/screens/station/consumption') as { bookingsOf: jest.Mock }
    again.mockImplementation(bookings)
    const restarted = require('../../src/screens/station/pieces') as typeof import('../../src/screens/station/pieces')
    expect(succeeded(await restarted.reportAgain())).toBe(true)
  })
  expect(books).toEqual({ finished: 3, stock: -6 })
})
