import { book, type Memory } from '../../components/saving/bookings'
import { shared } from '../../components/shared'
import { succeeded, type Answer } from '../../services/api'
import { storage } from '../../services/storage'
import { bookingsOf } from './consumption'

/** Made, but not all booked. */
interface Piece {
  made: Parameters<typeof bookingsOf>
  /** How many of its bookings are done. */
  done: number
  /** Its report has failed: it waits, whatever screen is open, until somebody sends it again. */
  isLate: boolean
}

const pieces = shared<readonly Piece[]>([])
export const useUnbooked = pieces.use

/**
 * The booking that got no answer, by plan and step. The pieces of a plan are all alike, so where the lost one has
 * arrived it counts for the next, and the next one's turn comes when the lost one is sent again.
 */
const memories = new Map<string, Memory>()
const memoryOf = ({ made: [{ id }], done }: Piece) => {
  const key = `${id} ${done}`
  const memory = memories.get(key) ?? {}
  memories.set(key, memory)
  return memory
}

/** A phone without network may well be switched off, or close the app by itself, before the pieces are sent. */
const keep = () =>
  storage.save('unbookedPieces', {
    pieces: pieces.get(),
    memories: [...memories].filter(([, { unanswered }]) => unanswered),
  })
const change = (next: readonly Piece[]) => {
  pieces.set(next)
  keep()
}

let last: Promise<unknown> = storage.read('unbookedPieces').then(
  kept => {
    for (const [key, memory] of kept.memories as [string, Memory][]) memories.set(key, memory)
    pieces.set([...(kept.pieces as Piece[]).map(piece => ({ ...piece, isLate: true })), ...pieces.get()])
  },
  () => {},
)
/** One after the other, or nobody could tell which of two was counted. */
const inTurn = <T>(work: () => Promise<T>): Promise<T> => {
  const result = last.then(work)
  last = result
  return result
}

const bookRest = async (piece: Piece) => {
  const bookings = bookingsOf(...piece.made)
  let answer: Answer | undefined = { code: 200 }
  while (succeeded(answer) && piece.done < bookings.length) {
    answer = await book(bookings[piece.done], memoryOf(piece), keep)
    if (succeeded(answer)) piece.done++
  }
  if (succeeded(answer)) change(pieces.get().filter(other => other !== piece))
  return answer
}

/** Reports a piece once. One that fails is not sent again by itself. */
export const reportPiece = (...made: Piece['made']) => {
  const piece = { made, done: 0, isLate: false }
  change([...pieces.get(), piece])
  return inTurn(async () => {
    const answer = await bookRest(piece)
    if (!succeeded(answer)) {
      piece.isLate = true
      change([...pieces.get()])
    }
    return answer
  })
}

/** Sends what waits, as far as the network goes; a piece that is refused does not hold up the others. */
export const reportAgain = () =>
  inTurn(async () => {
    let result: Answer | undefined = { code: 200 }
    for (const piece of pieces.get().filter(({ isLate }) => isLate)) {
      const answer = await bookRest(piece)
      if (!succeeded(answer)) result = answer
      if (!answer) break
    }
    return result
  })
