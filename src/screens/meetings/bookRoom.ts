import { readRows } from '../../models'
import type { MeetingRecord } from '../../records/meetings'
import { succeeded, type Answer } from '../../services/api'
import { putKaizenMeeting, queryKaizenMeeting } from '../../services/operations/meetings'

/**
 * Books a room. An answer that got lost is made up for, at once or when a second attempt finds the room taken: it
 * may be this very meeting that took it.
 */
export const bookRoom = async (meeting: MeetingRecord): Promise<Answer | undefined> => {
  const answer = await putKaizenMeeting(meeting)
  if (succeeded(answer)) return answer
  const found = await readRows(queryKaizenMeeting, {
    INVITOR_ID$eq: meeting.invitorId,
    MEETING_ROOM$eq: meeting.meetingRoom,
    MEETING_START$eq: meeting.meetingStart,
    MEETING_END$eq: meeting.meetingEnd,
    STATUS$eq: 1,
  })
  return found?.[0] ? { code: 200, savedId: found[0].id ?? undefined } : answer
}
