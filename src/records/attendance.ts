import type { FieldKinds, RecordOf } from './fields'

/** Where and when to punch. Times are seconds after midnight, coordinates BD-09 degrees. */
export const punchRule = {
  id: 'id',
  geoLocation: 'text',
  geoLongitude: 'number',
  geoLatitude: 'number',
  /** Metres. */
  geoRadius: 'number',
  geoTimeIn: 'number',
  geoTimeOut: 'number',
  /** Yuan. */
  unpunctualPenalty: 'number',
} satisfies FieldKinds
export type PunchRule = RecordOf<typeof punchRule>

/** 28800 seconds after midnight are 8:0, with two digits 08:00. */
export const timeText = (time: number | null | undefined, digits = 1) => {
  const seconds = Number(time) || 0
  return [seconds / 3600, (seconds % 3600) / 60].map(part => String(Math.floor(part)).padStart(digits, '0')).join(':')
}

/** The punch rule of a production team. */
export const attendanceGroup = {
  id: 'id',
  geoId: 'id',
  orgName: 'text',
  teamName: 'text',
} satisfies FieldKinds
export type AttendanceGroup = RecordOf<typeof attendanceGroup>
/** A team's binding as it is read: with its rule. */
export type TeamPunchRule = AttendanceGroup & Pick<PunchRule, 'geoLocation' | 'geoTimeIn' | 'geoTimeOut'>

/** A working day of an employee: 1 came or left on time, -1 came late or left early. */
export const punchRecord = {
  id: 'id',
  employeeId: 'id',
  employeeName: 'text',
  departmentName: 'text',
  punchDate: 'time',
  punchIn: 'number',
  punchOut: 'number',
} satisfies FieldKinds
export type PunchRecord = RecordOf<typeof punchRecord>

/** How many days of a month are working days and holidays, for everybody. */
export const monthlyAttendance = {
  id: 'id',
  year: 'number',
  month: 'number',
  attendanceDays: 'number',
  holidays: 'number',
} satisfies FieldKinds
export type MonthlyAttendance = RecordOf<typeof monthlyAttendance>

/** The hours of paid leave that an employee has in a year. */
export const paidLeave = {
  id: 'id',
  userId: 'id',
  realName: 'text',
  annualLeave: 'number',
  sickLeave: 'number',
  maternityLeave: 'number',
  marriageLeave: 'number',
  paternityLeave: 'number',
  convalescentLeave: 'number',
  otherLeave: 'number',
} satisfies FieldKinds
export type PaidLeave = RecordOf<typeof paidLeave>

export const leaveApplication = {
  id: 'id',
  employeeId: 'id',
  employeeName: 'text',
  departmentName: 'text',
  supervisorId: 'id',
  absenseType: 'number',
  /** Hours. */
  absenseLength: 'number',
  absenseDate: 'time',
  absenseReason: 'text',
  /** JSON text of the picture keys. */
  specialEvidence: 'text',
  status: 'number',
} satisfies FieldKinds
export type LeaveApplication = RecordOf<typeof leaveApplication>

export const leaveTypes = [
  '无薪假',
  '带薪病假',
  '带薪年假',
  '带薪产假',
  '带薪陪护假',
  '带薪婚嫁',
  '带薪工伤假',
  '带薪疗养假',
  '公派出差',
] as const
export const leaveStatuses = ['待主管审批', '不通过', '待HR审批', '不通过', '通过'] as const
