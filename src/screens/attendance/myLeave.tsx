/*
 * Shows the user's leave allowances beside the approved hours already used, and behind each used
 * figure the applications that make it up. MyPayLeave runs three queries: the allowance, the sums
 * for types granted once and the sums for types granted yearly. A tap hands the summed row to
 * MyLeaveRecord, which takes the type from it and queries again, so its filters must match those
 * of the sums.
 */
import { Cell, Heading, InfoRow, Missing, Page, RecordCard, together, useRows, WholeList } from '../../components/kit'
import { useSlice } from '../../models'
import { leaveTypes } from '../../records/attendance'
import { exact, labelOf, numberOf } from '../../records/fields'
import { formatDateClock } from '../../services/dates'
import { navigate, type ScreenProps } from '../../services/navigation'
import {
  queryLeaveApplicationMap,
  queryLeaveApplicationRecord,
  queryPayLeave,
} from '../../services/operations/attendance'
import { approved, onceTypes, yearlyTypes, yearOf } from './allowance'
import { kinds } from './kinds'

/**
 * Together with byType this yields one row for each type: approved leaves of 8 and 4 hours of the
 * same type become one row with usedLength 12.
 */
const usage = { sql$select: ['SUM(ABSENSE_LENGTH) AS usedLength, ABSENSE_TYPE AS absenseType'] }
const byType = { sql$groupBy: 'ABSENSE_TYPE' }

export function MyPayLeave() {
  const { userId } = useSlice('login')
  const allowance = useRows(queryPayLeave, { USER_ID$eq: userId })
  const once = useRows(queryLeaveApplicationMap, {
    EMPLOYEE_ID$eq: userId,
    ABSENSE_TYPE$in: onceTypes,
    ...usage,
    STATUS$eq: approved,
    ...byType,
  })
  // Types 1, 2 and 7 count within the current calendar year alone. They share none with onceTypes,
  // so the type can serve as the key when both lists are joined below.
  const yearly = useRows(queryLeaveApplicationMap, () => ({
    EMPLOYEE_ID$eq: userId,
    ABSENSE_TYPE$in: yearlyTypes,
    STATUS$eq: approved,
    ...yearOf(new Date()),
    ...usage,
    ...byType,
  }))
  const own = allowance.rows.at(0)
  // An allowance row gives its hours, or 0 for an empty field; a query still busy or failed gives
  // undefined; one that ended without a row gives 暂无.
  return (
    <Page>
      <Missing {...together([allowance, once, yearly])} />
      <Heading>我的假期福利</Heading>
      {kinds.map(({ field, label }) => (
        <InfoRow key={field} label={label} unit=" 小时">
          {own ? (own[field] ?? 0) : allowance.busy || allowance.failed ? undefined : '暂无'}
        </InfoRow>
      ))}
      <Heading>已使用假期</Heading>
      {[...once.rows, ...yearly.rows].map(used => (
        <RecordCard key={used.absenseType} onPress={() => navigate('MyLeaveRecord', used)}>
          <Cell label="假期类型">{labelOf(leaveTypes, used.absenseType)}</Cell>
          <Cell label="累计使用" unit=" 小时">
            {exact(numberOf(used.usedLength) ?? 0)}
          </Cell>
        </RecordCard>
      ))}
    </Page>
  )
}

/** The applications that make up one of the figures. */
export function MyLeaveRecord({ params: { absenseType } }: ScreenProps<'MyLeaveRecord'>) {
  const { userId } = useSlice('login')
  // A yearly type such as 2 gets the same year limits as its sum, while for 4 the spread of false
  // adds nothing. Number is there because includes compares strictly.
  return (
    <WholeList
      of={queryLeaveApplicationRecord}
      query={() => ({
        EMPLOYEE_ID$eq: userId,
        ABSENSE_TYPE$eq: absenseType,
        STATUS$eq: approved,
        ...(yearlyTypes.includes(Number(absenseType)) && yearOf(new Date())),
      })}
      empty="未查到结果！"
    >
      {leave => (
        <RecordCard>
          <Cell label="起始日期">{formatDateClock(leave.absenseDate)}</Cell>
          <Cell label="请假时长" unit=" 小时">
            {leave.absenseLength}
          </Cell>
          <Cell label="请假缘由" wide>
            {leave.absenseReason}
          </Cell>
          <Cell label="假期类型">{labelOf(leaveTypes, leave.absenseType)}</Cell>
        </RecordCard>
      )}
    </WholeList>
  )
}
