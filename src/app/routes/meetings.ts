import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    MyMeeting: Unbuilt
    MeetingRoom: Unbuilt
    PutMr: Unbuilt
    NewMeeting: Unbuilt
    InviteMeeting: Unbuilt
    GradeMeeting: Unbuilt
    Kmrs: Unbuilt
    NewKmrs: Unbuilt
    EditKmrs: Unbuilt
  }
}

export const meetings = {
  MyMeeting: { title: '我的会议' },
  MeetingRoom: { title: '会议室列表' },
  PutMr: { title: '编辑会议室' },
  NewMeeting: { title: '新建会议' },
  InviteMeeting: { title: '会议邀请' },
  GradeMeeting: { title: '会议评价' },
  Kmrs: { title: '会议评估表' },
  NewKmrs: { title: '新增' },
  EditKmrs: { title: '修改' },
} satisfies RouteTable
