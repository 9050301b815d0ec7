import type { Id } from '../../records/fields'
import type {
  Invitation,
  InvitedMeeting,
  MeetingFigures,
  MeetingPerformance,
  MeetingRatingItem,
  MeetingRecord,
  MeetingRoom,
  ReservedRoom,
} from '../../records/meetings'
import { grouped, paged, plain, remove, save, send } from '../api'

interface Invitee {
  INVITEE_ID?: Id | null
  IS_READ?: 0 | 1
  IS_ACCEPT?: 0 | 1
  /** The range of the meeting's status. */
  minSTATUS?: number
  maxSTATUS?: number
}

export const queryKaizenMeeting = paged<MeetingRecord>('/kaizen/kaizenMeeting')
export const queryKaizenMeetingMap = grouped<MeetingRecord>('/kaizen/kaizenMeeting/map')
export const putKaizenMeeting = save<MeetingRecord>('/kaizen/kaizenMeeting')
/** Always asked by the page, although the path has no "/page". */
export const queryMeeting = plain<InvitedMeeting, Invitee>('/kaizen/kaizenMeetingRecord/inviteeMeetingPage')
export const queryKaizenMeetingPerformance = plain<MeetingPerformance, { KAIZEN_ID?: Id | null }>(
  '/kaizen/kaizenMeetingRecord/kaizenMeetingPerformance',
)
export const queryMeetingKpi = plain<MeetingFigures, Pick<Invitee, 'INVITEE_ID'>>(
  '/kaizen/kaizenMeetingRecord/meetingKpi',
)
export const queryMeetingRoom = paged<MeetingRoom>('/kaizen/kaizenMeetingRoom')
export const putMeetingRoom = save<MeetingRoom>('/kaizen/kaizenMeetingRoom')
export const deleteMeetingRoom = remove<MeetingRoom>('/kaizen/kaizenMeetingRoom')
export const queryMeetingRoomReserve = plain<ReservedRoom, { RESERVE_DATE?: string }>(
  '/kaizen/kaizenMeetingRoom/reserve',
)
export const queryMeetingRatingSheet = paged<MeetingRatingItem>('/kaizen/kaizenMeetingRatingSheet')
/** `optionArr` is the JSON text of several items. */
export const putMeetingRatingSheet = save<MeetingRatingItem, { optionArr?: string }>('/kaizen/kaizenMeetingRatingSheet')
export const deleteMeetingRatingSheet = remove<MeetingRatingItem>('/kaizen/kaizenMeetingRatingSheet')
export const queryMeetingRecord = paged<Invitation, { isAccept?: 0 | 1 }>('/kaizen/kaizenMeetingRecord')
export const deleteMeetingRecord = remove<Invitation>('/kaizen/kaizenMeetingRecord')
export const putMeetingRecord = save<Invitation>('/kaizen/kaizenMeetingRecord')
/** `invitees` is the JSON text of people with `employeeId` and `employeeName`. */
export const putMeetingRecordByBatch = send<{ meetingId?: Id | null; invitees?: string }>(
  'POST',
  '/kaizen/kaizenMeetingRecord/map',
  undefined,
  ({ meetingId, invitees }) => ({ shows: { meetingId, inviteeId: JSON.parse(invitees ?? '[]')[0]?.employeeId } }),
)
