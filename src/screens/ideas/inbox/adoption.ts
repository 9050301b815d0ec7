import { bookInTurn, figure, storing } from '../../../components/saving/bookings'
import { creditOf } from '../../../components/saving/credit'
import type { Finding } from '../../../records/kaizen'
import type { EmployeeRecord } from '../../../records/people'
import { succeeded } from '../../../services/api'
import { approveDiscovery, putKaizen } from '../../../services/operations/kaizen'

interface Adoption {
  title: string
  category: string
  cents: number
}

/** Adopts a finding and opens its project for somebody to claim. */
export const adopt = (finding: Finding, adopter: EmployeeRecord, { title, category, cents }: Adoption) => {
  const { userId: approverId, realName: approver } = adopter
  return bookInTurn('adoption', { ...finding, approverId }, [
    {
      send: () => approveDiscovery({ id: finding.id, status: 1, auditDate: Date.now(), approverId, approver, cents }),
      read: figure('discovery', { ID$eq: finding.id }, 'status'),
      from: 0,
      by: 1,
    },
    storing(putKaizen, {
      title,
      images: finding.opportunityPics,
      chanceDisc: finding.opportunityDiscription,
      proposerId: finding.proposerId,
      proposerName: finding.proposer,
      proposerPic: finding.proposerPic,
      sponserName: approver,
      sponserId: approverId,
      currentStage: 0,
      status: 0,
      isRegularMeeting: 0,
      category,
    }),
  ])
}

/** Credits the points of a finding to whoever adopted it; resolves to whether they arrived. */
export const reward = async (
  { id }: Finding,
  { userId, realName, departmentName }: EmployeeRecord,
  title: string,
  cents: number,
) => {
  const credit = { userId, employeeName: realName, department: departmentName, cents, type: 2 } as const
  const send = () => bookInTurn('reward', { id }, creditOf({ ...credit, record: `发现：${title}` }))
  // nobody can press again: the finding has left the inbox
  return succeeded(await send()) || succeeded(await send())
}
