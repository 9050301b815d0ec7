import type { Id } from '../../records/fields'
import type {
  AttendanceGroup,
  LeaveApplication,
  MonthlyAttendance,
  PaidLeave,
  PunchRule,
} from '../../records/attendance'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    /** 0: the user comes, 1: he goes, and the record of his day is known. */
    PunchInOut: { punchStatus: 0 | 1; punchId?: Id | null }
    LeaveApplication: undefined
    LaDetail: LeaveApplication
    PutLa: undefined
    /** A production team with the rule that it has, or without one. */
    PutAtGr: AttendanceGroup
    AttendanceMgn: undefined
    EditYcq: MonthlyAttendance | undefined
    PlDetail: PaidLeave
    PutPl: PaidLeave | undefined
    GRDetail: PunchRule
    PutGR: PunchRule | undefined
    MyPayLeave: undefined
    MyLeaveRecord: { absenseType?: number | null; usedLength?: number | null }
  }
}

export const attendance = {
  ...screens(() => import('../../screens/attendance/PunchInOut'), { PunchInOut: { title: '打卡', left: 'none' } }),
  ...screens(() => import('../../screens/attendance/LeaveApplication'), { LeaveApplication: { title: '休假及差旅' } }),
  ...screens(() => import('../../screens/attendance/LaDetail'), { LaDetail: { title: '详情', narrowBack: true } }),
  ...screens(() => import('../../screens/attendance/PutLa'), {
    PutLa: { title: '假期（差旅）申请', narrowBack: true },
  }),
  ...screens(() => import('../../screens/attendance/AttendanceMgn'), { AttendanceMgn: { title: '考勤管理' } }),
  ...screens(() => import('../../screens/attendance/plans'), { EditYcq: { title: '编辑或删除' } }),
  ...screens(() => import('../../screens/attendance/paidLeave'), {
    PlDetail: { title: '详情' },
    PutPl: { title: '编辑' },
  }),
  ...screens(() => import('../../screens/attendance/rules'), {
    GRDetail: { title: '考勤规则详情' },
    PutAtGr: { title: '新增考勤规则' },
  }),
  ...screens(() => import('../../screens/attendance/PutGR'), { PutGR: { title: '编辑' } }),
  ...screens(() => import('../../screens/attendance/myLeave'), {
    MyPayLeave: { title: '带薪假期' },
    MyLeaveRecord: { title: '详情记录' },
  }),
} satisfies RouteTable
