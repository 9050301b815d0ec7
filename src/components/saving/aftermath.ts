import { sameId } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'
import { emit } from '../../services/events'
import { readUser } from '../../services/insist'
import { ask } from '../ask'
import { run, runningActs } from './acts'
import { claim, isLeft, isOver, note, readActs, type Act } from './journal'

/** Tells somebody who is elsewhere by now what became of it. `again` sends once more what has not arrived. */
export const tell = async (answer: Answer | undefined, again?: () => unknown) => {
  const name = answer?.name ? `“${answer.name}”` : '刚才的内容'
  const isDone = succeeded(answer)
  const outcome = isDone ? '已提交' : answer?.isPartly ? '' : '没有提交成功'
  const message = [name + outcome, (!isDone || answer.isPartly) && answer?.msg].filter(Boolean).join('：')
  const choice = await ask({ message, buttons: isDone || !again ? ['确定'] : ['放弃', '重新提交'] })
  if (choice === 1) again?.()
}

/** What an act of an earlier start has come to. What a fault of the backend holds up goes on the next time. */
const tellOf = async (act: Act, answer: Answer) => {
  if (succeeded(answer) || act.saved.length) return act.isOpen || isOver(act) ? tell(answer) : undefined
  await note(act, { isForgotten: true })
  const again = async () => tell(await run({ ...act, isForgotten: false }))
  return tell(answer, act.isBound ? undefined : again)
}

/** What has not arrived at all is sent once more only if its user says so. */
const isWanted = async () => undefined

/** Goes on with what an app that was closed has begun, and with what a refusal has held up. */
export const goOn = async () => {
  // nobody else touches what is worked on here
  for (const act of runningActs()) void note(act)
  const userId = await readUser()
  for (const act of (await readActs()).filter(each => sameId(each.userId, userId) && isLeft(each))) {
    const own = await claim(act)
    if (!own) continue
    const answer = await run(own, own.saved.length ? [] : [isWanted])
    emit('settled', true)
    await tellOf(own, answer)
  }
}
