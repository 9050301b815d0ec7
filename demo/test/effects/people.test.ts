import assert from 'node:assert/strict'
import test from 'node:test'
import { openPlant } from './plant.ts'

const fileOf = async ({ get }: { get: (path: string) => Promise<{ dataSource: { id: number }[] }> }, userId: number) =>
  (await get(`/hr/employee?USER_ID$eq=${userId}`)).dataSource[0]!

test('the people of somebody who is locked out answer to the next one above', async () => {
  const { as } = openPlant()
  const [admin, manager, leader, operator] = await Promise.all([
    as('admin'),
    as('manager'),
    as('leader'),
    as('operator'),
  ])
  const [{ userId: head }] = (await admin.get('/hr/employee?REAL_NAME$eq=何建平')).dataSource
  const leaves = '/hr/hrLeaveApplicationRecord'
  const application = { employeeId: operator.userId, absenseType: 0, absenseLength: 8, absenseDate: Date.now() }
  const { savedId } = await operator.send('POST', leaves, application)
  const decidedBy = async () => (await admin.get(`${leaves}?ID$eq=${savedId}`)).dataSource[0].supervisorId
  const leads = async ({ get }: typeof manager) =>
    (await get('/hr/employee/sub')).dataSource.some(({ userId }: { userId: number }) => userId === operator.userId)
  const lock = (id: number, accountNonLocked: boolean) => admin.send('PUT', '/rbac/user', { id, accountNonLocked })
  assert.deepEqual([await decidedBy(), await leads(manager)], [leader.userId, false])
  await lock(leader.userId, false)
  assert.equal(await decidedBy(), head)
  await lock(head, false)
  assert.deepEqual([await decidedBy(), await leads(manager)], [manager.userId, true])
  await lock(leader.userId, true)
  assert.deepEqual([await decidedBy(), await leads(manager), await leads(leader)], [leader.userId, false, true])
})

test('whoever moves to another department is paid there, and whoever leaves is in no team and leads nobody', async () => {
  const { as } = openPlant()
  const [admin, { userId }] = [await as('admin'), await as('leader')]
  const { id } = await fileOf(admin, userId)
  const moved = { departmentId: 13, departmentName: '质量部' }
  await admin.send('PUT', '/hr/employee', { id, realName: '陈志刚', ...moved })
  const [{ employeeName, departmentId, departmentName }] = (await admin.get(`/hr/hrSalwel?EMPLOYEE_ID$eq=${userId}`))
    .dataSource
  assert.deepEqual({ employeeName, departmentId, departmentName }, { employeeName: '陈志刚', ...moved })

  const count = async (path: string) => (await admin.get(path)).dataSource.length
  const ties = async () => [
    await count(`/hr/orgTeam?MEMBER_ID$eq=${userId}`),
    await count(`/hr/employee?MANAGER_ID$eq=${userId}`),
  ]
  const [{ userId: head }] = (await admin.get('/hr/employee?REAL_NAME$eq=何建平')).dataSource
  const led = await count(`/hr/employee?MANAGER_ID$eq=${head}`)
  assert.deepEqual(await ties(), [1, 8])
  await admin.send('DELETE', `/hr/employee?ID$eq=${id}`)
  assert.deepEqual([await ties(), await count(`/hr/employee?MANAGER_ID$eq=${head}`)], [[0, 0], led + 7])
})

test('codes for the sign-in go to the number that somebody has now, wherever it was changed', async () => {
  const { as } = openPlant()
  const [admin, { userId, ...operator }] = [await as('admin'), await as('operator')]
  const numbers = async () => [
    ((await fileOf(admin, userId)) as { mobile?: string }).mobile,
    (await admin.get(`/rbac/user?ID$eq=${userId}`)).dataSource[0].mobile,
  ]
  await operator.send('PUT', '/hr/employee/me', { mobile: '13900000001' })
  assert.deepEqual(await numbers(), ['13900000001', '13900000001'])
  await admin.send('PUT', '/rbac/user', { id: userId, mobile: '13900000002' })
  assert.deepEqual(await numbers(), ['13900000002', '13900000002'])
  await admin.send('PUT', '/hr/employee', { id: (await fileOf(admin, userId)).id, mobile: '13900000003' })
  assert.deepEqual(await numbers(), ['13900000003', '13900000003'])
})
