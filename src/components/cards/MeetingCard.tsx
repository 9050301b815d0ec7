/*
 * Draws one meeting with its times, its sign-in code and three actions, and opens the same code
 * over the full screen when the small one is pressed. Whether the meeting is cancelled or over is
 * worked out at each render from the record and the present time, and this decides what can be
 * pressed. The actions are the caller's; the card's own state is only whether the large code is
 * open.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native'
import { writeCode } from '../../records/codes'
import type { MeetingRecord } from '../../records/meetings'
import { formatDate, formatDateMinute, toDate } from '../../services/dates'
import { Glyph } from '../Glyph'
import { Overlay } from '../Overlay'
import { QrCode } from '../QrCode'
import { colors, pressed, sizes } from '../theme'
import { useNow } from '../useNow'
import { CardActions } from './CardActions'

interface MeetingCardProps {
  info: MeetingRecord
  /** `cancelMeeting` of the meetings' operations does it. */
  cancelMeeting: () => unknown
  inviteMeeting: () => unknown
  /**
   * Can still be pressed after the end of the meeting, unlike the other two; a cancelled meeting
   * or status 3 turns it off.
   */
  gradeMeeting: () => unknown
}

/** A meeting on the board of its project or training, 240 high at most, with the code that attendees sign in by. */
export function MeetingCard({ info, cancelMeeting, inviteMeeting, gradeMeeting }: MeetingCardProps) {
  const [isCodeOpen, setCodeOpen] = useState(false)
  // Needed for the size of the large code, which keeps 160 of the height free for the lines above
  // and below it. A window of 400 by 800 gives min(400, 640) - 20 = 380; turned on its side,
  // min(800, 240) - 20 = 220.
  const window = useWindowDimensions()
  // One moment serves both the check for the end and the date in the code, so the two agree within
  // a render.
  const now = useNow()
  // A status that comes as text compares like a number. Null turns into 0 and so reads as
  // cancelled; undefined turns into NaN, which equals neither 0 nor 3.
  const status = Number(info.status)
  // Turns off everything that can be pressed on the card: the small code, which also fades, and
  // all three actions.
  const isCancelled = status === 0
  // A meeting without an end is never over. Being over stops cancelling and inviting, but not the
  // code.
  const isOver = !!info.meetingEnd && now > toDate(info.meetingEnd).getTime()
  // Carries the present date and not that of the meeting, so the code of one day is another on the
  // next. The small and the large code both draw this text.
  const code = writeCode('meetingCheckIn', { id: info.id, date: formatDate(now) })
  // Given to the overlay and to the page that fills it, so a tap on the large code closes it as
  // well.
  const close = () => setCodeOpen(false)
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={styles.picture}>
          <Glyph name={isCancelled ? 'person' : 'people'} size={28} color={isCancelled ? colors.faint : colors.link} />
        </View>
        <View style={styles.names}>
          <Text numberOfLines={1} style={styles.topic}>
            {info.meetingTopic || '暂无会议主题'}
          </Text>
          <Text numberOfLines={1} style={styles.room}>
            {info.meetingRoom}
          </Text>
        </View>
      </View>
      <View style={styles.times}>
        <Text style={styles.time}>开始时间：{formatDateMinute(info.meetingStart)}</Text>
        <Text style={styles.time}>结束时间：{formatDateMinute(info.meetingEnd)}</Text>
      </View>
      <Pressable
        role="button"
        aria-label="签到二维码"
        disabled={isCancelled}
        onPress={() => setCodeOpen(true)}
        style={state => [styles.code, isCancelled && styles.off, pressed(state)]}
      >
        <QrCode text={code} size={60} />
      </Pressable>
      <CardActions
        actions={[
          { title: '取消会议', disabled: isCancelled || isOver, onPress: cancelMeeting },
          { title: '通知参会人', disabled: isCancelled || isOver, onPress: inviteMeeting },
          { title: '评估会议', disabled: isCancelled || status === 3, onPress: gradeMeeting },
        ]}
      />
      <Overlay visible={isCodeOpen} place="full" onClose={close}>
        <Pressable role="button" aria-label="关闭" onPress={close} style={styles.full}>
          <Text style={styles.hint}>请扫描下方二维码签到</Text>
          <QrCode text={code} size={Math.min(window.width, window.height - 160) - 20} />
          <Text style={styles.leave}>猛戳空白处退出</Text>
        </Pressable>
      </Overlay>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { backgroundColor: colors.card },
  head: { flexDirection: 'row', gap: sizes.gap, paddingHorizontal: sizes.edge, paddingTop: 10 },
  picture: {
    width: 50,
    height: 50,
    borderRadius: 25,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.page,
  },
  names: { flex: 1, justifyContent: 'center' },
  topic: { fontSize: sizes.large, lineHeight: 24, fontWeight: '600', color: colors.text },
  room: { fontSize: sizes.small, lineHeight: 20, color: colors.label },
  times: { flexDirection: 'row', flexWrap: 'wrap', columnGap: sizes.gap, paddingHorizontal: sizes.edge, paddingTop: 6 },
  time: { fontSize: sizes.tiny, lineHeight: 18, color: colors.label, fontVariant: ['tabular-nums'] },
  code: { alignSelf: 'center', marginVertical: 6 },
  off: { opacity: 0.3 },
  full: { flex: 1, alignItems: 'center', justifyContent: 'space-around', backgroundColor: colors.card },
  hint: { fontSize: 24, color: colors.text },
  leave: { fontSize: sizes.small, color: colors.faint },
})
