import { ask } from '../../components/ask'
import { readRows } from '../../models'
import type { Id } from '../../records/fields'
import { workday } from '../../records/punctuality'
import { formatDate } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { queryMyGeoRule, queryPunchRecord } from '../../services/operations/attendance'
import { showToast } from '../../services/toast'

/** Leads to punching in or out, whichever is next in the user's working day, unless he is elsewhere by then. */
export const punch = async (userId: Id | undefined, isHere: () => boolean) => {
  const rules = await readRows(queryMyGeoRule, { userId })
  const day = formatDate(workday(rules?.[0] ?? {}, new Date()))
  const records = rules && (await readRows(queryPunchRecord, { EMPLOYEE_ID$eq: userId, PUNCH_DATE$eq: day }))
  if (!isHere()) return
  // Without an answer nobody knows whether the user has punched in: a second record must not begin
  if (!records) return showToast('操作失败，请重新尝试')
  const [today] = records
  if (!today) return navigate('PunchInOut', { punchStatus: 0 })
  if (today.punchIn && today.punchOut) return ask({ title: '今日已完成下班打卡！' })
  navigate('PunchInOut', { punchStatus: 1, punchId: today.id })
}
