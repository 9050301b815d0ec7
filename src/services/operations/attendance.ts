import type { Draft } from '../../records/fields'
import type {
  AttendanceGroup,
  LeaveApplication,
  MonthlyAttendance,
  PaidLeave,
  PunchRecord,
  PunchRule,
} from '../../records/attendance'
import { paged, plain, remove, save, send } from '../families'

export const queryGeoRule = paged<PunchRule>('/hr/hrGeoRule')
export const queryMyGeoRule = paged<PunchRule>('/hr/hrGeoRule/mine')
export const putGeoRule = save<PunchRule>('/hr/hrGeoRule')
export const deleteGeoRule = send<Draft<PunchRule>>('DELETE', '/hr/hrGeoRule', 'id')
export const queryAtGr = paged<AttendanceGroup>('/hr/hrAtGr')
export const putAtGr = save<AttendanceGroup>('/hr/hrAtGr')
export const queryPunchRecord = paged<PunchRecord>('/hr/hrPunchRecord')
export const queryAttendanceSts = plain<PunchRecord>('/hr/hrPunchRecord/attendanceSts')
export const putPunchRecord = save<PunchRecord>('/hr/hrPunchRecord')
export const queryYcq = paged<MonthlyAttendance>('/hr/hrYcq')
export const putYcq = save<MonthlyAttendance>('/hr/hrYcq')
export const removeYcq = remove<MonthlyAttendance>('/hr/hrYcq')
export const queryPayLeave = paged<PaidLeave>('/hr/hrPayLeave')
export const queryMyPayLeave = paged<PaidLeave>('/hr/hrPayLeave/my')
export const putPayLeave = save<PaidLeave>('/hr/hrPayLeave')
export const removePayLeave = remove<PaidLeave>('/hr/hrPayLeave')
export const queryLeaveApplicationRecord = paged<LeaveApplication>('/hr/hrLeaveApplicationRecord')
export const queryLeaveApplicationSts = plain<LeaveApplication>('/hr/hrLeaveApplicationRecord/leaveSts')
export const queryLeaveApplicationMap = plain<LeaveApplication>('/hr/hrLeaveApplicationRecord/map')
export const queryMyLeaveApplication = plain<LeaveApplication>('/hr/hrLeaveApplicationRecord/my')
export const putLeaveApplicationRecord = save<LeaveApplication>('/hr/hrLeaveApplicationRecord')
export const deleteLeaveApplicationRecord = remove<LeaveApplication>('/hr/hrLeaveApplicationRecord')
