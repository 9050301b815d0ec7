import { keep } from '../../components/saving/acts'
import { note, readActs, type Act } from '../../components/saving/journal'
import { perform } from '../../components/saving/proceed'
import { shared } from '../../components/shared'
import { readRows } from '../../models'
import { sameId, type Id } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'
import { isLate, type Look } from '../../services/decisions'
import { stepsOf } from './consumption'

/** Made, but not counted yet: as they are written down, since another tab may have reported some of them. */
const pieces = shared<readonly Act[]>([])
const readPieces = async () => {
  pieces.set((await readActs()).filter(({ isKept, saved }) => isKept && !saved.length))
  return pieces.get()
}

/** Its report has failed: it waits, whatever screen is open, until somebody sends it again. */
const isWaiting = ({ state }: Act) => state === 'waiting'
const runOf = ({ steps }: Act) => (steps[0]!.body as { id: Id }).id

/** How many pieces of a run are not counted yet, and how many of all runs wait to be reported again. */
export const useUncounted = (runId: Id | null | undefined) => {
  const all = pieces.use()
  return { ofRun: all.filter(piece => sameId(runOf(piece), runId)).length, waiting: all.filter(isWaiting).length }
}

/** What was on its way when the app was closed waits as well. */
const begin = async () => {
  for (const piece of await readPieces()) await note(piece, 'waiting')
  await readPieces()
}
let last: Promise<unknown> = begin()
/** One after the other, or nobody could tell which of two was counted. */
const inTurn = <T>(work: () => Promise<T>): Promise<T> => {
  const result = last.then(work)
  last = result
  return result
}

/** One that may be on its way comes first: once another one is counted, it would be taken for that. */
const readWaiting = async () =>
  (await readPieces()).filter(isWaiting).sort((one, other) => Number(!!other.isSent) - Number(!!one.isSent))

const send = async (piece: Act, ...restsOn: Look[]) => {
  // it may have waited for hours: a fault has its time from now on
  piece.since = Date.now()
  const answer = await perform(piece, restsOn)
  if (!succeeded(answer) && !piece.saved.length) {
    // what is refused waits as well, unless its run is over or was deleted: nobody counts it any more
    const runs = answer.code === undefined ? undefined : await readRows('shiftPrdPlan', { ID$eq: runOf(piece) })
    await note(piece, isLate(answer) || runs?.length === 0 ? 'forgotten' : 'waiting')
  }
  await readPieces()
  return answer
}

/** Reports a piece once, as long as the plan wants it. One that fails is not sent again by itself. */
export const reportPiece = async (name: string, made: Parameters<typeof stepsOf>, isWanted: Look) => {
  const piece = await keep(name, stepsOf(...made))
  if (!piece) return undefined
  await readPieces()
  return inTurn(async () => {
    const sent = (await readWaiting()).find(one => one.isSent && sameId(runOf(one), runOf(piece)))
    // the pieces of a run are alike
    if (sent) await note(piece, 'waiting')
    return send(sent ?? piece, isWanted)
  })
}

/** Sends what waits, as far as the network goes; a piece that is refused does not hold up the others. */
export const reportAgain = () =>
  inTurn(async () => {
    let result: Answer = { code: 200 }
    for (const piece of await readWaiting()) {
      const answer = await send(piece)
      if (!succeeded(answer)) result = answer
      if (answer.code === undefined) break
    }
    return result
  })
