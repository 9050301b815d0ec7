import { sameId } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'
import { emit } from '../../services/events'
import { readUser } from '../../services/insist'
import { isUnsure } from '../../services/decisions'
import { claim, isLeft, isOwed, isUndecided, note, readActs, type Act } from './journal'
import { restOf, titleOf } from './names'
import { actsUnderway, insistOn, isUnderway, onlyLook, perform } from './proceed'
import { isHarmless } from './truth'

/** Tells somebody who is elsewhere by now what became of it. `again` sends once more what has not arrived. */
export const tell = async (answer: Answer | undefined, again?: () => unknown): Promise<void> => {
  if (isUnsure(answer)) return
  const name = answer?.name ? `“${answer.name}”` : '刚才的内容'
  const isDone = succeeded(answer)
  const outcome = isDone ? '已提交' : answer?.isPartly ? '' : '没有提交成功'
  const message = [name + outcome, (!isDone || answer.isPartly) && answer?.msg].filter(Boolean).join('：')
  // what is half done goes on as it is
  const repeat = answer?.isPartly ? answer.goOn && (async () => tell(await answer.goOn!())) : again
  const choice = await insistOn({ message, buttons: isDone || !repeat ? ['确定'] : ['放弃', '重新提交'] })
  await (choice === 1 ? repeat?.() : answer?.giveUp?.())
}

/** Goes on with an act of an earlier start, or one that was held up, and tells what it has come to. */
const resume = async (act: Act) => {
  const answer = await perform(act, onlyLook)
  // what a fault holds up goes on by itself
  if (isOwed(act) && act.state === 'going') return
  emit('settled', true)
  // pieces are counted, not told
  if (act.isKept) return
  // a change would go over what others have changed since
  const isRepeatable = !act.isBound && !isHarmless(act.steps[0]!)
  await tell(answer, isRepeatable ? async () => tell(await perform(act)) : undefined)
  if (act.state === 'waiting' && !act.saved.length) await note(act, 'forgotten')
}

/** Goes on with what an app that was closed has begun, and with what was held up. */
export const goOn = async () => {
  // nobody else touches what is worked on here
  await Promise.all(actsUnderway().map(act => note(act)))
  const userId = await readUser()
  // a piece belongs to its station, whoever stands there by now
  const isOwn = (act: Act) => act.isKept || sameId(act.userId, userId)
  const own = (await readActs()).filter(isOwn)
  for (const act of own.filter(isUndecided)) {
    await note(act)
    // by now he may have put it right in another way: nothing is sent again
    await tell({ name: titleOf(act), isPartly: true, msg: restOf(act) })
    await note(act, 'told')
  }
  for (const act of own.filter(isLeft)) {
    const claimed = await claim(act)
    // its user may have pressed again at this very moment
    if (claimed && !isUnderway(claimed)) await resume(claimed)
  }
}
