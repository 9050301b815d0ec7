import type { Fields, RecordOf } from './fields'

export const meetingRecord = {
  id: 'id',
} satisfies Fields
export type MeetingRecord = RecordOf<typeof meetingRecord>

export const invitation = {
  id: 'id',
} satisfies Fields
export type Invitation = RecordOf<typeof invitation>

export const meetingRoom = {
  id: 'id',
} satisfies Fields
export type MeetingRoom = RecordOf<typeof meetingRoom>

export const meetingRatingItem = {
  id: 'id',
} satisfies Fields
export type MeetingRatingItem = RecordOf<typeof meetingRatingItem>
