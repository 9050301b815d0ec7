/*
 * Plays lectures through the real screens against the demo plant, with its tables in memory, so
 * that the stored rows can be compared with what the lecturer is told. Faults are put in by
 * wrapping the global fetch: an answer lost after storing, a refusal, a gateway that gives no
 * proper answer. The common rule is that a lecture is stored once and an invitation sent once,
 * however often a request is repeated.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { createApp } from '../../demo/app'
import type { Db } from '../../demo/db'
import { OverlayHost } from '../../src/components/OverlayHost'
import { dispatch } from '../../src/models'
import { MyCourseMgn } from '../../src/screens/training/MyCourseMgn'
import { EditTrainingPlan } from '../../src/screens/training/planForms'
import { login } from '../../src/services/session'
import { setToastDisplay } from '../../src/services/toast'
import { me, startPlant } from '../plant'

test('a lecture on the spot is stored once and invites each chosen trainee once', async () => {
  let db!: Db
  // The plant gives the first training programme the id 500_001. Trainees and screen params refer
  // to it by this number.
  const trainee = { trainingProgramId: 500_001, status: 1, demandLevel: 2 }
  const plant = createApp({
    seeds: {
      lecture: fresh => {
        // The seed receives the new database; keeping it lets the test read the tables later.
        db = fresh
        fresh.table('/rbac/user').insert({ id: 7, username: 'me', password: 'x' })
        fresh.table('/hr/employee').insert({ userId: 7, realName: '陈志强' })
        fresh.table('/hr/hrTrainingProgram').insert({ instructorId: 7, status: 0 })
        // 李晓燕 has two demands in this training and must still get one invitation. 杨磊 is never
        // chosen and must get none.
        fresh.table('/hr/hrCompetencyDemand').insertAll([
          { ...trainee, employeeId: 8, employeeName: '李晓燕', demandSubject: '点检' },
          { ...trainee, employeeId: 8, employeeName: '李晓燕', demandSubject: '装配' },
          { ...trainee, employeeId: 9, employeeName: '杨磊', demandSubject: '点检' },
        ])
      },
    },
    seed: 'lecture',
    log: () => {},
  })
  let isLost = false
  // The request reaches the plant before the error is thrown, so the meeting is already stored
  // when the app believes that the network failed. The flag clears itself, and the repeated
  // request gets its answer. endsWith keeps the records, whose address goes on after
  // kaizenMeeting, out of this.
  globalThis.fetch = (async (url: string, init?: RequestInit) => {
    const answer = await plant.request(url, init)
    if (init?.method === 'POST' && url.endsWith('/kaizenMeeting') && isLost) {
      isLost = false
      throw new TypeError('Network request failed')
    }
    return answer
  }) as typeof fetch
  const toasts: string[] = []
  setToastDisplay(text => toasts.push(text))
  // Comes after fetch was replaced, since the login goes to the same plant.
  expect(await login({ username: 'me', password: 'x', deviceId: 'phone' })).toBeDefined()
  dispatch({ type: 'login/save', payload: { userId: 7 } })

  await render(
    <>
      <MyCourseMgn params={{ id: 500_001, status: 0 }} />
      <OverlayHost />
    </>,
  )
  const press = async (text: string) => fireEvent.press(await screen.findByText(text))
  const openForm = async () => {
    await fireEvent.press(await screen.findByLabelText('新建会议'))
    await press('现场实训')
  }
  await screen.findAllByText('李晓燕', { exact: false })
  await openForm()
  await fireEvent.changeText(await screen.findByLabelText('培训标题'), '换型')
  // Two trainees have the text 点检 2级; the first match is the one of 李晓燕.
  for (const demand of ['点检 2级', '装配 2级']) await fireEvent.press((await screen.findAllByText(demand))[0])
  isLost = true
  await press('确定')
  await waitFor(() => expect(toasts.at(-1)).toBe('邀请成功！'))

  const meetings = db.table('/kaizen/kaizenMeeting').rows
  expect(meetings.map(({ meetingTopic }) => meetingTopic)).toEqual(['换型'])
  const invited = db.table('/kaizen/kaizenMeetingRecord').rows
  // The lecturer, 7, is recorded too. The 8 appears once although both of her demands were chosen.
  expect(invited.map(({ inviteeId }) => inviteeId)).toEqual([7, 8])
  await waitFor(() => expect(db.table('/hr/hrTrainingProgram').rows[0].status).toBe(1))
  // a task goes to those who were just invited, unless the lecturer chooses others
  await fireEvent.press(screen.getByLabelText('新建任务'))
  await fireEvent.changeText(await screen.findByLabelText('任务描述'), '练习换型')
  await press('确定')
  await waitFor(() =>
    expect(db.table('/kaizen/kaizenTask').rows.map(({ owner, action }) => [owner, action])).toEqual([
      ['李晓燕', '练习换型'],
    ]),
  )
  // whom nobody chose is not said to be invited
  await fireEvent.press(screen.getByLabelText('新建任务'))
  // The boxes ticked beforehand are those just invited. Unticking them and closing the form leaves
  // nobody chosen, and sending the next lecture must then say so instead of reporting success.
  for (const box of await screen.findAllByRole('checkbox', { checked: true })) await fireEvent.press(box)
  await fireEvent.press(screen.getByLabelText('关闭'))
  await openForm()
  await press('确定')
  await waitFor(() => expect(toasts.at(-1)).toMatch(/^未选择学员/))
})

/** Opens the form for a lecture on the spot; returns what its lecturer is told from then on. */
const fillIn = async (status: number) => {
  const toasts: string[] = []
  setToastDisplay(text => toasts.push(text))
  await render(
    <>
      <MyCourseMgn params={{ id: 500_001, status }} />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(await screen.findByLabelText('新建会议'))
  await fireEvent.press(await screen.findByText('现场实训'))
  await fireEvent.changeText(await screen.findByLabelText('培训标题'), '换型')
  return toasts
}

test('a lecture to which nobody could be invited is held all the same, and says how to invite them', async () => {
  const { db } = await startPlant(fresh => {
    fresh.table('/hr/employee').insert({ userId: me, realName: '陈志强' })
    fresh.table('/hr/hrTrainingProgram').insert({ instructorId: me, status: 0 })
  })
  const toPlant = globalThis.fetch
  // Only addresses ending in /map are refused; the meeting itself is still stored. The refusal is
  // a proper answer with code 400, so the app knows that nobody was invited and need not try
  // again.
  globalThis.fetch = (async (url: string, init) =>
    url.endsWith('/map') ? Response.json({ code: 400, msg: '维护中' }) : toPlant(url, init)) as typeof fetch
  const toasts = await fillIn(0)
  await fireEvent.press(screen.getByText('确定'))
  await waitFor(() => expect(toasts.at(-1)).toBe('邀请失败，可以通过“通知参会人”按钮重新邀请！'))
  // The form closes despite the failed invitations, and the programme moves from status 0 to 1,
  // because the lecture does take place.
  await waitFor(() => expect(screen.queryByLabelText('培训标题')).toBeNull())
  expect(db.table('/kaizen/kaizenMeeting').rows).toMatchObject([{ meetingTopic: '换型', status: 1 }])
  expect(db.table('/hr/hrTrainingProgram').rows).toMatchObject([{ status: 1 }])
})

test('a lecture whose invitations get no answer is the same one when it is sent again later', async () => {
  // With advanceTimers the fake clock also runs along with real time, so the find and wait calls
  // still come to an end.
  jest.useFakeTimers({ advanceTimers: true })
  const { db } = await startPlant(fresh => {
    fresh.table('/hr/employee').insert({ userId: me, realName: '陈志强' })
    fresh.table('/hr/hrTrainingProgram').insert({ instructorId: me, status: 1 })
    const trainee = { employeeId: 8, employeeName: '李晓燕', demandSubject: '点检', demandLevel: 2, status: 1 }
    fresh.table('/hr/hrCompetencyDemand').insert({ ...trainee, trainingProgramId: 500_001 })
  })
  const toPlant = globalThis.fetch
  let isDown = true
  // A 504 with a page of HTML says nothing about whether the invitations were stored. Unlike the
  // refusal in the test before, it leaves the outcome open.
  globalThis.fetch = (async (url: string, init) =>
    isDown && url.endsWith('/map') ? new Response('<html>', { status: 504 }) : toPlant(url, init)) as typeof fetch
  const toasts = await fillIn(1)
  await fireEvent.press((await screen.findAllByText('点检 2级'))[0])
  await fireEvent.press(screen.getByText('确定'))
  // Goes through two minutes in steps of one second, each inside act, so that retries and the
  // renders they cause can take turns until the app gives up.
  for (let seconds = 0; seconds < 120; seconds++) await act(async () => jest.advanceTimersByTimeAsync(1000))
  expect(toasts.at(-1)).toBe('会议邀请尚未记入：没有收到答复')
  isDown = false
  // The form is still open with its title and trainee, so it is sent again as it stands. It must
  // carry on with the stored meeting instead of creating a second.
  await fireEvent.press(screen.getByText('确定'))
  await waitFor(() => expect(toasts.at(-1)).toBe('邀请成功！'))
  expect(db.table('/kaizen/kaizenMeeting').rows).toHaveLength(1)
  jest.useRealTimers()
})

test('who is moved out of a training can be invited to another one', async () => {
  const trainee = { employeeName: '李晓燕', demandSubject: '点检', demandLevel: 2, trainingProgramId: 5, status: 1 }
  const { db } = await startPlant(fresh => void fresh.table('/hr/hrCompetencyDemand').insert(trainee))
  await render(
    <>
      <EditTrainingPlan params={{ id: 5 }} />
      <OverlayHost />
    </>,
  )
  await fireEvent.press(await screen.findByText('移出'))
  await fireEvent.press(screen.getByText('确定'))
  // The button vanishes once the removal is through; only then is the table worth reading.
  // Clearing the programme and setting the status back to 0 frees the demand for another training.
  await waitFor(() => expect(screen.queryByText('移出')).toBeNull())
  expect(db.table('/hr/hrCompetencyDemand').rows[0]).toMatchObject({ trainingProgramId: null, status: 0 })
})
