import type { CentsFlowEntry } from '../../records/kaizen'
import { putCents, putCentsFlow } from '../../services/operations/kaizen'
import { step } from './acts'
import { amountIn } from './truth'

interface Credit extends Pick<CentsFlowEntry, 'userId' | 'employeeName' | 'department'> {
  cents: number
  /** 1 for a project that was completed, 2 for a finding that was adopted. */
  type: 1 | 2
  record: string
}

/** The steps that credit points to somebody and write them into his ledger, after whatever has earned them. */
export const creditOf = ({ userId, employeeName, department, cents, type, record }: Credit) => [
  step(
    putCents,
    { employeeName, userId, updateType: 1, updateCents: cents },
    // every finding is worth the same, a project is not
    amountIn('cents', { USER_ID$eq: userId }, 'totalCents', { called: '积分', by: cents, isOwn: type === 1 }),
  ),
  step(putCentsFlow, { employeeName, userId, department, cents, isPlus: 1, type, record }),
]
