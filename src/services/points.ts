import type { Id } from '../records/fields'
import { succeeded, type Answer } from './api'
import { putCents, putCentsFlow, queryCents, queryCentsFlow, transferCents } from './operations/kaizen'

const done: Answer = { code: 200 }

interface Try {
  /** What was measured before it. */
  before?: number
  isDone?: boolean
}

/**
 * Sends what would count twice if it were sent twice. A try whose answer was lost may have arrived all the same:
 * the next one finds what is measured grown by as much, and leaves it at that. `keep` runs whenever `last` changes.
 */
export const once =
  (last: Try = {}, keep: () => unknown = () => {}) =>
  async (
    growth: number,
    measure: () => Promise<number | undefined>,
    send: () => Promise<Answer | undefined>,
  ): Promise<Answer | undefined> => {
    if (last.isDone) return done
    const now = await measure()
    if (now === undefined) return undefined
    const hasArrived = last.before !== undefined && now > last.before + growth - 1e-6
    last.before = now
    await keep()
    const answer = hasArrived ? done : await send()
    last.isDone = succeeded(answer)
    await keep()
    return answer
  }

/** How far a credit has come. */
export interface CreditTries {
  add: Try
  write: Try
}

interface Credit {
  userId: Id | null | undefined
  employeeName: string | null | undefined
  department: string | null | undefined
  cents: number
  /** 1 for a project that was completed, 2 for a finding that was adopted. */
  type: 1 | 2
  record: string
}

const balance = async (userId: Credit['userId']) => {
  const answer = await queryCents({ USER_ID$eq: userId })
  return succeeded(answer) ? Number(answer.dataSource?.[0]?.totalCents ?? 0) : undefined
}
const entries = async (userId: Credit['userId'], record: string) => {
  const answer = await queryCentsFlow({ USER_ID$eq: userId, RECORD$eq: record })
  return succeeded(answer) ? (answer.dataSource?.length ?? 0) : undefined
}

/**
 * Credits points to somebody and writes them into his ledger. Keep what this returns as long as the screen is open:
 * called again after a failure, it sends only what is missing. With `tries` that outlive the screen, another one can
 * go on.
 */
export const newCredit = (tries: CreditTries = { add: {}, write: {} }, keep?: () => unknown) => {
  const [add, write] = [once(tries.add, keep), once(tries.write, keep)]
  return async ({ userId, employeeName, department, cents, type, record }: Credit) => {
    const added = await add(
      cents,
      () => balance(userId),
      () => putCents({ employeeName, userId, updateType: 1, updateCents: cents }),
    )
    if (!succeeded(added)) return added
    return write(
      1,
      () => entries(userId, record),
      () => putCentsFlow({ employeeName, userId, department, cents, isPlus: 1, type, record }),
    )
  }
}

type Transfer = Parameters<typeof transferCents>[0]

/**
 * Moves points to somebody else's account and resolves to what became of it and the amount. Keep what this returns
 * as long as the screen is open: when the answer to a transfer got lost, the next call finds out whether the points
 * have left all the same, and does not move them again.
 */
export const newTransfer = () => {
  let unanswered: { before: number; amount: Transfer['amount'] } | undefined
  return async (transfer: Transfer) => {
    const before = await balance(transfer.from)
    if (before === undefined) return undefined
    if (unanswered && before < unanswered.before - Number(unanswered.amount) + 1e-6) {
      const { amount } = unanswered
      unanswered = undefined
      return { res: 'success', amount }
    }
    const { amount } = transfer
    unanswered = { before, amount }
    const answer = await transferCents(transfer)
    if (!answer) return undefined
    unanswered = undefined
    return { res: answer.res, amount }
  }
}
