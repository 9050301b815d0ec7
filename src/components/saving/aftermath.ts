import { sameId } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'
import { emit } from '../../services/events'
import { readUser } from '../../services/insist'
import { ask } from '../ask'
import { run, runningActs } from './acts'
import { claim, isLeft, note, readActs, type Act } from './journal'

/** Tells somebody who is elsewhere by now what became of it. `again` sends once more what has not arrived. */
export const tell = async (answer: Answer | undefined, again?: () => unknown) => {
  const name = answer?.name ? `“${answer.name}”` : '刚才的内容'
  const isDone = succeeded(answer)
  const message = isDone ? `${name}已提交` : `${name}没有提交成功${answer?.msg ? `：${answer.msg}` : ''}`
  const choice = await ask({ message, buttons: isDone || !again ? ['确定'] : ['放弃', '重新提交'] })
  if (choice === 1) again?.()
}

const tellOf = async (act: Act, answer: Answer) => {
  if (succeeded(answer) || (act.saved.length && act.isForgotten)) return tell(answer)
  if (!act.saved.length) {
    await note(act, { isForgotten: true })
    const again = async () => tell(await run({ ...act, isForgotten: false }))
    return tell(answer, act.isBound ? undefined : again)
  }
  const message = `“${act.name}”${answer.msg ?? ''}`
  const isGivenUp = (await ask({ message, buttons: ['不再尝试', '以后再试'] })) === 0
  await note(act, { isForgotten: isGivenUp, touched: Date.now() + 3_600_000 })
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
