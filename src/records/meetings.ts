import type { FieldKinds, Id, RecordOf } from './fields'

export const meetingRecord = {
  id: 'id',
  /** The project or training plan that the meeting belongs to. */
  kaizenId: 'id',
  invitor: 'text',
  invitorId: 'id',
  meetingTopic: 'text',
  /** The room's name. */
  meetingRoom: 'text',
  meetingStart: 'time',
  meetingEnd: 'time',
  status: 'number',
} satisfies FieldKinds
export type MeetingRecord = RecordOf<typeof meetingRecord>

/** A booked meeting, 1, has no label. */
export const meetingStatuses: Record<number, string> = { 0: '已取消', 3: '已结束' }

export const invitation = {
  id: 'id',
  meetingId: 'id',
  inviteeId: 'id',
  inviteeName: 'text',
  /** 1 until the invitee refuses. */
  isAccept: 'number',
  isRead: 'number',
  /** 0 until the invitee signs in at the meeting: 1 in time, 2 late. */
  attendanceRecord: 'number',
  /** 0 to 1. */
  meetingScore: 'number',
  deductExplain: 'text',
} satisfies FieldKinds
export type Invitation = RecordOf<typeof invitation>

/** An invitation with its meeting, as the invitee sees it. */
export interface InvitedMeeting extends Omit<MeetingRecord, 'id'> {
  recordId?: Id | null
  meetingId?: Id | null
  isAccept?: number | null
  meetingScore?: number | null
}

/** One person's meetings: missed, late for, and the score of the year. */
export interface MeetingFigures {
  absence?: number | null
  late?: number | null
  annualScore?: number | null
}

/** How well a member took part in a project's meetings, 0 to 1. */
export interface MeetingPerformance {
  realName?: string | null
  score?: number | null
}

export const meetingRoom = {
  id: 'id',
  roomPicUrl: 'text',
  cname: 'text',
  ename: 'text',
  seats: 'number',
  mediaFacility: 'text',
  address: 'text',
  isOpen: 'number',
  allowScanSeize: 'number',
} satisfies FieldKinds
export type MeetingRoom = RecordOf<typeof meetingRoom>

/** A room with its bookings of one day. */
export interface ReservedRoom extends MeetingRoom {
  roomReserveTimeList?: Pick<MeetingRecord, 'meetingStart' | 'meetingEnd' | 'invitor'>[] | null
}

/** A shortcoming, and what it takes from the score of an attendee. */
export const meetingRatingItem = {
  id: 'id',
  options: 'text',
  /** 0 to 1. */
  deductCents: 'number',
} satisfies FieldKinds
export type MeetingRatingItem = RecordOf<typeof meetingRatingItem>
