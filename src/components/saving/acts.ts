import { sameId } from '../../records/fields'
import { lookFirst, succeeded, type Answer, type Save } from '../../services/api'
import { isSaidAgain, nameOf } from '../../services/contents'
import { isOutdated } from '../../services/decisions'
import { readUser, unheard } from '../../services/insist'
import { showToast } from '../../services/toast'
import { visitNow } from '../overlays'
import { isOwed, note, readActs, type Act } from './journal'
import { restOf, titleOf } from './names'
import { actsUnderway, finish, insistOn, isUnderway, onlyLook, perform, type Basis } from './proceed'
import { isHarmless, type Amount, type Step } from './truth'

// What somebody does with one press is an act: one request, or several that belong together. It is written down (journal)
// and taken step by step (proceed), in the next start as well (aftermath), until its user knows what became of it. Only till
// then may the same, said again, be that one.

/** One request of an act. Where it adds to an amount or takes from it, no record shows that: an `amountIn` says where to look. */
export const step = <B>(operation: Pick<Save<B>, 'write'>, body: NoInfer<B>, amount?: Amount): Step | undefined => {
  const write = operation.write(body)
  return write && { ...write, amount }
}

/** Stands for the id that an earlier step of the same act has stored; they are counted from 0. */
export const savedBy = (place: number) => `\uE000${place}\uE000`

/** The pictures of a new record have other names each time that they are uploaded. */
const withoutNames = (body: object = {}) => JSON.parse(JSON.stringify(body).replace(/[^"\\]+\.(png|jpe?g)/gi, ''))

/**
 * What this user says again without knowing yet what became of it. Of what is half done he may have corrected the rest: in the
 * same form all of it, elsewhere what it says about the same records.
 */
const findEarlier = async (one: Act) => {
  const isSame = (earlier: Act) => {
    const isHere = earlier.visit === one.visit
    const isHalfDone = isOwed(earlier) && !isUnderway(earlier)
    const contentsOf = ({ name, steps, since }: Act) => {
      const said = steps.map(({ path, of, body, about }, place) => {
        if (isHalfDone && place >= earlier.saved.length) return isHere ? undefined : { path, of }
        return { path, said: about ?? (of ? body : withoutNames(body)) }
      })
      return [isHalfDone && isHere ? said : [name, ...said], since] as const
    }
    return sameId(earlier.userId, one.userId) && isSaidAgain(contentsOf(earlier), contentsOf(one))
  }
  return [...(await readActs()), ...actsUnderway()].findLast(isSame)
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
    state: 'going',
    ...more,
  }
}

/**
 * For what is done many times in the same way, such as making a piece: the next one is another one. It is written down,
 * and only `perform` sends it. Once its first step is done, the others follow by themselves.
 */
export const keep = async (name: string, steps: readonly (Step | undefined)[]) => {
  const one = await draft(name, steps, { isKept: true })
  if (one) await note(one)
  return one
}

/** Asks whether what turns out to be stored already is stored once more. */
const addAnother = async (one: Act, answer: Answer, restsOn: Basis) => {
  // of a change there is only one
  if (one.steps.every(isHarmless)) return answer
  const state = await lookFirst(one.steps[0]!, restsOn)
  // another one can't be added, and this one is there
  if (state && state !== 'same') return isOutdated(state) ? answer : state
  const message = `“${one.name}”刚才已经提交过，并且已经记入。是否再记一次？`
  return (await insistOn({ title: '请核对', message, buttons: ['不再记入', '再记一次'] }))
    ? perform(one, restsOn)
    : answer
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
  if (!earlier) return perform(one, restsOn)
  // in another form he may mean another one
  const mayDiffer = earlier.visit !== one.visit && !isHarmless(one.steps[0]!)
  const isOnItsWay = isUnderway(earlier)
  if (isOnItsWay) showToast(unheard)
  if (isOnItsWay || !isOwed(earlier)) {
    const answer = await perform(earlier, onlyLook)
    if (succeeded(answer)) return addAnother(one, answer, restsOn)
    if (!isOnItsWay && answer.code === undefined) {
      // it has not arrived, and is sent as he says it now
      await note(earlier, 'forgotten')
      return perform(one, restsOn)
    }
    if (!answer.isPartly || !mayDiffer) return answer
  }
  const message = `“${titleOf(earlier)}”只记入了一部分，${restOf(earlier)}。是继续完成，还是另记一次？`
  if (mayDiffer && !(await insistOn({ title: '请核对', message, buttons: ['另记一次', '继续完成'] })))
    return perform(one, restsOn)
  return finish(earlier, { steps: one.steps, since: one.since, visit: one.visit })
}

/** Stores a record: a new one once, however often it is pressed. */
export const saveOnce = <B extends object>(operation: Save<B>, body: B, ...restsOn: Basis) =>
  act(nameOf(body), [step(operation, body)], ...restsOn)
