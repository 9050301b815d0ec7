import type { Fields, RecordOf } from './fields'

export const punchRule = {
  id: 'id',
} satisfies Fields
export type PunchRule = RecordOf<typeof punchRule>

export const attendanceGroup = {
  id: 'id',
} satisfies Fields
export type AttendanceGroup = RecordOf<typeof attendanceGroup>

export const punchRecord = {
  id: 'id',
} satisfies Fields
export type PunchRecord = RecordOf<typeof punchRecord>

export const monthlyAttendance = {
  id: 'id',
} satisfies Fields
export type MonthlyAttendance = RecordOf<typeof monthlyAttendance>

export const paidLeave = {
  id: 'id',
} satisfies Fields
export type PaidLeave = RecordOf<typeof paidLeave>

export const leaveApplication = {
  id: 'id',
} satisfies Fields
export type LeaveApplication = RecordOf<typeof leaveApplication>
