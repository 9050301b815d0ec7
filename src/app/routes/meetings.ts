import type { Id } from '../../records/fields'
import type { MeetingRatingItem, MeetingRecord, MeetingRoom } from '../../records/meetings'
import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    MyMeeting: undefined
    MeetingRoom: undefined
    PutMr: MeetingRoom | undefined
    /** With the project or training plan that the meeting is for. */
    NewMeeting: { kaizenId?: Id | null } | undefined
    /** The meeting; whoever belongs to its project or training plan is offered first. */
    InviteMeeting: Pick<MeetingRecord, 'id' | 'kaizenId'>
    GradeMeeting: Pick<MeetingRecord, 'id'>
    Kmrs: undefined
    NewKmrs: undefined
    EditKmrs: MeetingRatingItem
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
