import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('start checks come as rows in pages and in groups as a whole', async () => {
  const { get, send } = await openPlant().as('engineer')
  const station = { lineId: 22, opStation: '螺钉锁付', materialNb: '10009' }
  const scData = (points: string[]) => JSON.stringify(points.map(checkPoint => ({ checkPoint, checkType: null })))
  await send('POST', '/prd/prdStartCheck', { ...station, checkType: '首件', sequence: 2, scData: scData(['扭力']) })
  const first = scData(['急停按钮', '气源压力'])
  await send('POST', '/prd/prdStartCheck', { ...station, checkType: '设备', sequence: '1', scData: first })
  const query = 'LINE_ID$eq=22&OP_STATION$eq=螺钉锁付&MATERIAL_NB$eq=10009'
  const groups = (await get(`/prd/prdStartCheck?${query}`)).dataSource as {
    checkType: string
    checkList: { checkPoint: string }[]
  }[]
  assert.deepEqual(
    groups.map(group => [group.checkType, ...group.checkList.map(item => item.checkPoint)]),
    [
      ['设备', '急停按钮', '气源压力'],
      ['首件', '扭力'],
    ],
  )
  const { records } = (await get(`/prd/prdStartCheck/page?${query}&size_page=2&current_page=1`)).page
  assert.deepEqual([records.length, records[0].checkPoint], [2, '扭力'])
})

test('what belongs to a station stays with it under a new name, and other lines keep theirs', async () => {
  const { get, send } = await openPlant().as('admin')
  await send('POST', '/prd/prdLineStation', { lineId: 21, lineName: '电机装配线', opName: '螺钉锁付' })
  await send('POST', '/prd/prdWi', {
    lineId: 21,
    materialNb: '10009',
    opStation: '螺钉锁付',
    wiData: '[{"wi":"预紧"}]',
  })
  const paths = [
    '/prd/prdStartCheck/page?size_page=99&current_page=1&LINE_ID$eq=22&OP_STATION$eq=',
    '/prd/prdBom?LINE_ID$eq=22&OP_NAME$eq=',
    '/prd/prdWi?LINE_ID$eq=22&OP_STATION$eq=',
    '/hr/hrWageUnitPrice?LINE_ID$eq=22&OP_NAME$eq=',
    '/andon/andonResponder?LINE_NAME$eq=水泵总装线&STATION_NAME$eq=',
    '/hr/orgTeam?ORG_ID$eq=22&WORK_STATION$eq=',
    '/prd/prdShiftOperator?WORK_STATION$eq=',
  ]
  const counts = (name: string) =>
    Promise.all(
      paths.map(async path => {
        const { dataSource, page } = await get(path + name)
        return (dataSource ?? page?.records ?? []).length
      }),
    )
  const before = await counts('螺钉锁付')
  assert(before.every(Boolean), String(before))
  const [station] = (await get('/prd/prdLineStation?LINE_ID$eq=22&OP_NAME$eq=螺钉锁付')).dataSource
  await send('PUT', '/prd/prdLineStation', { id: station.id, opName: '螺钉拧紧' })
  assert.deepEqual(await counts('螺钉拧紧'), before)
  assert.equal((await get('/prd/prdWi?OP_STATION$eq=螺钉锁付')).dataSource.length, 1)
})

test('parts stay with their machine and system, and responders with their kind of call, under a new name', async () => {
  const { get, send } = await openPlant().as('admin')
  for (const [list, field, belongings] of [
    ['/ma/maEquipment', 'equipmentName', '/ma/maEquPart?EQUIPMENT_NAME$eq='],
    ['/ma/maSystem', 'systemName', '/ma/maEquPart?SYSTEM_NAME$eq='],
    ['/andon/andonCategory', 'andonCatName', '/andon/andonResponder?ANDON_CAT$eq='],
    ['/qa/qaInspectType', 'insType', '/qa/qaInspectInfo?INS_TYPE$eq='],
  ] as const) {
    const count = async (name: string) => (await get(belongings + name)).dataSource?.length ?? 0
    const [record] = (await get(list)).dataSource
    const before = await count(record[field])
    assert(before > 0, list)
    await send('PUT', list, { id: record.id, [field]: '新名称' })
    assert.equal(await count('新名称'), before, list)
  }
})

test('a line can be chosen before it has stations, and its products can be reported', async () => {
  const { get, send } = await openPlant().as('admin')
  const { savedId } = await send('POST', '/orgM/org', { orgName: '试制线', parentId: 11, orgType: '6' })
  const { lineId } = (await get('/prd/prdLineStation/line')).dataSource.at(-1)
  assert.equal(lineId, savedId)
  await send('POST', '/prd/prdProductLineInfo', { lineId, materialNb: '10009' })
  const [product] = (await get('/prd/prdProductLineInfo?MATERIAL_NB$eq=10009')).dataSource
  assert.equal(product.fstWipRatio, 1)
})

test('a team shows its punch rule, and a punch is found by the day on the clock', async () => {
  const plant = openPlant()
  const { get, send, userId } = await plant.as('operator')
  const [group] = (await get('/hr/hrAtGr?orgName=水泵总装线&teamName=甲')).dataSource
  assert.deepEqual([group.geoLocation, group.geoTimeIn, group.geoTimeOut], ['嘉禾工厂一号门', 28800, 57600])

  const now = new Date()
  const today = [now.getFullYear(), now.getMonth() + 1, now.getDate()].map(part => String(part).padStart(2, '0'))
  const punches = async () =>
    (await get(`/hr/hrPunchRecord?EMPLOYEE_ID$eq=${userId}&PUNCH_DATE$eq=${today.join('-')}`)).dataSource
  assert.deepEqual(await punches(), [])
  await send('POST', '/hr/hrPunchRecord', { employeeId: userId, punchDate: now.toISOString(), punchIn: 1 })
  assert.equal((await punches())[0].punchIn, 1)
})

test('people see their own people and change their own file only', async () => {
  const plant = openPlant()
  const leader = await plant.as('leader')
  const subordinates = (await leader.get('/hr/employee/sub')).dataSource as { realName: string }[]
  assert.equal(subordinates.length, 8)
  assert(subordinates.some(({ realName }) => realName === '李晓燕'))

  const found = (await leader.get('/hr/employee?cName=晓')).dataSource as { realName: string }[]
  assert.deepEqual(
    found.map(({ realName }) => realName),
    ['潘晓东', '李晓燕'],
  )

  const operator = await plant.as('operator')
  const file = async (userId: number) => (await leader.get(`/hr/employee?USER_ID$eq=${userId}`)).dataSource[0]
  const other = await file(leader.userId)
  const sent = {
    id: other.id,
    gender: 0,
    birthday: null,
    headImgUrl: 'a/b.png',
    mobile: '13800000000',
    positionLevel: 9,
  }
  assert.equal((await operator.send('PUT', '/hr/employee/me', sent)).code, 200)
  assert.deepEqual(await file(leader.userId), other)
  const { mobile, headImgUrl, positionLevel } = await file(operator.userId)
  assert.deepEqual([mobile, headImgUrl, positionLevel], ['13800000000', 'a/b.png', 2])

  const counts = (await leader.get('/hr/employee/headCount')).dataSource as { headCount: number }[]
  assert.equal(
    counts.reduce((sum, { headCount }) => sum + headCount, 0),
    48,
  )
})

test('what may be there only once is refused with the reason, and can still be changed', async () => {
  const { send, get } = await openPlant().as('admin')
  const [member] = (await get('/hr/orgTeam')).dataSource
  const { orgId, orgName, teamName, memberId, memberName } = member
  const teamArr = JSON.stringify([{ memberId, memberName }])
  const number = { purOrderNb: 'CG-1' }
  await send('POST', '/pur/purOrder', number)
  const { orderNb } = (await get('/sale/saleOrder?STATUS$eq=0')).dataSource[0]
  for (const [path, record, reason] of [
    ['/prd/prdWrt', { lineId: 22, shifts: 1 }, '该产线已有班制，请修改原有班制'],
    ['/hr/orgTeam', { orgId, orgName, teamName, teamArr }, `${memberName}已在该班组`],
    ['/pur/purOrder', number, '订单编号 CG-1 已被使用'],
    ['/sale/saleOrder', { orderNb }, '订单编号已存在'],
  ] as const)
    assert.equal((await send('POST', path, record)).msg, reason)
  const [shift] = (await get('/prd/prdWrt?LINE_ID$eq=22')).dataSource
  assert.equal((await send('PUT', '/prd/prdWrt', { ...shift, shifts: 3 })).code, 200)
})
