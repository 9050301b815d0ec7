/*
 * Lists the user's own leave applications, last created first. A tap hands the whole record to
 * LaDetail, and the add button opens PutLa. Both of those screens name the refresh key this list
 * reloads on, so the three must agree on it.
 */
import { Text } from 'react-native'
import { Cell, PagedList, RecordCard, useAddButton } from '../../components/kit'
import { colors } from '../../components/theme'
import { useSlice } from '../../models'
import { leaveStatuses, leaveTypes } from '../../records/attendance'
import { labelOf } from '../../records/fields'
import { formatDateClock } from '../../services/dates'
import { navigate } from '../../services/navigation'

/**
 * Indexed by status: 1 and 3 are refusals and red, 4 is the full approval and green, 0 and 2 are
 * still open.
 */
const tones = [colors.label, colors.red, colors.label, colors.red, colors.green]

export function LeaveApplication() {
  const { userId } = useSlice('login')
  useAddButton(() => navigate('PutLa'))
  return (
    <PagedList
      of="leaveRecord"
      rowHeight={100}
      query={{ EMPLOYEE_ID$eq: userId, GMT_CREAT$orderBy: 'DESC' }}
      reloadOn="refreshLeaveApplication"
      empty="暂无"
    >
      {leave => (
        <RecordCard onPress={() => navigate('LaDetail', leave)}>
          <Cell label="假期类型">{labelOf(leaveTypes, leave.absenseType)}</Cell>
          <Cell label="起始日期">{formatDateClock(leave.absenseDate)}</Cell>
          <Cell label="请假时长" unit=" 小时">
            {leave.absenseLength}
          </Cell>
          <Cell label="审批状态">
            <Text style={{ color: tones[Number(leave.status)] }}>{labelOf(leaveStatuses, leave.status)}</Text>
          </Cell>
        </RecordCard>
      )}
    </PagedList>
  )
}
