/*
 * Shows the user's own invitations in three segments, with yearly figures above them. The chosen
 * segment becomes part of the list's query, and the actions on a card depend on whether the user
 * is the host. Answers go to the user's invitation record, while cancelling and grading concern
 * the meeting itself. The writes made from a card refresh 'refreshMeeting', which reloads the
 * list.
 */
import { useState } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { cancelMeeting } from '../../components/cards/cancelMeeting'
import { CardActions } from '../../components/cards/CardActions'
import { ListHead } from '../../components/cards/ListHead'
import { Glyph } from '../../components/Glyph'
import { Icon, type IconName } from '../../components/Icon'
import { PagedList, useRows, useSubmit } from '../../components/kit'
import { scan } from '../../components/scan'
import { card, colors, sizes } from '../../components/theme'
import { randomColor } from '../../components/UiKit'
import { useSlice } from '../../models'
import { labelOf, sameId } from '../../records/fields'
import { meetingStatuses, type InvitedMeeting } from '../../records/meetings'
import { formatDateMinute } from '../../services/dates'
import { navigate } from '../../services/navigation'
import { putMeetingRecord, queryMeeting } from '../../services/operations/meetings'
import { attendanceAt, isAt } from './checkIn'
import { meetingStands } from './meetingStands'

/**
 * The conditions that each segment adds to the query. The keys serve as labels too, and the last
 * segment adds no condition.
 */
const parts = {
  新邀请: { IS_READ: 0, minSTATUS: 0, maxSTATUS: 3 },
  待参会: { IS_ACCEPT: 1, minSTATUS: 0, maxSTATUS: 3 },
  全部: {},
} as const
type Part = keyof typeof parts
/**
 * Object.keys follows the order of writing, so moving an entry in `parts` moves its segment.
 */
const segments = (Object.keys(parts) as Part[]).map(part => ({ label: part, value: part }))

export function MyMeeting() {
  const { userId } = useSlice('login')
  const [part, setPart] = useState<Part>('新邀请')
  const kpi = useRows('meetingKpi', { INVITEE_ID: userId })
  // The first row is taken for the figures; until it is there, or where a figure is empty, 0 is
  // shown.
  const [figures] = kpi.rows
  return (
    <View style={styles.screen}>
      <ListHead
        figures={[
          ['缺席次数', figures?.absence || 0],
          ['迟到次数', figures?.late || 0],
          ['综合评分', figures?.annualScore || 0],
        ]}
        from={kpi}
        title="会议列表"
        segments={segments}
        value={part}
        onChange={setPart}
      />
      <PagedList
        of={queryMeeting}
        rowHeight={150}
        query={{ INVITEE_ID: userId, ...parts[part] }}
        reloadOn="refreshMeeting"
        summary={kpi}
        empty="暂无会议"
      >
        {meeting => (
          <MyMeetingCard
            key={meeting.recordId}
            meeting={meeting}
            isHost={sameId(userId, meeting.invitorId)}
            isNew={part === '新邀请'}
          />
        )}
      </PagedList>
    </View>
  )
}

interface MyMeetingCardProps {
  meeting: InvitedMeeting
  isHost: boolean
  isNew: boolean
}

/**
 * One invitation with what can still be done about it. A host may cancel or grade; others may sign
 * in or refuse.
 */
const MyMeetingCard = ({ meeting, isHost, isNew }: MyMeetingCardProps) => {
  // Two ids that must not be mixed up: `id` is the invitation record, meetingId the meeting.
  const { recordId: id, meetingId, isAccept, status } = meeting
  // The function itself is passed, so React calls it when the card mounts and the colour stays the
  // same through later renders.
  const [tint] = useState(randomColor)
  const submit = useSubmit()
  const outcome = { refreshes: 'refreshMeeting', failure: '操作失败，请重新尝试' } as const
  // Marks as read without answering, so the acceptance is left as it is. It goes along as the
  // condition.
  const read = () => submit(() => putMeetingRecord({ id, isRead: 1 }, { isAccept }), outcome)
  // isRead comes after the spread and so wins: whoever answers has read the invitation. Unlike
  // marking as read, an answer depends on the meeting still standing.
  const answer = (record: Parameters<typeof putMeetingRecord>[0], success?: string) =>
    submit(() => putMeetingRecord({ id, ...record, isRead: 1 }, meetingStands({ id: meetingId, status })), {
      ...outcome,
      success,
    })
  const signIn = async () => {
    const code = await scan({
      caption: '请扫描会议的签到二维码或会议室的二维码',
      // An object accepts the code, a text refuses it and says why. The clock is read for each
      // scanned code, because the scanner may stay open for a while.
      read: text => (isAt(meeting, text, Date.now()) ? { text } : '这不是本次会议今天的签到二维码'),
    })
    // Nothing is stored when the scan brings no code. Signing in also accepts, which matters for
    // someone who had refused: the action is still offered then.
    if (code) await answer({ attendanceRecord: attendanceAt(meeting, Date.now()), isAccept: 1 }, '签到成功！')
  }
  // Goes with cancelling alone; the other actions are sent without a question.
  const question = { message: '取消后不可恢复，确定取消会议吗？' }
  // isAccept is compared as text, so 0 and '0' both count as refused. The refused entry has no
  // onPress and merely states the fact. Marking as read is added in the segment of new
  // invitations, for hosts as well.
  const actions = [
    ...(isHost
      ? [
          {
            title: '取消',
            icon: sign('circle-with-cross'),
            onPress: () => submit(() => cancelMeeting({ id: meetingId, status }), { question, ...outcome }),
          },
          {
            title: '评估',
            icon: sign('star-outlined'),
            onPress: () => navigate('GradeMeeting', { id: meetingId, status }),
          },
        ]
      : [
          { title: '签到', icon: <Glyph name="scan" size={18} color={colors.link} />, onPress: signIn },
          String(isAccept) === '0'
            ? { title: '已拒绝' }
            : { title: '拒绝', icon: sign('block'), onPress: () => answer({ isAccept: 0 }) },
        ]),
    ...(isNew ? [{ title: '已读', icon: sign('check'), onPress: read }] : []),
  ]
  // A status that has a label is shown in place of the actions, so nothing can be done from such a
  // card. Without a label the actions appear.
  const state = labelOf(meetingStatuses, status)
  return (
    <View style={[card, styles.card]}>
      <View style={styles.head}>
        <Icon name="mic" size={32} color={tint} />
        <View style={styles.texts}>
          <Text style={styles.topic}>{meeting.meetingTopic || '暂无会议主题'}</Text>
          <Text style={styles.text}>{meeting.invitor}</Text>
          <Text style={styles.text}>{meeting.meetingRoom}</Text>
        </View>
        <Text style={styles.score}>+ {meeting.meetingScore || 0}</Text>
      </View>
      <View style={styles.times}>
        <Text style={styles.text}>开始时间： {formatDateMinute(meeting.meetingStart)}</Text>
        <Text style={styles.text}>结束时间：{formatDateMinute(meeting.meetingEnd)}</Text>
      </View>
      {state ? <Text style={styles.state}>会议状态：{state}</Text> : <CardActions actions={actions} />}
    </View>
  )
}

/**
 * Defined below its use, which works because the card is rendered after the whole module has run.
 */
const sign = (name: IconName) => <Icon name={name} size={18} color={colors.link} />

const styles = StyleSheet.create({
  screen: { flex: 1 },
  card: { padding: 0 },
  head: { flexDirection: 'row', gap: sizes.gap, padding: sizes.gap, paddingBottom: 4 },
  texts: { flex: 1 },
  topic: { fontSize: sizes.large, lineHeight: 24, fontWeight: '600', color: colors.text },
  text: { fontSize: sizes.small, lineHeight: 20, color: colors.label, fontVariant: ['tabular-nums'] },
  score: { fontSize: sizes.large, lineHeight: 24, color: colors.text, fontVariant: ['tabular-nums'] },
  times: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, paddingHorizontal: sizes.gap, paddingBottom: 8 },
  state: { paddingHorizontal: sizes.gap, paddingBottom: sizes.gap, fontSize: sizes.small, color: colors.faint },
})
