import { reportAgain, reportPiece } from '../../src/screens/station/pieces'
import { succeeded } from '../../src/services/api'

const weathers = ['fine', 'request lost', 'answer lost', 'cut off after it arrived', 'refused', 'no network'] as const
type Weather = (typeof weathers)[number]

/** A plan and a stock that the pieces change, behind a network with a weather for each piece. */
const plant = () => {
  const books = { finished: 0, stock: 0 }
  let weather: Weather = 'fine'
  let isCut = false
  const booking = (name: keyof typeof books, by: number) => ({
    by,
    read: async () => (weather === 'no network' || isCut ? undefined : books[name]),
    send: async () => {
      if (weather === 'refused') return { code: 400 }
      if (weather === 'request lost') return undefined
      books[name] += by
      isCut = weather === 'cut off after it arrived'
      return weather === 'fine' ? { code: 200 } : undefined
    },
  })
  return {
    books,
    bookings: () => [booking('finished', 1), booking('stock', -2)],
    change: (next: Weather) => {
      weather = next
      isCut = false
    },
  }
}

/** Every weather that three pieces can meet. */
const runs = weathers.flatMap(a => weathers.flatMap(b => weathers.map(c => [a, b, c])))

test('each piece is booked once, whatever became of its report and of those before it', async () => {
  for (const [planId, run] of runs.entries()) {
    const { books, bookings, change } = plant()
    for (const weather of run) {
      change(weather)
      await reportPiece(planId, bookings())
    }
    change('no network')
    await reportAgain()
    change('fine')
    expect(succeeded(await reportAgain())).toBe(true)
    expect([run, books]).toEqual([run, { finished: 3, stock: -6 }])
  }
})
