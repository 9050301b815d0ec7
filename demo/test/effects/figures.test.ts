import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

const dateText = (daysAgo: number) => {
  const now = new Date()
  const date = new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(part => String(part).padStart(2, '0')).join('-')
}

test('figures come as points with their average and agree with the records', async () => {
  const { get } = await openPlant().as('manager')
  const [from, to] = [dateText(30), dateText(0)]
  for (const [orgId, line] of [
    [0, ''],
    [22, '&LINE_ID$eq=22'],
  ]) {
    const name = `KPI_NAME$eq=累计停机时长&ORG_ID$eq=${orgId}`
    const { dataSource: points, average } = await get(`/kpi/kpiDay?${name}&day$ge=${from}&day$lt=${to}`)
    assert.equal(points.length, 30)
    assert.deepEqual(Object.keys(points[0]), ['xValue', 'yValue'])
    const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
    const stopped = sum(points.map((point: { yValue: number }) => point.yValue))
    assert(Math.abs(average - stopped / 30) < 0.01)
    const calls = (await get(`/andon/andon?START_TIME$ge=${from}&START_TIME$lt=${to}${line}`)).dataSource
    assert(calls.length > 0)
    assert.equal(stopped, sum(calls.map((call: { durance: number | null }) => call.durance ?? 0)))
  }
  const { page } = await get(`/kpi/kpiDay/page?day$ge=${to}&size_page=1000&current_page=1`)
  assert(page.records[0].kpiName)
  assert.deepEqual(
    page.records.filter((record: { yValue: unknown }) => !Number.isFinite(record.yValue)),
    [],
  )
})

test('figures follow what happens, and the calendar', async t => {
  t.mock.timers.enable({ apis: ['Date'], now: new Date(2027, 0, 5, 10) })
  const plant = openPlant()
  const { send, get } = await plant.as('operator')
  const thisMonth = async (name: string) =>
    (await get(`/kpi/kpiMonth?KPI_NAME$eq=${name}&ORG_ID$eq=0&YEAR$eq=2027`)).dataSource.at(-1)
  const before = await thisMonth('改善提案数')
  await send('POST', '/kaizen/discovery', {
    title: '料架加装滚轮',
    auditDepartmentId: 15,
    submitDate: Date.now(),
    status: 0,
  })
  assert.deepEqual(await thisMonth('改善提案数'), { xValue: '1月', yValue: before.yValue + 1 })

  const money = async () => {
    const owed = await get('/kpi/kpiYear?KPI_NAME$eq=应收账款&ORG_ID$eq=0&YEAR$eq=2027')
    return [(await thisMonth('销售收入')).yValue, owed.dataSource[0].yValue]
  }
  const [sold, owed] = await money()
  const stopped = await thisMonth('累计停机时长')
  const order = {
    orderNb: 'XS1',
    materialNb: '10004',
    orderVolume: 10,
    unitPrice: 250_000,
    status: 0,
    paymentStatus: 0,
  }
  const { savedId: id } = await send('POST', '/sale/saleOrder', order)
  assert.deepEqual(await money(), [sold + 2500, owed + 2500])
  await send('PUT', '/sale/saleOrder', { id, status: 3 })
  assert.deepEqual(await money(), [sold, owed])

  const delays = await thisMonth('原料交付延迟次数')
  for (const [purOrderNb, arriveDate] of [
    ['CG1', new Date(2027, 0, 9).getTime()],
    ['CG2', new Date(2027, 0, 2).getTime()],
  ] as const) {
    await send('POST', '/pur/purOrder', { purOrderNb, arriveDate })
    await send('POST', '/lg/lgRmFlow', { orderNb: purOrderNb, isOntime: 0, status: 1 })
  }
  assert.equal((await thisMonth('原料交付延迟次数')).yValue, delays.yValue + 1, 'what comes early is not late')

  await send('POST', '/sale/saleOrder', { orderNb: 'XS2', materialNb: '10004' })
  await send('POST', '/andon/andon', { lineId: 22, durance: 5 })
  assert.deepEqual(await money(), [sold, owed], 'an order without a price takes nothing from the others')
  assert.deepEqual(await thisMonth('累计停机时长'), stopped, 'nor does a call without a start')

  t.mock.timers.setTime(new Date(2027, 1, 5, 10).getTime())
  const later = await plant.as('operator')
  const days = '/kpi/kpiDay?KPI_NAME$eq=设备综合效率&ORG_ID$eq=0&day$ge=2027-01-06&day$lt=2027-02-05'
  assert.equal((await later.get(days)).dataSource.length, 30)
})

test('every pump in stock is worth something, and what a day was it stays in another month', async t => {
  t.mock.timers.enable({ apis: ['Date'], now: new Date(2027, 0, 5, 10) })
  const plant = openPlant()
  const { get, send } = await plant.as('admin')
  const past = async (name: string, { get: read } = { get }) =>
    (await read(`/kpi/kpiDay?KPI_NAME$eq=${name}&ORG_ID$eq=0&day$ge=2026-12-01&day$lt=2027-01-06`)).dataSource
  const before = await past('成品库存金额')
  for (const { id, currentInventory } of (await get('/lg/lgFpInventory?MATERIAL_NB$eq=10007')).dataSource)
    await send('PUT', '/lg/lgFpInventory', { id, currentInventory: currentInventory + 10 })
  const names = ['成品库存金额', '设备综合效率']
  const shown = await Promise.all(names.map(name => past(name)))
  assert(shown[0].at(-1).yValue > before.at(-1).yValue)
  t.mock.timers.setTime(new Date(2027, 1, 1, 10).getTime())
  const later = await plant.as('admin')
  assert.deepEqual(await Promise.all(names.map(name => past(name, later))), shown)
})
