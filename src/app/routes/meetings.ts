import type { Id } from '../../records/fields'
import type { MeetingRatingItem, MeetingRecord, MeetingRoom } from '../../records/meetings'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    MyMeeting: undefined
    MeetingRoom: undefined
    PutMr: MeetingRoom | undefined
    /** With the project or training plan that the meeting is for. */
    NewMeeting: { kaizenId?: Id | null } | undefined
    /** The meeting; whoever belongs to its project or training plan is offered first. */
    InviteMeeting: Pick<MeetingRecord, 'id' | 'kaizenId' | 'status'> & {
      /** The screen that the meeting was booked on: sending the invitations closes it too. */
      bookedOn?: string
    }
    GradeMeeting: Pick<MeetingRecord, 'id' | 'status'>
    Kmrs: undefined
    NewKmrs: undefined
    EditKmrs: MeetingRatingItem
  }
}

export const meetings = {
  ...screens(() => import('../../screens/meetings/MyMeeting'), { MyMeeting: { title: '我的会议' } }),
  ...screens(() => import('../../screens/meetings/NewMeeting'), { NewMeeting: { title: '新建会议' } }),
  ...screens(() => import('../../screens/meetings/InviteMeeting'), { InviteMeeting: { title: '会议邀请' } }),
  ...screens(() => import('../../screens/meetings/GradeMeeting'), { GradeMeeting: { title: '会议评价' } }),
  ...screens(() => import('../../screens/meetings/rooms'), {
    MeetingRoom: { title: '会议室列表' },
    PutMr: { title: '编辑会议室' },
  }),
  ...screens(() => import('../../screens/meetings/ratingSheet'), {
    Kmrs: { title: '会议评估表' },
    NewKmrs: { title: '新增' },
    EditKmrs: { title: '修改' },
  }),
} satisfies RouteTable
