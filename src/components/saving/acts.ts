import { sameId, type Id } from '../../records/fields'
import { lookFirst, sendWrite, succeeded, type Answer, type Save } from '../../services/api'
import { isSaidAgain, nameOf } from '../../services/contents'
import { entityOf, isLate, outdated, type Look } from '../../services/decisions'
import { insist, pause, readUser, unheard } from '../../services/insist'
import { showToast } from '../../services/toast'
import { ask } from '../ask'
import { isOver, isOwed, note, readActs, type Act } from './journal'
import { findOut, isHarmless, isWantedStill, readBefore, type Amount, type Before, type Step } from './truth'

type Basis = readonly (object | Look)[]

/**
 * One request of an act. Where it adds to an amount or takes from it, no record shows that: an `amountIn` says where to
 * look. A later step that changes a record may name fields as they were: it is left out when it comes late and somebody
 * else has changed them. `otherwise` is sent when the step is refused, and takes back what came before.
 */
export const step = <B>(
  operation: Pick<Save<B>, 'write'>,
  body: NoInfer<B>,
  before?: Amount | Partial<NoInfer<B>>,
  otherwise?: Step,
): Step | undefined => {
  const write = operation.write(body)
  const isAmount = (it: object): it is Amount => 'seenIn' in it
  return write && { ...write, ...(before && (isAmount(before) ? { amount: before } : { shown: before })), otherwise }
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
    act.isShared ||= isLate && !place && isHarmless(next)
    return finding
  }
  // only who stands there can tell his own from what others have booked
  const message = `“${act.name}”提交后没有收到答复。${finding.figures}是否已经记入？`
  const choice = await ask({ title: '请核对', message, buttons: ['先去查看', '尚未记入', '已经记入'] })
  return choice === 2 ? { code: 200 } : choice === 1 ? 'missing' : lookAgain
}

/** Before the first request: whether it may be sent, and what the backend shows now. Nothing when it does not answer. */
const begin = async (act: Act, restsOn: Basis) => {
  const [state, ...before] = await Promise.all([
    lookFirst(act.steps[0]!, restsOn),
    ...act.steps.map((next, place) => (isHarmless(next) && (place || restsOn.length) ? null : readBefore(next))),
  ])
  act.before = before as Before[]
  return before.includes(undefined) ? undefined : state
}

/** The same before a later step, which goes on by itself unless something has held it up. */
const goOnWith = async (act: Act, next: Step): Promise<Answer | 'same' | undefined> => {
  if (!act.wasLost && !act.isOpen) return 'same'
  const [isWanted, state] = await Promise.all([isWantedStill(next), lookFirst(next, next.shown ? [next.shown] : [])])
  if (isWanted === false) return outdated
  if (!isWanted || !state) return undefined
  // somebody else has gone on with its record
  return state === 'same' ? state : { code: 200 }
}

/** The answer to the next step, or that it has not arrived. */
const take = async (act: Act, next: Step, restsOn: Basis): Promise<Answer | 'missing'> => {
  if (act.isSent || (act.isShared && !isHarmless(next))) {
    const earlier = await settle(act, next, true)
    if (earlier !== 'missing') return earlier
  }
  const state = await (act.saved.length ? goOnWith(act, next) : begin(act, restsOn))
  if (state !== 'same') return state ?? 'missing'
  await note(act, { isSent: true, isShared: false })
  const answer = await sendWrite(next)
  act.wasLost ||= !answer
  return answer ?? settle(act, next, false)
}

/** Takes one step after the other. As long as the first has not arrived, there is nothing to go on with. */
const proceed = async (act: Act, restsOn: Basis): Promise<Answer> => {
  const { name } = act
  let answer: Answer = { code: 200 }
  while (!isOver(act)) {
    const isFirst = !act.saved.length
    const next = fillIn(act.steps[act.saved.length]!, act.saved)
    const outcome = await take(act, next, restsOn)
    if (outcome === 'missing') {
      await note(act, { isOpen: isFirst })
      if (isFirst) return { name }
      // it may still be on its way
      await pause(isHarmless(next) ? 3000 : 10_000)
    } else if (succeeded(outcome)) {
      answer = outcome
      if (next.said) showToast(next.said)
      await note(act, { isSent: false, saved: [...act.saved, outcome.savedId ?? null] })
    } else if (next.otherwise && outcome !== lookAgain) {
      const steps = [...act.steps.slice(0, act.saved.length), next.otherwise]
      await note(act, { isSent: false, refusal: outcome, steps })
    } else {
      const isUnsure = outcome === lookAgain
      const isOff = isFirst ? !isUnsure : outcome === outdated
      await note(act, { isSent: isUnsure, isOpen: true, isForgotten: isOff })
      const isPartly = !isOff && !isUnsure
      const msg = isPartly ? ['其余内容尚未记入', outcome.msg].filter(Boolean).join('：') : outcome.msg
      return { ...outcome, name, msg, ...(isPartly && { isPartly }) }
    }
  }
  const { refusal, wasLost, steps, saved } = act
  await note(act, { isForgotten: !!refusal || !wasLost || steps.every(isHarmless) })
  return refusal ? { ...refusal, name } : { ...answer, name, savedId: saved[0] ?? undefined }
}

const running = new Map<string, { act: Act; end: Promise<Answer> }>()

export const runningActs = () => [...running.values()].map(({ act }) => act)

/** Works on an act until it is over or somebody has to decide; who comes later waits for the same end. */
export const run = (act: Act, restsOn: Basis = []) => {
  const { id } = act
  if (!running.has(id)) running.set(id, { act, end: proceed(act, restsOn).finally(() => running.delete(id)) })
  return running.get(id)!.end
}

/** The same that this user has done within the last hour, as far as he cannot know what became of it. */
const findEarlier = async ({ userId, steps, since }: Act) => {
  const contentsOf = (some: readonly Step[]) => some.map(({ path, body, about }) => ({ path, body, about }))
  return [...(await readActs()), ...runningActs()].findLast(one => {
    // by what has been done of it the screen may have worked out another rest
    const most = isOwed(one) && one.isOpen ? 1 : undefined
    const [earlier, now] = [one.steps, steps].map(each => contentsOf(each.slice(0, most)))
    return sameId(one.userId, userId) && isSaidAgain([earlier, one.since], [now, since])
  })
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
  if (running.has(earlier.id)) showToast(unheard)
  const isMeant = earlier.isOpen
  const savedId = earlier.saved[0] ?? undefined
  const answer = isOver(earlier) ? { code: 200, name, savedId } : await run(earlier, restsOn)
  // a decision cannot be made twice
  if (isMeant || !succeeded(answer) || isHarmless(one.steps[0]!)) return answer
  const state = await lookFirst(one.steps[0]!, restsOn)
  // another one can't be added, and this one is there
  if (isLate(state === 'same' ? undefined : state)) return answer
  if (state !== 'same') return state
  const message = `“${name}”刚才已经提交过，并且已经记入。是否再记一次？`
  const isAnother = (await ask({ title: '请核对', message, buttons: ['不再记入', '再记一次'] })) === 1
  return isAnother ? run(one, restsOn) : answer
}

/** Stores a record: a new one once, however often it is pressed. */
export const saveOnce = <B extends object>(operation: Save<B>, body: B, ...restsOn: Basis) =>
  act(nameOf(body), [step(operation, body)], ...restsOn)
