/*
 * Books a room for a stretch of half hours and offers to invite people afterwards. The chosen day
 * decides which reservations are loaded; pressing a room opens its slots, and the stretch picked
 * there is booked with the topic and project from the fields above the list. The clock drives the
 * screen too: with each new half hour the panel closes and the rooms are loaded again, or the day
 * moves on. One booking runs at a time, and its outcome is told according to where the user is by
 * then.
 */
import { memo, useContext, useEffect, useEffectEvent, useRef, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { ask } from '../../components/ask'
import {
  act,
  CardList,
  DateRow,
  failureText,
  RadioRow,
  readMe,
  step,
  TextRow,
  useMe,
  useRows,
} from '../../components/kit'
import { Picture } from '../../components/Picture'
import { tell } from '../../components/saving/aftermath'
import { ScreenKey, usePlace, useReturn } from '../../components/screenContext'
import { card, pressed, sizes } from '../../components/theme'
import { useNow } from '../../components/useNow'
import { useWork } from '../../components/useWork'
import { useSlice } from '../../models'
import type { Id } from '../../records/fields'
import type { ReservedRoom } from '../../records/meetings'
import { succeeded } from '../../services/api'
import { formatDate, formatDateMinute, formatDateTime } from '../../services/dates'
import { refresh } from '../../services/events'
import { navigate, type ScreenProps } from '../../services/navigation'
import { putKaizenMeeting } from '../../services/operations/meetings'
import { showToast } from '../../services/toast'
import { DayBar } from './DayBar'
import { RoomHead } from './RoomHead'
import { slotStart, type Stretch } from './slots'
import { SlotPanel } from './SlotPanel'

const halfHour = 30 * 60_000
const booked = '预定成功！'
const failure = '预定失败，请检查网络'

export function NewMeeting({ params }: ScreenProps<'NewMeeting'>) {
  const { userId } = useSlice('login')
  const { me } = useMe()
  const [day, setDay] = useState(() => new Date())
  const [project, setProject] = useState<Id>('')
  const [topic, setTopic] = useState('')
  /** The room whose half hours are shown. */
  const [room, setRoom] = useState<ReservedRoom>()
  const rooms = useRows('meetingRoomReserve', { RESERVE_DATE: formatDateTime(day) })
  // The projects are there to choose from. When the project comes with the params, the choice is
  // not shown and null is asked for.
  const projects = useRows('myKaizen', { PM_ID$eq: params?.kaizenId ? null : userId, STATUS$eq: 1 })
  const kaizenId = params?.kaizenId || project
  useReturn(() => void rooms.load())

  const now = useNow()
  // Counts half hours of 1,800,000 ms: 5,400,000 gives 3, and so does each moment up to 7,199,999.
  // It therefore changes once per half hour, however often `now` does.
  const turn = Math.floor(now / halfHour)
  // Starts at the current turn, so mounting does not set off a second load.
  const shownTurn = useRef(turn)
  // An effect event sees the latest day and clock without making the effect below run whenever
  // they change.
  const startNextTurn = useEffectEvent(() => {
    setRoom(undefined)
    // nothing can be booked on a day that is over
    if (formatDate(day) < formatDate(new Date(now))) setDay(new Date(now))
    else void rooms.load()
  })
  useEffect(() => {
    if (shownTurn.current !== turn) startNextTurn()
    shownTurn.current = turn
  }, [turn])

  // Handed to the invitation screen, which closes this one by it when leaving.
  const bookedOn = useContext(ScreenKey)
  const place = usePlace()
  /** No other room meanwhile: this one would still be shown as free. */
  const booking = useWork()
  // Stores the booking and reports the outcome. A retry calls this same function again, with the
  // day, topic and project of the first press, even if the fields have changed since.
  const book = async (chosen: ReservedRoom, stretch: Stretch): Promise<void> => {
    setRoom(undefined)
    // The user's record may not be loaded yet, so it is read on demand. Without a name nothing is
    // booked.
    const invitor = (me ?? (await readMe()))?.realName
    if (!invitor) return showToast(failure)
    // Both slots belong to the stretch, so the end is the start of the slot after the last. Slots
    // 2 to 3 run from the start of 2 to the start of 4.
    const [first, last] = stretch
    const { cname } = chosen
    const meeting = {
      kaizenId,
      invitor,
      invitorId: userId,
      meetingTopic: topic,
      meetingRoom: cname,
      meetingStart: slotStart(day, first),
      meetingEnd: slotStart(day, last + 1),
      status: 1,
    }
    const name = `${cname} ${formatDateMinute(meeting.meetingStart)} 预定`
    const answer = await act(name, [step(putKaizenMeeting, meeting)])
    const isBooked = succeeded(answer)
    // Comes before the returns below, so that other lists hear of the booking even if this screen
    // has gone.
    if (isBooked) refresh('refreshMeeting')
    if (place.current === 'gone') return tell(answer, () => void book(chosen, stretch))
    // A dialog is kept for a user who is still here and for an answer that has a code. Otherwise a
    // toast will do.
    if (answer?.code === undefined || place.current === 'below')
      return showToast(isBooked ? booked : failureText(answer, failure))
    const next = await ask(
      isBooked
        ? { title: booked, buttons: ['返回预定', '邀请参会人'] }
        : { title: '糟糕，该时段已被他人抢占', message: failureText(answer, failure), buttons: ['返回预定'] },
    )
    // Answer 1 exists only in the question after a success, so savedId is read from a successful
    // answer.
    if (next === 1) navigate('InviteMeeting', { id: answer.savedId, kaizenId, status: 1, bookedOn })
    else void rooms.load()
  }
  // An element and not a component function: a function made anew on each render would be a new
  // type to React, and the text field would lose its focus while typing. Choosing the selected
  // project again clears it.
  const fields = (
    <>
      <DateRow label="会议日期" title="选择时间" value={day} earliest={new Date(now)} onChange={setDay} />
      {!params?.kaizenId && (projects.rows.length > 0 || projects.failed) && (
        <RadioRow
          label="所属项目"
          from={projects}
          choices={projects.rows.map(({ id, title }) => ({ label: title ?? '', value: id ?? '' }))}
          value={project}
          onChange={chosen => setProject(chosen === project ? '' : chosen)}
        />
      )}
      <TextRow
        label="会议主题"
        placeholder="添加日程、会议、活动等标题"
        multiline
        maxLength={60}
        value={topic}
        onChangeText={setTopic}
      />
    </>
  )
  // setRoom is passed as it is because React keeps its identity; a fresh arrow function would make
  // the memo of the cards useless.
  return (
    <>
      <CardList {...rooms} ListHeaderComponent={fields}>
        {one => <RoomCard room={one} day={day} now={now} disabled={booking.busy} onPress={setRoom} />}
      </CardList>
      {room && (
        <SlotPanel
          key={room.id}
          room={room}
          day={day}
          now={now}
          onBook={stretch => booking.start(() => book(room, stretch))}
          onClose={() => setRoom(undefined)}
        />
      )}
    </>
  )
}

interface RoomCardProps {
  room: ReservedRoom
  day: Date
  now: number
  disabled: boolean
  /**
   * Gets the room as an argument, so that one function can serve the whole list.
   */
  onPress: (room: ReservedRoom) => void
}

/** Stays as it is while something is typed above it. */
const RoomCard = memo(({ room, day, now, disabled, onPress }: RoomCardProps) => (
  <Pressable
    role="button"
    disabled={disabled}
    onPress={() => onPress(room)}
    style={state => [card, pressed(state), disabled && styles.waiting]}
  >
    <View style={styles.room}>
      <RoomHead room={room} />
      <Picture reference={room.roomPicUrl} size={80} />
    </View>
    <DayBar day={day} bookings={room.roomReserveTimeList ?? []} now={now} />
  </Pressable>
))

const styles = StyleSheet.create({
  room: { flexDirection: 'row', gap: sizes.gap },
  waiting: { opacity: 0.4 },
})
