import { isStill } from '../../models'
import { sameId, type Id } from '../../records/fields'
import { isFault, lookFirst, sendWrite, succeeded, type Answer } from '../../services/api'
import { entityOf, forget, isUnsure, unsure, type Look } from '../../services/decisions'
import { insist, isHere, pause, readUser, unheard, waitFor, within } from '../../services/insist'
import { showToast } from '../../services/toast'
import { ask, type Question } from '../ask'
import { isOver, note, readActs, type Act } from './journal'
import { restOf, titleOf } from './names'
import { findOut, isHarmless, readBefore, type Before, type Step } from './truth'

// What becomes of a request, and what its user is told:
//
//            | the first of an act                       | a later one, which is owed
// -----------+-------------------------------------------+-----------------------------------------------------------
// not sent   | nothing has happened: "请检查网络"            | waits for the network
// no answer  | is found out; not there: "请检查网络"         | is found out and sent again, after five times as a fault
// a fault    | is found out; not there: as refused       | is found out; not there: goes on later by itself, and after
//            |                                           | ten minutes waits for its user as if refused
// refused    | he reads why, and all is over             | "库存尚未记入：…"; his next press goes on with it, and who
//            |                                           | leaves is asked. One with a `refusal` holds up nobody
// app closed | is found out at the next start; not there: | goes on at the next start; what was refused before he is told of
//            | he is asked whether it is sent again      |

export type Basis = readonly (object | Look)[]

/** For an act whose first request may have arrived: that one is found out, and not sent. */
export const onlyLook: Basis = [async () => undefined]

/** An id that is a number stays one, also in a list that travels as its text. */
const fillIn = (next: Step, saved: readonly (Id | null)[]): Step =>
  JSON.parse(
    JSON.stringify(next).replace(/(\\*")?\uE000(\d+)\uE000\1/g, (_, quote = '', place) => {
      const id = saved[place] ?? ''
      return typeof id === 'number' ? `${id}` : quote + id + quote
    }),
  )

/** Whatever screen is shown meanwhile, the question stays until its user has answered. */
export const insistOn = async (question: Question) => {
  const user = await readUser()
  for (;;) {
    const choice = await ask(question)
    // what is asked after he has signed out is not for the next one
    if (choice !== -1 || user == null) return choice
    await waitFor(user)
  }
}

/** A piece belongs to its station, whoever stands there by now. */
const ownerOf = ({ userId, isKept }: Act) => (isKept ? undefined : userId)

/** The answer to a step, that it has not arrived, or that its records do not show it. */
type Outcome = Answer | 'missing' | 'unseen'

/** What became of the next step after it was sent. `fault` is what the backend has answered, if anything. */
const settle = async (act: Act, next: Step, isSlow: boolean, fault?: Answer): Promise<Outcome> => {
  const place = act.saved.length
  // ids of other kinds of records may be the same
  const known = act.saved.filter((_, at) => entityOf(act.steps[at]!.path) === entityOf(next.path))
  let mayBeOthers = isSlow
  const look = (isRepeated: boolean) => {
    mayBeOthers ||= isRepeated
    return findOut(next, act.before[place] ?? null, known, mayBeOthers)
  }
  const finding = await insist(look, ownerOf(act))
  if (typeof finding === 'string') return fault ?? finding
  if (!('figures' in finding)) {
    // as after an answer, his old screens know no more than those of others
    forget(next)
    act.isShared ||= !place && (isHarmless(next) || mayBeOthers)
    return finding
  }
  if (fault && !finding.figures) return fault
  // nobody can tell the material of one piece from that of the others
  if (act.isKept && place) return { code: 200 }
  // only who stands there can tell his own from what others have booked
  const message = `“${titleOf(act)}”提交后没有收到答复。${finding.figures}是否已经记入？`
  const choice = await ask({ title: '请核对', message, buttons: ['先去查看', '尚未记入', '已经记入'] })
  // his word counts: it is sent anew without another question
  if (choice === 1) {
    act.isSent = false
    act.isShared = false
    await note(act)
  }
  return choice === 2 ? { code: 200 } : choice === 1 ? 'missing' : unsure
}

/** Reads what will tell whether the steps to come have arrived; nothing when the backend does not answer. */
const readAllBefore = async (act: Act) => {
  const { steps, saved } = act
  const isNeeded = (next: Step, place: number) => place >= saved.length && !(isHarmless(next) && (place || next.of))
  const before = await Promise.all(steps.map(async (next, place) => (isNeeded(next, place) ? readBefore(next) : null)))
  if (before.includes(undefined)) return false
  act.before = before as Before[]
  return true
}

/** Whether the next step may be sent: the first rests on what the user saw, and the others follow unless they were held up. */
const lookBefore = async (act: Act, next: Step, restsOn: Basis): Promise<Answer | 'same' | undefined> => {
  if (!act.saved.length) {
    const [state, isRead] = await Promise.all([lookFirst(next, restsOn), readAllBefore(act)])
    return isRead && (await isHere(ownerOf(act))) ? state : undefined
  }
  if (!act.wasLost) return 'same'
  // colleagues have gone on meanwhile
  const [isRead, isWanted] = await Promise.all([readAllBefore(act), !next.onlyIf || isStill(next.onlyIf)])
  if (!isRead || isWanted === undefined) return undefined
  if (isWanted) return 'same'
  act.remark = '部分内容已由他人处理，请核对'
  return { code: 200 }
}

/** Sends the next step, unless it has arrived already. */
const take = async (act: Act, next: Step, restsOn: Basis): Promise<Outcome> => {
  if (act.isSent || (act.isShared && !isHarmless(next))) {
    const earlier = await settle(act, next, true)
    if (typeof earlier === 'object') return earlier
  }
  const look = () => lookBefore(act, next, restsOn)
  const state = await (act.saved.length ? insist(look, ownerOf(act)) : look())
  if (state !== 'same') return state ?? 'missing'
  act.isSent = true
  act.isShared = false
  await note(act, 'going')
  const begun = Date.now()
  const answer = await sendWrite(next)
  if (answer) act.isSent = false
  if (answer && !isFault(answer)) return answer
  act.wasLost = true
  const isSlow = () => Date.now() - begun > 4000
  const truth = await settle(act, next, isSlow(), answer)
  // to say a change twice changes nothing, and only an answer can tell
  if (truth === 'unseen') return (await sendWrite(next)) ?? unsure
  if (truth !== 'missing' || !act.isSent || isHarmless(next)) return truth
  // the connection may have broken while the backend was still at it
  await pause(2000)
  return settle(act, next, isSlow())
}

/** Ends for now with something that is not done. What is owed waits for its user, but for a fault, which may pass by itself. */
const stop = async (act: Act, answer: Answer): Promise<Answer> => {
  const { saved, since, isKept } = act
  const name = titleOf(act)
  if (isUnsure(answer)) {
    act.isSent = true
    act.wasLost = true
    // he has gone to look
    await note(act, act.state, Date.now() + 600_000)
    return { ...answer, name }
  }
  if (!saved.length) {
    // what was never sent can't arrive any more
    await note(act, act.isSent || isKept ? 'waiting' : 'forgotten')
    return { ...answer, name, isStale: isHarmless(act.steps[0]!) && !act.isBound }
  }
  const isPassing = isFault(answer) && Date.now() - since < 600_000
  act.wasLost = true
  // the material of a piece is booked as far as the backend takes it
  await note(act, isPassing ? 'going' : isKept ? 'forgotten' : 'waiting')
  const msg = [restOf(act), answer.msg].filter(Boolean).join('：')
  const choices = { goOn: () => finish(act), giveUp: () => note(act, 'forgotten') }
  return { ...answer, name, isPartly: true, msg, ...(!isPassing && choices) }
}

/** Nothing was heard of it, however often it was sent: that is no refusal, and it goes on by and by. */
const unanswered: Answer = { code: 504, msg: '没有收到答复' }

/** Takes a step; one that is owed is sent again some times until an answer comes. */
const deliver = async (act: Act, next: Step, restsOn: Basis): Promise<Answer> => {
  for (let tries = 1; ; tries++) {
    const outcome = await take(act, next, restsOn)
    const isMissing = typeof outcome === 'string'
    if (!act.saved.length) return isMissing ? {} : outcome
    const answer = isMissing ? unanswered : outcome
    // where nobody hears of a refusal a fault is not taken for one at once
    const isOpen = isMissing || (next.refusal === '' && isFault(answer))
    if (!isOpen) return answer
    // the next pieces wait for this one
    if (tries >= (isMissing && !act.isKept ? 5 : 2)) {
      // by the next time others may have booked the same
      act.isSent = false
      return answer
    }
    showToast(unheard)
    // what is missing may still be on its way
    await pause(isMissing && !isHarmless(next) ? 10_000 : 3000)
  }
}

/** Takes one step after the other. As long as the first has not arrived, there is nothing to go on with. */
const proceed = async (act: Act, restsOn: Basis): Promise<Answer> => {
  const { steps } = act
  let answer: Answer = { code: 200 }
  while (!isOver(act)) {
    const next = fillIn(steps[act.saved.length]!, act.saved)
    const outcome = await deliver(act, next, restsOn)
    if (succeeded(outcome)) {
      answer = outcome
      if (next.said) showToast(next.said)
    } else {
      const isRefused = outcome !== unanswered && !isUnsure(outcome)
      if (!act.saved.length || next.refusal === undefined || !isRefused) return stop(act, outcome)
      const { remark = '' } = act
      if (!remark.includes(next.refusal)) act.remark = `${remark}\n${next.refusal}`.trim()
    }
    act.isSent = false
    act.saved = [...act.saved, outcome.savedId ?? null]
    await note(act, 'going')
  }
  // its user is told now: the next time it is another one
  await note(act, 'forgotten')
  const { remark } = act
  return {
    ...answer,
    name: titleOf(act),
    savedId: act.saved[0] ?? undefined,
    ...(remark && { isPartly: true, msg: remark }),
  }
}

const underway = new Map<string, { act: Act; end: Promise<Answer> }>()

export const actsUnderway = () => [...underway.values()].map(({ act }) => act)
export const isUnderway = ({ id }: Act) => underway.has(id)

const amountsOf = ({ steps }: Act) => steps.flatMap(({ amount }) => amount?.seenIn.map(({ path }) => path) ?? [])

/**
 * Works on an act until it is over or somebody has to decide; who comes later waits for the same end. Of two that change the
 * same kind of stock one goes first, or nobody could tell whose amount has arrived. The other waits for some seconds only:
 * without a network, or with somebody else signed in, the first rests for hours.
 */
export const perform = (act: Act, restsOn: Basis = []) => {
  const { id, userId } = act
  const known = underway.get(id)
  if (known) return known.end
  const amounts = amountsOf(act)
  const before = [...underway.values()].filter(
    ({ act: other }) => sameId(other.userId, userId) && amountsOf(other).some(path => amounts.includes(path)),
  )
  const turn = before.length && within(10_000, Promise.all(before.map(other => other.end)))
  const end = Promise.resolve(turn)
    .then(() => proceed(act, restsOn))
    .finally(() => underway.delete(id))
  underway.set(id, { act, end })
  return end
}

/** Goes on with what is half done, or with the rest as it is said now. It may have been done meanwhile. */
export const finish = async (act: Act, said: Partial<Act> = {}): Promise<Answer> => {
  const now = (await readActs()).find(({ id }) => id === act.id)
  return now ? perform({ ...now, ...said }) : { code: 200, name: titleOf(act) }
}
