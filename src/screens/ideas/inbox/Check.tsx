import { useState } from 'react'
import { Empty, type Loading, Missing, Page, together, useMe, useRows } from '../../../components/kit'
import { useSlice } from '../../../models'
import type { Finding } from '../../../records/kaizen'
import { AdoptionSheet } from './AdoptionSheet'
import { useAdvice } from './RequestCard'
import { FindingRequest, Invitation, LeaveRequest, TaskRequest } from './requests'

interface Shown extends Loading {
  rows: readonly unknown[]
}

/**
 * Everything that waits for the user's decision. Another kind of request needs its list here, and a card beside the
 * others.
 */
export function Check() {
  const { userId } = useSlice('login')
  const { me, ...file } = useMe()
  const findings = useRows(
    'discovery',
    { AUDIT_DEPARTMENT_ID$eq: me?.departmentId ?? null, STATUS$eq: 0 },
    'refreshCheck',
  )
  const tasks = useRows('task', { TASK_STATUS$in: [2, 4], PM_ID$eq: userId }, 'refreshCheck')
  const invitations = useRows('team', { MEMBER_ID$eq: userId, IS_ACCEPT$eq: 0 }, 'refreshCheck')
  const leaves = useRows('leaveRecord', { SUPERVISOR_ID$eq: userId, STATUS$eq: 0 }, 'refreshCheck')

  const [rework, rejection] = [useAdvice(), useAdvice()]
  const [adopting, setAdopting] = useState<Finding>()
  const adopt = (finding: Finding) => {
    rejection.close()
    setAdopting(finding)
  }

  const requests = [tasks, findings, leaves]
  // which findings there are depends on the user's department
  const all = together([...requests, invitations, ...(me ? [] : [file])])
  const isEmpty = (lists: readonly Shown[]) =>
    lists.every(({ rows, busy, failed: hasFailed }) => !rows.length && !busy && !hasFailed)
  return (
    <Page onRefresh={all.load}>
      <Missing {...all} />
      {tasks.rows.map(task => (
        <TaskRequest key={task.id} task={task} advice={rework} />
      ))}
      {findings.rows.map(finding => (
        <FindingRequest key={finding.id} finding={finding} advice={rejection} onAdopt={() => adopt(finding)} />
      ))}
      {leaves.rows.map(leave => (
        <LeaveRequest key={leave.id} leave={leave} />
      ))}
      {invitations.rows.map(invitation => (
        <Invitation key={invitation.id} invitation={invitation} />
      ))}
      {isEmpty([invitations]) && <Empty>暂无邀请</Empty>}
      {me && isEmpty(requests) && <Empty>暂无审批事项</Empty>}
      <AdoptionSheet
        finding={adopting}
        adopter={me}
        // an answer that comes late leaves the next one open
        onClose={() => setAdopting(now => (now === adopting ? undefined : now))}
      />
    </Page>
  )
}
