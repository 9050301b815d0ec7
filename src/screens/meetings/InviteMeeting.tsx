/*
 * Invites people to a meeting, from the project's or training's own members and from outside. The
 * two choices are kept apart for display and merged for sending. Each person gets a record through
 * a request of their own, and one combined answer goes back to the button. Who was invited
 * successfully is remembered, so pressing again after a partial failure does not invite them
 * twice.
 */
import { useRef, useState } from 'react'
import { act, ActionButton, Heading, Missing, Page, step, together, useRows } from '../../components/kit'
import { useGoBack } from '../../components/screenContext'
import { succeeded } from '../../services/api'
import { isLate } from '../../services/decisions'
import { closeScreen, type ScreenProps } from '../../services/navigation'
import { putMeetingRecord } from '../../services/operations/meetings'
import { meetingStands } from './meetingStands'
import { flip, has, Outsiders, PersonRow, unique, type Person } from './people'

export function InviteMeeting({ params }: ScreenProps<'InviteMeeting'>) {
  const { id: meetingId, kaizenId, status, bookedOn } = params
  // the meeting may be for an improvement project or for a training
  const team = useRows('team', { KAIZEN_ID$eq: kaizenId || null })
  const trainees = useRows('competencyDemand', { TRAINING_PROGRAM_ID$eq: kaizenId || null })
  // Both kinds of row are brought to one shape here, so ticking and inviting need not know which
  // list a name came from.
  const members = unique([
    ...team.rows.map(({ memberId, memberName }) => ({ inviteeId: memberId, inviteeName: memberName })),
    ...trainees.rows.map(({ employeeId, employeeName }) => ({ inviteeId: employeeId, inviteeName: employeeName })),
  ])
  const [inside, setInside] = useState<readonly Person[]>([])
  const [outside, setOutside] = useState<readonly Person[]>([])

  const invitees = unique([...inside, ...outside])
  /** Who has his invitation already: when somebody else is refused, another press is for the rest. */
  const invited = useRef<readonly Person[]>([])
  // Sends one invitation and notes its success. The answer is returned in either case, for send to
  // judge.
  const invite = async (person: Person) => {
    const starting = { isAccept: 1, isRead: 0, attendanceRecord: 0, meetingScore: 0 }
    const answer = await act(
      `会议邀请 ${person.inviteeName}`,
      [step(putMeetingRecord, { meetingId, ...person, ...starting })],
      // nobody is called to a meeting that was cancelled meanwhile
      meetingStands({ id: meetingId, status }),
    )
    // Several invitations run at once. The list is read only after the answer is there, so one
    // that finishes in between is not lost.
    if (succeeded(answer)) invited.current = [...invited.current, person]
    return answer
  }
  // Invites those still waiting and reports the first refusal, if there is one.
  const send = async () => {
    const waiting = invitees.filter(person => !has(invited.current, person))
    const answers = await Promise.all(waiting.map(invite))
    const name = `会议邀请 ${invitees.map(({ inviteeName }) => inviteeName).join('、')}`
    // Answers keep the order of `waiting`, so the same index finds the person. If the second of
    // two is refused, place is 1 and that name is put before the message. -1 means that nobody was
    // refused, which includes an empty list.
    const place = answers.findIndex(answer => !succeeded(answer))
    const refused = answers[place]
    // A late answer or one without a message is passed on as it is, with no name added.
    if (!refused?.msg || isLate(refused)) return place < 0 ? { code: 200, name } : refused
    return { ...refused, msg: `${waiting[place].inviteeName} ${refused.msg}` }
  }
  const goBack = useGoBack()
  const leave = () => {
    // bookedOn is the key of the booking screen this one was opened from. It is closed as well, so
    // that going back does not lead to the finished booking.
    if (bookedOn) closeScreen(bookedOn)
    goBack()
  }
  return (
    <Page
      buttons={
        <ActionButton
          title="发出邀请"
          isForm
          act={send}
          refreshes="refreshMeeting"
          success={invitees.length ? '邀请成功！' : undefined}
          failure="邀请失败，请检查网络"
          leave={leave}
        />
      }
    >
      <Outsiders chosen={outside} onChange={setOutside} />
      <Heading>已选择的接收人 {inside.length} (组内)</Heading>
      <Missing {...together([team, trainees])} />
      {members.map(person => (
        <PersonRow
          key={person.inviteeId}
          person={person}
          isChecked={has(inside, person)}
          onClick={() => setInside(now => flip(now, person))}
        />
      ))}
      <Heading>已选择的接收人: {outside.length}人 (组外)</Heading>
      {outside.map(person => (
        <PersonRow
          key={person.inviteeId}
          person={person}
          isChecked
          onClick={() => setOutside(now => flip(now, person))}
        />
      ))}
    </Page>
  )
}
