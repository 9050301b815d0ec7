import { unchanged } from '../../models'
import type { MeetingRecord } from '../../records/meetings'

/** For what rests on a meeting: it may have been cancelled or ended since it was read. */
export const meetingStands = ({ id, status }: Pick<MeetingRecord, 'id' | 'status'>) =>
  unchanged('kaizenMeeting', { ID$eq: id }, [{ id, status }], 'status')
