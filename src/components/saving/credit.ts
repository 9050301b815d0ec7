import type { CentsFlowEntry } from '../../records/kaizen'
import { putCents, putCentsFlow } from '../../services/operations/kaizen'
import { figure, howMany, type Booking } from './bookings'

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
    read: figure('cents', { USER_ID$eq: userId }, ([account]) => Number(account?.totalCents ?? 0)),
    by: cents,
  },
  {
    send: () => putCentsFlow({ employeeName, userId, department, cents, isPlus: 1, type, record }),
    read: figure('centsFlow', { USER_ID$eq: userId, RECORD$eq: record }, howMany),
    by: 1,
  },
]
