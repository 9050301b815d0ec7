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

  const ofManager = (await admin.get('/rbac/user?USERNAME$eq=manager')).dataSource[0].mobile
  const answer = await operator.send('PUT', '/hr/employee/me', { mobile: ofManager })
  assert.equal(answer.msg, '该手机号已被其他账户使用')
  assert.deepEqual(await numbers(), ['13900000003', '13900000003'])
})

test('an organisation changes by who keeps the tree, and its new name reaches whatever goes by it', async () => {
  const { as } = openPlant()
  const [admin, operator] = [await as('admin'), await as('operator')]
  const rename = (who: typeof admin, id: number, orgName: string) => who.send('PUT', '/orgM/org', { id, orgName })
  assert.equal((await rename(operator, 13, '品质部')).code, 403)
  assert.equal((await rename(admin, 13, '生产部')).msg, '已有同名组织')
  assert.equal((await rename(admin, 18, '行政部')).code, 400, 'nobody could pay any more')
  assert.equal((await admin.send('DELETE', '/orgM/org?ID$eq=13')).code, 400)

  const count = async (path: string, name: string) => (await admin.get(`${path}${name}`)).dataSource.length
  const byDepartment = ['/hr/employee?DEPARTMENT_NAME$eq=', '/kpi/kpiEmployee?DEPARTMENT_NAME$eq=']
  const byLine = ['/prd/prdLineStation?LINE_NAME$eq=', '/hr/orgTeam?ORG_NAME$eq=', '/hr/hrAtGr?orgName=']
  for (const [id, before, after, paths] of [
    [13, '质量部', '品质部', byDepartment],
    [22, '水泵总装线', '水泵一线', byLine],
  ] as const) {
    const counts = await Promise.all(paths.map(path => count(path, before)))
    assert(counts.every(Boolean), String(counts))
    await rename(admin, id, after)
    assert.deepEqual(await Promise.all(paths.map(path => count(path, after))), counts)
  }
})

test('identity cards and birthdays are for whoever keeps them, also in a search', async () => {
  const { as } = openPlant()
  const [admin, operator] = [await as('admin'), await as('operator')]
  const [{ idNo }] = (await admin.get(`/rbac/user?ID$eq=${admin.userId}`)).dataSource
  const known = async ({ get }: typeof admin, userId: number) => {
    const [account] = (await get(`/rbac/user?ID$eq=${userId}`)).dataSource
    const [file] = (await get(`/hr/employee?USER_ID$eq=${userId}`)).dataSource
    return [account.idNo, file.birthday].map(Boolean)
  }
  assert.deepEqual(await known(admin, operator.userId), [true, true])
  assert.deepEqual(await known(operator, operator.userId), [true, true])
  assert.deepEqual(await known(operator, admin.userId), [false, false])
  const search = `/rbac/user?ID_NO$like=${idNo}`
  assert((await admin.get(search)).dataSource.length > 0)
  assert.equal((await operator.get(search)).code, 404)
})
