import type { Draft } from '../../records/fields'
import type { Invitation, MeetingRatingItem, MeetingRecord, MeetingRoom } from '../../records/meetings'
import { paged, plain, remove, save, send } from '../families'

export const queryKaizenMeeting = paged<MeetingRecord>('/kaizen/kaizenMeeting')
export const queryKaizenMeetingMap = plain<MeetingRecord>('/kaizen/kaizenMeeting/map')
export const putKaizenMeeting = save<MeetingRecord>('/kaizen/kaizenMeeting')
export const queryMeeting = plain<Invitation>('/kaizen/kaizenMeetingRecord/inviteeMeetingPage')
export const queryKaizenMeetingPerformance = plain<Invitation>('/kaizen/kaizenMeetingRecord/kaizenMeetingPerformance')
export const queryMeetingKpi = plain<Invitation>('/kaizen/kaizenMeetingRecord/meetingKpi')
export const queryMeetingRoom = paged<MeetingRoom>('/kaizen/kaizenMeetingRoom')
export const putMeetingRoom = save<MeetingRoom>('/kaizen/kaizenMeetingRoom')
export const deleteMeetingRoom = remove<MeetingRoom>('/kaizen/kaizenMeetingRoom')
export const queryMeetingRoomReserve = plain<MeetingRoom>('/kaizen/kaizenMeetingRoom/reserve')
export const queryMeetingRatingSheet = paged<MeetingRatingItem>('/kaizen/kaizenMeetingRatingSheet')
export const putMeetingRatingSheet = save<MeetingRatingItem>('/kaizen/kaizenMeetingRatingSheet')
export const deleteMeetingRatingSheet = remove<MeetingRatingItem>('/kaizen/kaizenMeetingRatingSheet')
export const queryMeetingRecord = paged<Invitation>('/kaizen/kaizenMeetingRecord')
export const deleteMeetingRecord = remove<Invitation>('/kaizen/kaizenMeetingRecord')
export const putMeetingRecord = save<Invitation>('/kaizen/kaizenMeetingRecord')
export const putMeetingRecordByBatch = send<Draft<Invitation>>('POST', '/kaizen/kaizenMeetingRecord/map')
