import { readAnyCode, type Code } from '../../records/codes'
import { sameId } from '../../records/fields'
import type { InvitedMeeting } from '../../records/meetings'
import { formatDate, toDate } from '../../services/dates'

/**
 * Whether a scanned text proves that somebody is at the meeting today: its own code, which the host shows, or
 * the one at the door of its room.
 */
export const isAt = ({ meetingId, meetingRoom, meetingStart }: InvitedMeeting, text: string, now: number) => {
  const today = formatDate(now)
  if (formatDate(meetingStart) !== today) return false
  const { id, date, roomName, qrcodeType } = (readAnyCode(text) ?? {}) as Partial<
    Code<'meetingCheckIn'> & Code<'meetingRoom'> & { qrcodeType: unknown }
  >
  if (qrcodeType === undefined) return sameId(id, meetingId) && date === today
  return Number(qrcodeType) === 9 && !!roomName && roomName === meetingRoom
}

/** What is noted about who signs in now: 1 in time, 2 late. */
export const attendanceAt = ({ meetingStart }: InvitedMeeting, now: number) =>
  meetingStart && now > toDate(meetingStart).getTime() ? 2 : 1
