import type { CentsFlowEntry } from '../../records/kaizen'
import { putCents, putCentsFlow } from '../../services/operations/kaizen'
import { figure, storing, type Booking } from './bookings'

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
  },
  storing(
    putCentsFlow,
    { employeeName, userId, department, cents, isPlus: 1, type, record },
    { USER_ID$eq: userId, RECORD$eq: record },
  ),
]
