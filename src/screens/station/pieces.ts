import { book, type Booking, type Memory } from '../../components/bookings'
import { shared } from '../../components/shared'
import type { Id } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'

interface Piece {
  planId: Id | null | undefined
  bookings: Booking[]
  /** How many of them are done. */
  done: number
}

/** Made, but not booked: they wait here, whatever screen is open, until somebody sends them again. */
const unreported = shared<readonly Piece[]>([])
export const useUnreported = unreported.use

/**
 * The booking that got no answer, by plan and step. The pieces of a plan are all alike, so where the lost one has
 * arrived it counts for the next, and the next one's turn comes when the lost one is sent again.
 */
const memories = new Map<string, Memory>()
const memoryOf = ({ planId, done }: Piece) => {
  const key = `${planId} ${done}`
  const memory = memories.get(key) ?? {}
  memories.set(key, memory)
  return memory
}

const bookRest = async (piece: Piece) => {
  let answer: Answer | undefined = { code: 200 }
  while (succeeded(answer) && piece.done < piece.bookings.length) {
    answer = await book(piece.bookings[piece.done], memoryOf(piece))
    if (succeeded(answer)) piece.done++
  }
  return answer
}

let last: Promise<unknown> = Promise.resolve()
/** One after the other, or nobody could tell which of two was counted. */
const inTurn = <T>(work: () => Promise<T>): Promise<T> => {
  const result = last.then(work)
  last = result
  return result
}

/** Reports a piece once. One that fails is not sent again by itself: it joins those that wait. */
export const reportPiece = (planId: Piece['planId'], bookings: Booking[]) =>
  inTurn(async () => {
    const piece = { planId, bookings, done: 0 }
    const answer = await bookRest(piece)
    if (!succeeded(answer)) unreported.set([...unreported.get(), piece])
    return answer
  })

/** Sends what waits, as far as the network goes; a piece that is refused does not hold up the others. */
export const reportAgain = () =>
  inTurn(async () => {
    let result: Answer | undefined = { code: 200 }
    for (const piece of unreported.get()) {
      const answer = await bookRest(piece)
      if (succeeded(answer)) unreported.set(unreported.get().filter(other => other !== piece))
      else result = answer
      if (!answer) break
    }
    return result
  })
