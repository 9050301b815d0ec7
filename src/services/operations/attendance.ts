import type {
  AttendanceGroup,
  LeaveApplication,
  MonthlyAttendance,
  PaidLeave,
  PunchRecord,
  PunchRule,
  TeamPunchRule,
} from '../../records/attendance'
import type { Id } from '../../records/fields'
import { paged, plain, remove, save, send, type ListAnswer } from '../api'
import type { Moment } from '../dates'

/** One employee's month. */
export interface EmployeeMonth {
  employeeId?: Id | null
  year?: number | string
  month?: number | string
}

/** Days punched in a month, and how often the employee came late or left early. */
interface PunchTotals {
  punchTimes?: number | null
  lateTimes?: number | null
  earlyTimes?: number | null
}

type AbsenceDates = { ABSENSE_DATE$ge?: Moment; ABSENSE_DATE$le?: Moment }

export const queryGeoRule = paged<PunchRule>('/hr/hrGeoRule')
export const queryMyGeoRule = paged<PunchRule, { userId?: Id | null }>('/hr/hrGeoRule/mine')
export const putGeoRule = save<PunchRule>('/hr/hrGeoRule')
export const deleteGeoRule = send<{ id?: Id | null }>('DELETE', '/hr/hrGeoRule', 'id')
export const queryAtGr = paged<TeamPunchRule, { orgName?: string | null; teamName?: string | null }>('/hr/hrAtGr')
export const putAtGr = save<AttendanceGroup>('/hr/hrAtGr')
export const queryPunchRecord = paged<PunchRecord>('/hr/hrPunchRecord')
export const queryAttendanceSts = plain<PunchRecord, EmployeeMonth, ListAnswer<PunchTotals>>(
  '/hr/hrPunchRecord/attendanceSts',
)
export const putPunchRecord = save<PunchRecord>('/hr/hrPunchRecord')
export const queryYcq = paged<MonthlyAttendance>('/hr/hrYcq')
export const putYcq = save<MonthlyAttendance>('/hr/hrYcq')
export const removeYcq = remove<MonthlyAttendance, { id$eq?: Id | null }>('/hr/hrYcq')
export const queryPayLeave = paged<PaidLeave, { EMPLOYEE_NAME$eq?: string | null }>('/hr/hrPayLeave')
export const queryMyPayLeave = paged<PaidLeave, AbsenceDates>('/hr/hrPayLeave/my')
export const putPayLeave = save<PaidLeave>('/hr/hrPayLeave')
export const removePayLeave = remove<PaidLeave>('/hr/hrPayLeave')
export const queryLeaveApplicationRecord = paged<LeaveApplication>('/hr/hrLeaveApplicationRecord')
export const queryLeaveApplicationSts = plain<
  LeaveApplication,
  EmployeeMonth,
  ListAnswer<{ salaryLeaveLength?: number | null }>
>('/hr/hrLeaveApplicationRecord/leaveSts')
export const queryLeaveApplicationMap = plain<
  LeaveApplication,
  unknown,
  ListAnswer<{ absenseType?: number | null; usedLength?: number | null }>
>('/hr/hrLeaveApplicationRecord/map')
export const queryMyLeaveApplication = plain<LeaveApplication>('/hr/hrLeaveApplicationRecord/my')
export const putLeaveApplicationRecord = save<LeaveApplication>('/hr/hrLeaveApplicationRecord')
export const deleteLeaveApplicationRecord = remove<LeaveApplication>('/hr/hrLeaveApplicationRecord')
