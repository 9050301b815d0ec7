import { ask } from '../../components/ask'
import type { Id } from '../../records/fields'
import { succeeded } from '../../services/api'
import { formatDate } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { queryPunchRecord } from '../../services/operations/attendance'
import { showToast } from '../../services/toast'

/** Leads to punching in or out, whichever is next today. */
export const punch = async (userId: Id | undefined) => {
  const answer = await queryPunchRecord({ EMPLOYEE_ID$eq: userId, PUNCH_DATE$eq: formatDate(new Date()) })
  // Without an answer nobody knows whether the user has punched in: a second record must not begin
  if (!succeeded(answer)) return showToast('操作失败，请重新尝试')
  const today = answer?.dataSource?.[0]
  if (!today) return navigate('PunchInOut', { punchStatus: 0 })
  if (today.punchIn && today.punchOut) return ask({ title: '今日已完成下班打卡！' })
  navigate('PunchInOut', { punchStatus: 1, punchId: today.id })
}
