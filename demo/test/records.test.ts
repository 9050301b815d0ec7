import assert from 'node:assert/strict'
import test from 'node:test'
import { start } from './backend.ts'

test('a record is added, changed in part and deleted', async () => {
  const backend = await start()
  const path = '/pur/purOrder'
  const read = async (id: number) => (await backend.call('GET', `${path}?ID$eq=${id}`)).dataSource[0]
  const before = Date.now()
  // what a form sends: typed numbers are text, and moments are the backend's own business
  const { code, savedId } = await backend.call('POST', path, {
    id: null,
    purOrderNb: 'PO-1',
    purAmount: '12.5',
    unitPrice: '',
    gmtCreat: 1,
  })
  assert.equal(code, 200)
  const added = await read(savedId)
  assert.equal(added?.purAmount, 12.5)
  assert.equal(added?.unitPrice, null)
  assert.ok(Number(added?.gmtCreat) >= before)

  assert.equal((await backend.call('PUT', path, { id: String(savedId), status: 3 })).rows, 1)
  const { gmtModified: _, ...changed } = (await read(savedId))!
  const { gmtModified: __, ...rest } = added!
  assert.deepEqual(changed, { ...rest, status: 3 })

  assert.equal((await backend.call('DELETE', `${path}?ID$eq=${savedId}`)).rows, 1)
  assert.equal(await read(savedId), undefined)
  // the same in the two other ways that are in use
  const { savedId: second } = await backend.call('POST', path, {})
  const { savedId: third } = await backend.call('POST', path, {})
  assert.equal((await backend.call('DELETE', `${path}?id=${second}`)).rows, 1)
  assert.equal((await backend.call('DELETE', path, { id: third })).rows, 1)
  // nothing left to delete is no failure
  assert.equal((await backend.call('DELETE', `${path}?ID$eq=${savedId}`)).code, 200)
})

test('blanks around a text are no part of it, also in lists and questions', async () => {
  const backend = await start()
  const path = '/ma/maEquPart'
  const partArr = JSON.stringify([{ partName: ' 主轴 A1 ' }, { partName: '皮带\n' }])
  await backend.call('POST', path, { equipmentName: '冲床 ', partArr })
  const { dataSource } = await backend.call('GET', `${path}?EQUIPMENT_NAME$eq=%20冲床&ID$orderBy=ASC`)
  assert.deepEqual(
    dataSource.map(({ partName }) => partName),
    ['主轴 A1', '皮带'],
  )
})

test('bad input is answered and changes nothing', async () => {
  const backend = await start(db => db.table('/pur/purOrder').insertAll([{ purAmount: 1 }, { purAmount: 2 }]))
  const path = '/pur/purOrder'
  const before = await backend.call('GET', path)
  const cases: [method: string, path: string, body?: unknown][] = [
    ['POST', path, '{"purAmount":'],
    ['POST', path, '[1]'],
    ['POST', path, { colour: 'red' }],
    ['POST', path, { purAmount: 'many' }],
    ['POST', path, { purOrderNb: { nested: true } }],
    ['POST', path, { arriveDate: 'tomorrow' }],
    ['POST', path, { id: 1, purAmount: 3 }],
    ['POST', path, { id: '9'.repeat(400) }],
    ['POST', path, '{"purOrderNb":"PO-1","id":1e999}'],
    ['POST', path, { purOrderNb: 'x'.repeat(1024 * 1024) }],
    ['PUT', path, { purAmount: 3 }],
    ['PUT', path, { id: 99, purAmount: 3 }],
    ['PUT', path, { id: 1, purAmount: 3, colour: 'red' }],
    ['DELETE', path],
    ['DELETE', `${path}?ID$eq=null`],
    ['DELETE', `${path}?ID$eq=`],
    ['DELETE', `${path}?ID$ne=0`],
    ['DELETE', `${path}?COLOUR$eq=1`],
    ['PATCH', path, { id: 1 }],
    ['GET', '/pur/nothing'],
    ['POST', '/andon/andonResponder', { lineName: '一线', stationArr: '[null]' }],
    ['POST', '/andon/andonResponder', { lineName: '一线', stationArr: 'A' }],
  ]
  for (const [method, address, body] of cases) {
    const answer = await backend.call(method, address, body)
    const name = `${method} ${address} ${JSON.stringify(body)?.slice(0, 60)}`
    assert.ok(answer.code >= 400 && answer.code < 500, `${name}: ${answer.code}`)
    assert.match(answer.msg, /\p{Script=Han}/u, name)
  }
  assert.deepEqual(await backend.call('GET', path), before)
})

test('what cannot be meant is refused by its name, and old records may stay as they are', async () => {
  const path = '/sale/saleCustomer'
  const backend = await start(db => db.table(path).insert({ airSlt: -1 }))
  const answers = [
    await backend.call('POST', path, { customerName: ' ', airSlt: 3 }),
    await backend.call('POST', path, { customerName: '东海船舶', airSlt: '-3' }),
    await backend.call('PUT', path, { id: 1, customerName: '' }),
    await backend.call('PUT', path, { id: 1, purchasor: '周敏' }),
    await backend.call('POST', '/kaizen/kaizenMeetingRatingSheet', { options: '迟到', deductCents: '70' }),
  ]
  assert.deepEqual(
    answers.map(({ code, msg }) => msg ?? code),
    ['请填写客户名称', '不能为负数：-3', '请填写客户名称', 200, '扣分应在0到1之间：70'],
  )
})

test('a batch stores one row for each element, or none', async () => {
  const backend = await start()
  const stations = ['装配1', '装配2']
  const save = (scData: object[]) =>
    backend.call('POST', '/prd/prdStartCheck', {
      lineId: 3,
      checkType: '设备',
      sequence: 1,
      scData: JSON.stringify(scData),
    })
  const rows = async () =>
    (await backend.call('GET', '/prd/prdStartCheck/page?size_page=10')).page.records as unknown as Record<
      string,
      unknown
    >[]

  await backend.call('POST', '/andon/andonResponder', {
    id: null,
    andonCat: '设备',
    responder: '李晓燕',
    stationArr: JSON.stringify(stations),
  })
  const { dataSource } = await backend.call('GET', '/andon/andonResponder?ANDON_CAT$eq=' + encodeURIComponent('设备'))
  assert.deepEqual(
    dataSource.map(row => row.stationName),
    stations,
  )

  assert.equal((await save([{ checkPoint: '气压' }, { colour: 'red' }])).code, 400)
  assert.equal((await rows()).length, 0)
  assert.equal((await save([{ checkPoint: '气压' }, { checkPoint: '油位', checkType: null }])).code, 200)
  assert.deepEqual(
    (await rows()).map(row => [row.checkPoint, row.checkType]),
    [
      ['气压', '设备'],
      ['油位', '设备'],
    ],
  )
})

test('statistics', async () => {
  const at = (month: number) => new Date(2026, month - 1, 15).getTime()
  const backend = await start(db => {
    db.table('/qa/qaScrap').insertAll([
      { materialName: '支架', scrapAmount: 2, scrapCash: 1500, gmtCreat: at(11) },
      { materialName: '底座', scrapAmount: 1, scrapCash: 500, gmtCreat: at(2) },
      { materialName: '支架', scrapAmount: 3, gmtCreat: at(2) },
    ])
    db.table('/kpi/kpiEmployee').insertAll([
      { userId: 1, departmentName: '总装', status: 1 },
      { userId: 1, departmentName: '总装', status: 1 },
      { userId: 2, departmentName: '总装', status: 1 },
    ])
  })
  const ask = async (path: string, query: Record<string, string>) =>
    (await backend.call('GET', `${path}?${new URLSearchParams(query)}`)).dataSource
  assert.deepEqual(
    await ask('/qa/qaScrap/map', {
      sql$select: "SUM(IFNULL(SCRAP_CASH,0))/1000 as yValue,DATE_FORMAT(GMT_CREAT,'%m') as xValue",
      sql$groupBy: 'xValue',
      xValue$orderBy: 'ASC',
    }),
    [
      { xValue: '02', yValue: 0.5 },
      { xValue: '11', yValue: 1.5 },
    ],
  )
  assert.deepEqual(
    await ask('/qa/qaScrap/map', {
      GMT_CREAT$le: '2026-02-15',
      sql$groupBy: 'MATERIAL_NAME',
      sql$select: "SUM(IFNULL(SCRAP_AMOUNT,0)) AS 'value', MATERIAL_NAME AS 'label'",
    }),
    [
      { label: '底座', value: 1 },
      { label: '支架', value: 3 },
    ],
  )
  assert.deepEqual(
    await ask('/kpi/kpiEmployee/map', {
      sql$select: 'COUNT(DISTINCT USER_ID) AS totalAmount, DEPARTMENT_NAME AS departmentName',
      STATUS$eq: '1',
      sql$groupBy: 'DEPARTMENT_NAME',
    }),
    [{ departmentName: '总装', totalAmount: 2 }],
  )
})

test('access control answers in its own way', async () => {
  const backend = await start()
  const { id } = await backend.call('POST', '/rbac/role', { roleName: '班组长' })
  const { list } = await backend.call('GET', '/rbac/role?')
  assert.deepEqual(
    (list as { id: number }[]).map(role => role.id),
    [id],
  )
  // a free name answers another code than a taken one
  assert.equal((await backend.call('GET', '/rbac/user?USER_NAME$eq=leader')).code, 200)
  const free = await backend.call('GET', '/rbac/user?USER_NAME$eq=new')
  assert.notEqual(free.code, 200)
  assert.deepEqual(free.dataSource, [])
})

test('a fresh plant keeps people signed in', async () => {
  const backend = await start(undefined, { development: true })
  await backend.call('POST', '/rbac/role', { roleName: '班组长' })
  assert.equal((await backend.call('POST', '/demo/reset', { seed: 'nowhere' })).code, 400)
  assert.equal((await backend.call('POST', '/demo/reset', { seed: 'test' })).code, 200)
  assert.deepEqual((await backend.call('GET', '/rbac/role')).list, [])
  const from = (Origin: string) =>
    backend.app.request('/demo/reset', { method: 'POST', headers: { Host: 'localhost:4000', Origin } })
  const statuses = ['http://localhost:4000', 'http://localhost:5000', 'null'].map(
    async page => (await from(page)).status,
  )
  assert.deepEqual(await Promise.all(statuses), [200, 403, 403])
  assert.equal((await (await start()).request('POST', '/demo/reset')).status, 404)
})

test('a message reaches its user wherever he has the app open, also after a gap, and nobody else', async () => {
  const backend = await start(undefined, { development: true })
  const zone = Intl.DateTimeFormat().resolvedOptions().timeZone
  const listen = async (timeZone = zone, lastEventId = '') => {
    const stream = await backend.request('GET', `/push/stream?timeZone=${timeZone}&lastEventId=${lastEventId}`)
    return stream.body!.pipeThrough(new TextDecoderStream()).getReader()
  }
  const read = async (from: Awaited<ReturnType<typeof listen>>) => (await from.read()).value ?? ''
  const push = async (userId: number, body: string) =>
    (await backend.call('POST', '/demo/push', { userId, title: '按灯报警', body })).rows
  assert.equal((await backend.app.request('/push/stream')).status, 401)
  assert.equal(await push(1, '太早'), 0)

  const streams = [await listen(), await listen()]
  const [[, id] = []] = await Promise.all(streams.map(async one => /^id: (\d+)\n\n$/.exec(await read(one)) ?? []))
  assert.deepEqual([await push(2, '别人'), await push(1, '装配1')], [0, 2])
  for (const stream of streams) {
    assert.match(await read(stream), /data: {"title":"按灯报警","body":"装配1","time":\d+}/)
    await stream.cancel()
  }

  await push(1, '装配2')
  const back = await listen(zone, id)
  const missed = [await read(back), await read(back), await read(back)]
  assert.match(missed.join(''), /^id.*\ndata: .*装配1.*\n\nid.*\ndata: .*装配2.*\n\nid: \d+\n\n$/)
  await back.cancel()

  const abroad = await listen('America/New_York')
  assert.match(await read(abroad), /TZ=America\/New_York/)
  await abroad.cancel()
})
