/*
 * Moves points between accounts, decides findings and carries tasks forward, with several people
 * signed in to one plant wherever they act on each other's records. Transfers answer with a text
 * in res, the other routes with a code. Refused requests matter as much as accepted ones, so
 * balances are read before and after them. Requests that build on each other are awaited one by
 * one, since the second of two decisions has to meet the result of the first.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('points move once, from the caller to somebody with an account, and never more than there are', async () => {
  const plant = openPlant()
  const [payer, payee, stranger] = await Promise.all([plant.as('operator'), plant.as('repair'), plant.as('admin')])
  // Gives undefined for a person without an account, because the list is then empty.
  const balance = async ({ userId }: typeof payer) =>
    (await payer.get(`/kaizen/kaizenCents?USER_ID$eq=${userId}`)).dataSource[0]?.totalCents
  const [before, other] = [await balance(payer), await balance(payee)]
  const [from, to] = [payer.userId, payee.userId]
  // Asking for one point more than there is has an answer of its own. A negative, infinite or
  // empty amount, a transfer to oneself, one from somebody else's account and one to a person
  // without an account share the general refusal.
  const cases = [
    { from, to, amount: String(before + 1), res: '余额不足' },
    { from, to, amount: '-5', res: '转账失败' },
    { from, to, amount: 'Infinity', res: '转账失败' },
    { from, to, amount: '', res: '转账失败' },
    { from, to: from, amount: '5', res: '转账失败' },
    { from: to, to: from, amount: '5', res: '转账失败' },
    { from, to: stranger.userId, amount: '5', res: '转账失败' },
  ]
  for (const { res, ...transfer } of cases)
    assert.equal(
      (await payer.send('POST', '/kaizen/kaizenCents/transfer', transfer)).res,
      res,
      JSON.stringify(transfer),
    )
  // Read after the whole table, so a refused transfer that had moved points on just one side would
  // show here.
  assert.deepEqual([await balance(payer), await balance(payee)], [before, other])

  assert.equal((await payer.send('POST', '/kaizen/kaizenCents/transfer', { from, to, amount: '5' })).res, 'success')
  assert.deepEqual([await balance(payer), await balance(payee)], [before - 5, other + 5])
  // A page of one record stands for the newest entry, which holds as long as the list puts the
  // latest first.
  const newest = async (userId: number) =>
    (await payer.get(`/kaizen/kaizenCentsFlow/page?USER_ID$eq=${userId}&current_page=1&size_page=1`)).page.records[0]
  // The direction lies in isPlus alone: cents is 5 on both sides, with 0 for the payer and 1 for
  // the payee.
  assert.deepEqual([(await newest(from)).isPlus, (await newest(from)).cents], [0, 5])
  assert.deepEqual([(await newest(to)).isPlus, (await newest(to)).cents], [1, 5])
})

test('a credit opens the account of whoever has none', async () => {
  const { userId, send, get } = await openPlant().as('admin')
  const credit = { userId, employeeName: '孙丽', updateType: 1 }
  await send('POST', '/kaizen/kaizenCents', { ...credit, updateCents: 20 })
  await send('POST', '/kaizen/kaizenCents', { ...credit, updateCents: '15' })
  await send('POST', '/kaizen/kaizenCents', { ...credit, updateCents: 0.1 })
  await send('POST', '/kaizen/kaizenCents', { ...credit, updateCents: 0.2 })
  // The whole list is compared, so a second account for the same person would fail as well. The
  // sum is 20 + 15 + 0.1 + 0.2 = 35.3, and as the comparison is exact, a floating point remainder
  // may not be stored or shown.
  const accounts = (await get(`/kaizen/kaizenCents?USER_ID$eq=${userId}`)).dataSource
  assert.deepEqual(
    accounts.map((account: { totalCents: number }) => account.totalCents),
    [35.3],
  )
})

test('a finding is decided once, by the department that was asked, and adopted by somebody else', async () => {
  const plant = openPlant()
  const [engineer, operator] = await Promise.all([plant.as('engineer'), plant.as('operator')])
  // The proposer is the operator unless another person is passed, which is how the engineer gets a
  // finding of his own.
  const submit = async (title: string, { send, userId } = operator) => {
    const finding = { title, auditDepartmentId: 15, proposerId: userId, opportunityPics: '[]', status: 0 }
    return (await send('POST', '/kaizen/discovery', finding)).savedId as number
  }
  const adopt = ({ send, userId }: typeof engineer, id: number) =>
    send('PUT', '/kaizen/discovery/approve', { id, status: 1, approverId: userId, cents: 20 })
  const [first, second] = [await submit('料架加装滚轮'), await submit('工位加装风扇')]

  // The operator is refused on the finding he proposed, and the engineer, who adopts that one
  // below, is refused on his own.
  assert.equal((await adopt(operator, first)).code, 403)
  assert.equal((await adopt(engineer, await submit('自己的主意', engineer))).code, 403)
  // on two phones at the same moment
  assert.deepEqual([(await adopt(engineer, first)).code, (await adopt(engineer, first)).code], [200, 400])

  const reject = (id: number) => engineer.send('PUT', '/kaizen/discovery', { id, status: 2, rejectAdvice: '已有方案' })
  // Whichever decision comes first stands: the adopted finding cannot be rejected any more, nor
  // the rejected one adopted.
  assert.equal((await reject(first)).code, 400)
  assert.equal((await reject(second)).code, 200)
  assert.equal((await adopt(engineer, second)).code, 400)
})

test('a task goes on from what it is by now, not from what a phone still shows', async () => {
  const { send } = await openPlant().as('admin')
  const task = async (taskStatus: number, taskProgress: number) =>
    (await send('POST', '/kaizen/kaizenTask', { taskStatus, taskProgress })).savedId as number
  // The tasks are created while the table is built, so each id already stands for a stored status
  // and progress when its changes are sent. Less progress is not wrong in itself: 4 may go back to
  // 3 with 0.95, but a task with status 2 may not drop to 0.8 while it keeps that status.
  const cases: [what: string, id: number, changes: object, isTaken: boolean][] = [
    ['approved after it was taken back', await task(1, 0.9), { taskStatus: 5 }, false],
    ['taken back after it was sent back', await task(3, 1), { taskStatus: 1, taskProgress: 0.95 }, false],
    ['less of it after it was handed in', await task(2, 1), { taskProgress: 0.8 }, false],
    ['handed in again', await task(2, 1), { taskStatus: 2, taskProgress: 1 }, true],
    ['taken back', await task(4, 1), { taskStatus: 3, taskProgress: 0.95 }, true],
    ['further', await task(3, 0.5), { taskProgress: 0.55 }, true],
  ]
  for (const [what, id, changes, isTaken] of cases)
    assert.equal((await send('PUT', '/kaizen/kaizenTask', { id, ...changes })).code, isTaken ? 200 : 400, what)
})

test('a finished task stays finished, and figures count only what is one’s own', async () => {
  const { userId, send, get } = await openPlant().as('admin')
  const add = (taskStatus: number) => send('POST', '/kaizen/kaizenTask', { ownerId: userId, taskStatus })
  // Tasks the admin already owns would enter the figures, so they are removed before the six known
  // ones are added.
  for (const { id } of (await get(`/kaizen/kaizenTask?OWNER_ID$eq=${userId}`)).dataSource)
    await send('DELETE', `/kaizen/kaizenTask?ID$eq=${id}`)
  // Promise.all keeps the order of its input whichever request ends first, so open is the task
  // with status 0 and late the one with status 9.
  const [open, , , late] = await Promise.all([0, 5, 6, 9, 7, 3].map(add))
  const figures = async () => (await get('/kaizen/kaizenTask/taskKpi')).dataSource[0]
  // of three finished ones two were in time; of the four that were handed in two were sent back
  assert.deepEqual(await figures(), { taskTbd: 2, onTimeRate: 0.67, reworkRate: 0.5 })
  // What is closed is the status, not the record: a reason can still be added to the finished
  // task, and an open one can still move on.
  assert.equal((await send('PUT', '/kaizen/kaizenTask', { id: late!.savedId, taskStatus: 1 })).code, 400)
  assert.equal((await send('PUT', '/kaizen/kaizenTask', { id: late!.savedId, why: '漏检' })).code, 200)
  assert.equal((await send('PUT', '/kaizen/kaizenTask', { id: open!.savedId, taskStatus: 1 })).code, 200)
})
