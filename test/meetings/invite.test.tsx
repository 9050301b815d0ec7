/*
 * Follows one sender through choosing people, from the team and by a search, and through three
 * attempts to invite them. The first attempt stops because the stored meeting has changed, the
 * second meets a refusal and a fault, and the third repeats only what the fault left open. All
 * attempts share one fake backend, whose `lists` and `isDown` are changed between them, so the
 * steps depend on their order.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { InviteMeeting } from '../../src/screens/meetings/InviteMeeting'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn } from '../backend'

test('each chosen person is invited once, by the account, whoever is refused or taken out again', async () => {
  signIn()
  const toasts: string[] = []
  setToastDisplay(text => void toasts.push(text))
  const goBack = jest.fn()
  setTopLevelNavigator({ navigate: jest.fn(), goBack })
  // 李晓燕 is in both lists, with her account as text in one and as a number in the other. The row
  // ids differ too, so only the account, compared regardless of its type, shows that she is one
  // person.
  const lists: Record<string, object[]> = {
    kaizenTeam: [
      { id: 1, memberId: 1001, memberName: '陈志强' },
      { id: 2, memberId: '1002', memberName: '李晓燕' },
    ],
    employee: [
      { id: 302, userId: 1002, realName: '李晓燕' },
      { id: 303, userId: 1003, realName: '吴浩然' },
    ],
    kaizenMeeting: [{ id: 25, status: 1 }],
  }
  let isDown = true
  backend(({ method, url, body }) => {
    // Takes the last word of the path before the question mark and skips a `/page` in between:
    // both `employee?` and `employee/page?` give `employee`. A list that is not named above is
    // answered without rows.
    if (method === 'GET') return { code: 200, dataSource: lists[/(\w+)(\/page)?\?/.exec(url)![1]] ?? [] }
    const { inviteeId } = body as { inviteeId: unknown }
    // A refusal (400) is final for this person, while the fault (500) lasts only as long as isDown
    // is true.
    return { code: inviteeId === '1002' ? 400 : isDown && inviteeId === 1003 ? 500 : 200 }
  })
  const invited = () =>
    sent.filter(({ method }) => method === 'POST').map(({ body }) => body as Record<string, unknown>)
  await render(
    <>
      <InviteMeeting params={{ id: 25, kaizenId: 4, status: 1 }} />
      <OverlayHost />
    </>,
  )
  for (const name of ['陈志强', '李晓燕']) await fireEvent.press(await screen.findByText(name))
  await fireEvent.press(screen.getByText('选择组外接收人'))
  await fireEvent.changeText(screen.getByLabelText('搜索'), '晓')
  await fireEvent.press(screen.getByText('搜索'))
  await fireEvent.press(await screen.findByText('吴浩然'))
  // Her name is on the screen more than once by now; the last one is the row that the search
  // found.
  await fireEvent.press(screen.getAllByText('李晓燕').at(-1)!)
  await fireEvent.press(screen.getByText('确定'))
  expect(screen.getByText('已选择的接收人: 2人 (组外)')).toBeOnTheScreen()

  // it was cancelled meanwhile
  lists.kaizenMeeting = [{ id: 25, status: 3 }]
  await fireEvent.press(screen.getByText('发出邀请'))
  await waitFor(() => expect(toasts).toEqual(['已由他人处理，请返回后重新打开']))
  // The state of the meeting has to be read before the first invitation goes out, so nothing may
  // have been sent here.
  expect(invited()).toEqual([])
  lists.kaizenMeeting = [{ id: 25, status: 1 }]
  await fireEvent.press(screen.getByText('发出邀请'))
  // Two people were chosen outside the team, but she was already chosen within it and gets one
  // invitation. The refusal of hers does not keep the next one from being sent.
  await waitFor(() => expect(invited().map(({ inviteeId }) => inviteeId)).toEqual([1001, '1002', 1003]))
  expect(invited()[0]).toEqual({
    meetingId: 25,
    inviteeId: 1001,
    inviteeName: '陈志强',
    isAccept: 1,
    isRead: 0,
    attendanceRecord: 0,
    meetingScore: 0,
  })
  // The screen stays open while an invitation has failed, so that it can be sent again.
  expect(goBack).not.toHaveBeenCalled()
  isDown = false
  // She is taken out in each place where she is shown.
  for (const row of screen.getAllByText('李晓燕')) await fireEvent.press(row)
  // taken out and chosen again, so that the order is another one
  for (let times = 0; times < 2; times++) await fireEvent.press(screen.getByText('陈志强'))
  await fireEvent.press(screen.getByText('发出邀请'))
  await waitFor(() => expect(goBack).toHaveBeenCalledTimes(1))
  // Just 1003 is added: 1001 was already invited, although he was chosen anew, and 1002 is no
  // longer chosen.
  expect(invited().map(({ inviteeId }) => inviteeId)).toEqual([1001, '1002', 1003, 1003])
})
