import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    PunchInOut: Unbuilt
    LeaveApplication: Unbuilt
    LaDetail: Unbuilt
    PutLa: Unbuilt
    PutAtGr: Unbuilt
    AttendanceMgn: Unbuilt
    EditYcq: Unbuilt
    PlDetail: Unbuilt
    PutPl: Unbuilt
    GRDetail: Unbuilt
    PutGR: Unbuilt
    MyPayLeave: Unbuilt
    MyLeaveRecord: Unbuilt
  }
}

export const attendance = {
  PunchInOut: { title: '打卡', left: 'none' },
  LeaveApplication: { title: '休假及差旅' },
  LaDetail: { title: '详情', narrowBack: true },
  PutLa: { title: '假期（差旅）申请', narrowBack: true },
  PutAtGr: { title: '新增考勤规则' },
  AttendanceMgn: { title: '考勤管理' },
  EditYcq: { title: '编辑或删除' },
  PlDetail: { title: '详情' },
  PutPl: { title: '编辑' },
  GRDetail: { title: '考勤规则详情' },
  PutGR: { title: '编辑' },
  MyPayLeave: { title: '带薪假期' },
  MyLeaveRecord: { title: '详情记录' },
} satisfies RouteTable
