/*
 * Books rooms, sends invitations, reads the lists of meetings and adds up grades. Tests that need
 * a meeting get it from withMeeting, whose helpers share one plant and the id of that meeting; the
 * others open a plant themselves. Bookings lie tomorrow, so they count as ahead, while the graded
 * meetings are placed in the past few hours. Changes are awaited in turn, since the later checks
 * depend on them.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { timeFormat } from '../../../src/services/dates.ts'
import { openPlant } from './plant.ts'

/** Tomorrow, so that nothing of it is over. */
const tomorrow = (hours: number) => {
  const now = new Date()
  // Hours are passed on as minutes so that halves work: 18.5 becomes 1110 minutes, which Date
  // turns into 18:30. On the last day of a month, the extra day rolls over into the next one.
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1, 0, hours * 60).getTime()
}

/** A plant with one meeting tomorrow from 18 to 19 o'clock, which the leader holds and the operator is invited to. */
const withMeeting = async () => {
  const plant = openPlant()
  const [leader, operator, planner] = [await plant.as('leader'), await plant.as('operator'), await plant.as('planner')]
  const book = (person: typeof leader, from: number, to: number, meetingRoom = '启明会议室') =>
    person.send('POST', '/kaizen/kaizenMeeting', {
      invitorId: person.userId,
      invitor: '某人',
      meetingTopic: '换型评审',
      meetingRoom,
      meetingStart: tomorrow(from),
      meetingEnd: tomorrow(to),
      status: 1,
    })
  const { savedId: meetingId } = await book(leader, 18, 19)
  // Calling this again for the same person is a reminder and not a second invitation, as a later
  // test shows.
  const invite = (inviteeId: number) =>
    leader.send('POST', '/kaizen/kaizenMeetingRecord', { meetingId, inviteeId, isAccept: 1, isRead: 0 })
  await invite(operator.userId)

  /** The meeting as one of them sees it. */
  const row = async ({ get, userId }: typeof leader, query = '') => {
    // The large page keeps the meeting from slipping to a second one, and the filter below drops
    // the person's other meetings. Further conditions are added through query, starting with an
    // ampersand.
    const path = '/kaizen/kaizenMeetingRecord/inviteeMeetingPage'
    const { records } = (await get(`${path}?INVITEE_ID=${userId}&current_page=1&size_page=1000${query}`)).page
    return records.filter((one: { meetingId: number }) => one.meetingId === meetingId)
  }
  /** What the room's list of tomorrow says. */
  const bookings = async () => {
    // Hour 14 is just a moment within tomorrow; the list has to cover the day, as the booking at
    // 18 is looked for in it.
    const { dataSource } = await planner.get(
      `/kaizen/kaizenMeetingRoom/reserve?RESERVE_DATE=${timeFormat(new Date(tomorrow(14)))}`,
    )
    const { roomReserveTimeList } = dataSource.find(({ cname }: { cname: string }) => cname === '启明会议室')
    return roomReserveTimeList.map(({ meetingStart }: { meetingStart: number }) => meetingStart)
  }
  return { leader, operator, planner, book, invite, row, bookings, meetingId }
}

test('a room is booked once, until its meeting is cancelled', async () => {
  const { leader, planner, book, bookings, meetingId } = await withMeeting()
  assert((await bookings()).includes(tomorrow(18)))
  const codes = async (...spans: [number, number, string?][]) => {
    const answers = []
    // One booking after the other, because an accepted one occupies the room for those that
    // follow.
    for (const span of spans) answers.push((await book(planner, ...span)).code)
    return answers
  }
  // Three spans overlap 18 to 19, at its end, at its start and around it, and fail. The same hours
  // in another room are free.
  assert.deepEqual(await codes([18.5, 19.5], [17, 18.5], [17, 20], [18, 19, '精益会议室']), [400, 400, 400, 200])
  // Spans that merely touch at 18 or at 19 do not overlap.
  assert.deepEqual(await codes([17, 18], [19, 20]), [200, 200])

  const [room] = (await leader.get('/kaizen/kaizenMeetingRoom?CNAME$eq=启明会议室')).dataSource
  const rename = (cname: string) => leader.send('PUT', '/kaizen/kaizenMeetingRoom', { id: room.id, cname })
  // A room cannot take the name of another one.
  assert.equal((await rename('精益会议室')).code, 400)
  await rename('扬帆会议室')
  // The booking follows the room to its new name, so the hour is still taken there.
  assert.deepEqual(await codes([18, 19, '扬帆会议室']), [400])
  await rename('启明会议室')
  await leader.send('PUT', '/kaizen/kaizenMeeting', { id: meetingId, status: 0 })
  assert(!(await bookings()).includes(tomorrow(18)))
  // With the meeting cancelled, 18 to 19 is free again between the two neighbours booked above.
  assert.deepEqual(await codes([18, 19]), [200])
})

test('everybody who takes part sees the meeting, once, in the lists where it belongs', async () => {
  const { leader, operator, planner, invite, row } = await withMeeting()
  // The leader was not invited, yet as the one who holds the meeting he sees it once, and not
  // among the unread.
  const [mine] = await row(leader)
  assert.deepEqual([mine.invitorId, mine.meetingTopic, mine.status], [leader.userId, '换型评审', 1])
  assert.equal((await row(leader, '&IS_READ=0')).length, 0)
  assert.equal((await row(planner)).length, 0)

  const { recordId } = (await row(operator, '&IS_READ=0&minSTATUS=0&maxSTATUS=3'))[0]
  // An answer goes to the invitation by recordId, not to the meeting. Declining takes the meeting
  // out of the unread and the accepted list.
  await operator.send('PUT', '/kaizen/kaizenMeetingRecord', { id: recordId, isAccept: 0, isRead: 1 })
  assert.equal((await row(operator, '&IS_READ=0')).length, 0)
  assert.equal((await row(operator, '&IS_ACCEPT=1')).length, 0)
  // reminded, he is asked again
  await invite(operator.userId)
  assert.equal((await row(operator, '&IS_READ=0')).length, 1)
  // The reminder has made the old invitation unread again without adding a second row.
  assert.equal((await row(operator)).length, 1)
})

test('what lies ahead comes before what is over', async () => {
  const { get, userId } = await openPlant().as('engineer')
  const query = `INVITEE_ID=${userId}&size_page=15`
  const pages = []
  for (const page of [1, 2, 3])
    pages.push((await get(`/kaizen/kaizenMeetingRecord/inviteeMeetingPage?${query}&current_page=${page}`)).page)
  // The pages are joined first, since the order has to hold across their borders and not just
  // within each.
  const rows: { meetingStart: number; meetingEnd: number }[] = pages.flatMap(({ records }) => records)
  const over = rows.findIndex(({ meetingEnd }) => meetingEnd < Date.now())
  // Makes sure that both parts exist; otherwise the comparisons below could pass on empty lists.
  assert(over > 0 && over < rows.length - 1)
  const starts = rows.map(({ meetingStart }) => meetingStart)
  // Ahead, the nearest meeting comes first; among those that are over, the latest does.
  assert.deepEqual(
    starts.slice(0, over),
    starts.slice(0, over).toSorted((a, b) => a - b),
  )
  assert.deepEqual(
    starts.slice(over),
    starts.slice(over).toSorted((a, b) => b - a),
  )
})

test('rows of the rating sheet that nobody filled in are left out', async () => {
  const { get, send } = await openPlant().as('leader')
  const count = async () => (await get('/kaizen/kaizenMeetingRatingSheet')).dataSource.length
  const before = await count()
  const blank = { options: null, deductCents: null }
  const add = (...rows: object[]) =>
    send('POST', '/kaizen/kaizenMeetingRatingSheet', { id: null, optionArr: JSON.stringify(rows) })
  assert.equal(
    (await add({ options: '早退', deductCents: '0.2' }, blank, { options: '争吵', deductCents: '' })).code,
    200,
  )
  assert.equal((await add(blank)).code, 400)
  // Two of the three rows were stored: the blank one was dropped, but one with a text and no
  // deduction counts as filled in. A sheet of blanks alone is refused.
  assert.equal(await count(), before + 2)
})

test('grades and signatures make up the figures of a person and of a project', async () => {
  const { leader, operator } = await withMeeting()
  const figures = async () =>
    (await operator.get(`/kaizen/kaizenMeetingRecord/meetingKpi?INVITEE_ID=${operator.userId}`)).dataSource[0]
  const before = await figures()
  // Holds a meeting that ended an hour ago. The grade is sent along with the invitation and before
  // the meeting is closed, because a closed one takes no more grades.
  const hold = async (attendanceRecord: number, meetingScore: number) => {
    const times = { meetingStart: Date.now() - 7_200_000, meetingEnd: Date.now() - 3_600_000 }
    const { savedId: meetingId } = await leader.send('POST', '/kaizen/kaizenMeeting', {
      ...times,
      kaizenId: 977,
      status: 1,
    })
    const invitation = { meetingId, inviteeId: operator.userId, inviteeName: '李晓燕', isAccept: 1 }
    await leader.send('POST', '/kaizen/kaizenMeetingRecord', { ...invitation, attendanceRecord, meetingScore })
    await leader.send('PUT', '/kaizen/kaizenMeeting', { id: meetingId, status: 3 })
  }
  await hold(0, 0.4)
  await hold(1, 1)
  await hold(2, 0.8)
  // whom nobody graded has no score, rather than a bad one
  await hold(1, 0)
  const after = await figures()
  // Attendance 1 occurs twice while both figures rise by one, so it counts as neither absence nor
  // lateness.
  assert.deepEqual([after.absence - before.absence, after.late - before.late], [1, 1])
  const path = '/kaizen/kaizenMeetingRecord/kaizenMeetingPerformance?KAIZEN_ID=977'
  // The mean of the graded meetings is (0.4 + 1 + 0.8) / 3 = 0.73 when rounded. Counting the 0 as
  // a grade would give 2.2 / 4 = 0.55.
  assert.deepEqual((await leader.get(path)).dataSource, [{ realName: '李晓燕', score: 0.73 }])
})
