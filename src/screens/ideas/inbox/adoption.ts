import { readRows } from '../../../models'
import { sameId } from '../../../records/fields'
import type { Finding } from '../../../records/kaizen'
import type { EmployeeRecord } from '../../../records/people'
import { succeeded } from '../../../services/api'
import { approveDiscovery, putKaizen } from '../../../services/operations/kaizen'
import { newCredit, once } from '../../../services/points'

interface Adoption {
  title: string
  category: string
  cents: number
}

const projectsOf = async (finding: Finding, adopter: EmployeeRecord) => {
  const projects = await readRows('oneKaizen', { SPONSER_ID$eq: adopter.userId })
  return projects?.filter(
    ({ proposerId, chanceDisc, images }) =>
      sameId(proposerId, finding.proposerId) &&
      chanceDisc === finding.opportunityDiscription &&
      images === finding.opportunityPics,
  ).length
}

/**
 * Keep what this returns as long as the inbox is open: another try after a failure begins from the start, unless the
 * project is there and only the answer got lost.
 */
export const newAdoptions = () => {
  const tries = new Map<Finding['id'], ReturnType<typeof once>>()
  return (finding: Finding, adopter: EmployeeRecord, adoption: Adoption) => {
    const adoptOnce = tries.get(finding.id) ?? once()
    tries.set(finding.id, adoptOnce)
    return adoptOnce(
      1,
      () => projectsOf(finding, adopter),
      () => adopt(finding, adopter, adoption),
    )
  }
}

/** Adopts a finding and opens its project for somebody to claim. */
const adopt = async (finding: Finding, adopter: EmployeeRecord, { title, category, cents }: Adoption) => {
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
