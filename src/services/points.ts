import type { Id } from '../records/fields'
import { succeeded } from './api'
import { queryCents, transferCents } from './operations/kaizen'

const balance = async (userId: Id | null | undefined) => {
  const answer = await queryCents({ USER_ID$eq: userId })
  return succeeded(answer) ? Number(answer.dataSource?.[0]?.totalCents ?? 0) : undefined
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
