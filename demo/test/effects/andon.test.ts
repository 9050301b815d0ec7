import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('a call finds its responder, alarms him, and stays closed once it is reported', async () => {
  const plant = openPlant()
  const operator = await plant.as('operator')
  const repair = await plant.as('repair', 'phone-1')
  await repair.send('PUT', '/rbac/user/deviceId', { deviceId: 'phone-1' })
  const reader = await repair.listen()

  const station = 'LINE_NAME$eq=水泵总装线&STATION_NAME$eq=螺钉锁付&ANDON_CAT$eq=设备故障'
  const find = async () => (await operator.get(`/andon/andonResponder?${station}`)).dataSource[0]
  const responder = await find()
  assert.equal(responder.responderId, repair.userId)
  assert.equal(responder.deviceId, 'phone-1')

  const { savedId: id } = await operator.send('POST', '/andon/andon', {
    lineName: '水泵总装线',
    stationName: '螺钉锁付',
    breakdownCategory: '设备故障',
    discription: '螺钉送不出来',
    claimer: '李晓燕',
    responder: responder.responder,
    responderId: responder.responderId,
    deviceId: responder.deviceId,
    startTime: Date.now(),
    status: 4,
  })
  const { value: alarm } = await reader.read()
  assert.partialDeepStrictEqual(JSON.parse(alarm!.replace(/^id.*\ndata:/, '')), {
    title: '按灯报警',
    body: '水泵总装线螺钉锁付，设备故障，螺钉送不出来',
  })
  await repair.send('PUT', '/rbac/user/deviceId', { deviceId: 'own-1' })
  assert.equal((await find()).deviceId, 'own-1')
  await reader.cancel()
  assert.equal((await find()).deviceId, null, 'nobody hears a call for him')

  const call = async () => (await operator.get(`/andon/andon?ID$eq=${id}`)).dataSource[0]
  const handling = async () =>
    (await operator.get(`/andon/andonDetail?ID$eq=${(await call()).andonDetailId}`)).dataSource[0]
  assert.equal((await call()).status, 0)
  const { claimer, responder: helper } = await handling()
  assert.deepEqual([claimer, helper], ['李晓燕', '王建国'])

  const part = { breakdownEquipment: '自动锁螺丝机', breakdownSystem: '机械系统', breakdownPart: '电批头' }
  const lastRepair = async () =>
    (await operator.get('/ma/maEquPart?EQUIPMENT_NAME$eq=自动锁螺丝机&PART_NAME$eq=电批头')).dataSource[0]
      .lastRepairTime
  const before = Date.now()
  await repair.send('PUT', '/andon/andonDetail', { id: (await call()).andonDetailId, ...part, tempMeasure: '换新' })
  assert(Number(await lastRepair()) >= before)

  await repair.send('PUT', '/andon/andon', { id, status: 2 })
  await repair.send('PUT', '/andon/andon', { id, status: 4 })
  await operator.send('PUT', '/andon/andon', { id, status: 3, durance: 12.5, endTime: Date.now() })
  assert.equal((await call()).status, 4)
  assert.equal((await call()).durance, 12.5)
  assert.equal((await handling()).durance, 12.5)
})
