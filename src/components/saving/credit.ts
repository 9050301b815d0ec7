import { getState, readRows } from '../../models'
import { sameId, type Id } from '../../records/fields'
import type { CentsFlowEntry } from '../../records/kaizen'
import { succeeded } from '../../services/api'
import { putCents, putCentsFlow } from '../../services/operations/kaizen'
import { showToast } from '../../services/toast'
import { bookInTurn, figure, lookFirst, readUnfinished, storing, type Booking } from './bookings'

interface Credit extends Pick<CentsFlowEntry, 'userId' | 'employeeName' | 'department'> {
  cents: number
  /** 1 for a project that was completed, 2 for a finding that was adopted. */
  type: 1 | 2
  record: string
}

/** Credits points to somebody and writes them into his ledger. */
export const creditOf = ({ userId, employeeName, department, cents, type, record }: Credit): Booking[] => [
  {
    send: () => putCents({ employeeName, userId, updateType: 1, updateCents: cents }),
    read: figure('cents', { USER_ID$eq: userId }, 'totalCents'),
    by: cents,
    // the ledger follows it: who looks there for what has arrived does not find it yet
    isOwn: true,
    name: record,
  },
  storing(
    putCentsFlow,
    { employeeName, userId, department, cents, isPlus: 1, type, record },
    { USER_ID$eq: userId, RECORD$eq: record },
  ),
]

/** A credit that follows from something else, by its id. */
export interface Reward extends Credit {
  id: Id | null | undefined
}

/** Credits what nobody can press for again, and says what became of it. */
export const pay = async (reward: Reward) => {
  const send = () => bookInTurn('reward', reward, creditOf(reward))
  const first = await send()
  const answer = succeeded(first) || first === lookFirst ? first : await send()
  if (answer === lookFirst) return
  showToast(succeeded(answer) ? '积分分配成功！' : '积分分配失败！请联系公司系统管理员手动处理！')
}

/** Goes on where the app was closed in between. Without a network the next start does. */
export const payOwed = async () => {
  const { userId } = getState().login
  const owed = (await readUnfinished<Reward>('reward')).filter(reward => sameId(reward.userId, userId))
  if (!owed.length || !(await readRows('cents', { USER_ID$eq: userId }))) return
  for (const reward of owed) await pay(reward)
}
