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
  /** Who leaves the form while something is half done decides about it first. */
  const leaveRest = useRef<{ ask: () => void; giveUp?: () => Promise<void> }>(undefined)
  useEffect(() => () => leaveRest.current?.ask(), [])
  const submit = async (work: () => Result | Promise<Result>, outcome: Outcome = {}): Promise<Answer | undefined> => {
    const { question, refreshes = [], success, failure, leave, isForm } = outcome
    hideToast()
    const user = readUser()
    const wrong = isForm && fault()
    if (!wrong && question && !(await isSure(question))) return undefined
    const rest = leaveRest.current
    leaveRest.current = undefined
    // beside a button that fills in nothing, whatever else there is goes on
    const result = wrong || (await (isForm ? send(work) : work()))
    const [text, answer] = typeof result === 'string' ? [result] : [undefined, result]
    const done = succeeded(answer) ? answer : undefined
    const isOld = isLate(answer)
    // who decides too late sees an old list; who fills in a form goes on with it
    const isRefused = answer?.code !== undefined && !isForm
    // who goes to look finds what there is by now
    if (done || isOld || isRefused || isUnsure(answer)) [refreshes].flat().forEach(refresh)
    if (isOld) emit('settled', true)
    const told = async (again?: () => unknown) => {
      await waitFor(await user)
      await tell(text ? { msg: text } : answer, again)
    }
    const isNothing = !!text || answer?.code === undefined
    // a press by which nothing was stored leaves the earlier one half done
    const isStored = done || answer?.isPartly
    leaveRest.current = answer?.goOn ? { ask: () => void told(), giveUp: answer.giveUp } : isStored ? undefined : rest
    // he has put it right in his own way
    if (done && isForm) void rest?.giveUp?.()
    if (place.current === 'gone') {
      if (isNothing && rest) return void rest.ask()
      const again = done || isOld || answer?.isStale ? undefined : () => void submit(work, outcome)
      if (isForm || !done || done.isPartly) await told(again)
      return done
    }
    const tooLate = isForm ? '已由他人处理，请返回后重新打开' : undefined
    const said = done
      ? done.isPartly
        ? done.msg
        : success
      : (text ?? ((isOld && tooLate) || failureText(answer, failure)))
    if (said) showToast(said)
    // who leaves the form then finds the list, not the old detail
    if (isOld && isForm) finishScreen(key)
    const ends = done ?? (isOutdated(answer) && !isForm ? answer : undefined)
    if (!leave || !ends) return done
    if (place.current === 'here') {
      leave(ends)
      finishScreen(key)
    } else closeScreen(key)
    return done
  }
  return submit
}
