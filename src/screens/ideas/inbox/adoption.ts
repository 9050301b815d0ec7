import type { Finding } from '../../../records/kaizen'
import type { EmployeeRecord } from '../../../records/people'
import { succeeded } from '../../../services/api'
import { approveDiscovery, putKaizen } from '../../../services/operations/kaizen'
import { newCredit } from '../../../services/points'

/** Adopts a finding and opens its project for somebody to claim. A try after a failure begins from the start. */
export const adopt = async (
  finding: Finding,
  adopter: EmployeeRecord,
  { title, category, cents }: { title: string; category: string; cents: number },
) => {
  const approval = await approveDiscovery({
    id: finding.id,
    status: 1,
    auditDate: Date.now(),
    approverId: adopter.userId,
    approver: adopter.realName,
    cents,
  })
  if (!succeeded(approval)) return approval
  return putKaizen({
    title,
    images: finding.opportunityPics,
    chanceDisc: finding.opportunityDiscription,
    proposerId: finding.proposerId,
    proposerName: finding.proposer,
    proposerPic: finding.proposerPic,
    sponserName: adopter.realName,
    sponserId: adopter.userId,
    currentStage: 0,
    status: 0,
    isRegularMeeting: 0,
    category,
  })
}

/** Credits the points of a finding to whoever adopted it; resolves to whether they arrived. */
export const reward = async ({ userId, realName, departmentName }: EmployeeRecord, title: string, cents: number) => {
  const credit = newCredit()
  const send = async () =>
    succeeded(
      await credit({
        userId,
        employeeName: realName,
        department: departmentName,
        cents,
        type: 2,
        record: `发现：${title}`,
      }),
    )
  // nobody can press again: the finding has left the inbox
  return (await send()) || (await send())
}
