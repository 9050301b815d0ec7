import assert from 'node:assert/strict'
import { mock, test } from 'node:test'
import { openPlant } from './plant.ts'

type Row = Record<string, number>

/** The day whose shifts run at this moment, as the stations ask for it. */
const shopDay = (time: number) => {
  const date = new Date(time - 8 * 3_600_000)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(part => String(part).padStart(2, '0')).join('-')
}

const openRuns = (day: string, lineId = 22) =>
  `/lg/lgMps2?SCHEDULE_DAY$eq=${day}&LINE_ID$eq=${lineId}&SCHEDULE_TYPE$eq=0&STATUS$eq=0&SCHEDULE_AMOUNT$gt=0` +
  '&PRD_SEQUENCE$orderby=DESC&GMT_CREAT$orderBy=ASC'

test('whatever the hour, the lines have a run to make, people at them and material to bring', async () => {
  for (const time of [
    '2027-01-01T00:10',
    '2027-01-03T07:59',
    '2027-01-03T08:00',
    '2027-03-01T02:00',
    '2027-06-30T23:50',
  ]) {
    const now = new Date(time).getTime()
    mock.timers.enable({ apis: ['Date'], now })
    try {
      const { get, userId } = await openPlant().as('operator')
      const day = shopDay(now)
      for (const lineId of [21, 22]) {
        const [run] = (await get(openRuns(day, lineId))).dataSource
        assert(run && run.finishedAmount < run.scheduleAmount, `line ${lineId} at ${time}`)
      }
      const shift = `/prd/prdShiftOperator/personalShiftDurance?USER_ID=${userId}&ORG_ID=22&SCHEDULE_DAY=${day}`
      assert.deepEqual((await get(shift)).dataSource, [{ durance: 480 }], time)
      const tasks = (await get(`/lg/lgLfs/shiftPlan?trainNb=2&scheduleDay=${day}`)).dataSource
      assert.deepEqual(new Set(tasks.map((task: { isFrom: string }) => task.isFrom)), new Set(['lfs', 'lrs']), time)
    } finally {
      mock.timers.reset()
    }
  }
})

test('a plant that runs over night has its motors brought on the next day as well', async t => {
  const monday = new Date(2027, 0, 4, 10).getTime()
  t.mock.timers.enable({ apis: ['Date'], now: monday })
  const plant = openPlant()
  t.mock.timers.setTime(monday + 24 * 3_600_000)
  const { get } = await plant.as('store')
  const tasks: Row[] = (await get('/lg/lgLfs/shiftPlan?trainNb=2&scheduleDay=2027-01-05')).dataSource
  assert(tasks.some(({ isFrom }) => String(isFrom) === 'lfs'))
})

test('a piece counts in its plan and in the store, until the plan is complete', async () => {
  const { get, send } = await openPlant().as('operator')
  const day = shopDay(Date.now())
  const [run] = (await get(openRuns(day))).dataSource
  const [place] = (await get(`/lg/lgFpInventory?MATERIAL_NB$eq=${run.materialNb}`)).dataSource
  const book = (updateAmount: number, more = {}) =>
    send('PUT', '/lg/lgMps2/finishedAmount', { id: run.id, updateAmount, isFg: 1, invId: place.id, ...more })
  const read = async () => {
    const [{ finishedAmount, status }] = (await get(`/lg/lgMps2?ID$eq=${run.id}`)).dataSource
    const [{ currentInventory }] = (await get(`/lg/lgFpInventory?ID$eq=${place.id}`)).dataSource
    return [finishedAmount - run.finishedAmount, currentInventory - place.currentInventory, status]
  }
  const left = run.scheduleAmount - run.finishedAmount
  await book(1)
  assert.deepEqual(await read(), [1, 1, 0])
  await book(left - 1)
  assert.deepEqual(await read(), [left, left, 1])
  await book(-1)
  assert.deepEqual(await read(), [left - 1, left - 1, 0])
  const { savedId } = await send('POST', '/lg/lgMps2/save', { scheduleDay: day, scheduleAmount: 5 })
  assert.equal((await book(-1, { id: savedId })).code, 200)
  for (const wrong of [{ id: 0 }, { invId: 999_999 }, { updateAmount: -1_000_000 }, { updateAmount: 'x' }])
    assert.notEqual((await book(1, wrong)).code, 200, JSON.stringify(wrong))
  assert.deepEqual(await read(), [left - 1, left - 1, 0])
})

test('a place that two sites empty is loaded for both, in any order', async () => {
  const { get, send } = await openPlant().as('store')
  const materialNb = 'M-2'
  await send('POST', '/lg/lgRmInventory', { materialNb, locationNb: 'A-99', currentInventory: 10 })
  const need = { materialNb, trainNb: '9', totalDemand: 8, scheduleDay: `${shopDay(Date.now())}T12:00:00.000Z` }
  await send('POST', '/lg/lgLfs/batch', { lfsData: JSON.stringify([need, need]) })
  const due = async () =>
    ((await get(`/lg/lgLfs/shiftPlan?trainNb=9&scheduleDay=${shopDay(Date.now())}`)).dataSource ?? []).map(
      ({ amount }: Row) => amount,
    )
  const load = (updateAmount: number) =>
    send('PUT', '/lg/lgRmInventory', { id: 'update', materialNb, updateType: 0, updateAmount })
  assert.deepEqual(await due(), [8, 2])
  await load(2)
  assert.deepEqual(await due(), [8])
  await load(8)
  assert.deepEqual(await due(), [])

  // both runs are moved while the train is on its way, and planned anew
  const { dataSource: plans } = await get(`/lg/lgLfs?MATERIAL_NB$eq=${materialNb}`)
  await send('DELETE', `/lg/lgLfs?MATERIAL_NB$eq=${materialNb}`)
  for (const [place, updateAmount] of [8, 2].entries())
    assert.equal((await send('PUT', '/lg/lgLfs/supply', { id: plans[place].id, updateAmount })).code, 404)
  await send('PUT', '/lg/lgRmInventory', { id: 'update', materialNb, updateType: 1, updateAmount: 10 })
  await send('POST', '/lg/lgLfs/batch', { lfsData: JSON.stringify([need]) })
  assert.deepEqual(await due(), [8])
})

test('what a train has brought lies at the line, and is asked for again when it is used up', async () => {
  const { get, send } = await openPlant().as('store')
  const list = `/lg/lgLfs/shiftPlan?trainNb=2&scheduleDay=${shopDay(Date.now())}`
  const tasks: Row[] = (await get(list)).dataSource
  for (const { id, isFrom, materialNb, amount } of tasks) {
    const draw = { id: 'update', materialNb, updateType: 0, updateAmount: amount }
    assert.equal((await send('PUT', '/lg/lgRmInventory', draw)).code, 200, String(materialNb))
    // a second driver of the same train does not load it again
    assert(!(await get(list)).dataSource?.some((task: Row) => task.id === id && task.isFrom === isFrom))
    const [method, path] = String(isFrom) === 'lfs' ? ['PUT', '/lg/lgLfs'] : ['POST', '/prd/prdLineRmStock']
    assert.equal((await send(method!, `${path}/supply`, { id, updateAmount: amount })).code, 200)
  }
  const done = tasks.map(({ id }) => id)
  assert.deepEqual(
    (await get(list)).dataSource.filter(({ id }: Row) => done.includes(id)),
    [],
  )

  const fed = tasks.find(({ isFrom }) => String(isFrom) === 'lfs')!
  const [{ mpsId, usedAmount }] = (await get(`/lg/lgLfs?ID$eq=${fed.id}`)).dataSource
  const stocked = tasks.find(({ isFrom }) => String(isFrom) === 'lrs')!
  const use = ({ materialNb, lfSiteSn }: Row, updateAmount: number) =>
    JSON.stringify([{ materialNb, updateAmount, lfSiteSn }])
  await send('PUT', '/lg/lgLfs/consume', { mpsId, jsonString: use(fed, -fed.amount!) })
  await send('POST', '/prd/prdLineRmStock/consume', { lineId: 22, jsonString: use(stocked, -stocked.amount!) })
  assert.equal((await get(`/lg/lgLfs?ID$eq=${fed.id}`)).dataSource[0].usedAmount, usedAmount + fed.amount!)
  assert((await get(list)).dataSource.some(({ id }: Row) => id === stocked.id))
  assert.notEqual((await send('PUT', '/lg/lgLfs/consume', { mpsId, jsonString: '{}' })).code, 200)
})
