import { useContext, useEffect, useRef } from 'react'
import { succeeded, type Answer } from '../../services/api'
import { isLate, isOutdated, isUnsure } from '../../services/decisions'
import { emit, refresh, type RefreshEvent } from '../../services/events'
import { readUser, waitFor } from '../../services/insist'
import { closeScreen, finishScreen } from '../../services/navigation'
import { hideToast, showToast } from '../../services/toast'
import { isSure, type Question } from '../ask'
import { useFormFault, useSending } from '../faults'
import { ScreenKey, usePlace } from '../screenContext'
import { tell } from './aftermath'

/** What became of a save: the backend's answer, nothing when none came, or why nothing was sent. */
export type Result = Answer | string | undefined

export interface Outcome {
  /** Asked before anything is sent: for a deletion, and whatever else cannot be taken back. */
  question?: Question
  /** The lists that show what has changed. */
  refreshes?: RefreshEvent | readonly RefreshEvent[]
  /** The toast after a success; mostly the closing screen says enough. */
  success?: string
  failure?: string
  /** Where a success leads, as long as the user is still here. Without it the screen stays. */
  leave?: (answer: Answer) => void
  /** Something is typed here: it is sent once its numbers are some, and stays also when somebody else was faster. */
  isForm?: boolean
}

const networkFailure = '保存失败，请检查网络'

/** The backend's own reason where it gave one; the network is blamed only when no answer came. */
export const failureText = (answer: Answer | undefined, failure = networkFailure) => {
  if (answer?.code === undefined) return failure
  if (isLate(answer) || isUnsure(answer) || answer.isPartly) return answer.msg!
  const [what] = failure.split(/[，,！!。]/)
  return answer.msg
    ? `${what}：${answer.msg}`
    : failure.replace(/请检查网络(?:，?重新(发送|尝试))?/, (_, again = '尝试') => `请重新${again}`)
}

/** What is said to who is still on the screen. */
const textOf = (result: Result, { success, failure, isForm }: Outcome) => {
  if (typeof result === 'string') return result
  if (succeeded(result)) return result.isPartly ? result.msg : success
  return isForm && isLate(result) ? '已由他人处理，请返回后重新打开' : failureText(result, failure)
}

/** Who was refused in a form goes on with it; whoever decides, or goes to look, finds what there is by now. */
const tellLists = (answer: Answer, { refreshes = [], isForm }: Outcome) => {
  const isNews = isForm ? succeeded(answer) || isLate(answer) || isUnsure(answer) : answer.code !== undefined
  if (isNews) [refreshes].flat().forEach(refresh)
  if (isLate(answer)) emit('settled', true)
}

/**
 * For whatever saves, books or deletes. Says what became of it, tells the lists, and leaves; resolves to the answer
 * if it is a success, else to nothing. Who has left the screen meanwhile is not moved again.
 *
 *   const submit = useSubmit()
 *   const accept = () => submit(() => putMeetingRecord({ id, isAccept: 1 }), { refreshes: 'refreshMeeting' })
 */
export function useSubmit() {
  const key = useContext(ScreenKey)
  const place = usePlace()
  const send = useSending()
  const fault = useFormFault()
  /** What is half done: who leaves the form decides about it first. */
  const rest = useRef<{ ask: () => void; giveUp?: () => Promise<void> }>(undefined)
  useEffect(() => () => rest.current?.ask(), [])
  const leadOn = (answer: Answer, { leave, isForm }: Outcome) => {
    // who leaves the form then finds the list, not the old detail
    if (isForm && isLate(answer)) return finishScreen(key)
    if (!leave || !(succeeded(answer) || isOutdated(answer))) return
    if (place.current === 'below') return closeScreen(key)
    leave(answer)
    finishScreen(key)
  }
  const submit = async (work: () => Result | Promise<Result>, outcome: Outcome = {}): Promise<Answer | undefined> => {
    const { question, isForm } = outcome
    hideToast()
    const wrong = isForm && fault()
    if (wrong) return void showToast(wrong)
    if (question && !(await isSure(question))) return undefined
    const user = readUser()
    const earlier = rest.current
    rest.current = undefined
    // beside a button that fills in nothing, whatever else there is goes on
    const result = await (isForm ? send(work) : work())
    const answer: Answer = typeof result === 'string' ? { msg: result } : (result ?? {})
    const done = succeeded(answer) ? answer : undefined
    tellLists(answer, outcome)
    const tellHim = async (again?: () => unknown) => {
      await waitFor(await user)
      await tell(answer, again)
    }
    // a press by which nothing was stored leaves the earlier one half done
    if (!done && !answer.isPartly) rest.current = earlier
    else rest.current = answer.goOn && { ask: () => void tellHim(), giveUp: answer.giveUp }
    // he has put it right in his own way
    if (done && isForm) void earlier?.giveUp?.()
    if (place.current === 'gone') {
      const again = isLate(answer) || answer.isStale ? undefined : () => void submit(work, outcome)
      // he has left while this was being sent, and decides about the earlier one now
      if (earlier && answer.code === undefined) earlier.ask()
      else if (isForm || !done || done.isPartly) await tellHim(again)
      return done
    }
    const text = textOf(result, outcome)
    if (text) showToast(text)
    leadOn(answer, outcome)
    return done
  }
  return submit
}
