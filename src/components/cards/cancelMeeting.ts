import type { MeetingRecord } from '../../records/meetings'
import { deleteMeetingRecord, putKaizenMeeting } from '../../services/operations/meetings'
import { act, step } from '../saving/acts'

/** Cancels a meeting, which sets its room free, and then takes back the invitations. */
export const cancelMeeting = async ({ id, status, meetingTopic }: Partial<MeetingRecord>) =>
  id
    ? act(
        `会议取消 ${meetingTopic ?? ''}`,
        [step(putKaizenMeeting, { id, status: 0 }), step(deleteMeetingRecord, { MEETING_ID$eq: id })],
        { status },
      )
    : undefined
