/*
 * Shows a meeting room's own record, today's meetings and its use by month. Three blocks ask
 * separately: the record is found by the room's id, the meetings and the chart by its name.
 * Today's list is narrowed further on the phone after the answer has come.
 */
import { TargetPercentChart } from '../../../components/charts/targetCharts'
import { InfoRow, Page } from '../../../components/kit'
import { yesNo } from '../../../records/fields'
import type { MeetingRecord } from '../../../records/meetings'
import { formatTime, toDate, yearStart } from '../../../services/dates'
import type { ScreenProps } from '../../../services/navigation'
import { queryKaizenMeeting, queryKaizenMeetingMap, queryMeetingRoom } from '../../../services/operations/meetings'
import { Block, ChartBlock, TableBlock } from './blocks'
import { dayStart, monthly } from './queries'

/**
 * Adds up the length of the meetings in SQL: one from 09:00 to 10:30 counts 90. A meeting without
 * a start or an end gives NULL and counts as 0.
 */
const minutes = 'SUM(IFNULL(TIMESTAMPDIFF(MINUTE,MEETING_START,MEETING_END),0))'

/** What is held in the room today, without what was cancelled. */
const queryToday = async (room: string | null | undefined) => {
  // The server sets only the lower bound, so meetings of later days come along and are taken out
  // below.
  const answer = await queryKaizenMeeting({ MEETING_ROOM$eq: room, MEETING_START$ge: dayStart() })
  // `dayStart(1)` is the next midnight, also on the last day of a month, since Date rolls over. A
  // meeting at exactly that time belongs to tomorrow. The status is compared as text, so 0 and '0'
  // both count as cancelled.
  const isToday = ({ meetingStart, status }: MeetingRecord) =>
    toDate(meetingStart!) < dayStart(1) && String(status) !== '0'
  // A missing answer is passed on as it is, and the other fields of the answer are kept beside the
  // filtered rows.
  return answer && { ...answer, dataSource: answer.dataSource?.filter(isToday) }
}

export function MrWorld({ params: { roomId, roomName } }: ScreenProps<'MrWorld'>) {
  return (
    <Page>
      <Block title="# 会议室信息" empty="暂无信息" query={() => queryMeetingRoom({ ID$eq: roomId })}>
        {([room]) => (
          <>
            <InfoRow label="会议室名称">{room.cname}</InfoRow>
            <InfoRow label="座位数量">{room.seats}</InfoRow>
            <InfoRow label="多媒体设备">{room.mediaFacility}</InfoRow>
            <InfoRow label="会议室地址">{room.address}</InfoRow>
            <InfoRow label="是否开放">{yesNo(room.isOpen)}</InfoRow>
          </>
        )}
      </Block>
      <TableBlock
        title="# 今日会议"
        empty="暂无信息"
        query={() => queryToday(roomName)}
        columns={[
          ['会议主题', meeting => meeting.meetingTopic, 2],
          ['召开人', meeting => meeting.invitor],
          ['起始时间', meeting => formatTime(meeting.meetingStart)],
          ['结束时间', meeting => formatTime(meeting.meetingEnd)],
        ]}
      />
      <ChartBlock
        title="#会议室利用率"
        chart="利用率（月）"
        query={() =>
          queryKaizenMeetingMap({
            MEETING_ROOM$eq: roomName,
            MEETING_START$ge: yearStart(),
            ...monthly(`${minutes}/14400`, 'MEETING_START'),
          })
        }
      >
        {dataSource => <TargetPercentChart chartData={{ dataSource }} />}
      </ChartBlock>
    </Page>
  )
}
