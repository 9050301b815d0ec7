import { isStill } from '../../models'
import { sameId, type Id } from '../../records/fields'
import { isFault, isKnown, lookFirst, sendWrite, succeeded, type Answer, type Save } from '../../services/api'
import { isSaidAgain, nameOf } from '../../services/contents'
import { entityOf, forget, isOutdated, type Look } from '../../services/decisions'
import { insist, pause, readUser, unheard, waitFor } from '../../services/insist'
import { showToast } from '../../services/toast'
import { ask, type Question } from '../ask'
import { visitNow } from '../overlays'
import { isOver, isOwed, note, readActs, type Act } from './journal'
import { findOut, isHarmless, readBefore, type Amount, type Before, type Finding, type Step } from './truth'

// `act` writes down what belongs together, and `proceed` goes from step to step: `take` sends one, or finds out what became
// of it (truth). Until the first has arrived nothing has happened. From then on the rest is owed, and goes on in the next
// start as well (aftermath), from where it stands in the journal. There it stays until its user knows what became of it: only
// till then may the same, said again, be that one.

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
/** Its user has gone to look: nothing was decided. */
export const isUnsure = (answer: Answer | undefined) => answer?.msg === lookAgain.msg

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

const isFound = (finding: Finding | undefined): finding is Extract<Finding, { code: 200 }> =>
  !!finding && finding !== 'missing' && 'code' in finding

/** What the backend shows of the next step after it was sent; nothing when no answer came. */
const look = async (act: Act, next: Step, isLate: boolean) => {
  const place = act.saved.length
  // ids of other kinds of records may be the same
  const known = act.saved.filter((_, at) => entityOf(act.steps[at]!.path) === entityOf(next.path))
  const finding = await findOut(next, act.before[place] ?? null, known, isLate)
  if (isFound(finding)) {
    // as after an answer, his old screens know no more than those of others
    forget(next)
    act.isShared ||= !place && (isHarmless(next) || isLate)
  }
  return finding
}

/** What became of the next step, which was sent by this press or by an earlier one. */
const settle = async (act: Act, next: Step, isEarlier: boolean): Promise<Answer | 'missing'> => {
  const finding = await insist(isLater => look(act, next, isEarlier || isLater), ownerOf(act))
  if (finding === 'missing' || isFound(finding)) return finding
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
  act.remark = '部分内容已由他人处理，请核对'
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
  await note(act, { isSent: true, isOpen: false, isShared: false, isForgotten: false })
  const begun = Date.now()
  const answer = await sendWrite(next)
  act.wasLost ||= !answer
  const isLate = () => Date.now() - begun > 4000
  if (!answer) {
    const truth = await settle(act, next, isLate())
    if (truth !== 'missing' || !act.isSent || isHarmless(next)) return truth
    // the connection may have broken while the backend was still at it
    await pause(2000)
    return settle(act, next, isLate())
  }
  // a fault may come after it was stored, which nothing shows of an empty list
  const truth = isFault(answer) && next.amount?.seenIn.length !== 0 ? await look(act, next, isLate()) : 'missing'
  // a record can still be told from others later
  act.isSent = truth !== 'missing' || (act.saved.length > 0 && isFault(answer) && !next.amount)
  // the slower it is, the less the figures alone can tell
  if (!act.saved.length && truth && truth !== 'missing' && !isFound(truth) && truth.figures)
    return settle(act, next, true)
  return isFound(truth) ? truth : answer
}

/** A refusal of the first step ends an act. What is owed waits for its user, but for a fault, which may pass by itself. */
const refuse = async (act: Act, answer: Answer): Promise<Answer> => {
  const { name, saved, since, isKept } = act
  const isFirst = !saved.length
  if (isUnsure(answer)) {
    // he has gone to look
    await note(act, { isSent: true, wasLost: true, isOpen: isKept && isFirst, touched: Date.now() + 600_000 })
    return { ...answer, name }
  }
  const isPassing = !isFirst && !isKnown(answer) && Date.now() - since < 600_000
  // the material of a piece is booked as far as the backend takes it
  await note(act, { wasLost: true, isOpen: !isPassing, isForgotten: isFirst || (isKept && !isPassing) })
  if (isFirst) return { ...answer, name }
  const msg = ['其余内容尚未记入', answer.msg].filter(Boolean).join('：')
  // by then he may have done it in the form
  const goOn = async () => {
    const now = (await readActs()).find(({ id }) => id === act.id)
    return now ? run(now) : { code: 200, name }
  }
  return { ...answer, name, isPartly: true, msg, ...(!isPassing && { goOn }) }
}

/** Takes one step after the other. As long as the first has not arrived, there is nothing to go on with. */
const proceed = async (act: Act, restsOn: Basis): Promise<Answer> => {
  const { name, steps } = act
  let answer: Answer = { code: 200 }
  for (let wait = 3000; !isOver(act);) {
    const isFirst = !act.saved.length
    if (!isFirst) await waitFor(ownerOf(act))
    const next = fillIn(steps[act.saved.length]!, act.saved)
    const outcome = await take(act, next, restsOn)
    if (outcome === 'missing') {
      // what was never sent can't arrive any more
      await note(act, { isOpen: isFirst, isForgotten: isFirst && !act.isSent && !act.isKept })
      if (isFirst) return { name }
      showToast(unheard)
      // it may still be on its way
      await pause(isHarmless(next) ? wait : Math.max(wait, 10_000))
      wait = Math.min(2 * wait, 60_000)
    } else if (succeeded(outcome)) {
      answer = outcome
      if (next.said) showToast(next.said)
      await note(act, { isSent: false, isOpen: false, saved: [...act.saved, outcome.savedId ?? null] })
    } else if (next.refusal !== undefined && !isUnsure(outcome)) {
      const { remark: told = '' } = act
      const remark = told.includes(next.refusal) ? told : `${told}\n${next.refusal}`.trim()
      await note(act, { isSent: false, isOpen: false, saved: [...act.saved, null], remark })
    } else return refuse(act, outcome)
  }
  // its user is told now: the next time it is another one
  await note(act, { isForgotten: true })
  const { remark } = act
  return { ...answer, name, savedId: act.saved[0] ?? undefined, ...(remark && { isPartly: true, msg: remark }) }
}

const running = new Map<string, { act: Act; end: Promise<Answer> }>()

export const runningActs = () => [...running.values()].map(({ act }) => act)

/** Works on an act until it is over or somebody has to decide; who comes later waits for the same end. */
export const run = (act: Act, restsOn: Basis = []) => {
  const { id } = act
  if (!running.has(id)) running.set(id, { act, end: proceed(act, restsOn).finally(() => running.delete(id)) })
  return running.get(id)!.end
}

/** The pictures of a new record have other names each time that they are uploaded. */
const withoutNames = (body: object = {}) => JSON.parse(JSON.stringify(body).replace(/[^"\\]+\.(png|jpe?g)/gi, ''))

/**
 * What this user says again without knowing yet what became of it. Of what is half done he may have corrected the rest: in the
 * same form all of it, elsewhere what it says about the same records.
 */
const findEarlier = async (one: Act) => {
  const isSame = (earlier: Act) => {
    const isHere = earlier.visit === one.visit
    const isHeldUp = isOwed(earlier) && !running.has(earlier.id)
    const done = isHeldUp ? earlier.saved.length : Infinity
    // what was refused may have been refused for its pictures
    const hasNames = isHere || running.has(earlier.id) || (isHeldUp && earlier.isOpen)
    const contentsOf = ({ name, steps, since }: Act) => {
      const sent = steps.map(({ path, of, body, amount }, place) => {
        if (place >= done) return isHere ? undefined : { path, of }
        return { path, body: of || hasNames ? body : withoutNames(body), about: amount?.about }
      })
      return [isHeldUp && isHere ? sent : [name, ...sent], since] as const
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
  const visit = visitNow()
  return {
    id: `${since} ${Math.random()}`,
    name,
    userId: await readUser(),
    visit,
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

/** For what has not arrived: it is sent once more only if its user says so. */
export const isWanted = async () => undefined

/** Asks whether what turns out to be stored already is stored once more. */
const addAnother = async (one: Act, answer: Answer, restsOn: Basis) => {
  // of a change there is only one
  if (one.steps.every(isHarmless)) return answer
  const state = await lookFirst(one.steps[0]!, restsOn)
  // another one can't be added, and this one is there
  if (state !== 'same') return isOutdated(state) ? answer : state
  const message = `“${one.name}”刚才已经提交过，并且已经记入。是否再记一次？`
  return (await insistOn({ title: '请核对', message, buttons: ['不再记入', '再记一次'] })) ? run(one, restsOn) : answer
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
  // in another form he may mean another one
  const mayDiffer = earlier.visit !== one.visit && !isHarmless(one.steps[0]!)
  const isRunning = running.has(earlier.id)
  if (isRunning) showToast(unheard)
  if (isRunning || !isOwed(earlier)) {
    const answer = await run(earlier, [isWanted])
    if (succeeded(answer)) return addAnother(one, answer, restsOn)
    if (!isRunning && answer.code === undefined) {
      // it has not arrived, and is sent as he says it now
      await note(earlier, { isForgotten: true })
      return run(one, restsOn)
    }
    if (!answer.isPartly || !mayDiffer) return answer
  }
  const message = `“${earlier.name}”此前只记入了一部分。是继续完成，还是另记一次？`
  if (mayDiffer && !(await insistOn({ title: '请核对', message, buttons: ['另记一次', '继续完成'] })))
    return run(one, restsOn)
  // it may have gone on meanwhile
  const now = (await readActs()).find(({ id }) => id === earlier.id)
  return now ? run({ ...now, steps: one.steps, since: one.since, visit: one.visit }) : { code: 200, name }
}

/** Stores a record: a new one once, however often it is pressed. */
export const saveOnce = <B extends object>(operation: Save<B>, body: B, ...restsOn: Basis) =>
  act(nameOf(body), [step(operation, body)], ...restsOn)
