/*
 * Presses whatever a meeting card offers and notes what takes effect in each state of the meeting,
 * then follows the requests of a cancellation. The first test compares effects and not looks, so a
 * control that can be seen but does nothing counts as impossible. The second calls cancelMeeting
 * without a screen, once against a failing backend and once against a working one.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { cancelMeeting } from '../../src/components/cards/cancelMeeting'
import { MeetingCard } from '../../src/components/cards/MeetingCard'
import { OverlayHost } from '../../src/components/OverlayHost'
import { backend, sent, signIn, writes } from '../backend'

const hour = 3_600_000
const booked = { id: 25, meetingTopic: '产销协调会', meetingRoom: '启明会议室', status: 1 }

test.each([
  ['a booked one', { status: 1, meetingEnd: Date.now() + hour }, ['取消会议', '通知参会人', '评估会议', '签到二维码']],
  ['one that is over', { status: 1, meetingEnd: Date.now() - hour }, ['评估会议', '签到二维码']],
  ['a graded one', { status: 3, meetingEnd: Date.now() + hour }, ['取消会议', '通知参会人', '签到二维码']],
  ['a cancelled one', { status: 0, meetingEnd: Date.now() + hour }, []],
])('what can be done with a meeting: %s', async (_, state, possible) => {
  const done: string[] = []
  await render(
    <>
      <MeetingCard
        info={{ ...booked, ...state }}
        cancelMeeting={() => done.push('取消会议')}
        inviteMeeting={() => done.push('通知参会人')}
        gradeMeeting={() => done.push('评估会议')}
      />
      <OverlayHost />
    </>,
  )
  // getByText throws when a title is missing, so all three must be on the card even where pressing
  // them does nothing.
  for (const title of ['取消会议', '通知参会人', '评估会议']) await fireEvent.press(screen.getByText(title))
  await fireEvent.press(screen.getByLabelText('签到二维码'))
  // The code for signing in has no callback that could note it, so its text on the screen tells
  // that it opened.
  if (screen.queryByText('请扫描下方二维码签到')) done.push('签到二维码')
  expect(done).toEqual(possible)
})

test('the invitations of a meeting are taken back only after it was cancelled', async () => {
  signIn()
  const meeting = { id: 12, status: 1 }
  const requests = () => writes().map(({ method, url }) => `${method} ${url.replace(/^.*\/kaizen\//, '')}`)
  backend(() => ({ code: 500, msg: '仓库已锁定' }))
  expect(await cancelMeeting(meeting)).toMatchObject({ code: 500 })
  // After the failed PUT no DELETE may follow, or a meeting that still takes place would lose its
  // invitations.
  expect(requests()).toEqual(['PUT kaizenMeeting'])
  backend(() => ({ code: 200, dataSource: [meeting] }))
  expect(await cancelMeeting(meeting)).toMatchObject({ code: 200 })
  // Covers only the requests since the second backend was set up, and their order.
  expect(requests()).toEqual(['PUT kaizenMeeting', 'DELETE kaizenMeetingRecord?MEETING_ID$eq=12'])
  expect(sent.find(({ method }) => method === 'PUT')?.body).toEqual({ id: 12, status: 0 })
})
