import { isStill } from '../../models'
import { sameId, type Id } from '../../records/fields'
import { isKnown, lookFirst, sendWrite, succeeded, type Answer, type Save } from '../../services/api'
import { isSaidAgain, nameOf } from '../../services/contents'
import { entityOf, forget, isLate, type Look } from '../../services/decisions'
import { insist, pause, readUser, unheard } from '../../services/insist'
import { showToast } from '../../services/toast'
import { ask } from '../ask'
import { isOver, isOwed, note, readActs, type Act } from './journal'
import { findOut, isHarmless, readBefore, type Amount, type Before, type Step } from './truth'

// `act` writes down what belongs together, and `proceed` goes from step to step: `take` sends one, or finds out what became
// of it (truth). Until the first has arrived nothing has happened. From then on the rest is owed, and goes on in the next
// start as well (aftermath), from where it stands in the journal.

type Basis = readonly (object | Look)[]

/** One request of an act. Where it adds to an amount or takes from it, no record shows that: an `amountIn` says where to look. */
export const step = <B>(operation: Pick<Save<B>, 'write'>, body: NoInfer<B>, amount?: Amount): Step | undefined => {
  const write = operation.write(body)
  return write && { ...write, amount }
}

/** Stands for the id that an earlier step of the same act has stored; they are counted from 0. */
export const savedBy = (place: number) => `\uE000${place}\uE000`

/** An id that is a number stays one, also in a list that travels as its text. */
const fillIn = (next: Step, saved: readonly (Id | null)[]): Step =>
  JSON.parse(
    JSON.stringify(next).replace(/(\\*")?\uE000(\d+)\uE000\1/g, (_, quote = '', place) => {
      const id = saved[place] ?? ''
      return typeof id === 'number' ? `${id}` : quote + id + quote
    }),
  )

const lookAgain: Answer = { code: 409, msg: '请先核对，再决定是否重新提交' }

/** What became of the next step, which was sent by this press or by an earlier one. */
const settle = async (act: Act, next: Step, isEarlier: boolean): Promise<Answer | 'missing'> => {
  const place = act.saved.length
  let isLate = isEarlier
  const finding = await insist(isLater => {
    isLate ||= isLater
    // ids of other kinds of records may be the same
    const known = act.saved.filter((_, at) => entityOf(act.steps[at]!.path) === entityOf(next.path))
    return findOut(next, act.before[place] ?? null, known, isLate)
  })
  if (finding === 'missing') return finding
  if (!('figures' in finding)) {
    // as after an answer, his old screens know no more than those of others
    forget(next)
    act.isShared ||= !place && isHarmless(next)
    return finding
  }
  // only who stands there can tell his own from what others have booked
  const message = `“${act.name}”提交后没有收到答复。${finding.figures}是否已经记入？`
  const choice = await ask({ title: '请核对', message, buttons: ['先去查看', '尚未记入', '已经记入'] })
  // his word counts: it is sent anew without another question
  if (choice === 1) await note(act, { isSent: false, isShared: false })
  return choice === 2 ? { code: 200 } : choice === 1 ? 'missing' : lookAgain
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
    return isRead ? state : undefined
  }
  if (!act.wasLost) return 'same'
  // colleagues have gone on meanwhile
  const [isRead, isWanted] = await Promise.all([readAllBefore(act), !next.onlyIf || isStill(next.onlyIf)])
  if (!isRead || isWanted === undefined) return undefined
  if (isWanted) return 'same'
  act.isPartly = true
  return { code: 200 }
}

/** The answer to the next step, or that it has not arrived. */
const take = async (act: Act, next: Step, restsOn: Basis): Promise<Answer | 'missing'> => {
  if (act.isSent || (act.isShared && !isHarmless(next))) {
    const earlier = await settle(act, next, true)
    if (earlier !== 'missing') return earlier
  }
  const state = await lookBefore(act, next, restsOn)
  if (state !== 'same') return state ?? 'missing'
  await note(act, { isSent: true, isOpen: false, isShared: false })
  const answer = await sendWrite(next)
  act.wasLost ||= !answer
  return answer ?? settle(act, next, false)
}

/** A refusal of the first step ends an act. Later a fault of the backend only holds it up; else its user has to decide. */
const refuse = async (act: Act, answer: Answer): Promise<Answer> => {
  const { name, saved } = act
  const isFirst = !saved.length
  const isUnsure = answer === lookAgain
  await note(act, {
    isSent: isUnsure,
    wasLost: true,
    isOpen: isFirst || (!isUnsure && isKnown(answer)),
    isForgotten: isFirst && !isUnsure,
    // he has gone to look
    touched: Date.now() + (isUnsure ? 300_000 : 0),
  })
  if (isFirst || isUnsure) return { ...answer, name }
  return { ...answer, name, isPartly: true, msg: ['其余内容尚未记入', answer.msg].filter(Boolean).join('：') }
}

/** Takes one step after the other. As long as the first has not arrived, there is nothing to go on with. */
const proceed = async (act: Act, restsOn: Basis): Promise<Answer> => {
  const { name, steps } = act
  let answer: Answer = { code: 200 }
  while (!isOver(act)) {
    const isFirst = !act.saved.length
    const next = fillIn(steps[act.saved.length]!, act.saved)
    const outcome = await take(act, next, restsOn)
    if (outcome === 'missing') {
      await note(act, { isOpen: isFirst })
      if (isFirst) return { name }
      showToast(unheard)
      // it may still be on its way
      await pause(isHarmless(next) ? 3000 : 10_000)
    } else if (succeeded(outcome)) {
      answer = outcome
      if (next.said) showToast(next.said)
      await note(act, { isSent: false, saved: [...act.saved, outcome.savedId ?? null] })
    } else return refuse(act, outcome)
  }
  await note(act, { isForgotten: !act.wasLost || steps.every(isHarmless) })
  const others = act.isPartly && { isPartly: true, msg: '部分内容已由他人处理，请核对' }
  return { ...answer, name, savedId: act.saved[0] ?? undefined, ...others }
}

const running = new Map<string, { act: Act; end: Promise<Answer> }>()

export const runningActs = () => [...running.values()].map(({ act }) => act)

/** Works on an act until it is over or somebody has to decide; who comes later waits for the same end. */
export const run = (act: Act, restsOn: Basis = []) => {
  const { id } = act
  if (!running.has(id)) running.set(id, { act, end: proceed(act, restsOn).finally(() => running.delete(id)) })
  return running.get(id)!.end
}

/** What this user has said within the last hour, and now says again. Of what is half done he may have corrected the rest. */
const findEarlier = async (one: Act) => {
  const isSame = (earlier: Act) => {
    const done = isOwed(earlier) ? earlier.saved.length : Infinity
    const contentsOf = ({ name, steps, since }: Act) => {
      const sent = steps.map(({ path, of, body }, place) => (place < done ? { path, body } : { path, of }))
      return [isOwed(earlier) ? sent : [name, ...sent], since] as const
    }
    return sameId(earlier.userId, one.userId) && isSaidAgain(contentsOf(earlier), contentsOf(one))
  }
  return [...(await readActs()), ...runningActs()].findLast(isSame)
}

const draft = async (
  name: string,
  steps: readonly (Step | undefined)[],
  more: Partial<Act>,
): Promise<Act | undefined> => {
  if (steps.includes(undefined)) return undefined
  const since = Date.now()
  return {
    id: `${since} ${Math.random()}`,
    name,
    userId: await readUser(),
    steps: JSON.parse(JSON.stringify(steps)),
    since,
    touched: since,
    before: [],
    saved: [],
    ...more,
  }
}

/**
 * For what is done many times in the same way, such as making a piece: the next one is another one. It is written down,
 * and only `run` sends it. Once its first step is done, the others follow by themselves.
 */
export const keep = async (name: string, steps: readonly (Step | undefined)[]) => {
  const one = await draft(name, steps, { isKept: true })
  if (one) await note(one)
  return one
}

/**
 * Does what belongs together, and each of it once. It is written down first, and goes on until all is done, whatever
 * becomes of the screen and the app. The first step rests on what the user saw. The answer is that of the last step, with
 * the id that the first has stored; without a code nothing has arrived.
 */
export const act = async (name: string, steps: readonly (Step | undefined)[], ...restsOn: Basis) => {
  const one = await draft(name, steps, { isBound: restsOn.length > 0 })
  if (!one) return undefined
  const earlier = await findEarlier(one)
  if (!earlier) return run(one, restsOn)
  // after a refusal he may have corrected the rest
  if (isOwed(earlier) && earlier.isOpen) earlier.steps = one.steps
  const isRunning = running.has(earlier.id)
  if (isRunning) showToast(unheard)
  const isMeant = earlier.isOpen || (isOwed(earlier) && !isRunning)
  const savedId = earlier.saved[0] ?? undefined
  const answer = isOver(earlier) ? { code: 200, name, savedId } : await run(earlier, restsOn)
  // of a change there is only one
  if (isMeant || !succeeded(answer) || one.steps.every(isHarmless)) return answer
  const state = await lookFirst(one.steps[0]!, restsOn)
  // another one can't be added, and this one is there
  if (state !== 'same') return isLate(state) ? answer : state
  const message = `“${name}”刚才已经提交过，并且已经记入。是否再记一次？`
  const isAnother = (await ask({ title: '请核对', message, buttons: ['不再记入', '再记一次'] })) === 1
  if (!isAnother) return answer
  // he knows by now that it is done: the next pallet is just another one
  await note(earlier, { isForgotten: true })
  return run(one, restsOn)
}

/** Stores a record: a new one once, however often it is pressed. */
export const saveOnce = <B extends object>(operation: Save<B>, body: B, ...restsOn: Basis) =>
  act(nameOf(body), [step(operation, body)], ...restsOn)
