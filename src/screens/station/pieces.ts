import { bookInTurn } from '../../components/saving/bookings'
import { shared } from '../../components/shared'
import { succeeded, type Answer } from '../../services/api'
import { outdated, type Look } from '../../services/decisions'
import { storage } from '../../services/storage'
import { bookingsOf } from './consumption'

/** Made, but not all booked. */
interface Piece {
  made: Parameters<typeof bookingsOf>
  /** How many of its bookings are done. */
  done: number
  /** Its report has failed: it waits, whatever screen is open, until somebody sends it again. */
  isLate: boolean
  /** Whether the plan still wants it, asked as long as it is not made. */
  isWanted?: Look
}

const pieces = shared<readonly Piece[]>([])
export const useUnbooked = pieces.use

/** A phone without network may well be switched off, or close the app by itself, before the pieces are sent. */
const change = (next: readonly Piece[]) => {
  pieces.set(next)
  storage.save('unbookedPieces', next)
}

let last: Promise<unknown> = storage.read('unbookedPieces').then(
  kept => pieces.set([...(kept as Piece[]).map(piece => ({ ...piece, isLate: true })), ...pieces.get()]),
  () => {},
)
/** One after the other, or nobody could tell which of two was counted. */
const inTurn = <T>(work: () => Promise<T>): Promise<T> => {
  const result = last.then(work)
  last = result
  return result
}

/**
 * The pieces of a plan are all alike: where the answer to one got lost and it has arrived, it counts for the next, and
 * the next one's turn comes when the lost one is sent again.
 */
const bookRest = async (piece: Piece) => {
  const [target, lineId, parts] = piece.made
  const bookings = bookingsOf(target, lineId, parts, ...(piece.isWanted && !piece.isLate ? [piece.isWanted] : []))
  let answer: Answer | undefined = { code: 200 }
  while (succeeded(answer) && piece.done < bookings.length) {
    answer = await bookInTurn('pieces', { id: `${target.id} ${piece.done}` }, [bookings[piece.done]])
    if (succeeded(answer)) piece.done++
    change([...pieces.get()])
  }
  if (succeeded(answer)) change(pieces.get().filter(other => other !== piece))
  return answer
}

/** Reports a piece once. One that fails is not sent again by itself. */
export const reportPiece = (...[target, lineId, parts, isWanted]: Piece['made']) => {
  const piece: Piece = { made: [target, lineId, parts], done: 0, isLate: false, isWanted }
  change([...pieces.get(), piece])
  return inTurn(async () => {
    const answer = await bookRest(piece)
    if (answer === outdated) change(pieces.get().filter(other => other !== piece))
    else if (!succeeded(answer)) {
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
