import assert from 'node:assert/strict'
import test from 'node:test'
import { openPlant } from './plant.ts'

const person = { username: 'xiaofang ', password: 'first-1', realName: '林小芳', mobile: '13900000001' }

test('an account opens the app until it is locked or deleted', async () => {
  const { app, as } = openPlant()
  const admin = await as('admin')
  const enter = async (username: string, password: string) => {
    const body = new URLSearchParams({ grant_type: 'password', username, password })
    return (await (await app.request('/oauth/token', { method: 'POST', body })).json()) as Record<string, string>
  }
  const reads = async (token: string | undefined) =>
    (await app.request('/orgM/org', { headers: { Authorization: `Bearer ${token}` } })).status
  const renew = async (token: string | undefined) => {
    const body = new URLSearchParams({ grant_type: 'refresh_token', refresh_token: token! })
    return (await app.request('/oauth/token', { method: 'POST', body })).status
  }

  const { id } = await admin.send('POST', '/rbac/user', { ...person, realName: '林小方' })
  await admin.send('PUT', '/rbac/user', { ...person, id })
  const file = (await admin.get(`/hr/employee?USER_ID$eq=${id}`)).dataSource[0]
  assert.deepEqual([file.realName, file.mobile, file.userName], ['林小芳', '13900000001', 'xiaofang'])
  const first = await enter('xiaofang', 'first-1')
  assert.equal(await reads(first.access_token), 200)

  const refused = [
    ['POST', person],
    ['POST', { ...person, username: 'other', password: '' }],
    ['POST', { ...person, username: ' ' }],
    ['PUT', { id, username: 'admin' }],
    ['PUT', { id: admin.userId, accountNonLocked: false }],
  ] as const
  for (const [method, body] of refused)
    assert.equal((await admin.send(method, '/rbac/user', body)).code, 400, JSON.stringify(body))

  await admin.send('PUT', '/rbac/user', { id, accountNonLocked: false, password: null })
  assert.deepEqual([await reads(first.access_token), await renew(first.refresh_token)], [401, 401])
  assert.ok((await enter('xiaofang', 'first-1')).error)
  await admin.send('PUT', '/rbac/user', { id, accountNonLocked: true, password: null })
  assert.equal(await reads(first.access_token), 200)

  await admin.send('DELETE', `/rbac/user?ID$eq=${id}`)
  const next = await admin.send('POST', '/rbac/user', person)
  assert.equal(next.code, 200)
  assert.equal(await reads(first.access_token), 401, 'the name now belongs to somebody else')
  assert.equal((await admin.send('DELETE', `/rbac/user?ID$eq=${admin.userId}`)).code, 400)
})

test('a role passes on only what its giver has', async () => {
  const { as } = openPlant()
  const [admin, store] = [await as('admin'), await as('store')]
  const menuNames = async (who: typeof admin, parentId: string | null) =>
    (await who.get(`/rbac/user/myMenuList?parentId=${parentId}`)).dataSource.map(({ name }: { name: string }) => name)
  const [top] = (await store.get('/rbac/user/myMenuList?parentId=null')).dataSource
  assert.deepEqual(await menuNames(store, null), ['物料管理'])
  assert.equal((await menuNames(store, top.id)).length, 7)

  const role = { roleName: '夜班仓管员' }
  assert.equal((await store.send('POST', '/rbac/role', role)).code, 403)
  const { id } = await admin.send('POST', '/rbac/role', role)
  const granted = async () =>
    (await admin.get(`/rbac/roleMenu?roleId=${id}`)).list.map(({ menuName }: { menuName: string }) => menuName)
  await admin.send('POST', '/rbac/roleMenu', { id, menuIdList: [`${top.id}003`] })
  await admin.send('POST', '/rbac/roleMenu', { id, menuIdList: [`${top.id}003`, `${top.id}005`] })
  assert.deepEqual(await granted(), ['原材料仓', '线边超市'])
  assert.equal((await admin.send('POST', '/rbac/roleMenu', { id, menuIdList: ['99'] })).code, 403)

  // who may give rights on still cannot give those that he lacks
  const roles = (await admin.get('/rbac/user/myMenuList?NAME$eq=权限管理')).dataSource
  await admin.send('POST', '/rbac/roleMenu', { id, menuIdList: [roles[0].id] })
  await admin.send('POST', '/rbac/userRole/batch', { id: store.userId, roleIdList: [id, id] })
  assert.equal((await store.send('POST', '/rbac/roleMenu', { id, menuIdList: [top.id] })).code, 200)
  assert.equal((await store.send('POST', '/rbac/roleMenu', { id, menuIdList: ['10'] })).code, 403)

  const roleNames = async () =>
    (await admin.get(`/rbac/userRole?userId=${store.userId}`)).list.map(({ roleName }: typeof role) => roleName)
  await admin.send('PUT', '/rbac/role', { id, roleName: '中班仓管员' })
  assert.deepEqual(await roleNames(), ['仓管员', '中班仓管员'])
  await admin.send('DELETE', `/rbac/role?ID$eq=${id}`)
  assert.deepEqual([await roleNames(), await granted()], [['仓管员'], []])
})

test('nobody takes a right by himself, and the last one who can give it keeps it', async () => {
  const { as } = openPlant()
  const [admin, operator] = [await as('admin'), await as('operator')]
  const idOf = async (roleName: string) =>
    (await admin.get(`/rbac/role?ROLE_NAME$eq=${encodeURIComponent(roleName)}`)).list[0].id
  const roleId = await idOf('系统管理员')
  const [grant] = (await admin.get(`/rbac/roleMenu?roleId=${roleId}`)).list
  const [own] = (await admin.get(`/rbac/userRole?userId=${operator.userId}`)).list
  const around = [
    ['POST', '/rbac/userRole', { userId: operator.userId, roleId }],
    ['PUT', '/rbac/userRole', { id: own.id, roleId }],
    ['PUT', '/rbac/roleMenu', { id: grant.id, roleId: own.roleId }],
    ['POST', '/rbac/user/myMenuList', { id: '10999', name: '权限管理', parentId: '10' }],
  ] as const
  for (const [method, path, body] of around) assert.equal((await operator.send(method, path, body)).code, 404, path)

  assert.equal((await admin.send('DELETE', `/rbac/role?ID$eq=${await idOf('厂长')}`)).code, 200)
  for (const last of [`role?ID$eq=${roleId}`, `roleMenu?ID$eq=${grant.id}`, `userRole?USER_ID$eq=${admin.userId}`])
    assert.equal((await admin.send('DELETE', `/rbac/${last}`)).code, 400, last)
  assert.equal((await admin.get(`/rbac/roleMenu?roleId=${roleId}`)).list.length, 6)
})

test('a file changes by who keeps the files, and by a granted promotion', async () => {
  const { as } = openPlant()
  const [operator, leader] = [await as('operator'), await as('leader')]
  const [{ id }] = (await operator.get(`/hr/employee?USER_ID$eq=${operator.userId}`)).dataSource
  const step = { positionCat: '生产岗', positionLevel: 4, positionTitle: '班组长' }
  const change = async (body: object) => (await leader.send('PUT', '/hr/employee', { id, ...body })).code
  assert.deepEqual([await change({ departmentName: '人事行政部' }), await change(step)], [403, 403])

  const position = { targetPositionCat: '生产岗', targetLevel: 4, competencyBriefIntroduction: '能带班' }
  const wish = { employeeId: operator.userId, ...position, status: 1 }
  const { savedId } = await operator.send('POST', '/hr/hrPromotionApplication', wish)
  assert.equal(await change(step), 403, 'nobody stores it as granted')
  await leader.send('PUT', '/hr/hrPromotionApplication', { id: savedId, status: 1 })
  for (const more of [{ departmentName: '人事行政部' }, { positionTitle: '厂长' }])
    assert.equal(await change({ ...step, ...more }), 403)
  assert.equal(await change(step), 200)

  // nor does he become more than what he was granted, or by what somebody else applied for
  const [{ id: own }] = (await leader.get(`/hr/employee?USER_ID$eq=${leader.userId}`)).dataSource
  const top = { positionCat: '管理岗', positionLevel: 8, positionTitle: '厂长' }
  await operator.send('PUT', '/hr/hrPromotionApplication', { id: savedId, targetPositionCat: '管理岗', targetLevel: 8 })
  await leader.send('POST', '/hr/hrPromotionApplication', { ...wish, targetPositionCat: '管理岗', targetLevel: 8 })
  await leader.send('PUT', '/hr/hrPromotionApplication', { id: savedId, employeeId: leader.userId })
  for (const file of [id, own])
    for (const { send } of [operator, leader])
      assert.equal((await send('PUT', '/hr/employee', { id: file, ...top })).code, 403)
})
