import { act, step } from '../../../components/kit'
import { creditOf } from '../../../components/saving/credit'
import type { Finding } from '../../../records/kaizen'
import type { EmployeeRecord } from '../../../records/people'
import { approveDiscovery, putKaizen } from '../../../services/operations/kaizen'

interface Adoption {
  title: string
  category: string
  cents: number
}

/** Adopts a finding, opens its project for somebody to claim, and credits its points to whoever adopted it. */
export const adopt = (finding: Finding, adopter: EmployeeRecord, { title, category, cents }: Adoption) => {
  const { userId, realName, departmentName: department } = adopter
  const project = {
    title,
    images: finding.opportunityPics,
    chanceDisc: finding.opportunityDiscription,
    proposerId: finding.proposerId,
    proposerName: finding.proposer,
    proposerPic: finding.proposerPic,
    sponserName: realName,
    sponserId: userId,
    currentStage: 0,
    status: 0,
    isRegularMeeting: 0,
    category,
  }
  const credit = creditOf({ userId, employeeName: realName, department, cents, type: 2, record: `发现：${title}` })
  return act(
    `采纳 ${title}`,
    [
      step(approveDiscovery, {
        id: finding.id,
        status: 1,
        auditDate: Date.now(),
        approverId: userId,
        approver: realName,
        cents,
      }),
      { ...step(putKaizen, project)!, said: '审批完成！' },
      // the finding is adopted either way
      ...credit.map(each => each && { ...each, refusal: '积分分配失败！请联系公司系统管理员手动处理！' }),
    ],
    { status: 0, approverId: null },
  )
}
