import { bookInTurn, figure, leadingTo, storing } from '../../../components/saving/bookings'
import type { Reward } from '../../../components/saving/credit'
import type { Finding } from '../../../records/kaizen'
import type { EmployeeRecord } from '../../../records/people'
import { approveDiscovery, putKaizen } from '../../../services/operations/kaizen'

interface Adoption {
  title: string
  category: string
  reward: Reward
}

/** The points of a finding go to whoever adopted it. */
export const rewardOf = ({ id }: Finding, adopter: EmployeeRecord, title: string, cents: number): Reward => {
  const { userId, realName: employeeName, departmentName: department } = adopter
  return { id, userId, employeeName, department, cents, type: 2, record: `发现：${title}` }
}

/** Adopts a finding and opens its project for somebody to claim; from then on its points are owed. */
export const adopt = (finding: Finding, adopter: EmployeeRecord, { title, category, reward }: Adoption) => {
  const { userId: approverId, realName: approver } = adopter
  const { cents } = reward
  const { id } = finding
  return bookInTurn('adoption', { ...finding, approverId }, [
    {
      send: () =>
        approveDiscovery(
          { id, status: 1, auditDate: Date.now(), approverId, approver, cents },
          { status: 0, approverId: null },
        ),
      // a colleague may adopt it while the answer is awaited
      read: figure('discovery', { ID$eq: id, APPROVER_ID$eq: approverId }, 'status'),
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
    leadingTo('reward', reward),
  ])
}
