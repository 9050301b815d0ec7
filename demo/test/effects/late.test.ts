/*
 * Checks that records which have reached an end refuse a further decision but accept a harmless
 * repetition. The first test runs one pair of requests over a table of routes; the second closes a
 * meeting and compares the same requests before and after.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('a decision about something that has ended is refused, its repetition is not', async () => {
  const plant = openPlant()
  // The record is posted directly in its ended state. Then repeated has to pass and late has to
  // fail with exactly the given reason.
  const cases: [path: string, record: object, repeated: object, late: object, reason: string][] = [
    ['/sale/saleOrder', { status: 3 }, { status: 3 }, { status: 1 }, '该订单已取消，请刷新'],
    [
      '/sale/saleOrder',
      { paymentStatus: 1, unitPrice: 8 },
      { unitPrice: '8' },
      { unitPrice: 9 },
      '该订单已付款，请刷新',
    ],
    ['/pur/purOrder', { paymentStatus: 1, unitPrice: 8 }, { unitPrice: '8' }, { unitPrice: 9 }, '该订单已付款，请刷新'],
    // whoever moves a run again would plan its rest again
    ['/lg/lgMps2', { status: 3 }, { prdSequence: 2 }, { status: 3 }, '该计划已完成或已转移，请刷新'],
    [
      '/lg/lgInvDeviationRecord',
      { status: 2, reason: '漏记' },
      { reason: '漏记' },
      { reason: '' },
      '该差异已处理完成，请刷新',
    ],
    ['/kaizen/kaizenMeeting', { status: 0 }, { status: 0 }, { status: 3 }, '该会议已取消，请刷新'],
    ['/kaizen/kaizen', { status: 2, isRegularMeeting: 1 }, { status: 2 }, { status: 1 }, '该项目已提交评审，请刷新'],
    [
      '/kaizen/kaizen',
      { status: 3, isRegularMeeting: 1, cents: 208 },
      { isRegularMeeting: 1 },
      // whoever settles it again would credit its points again
      { status: 3, cents: 208 },
      '该项目已结算，请刷新',
    ],
  ]
  const { send } = await plant.as('admin')
  for (const [path, record, repeated, late, reason] of cases) {
    const { savedId: id } = await send('POST', path, record)
    // Sent before the late change and to the same record. A price of '8' against a stored 8 counts
    // as unchanged although one is text, whereas 9 is a new decision.
    assert.equal((await send('PUT', path, { id, ...repeated })).code, 200, path)
    assert.equal((await send('PUT', path, { id, ...late })).msg, reason)
  }
})

test('nobody is invited to a meeting or graded after its end', async () => {
  const { send } = await openPlant().as('leader')
  const { savedId: meetingId } = await send('POST', '/kaizen/kaizenMeeting', { status: 1, meetingTopic: '晨会' })
  const { savedId: id } = await send('POST', '/kaizen/kaizenMeetingRecord', { meetingId, inviteeId: 9 })
  // A function and not a list, because calling it sends both requests afresh. A stored list would
  // hand out the first answers again after the meeting had ended.
  const decisions = () => [
    send('POST', '/kaizen/kaizenMeetingRecord', { meetingId, inviteeId: 8 }),
    send('PUT', '/kaizen/kaizenMeetingRecord', { id, meetingScore: 0.5 }),
  ]
  for (const answer of decisions()) assert.equal((await answer).code, 200)
  // Status 3 ends the meeting; from here on the two requests that have just passed are refused.
  await send('PUT', '/kaizen/kaizenMeeting', { id: meetingId, status: 3 })
  for (const answer of decisions()) assert.match((await answer).msg, /请刷新$/)
  // with its invitations the grades would go
  assert.match((await send('DELETE', `/kaizen/kaizenMeetingRecord?MEETING_ID$eq=${meetingId}`)).msg, /请刷新$/)
  // who has read his invitation decides nothing
  assert.equal((await send('PUT', '/kaizen/kaizenMeetingRecord', { id, isRead: 1 })).code, 200)
})
