import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

const march = (day: number, hour = 0) => new Date(2031, 2, day, hour).getTime()
const head = {
  lineId: 22,
  lineName: '水泵总装线',
  materialNb: '10007',
  materialName: '电子水泵EWP-300',
  orderNb: 'XS-1',
}
const run = { scheduleDay: march(10), scheduleLength: 600, scheduleAmount: 10, prdSequence: 20 }
const setUp = { ...run, scheduleLength: 1800, scheduleAmount: 0 }

test('a schedule becomes rows, purchases and deliveries, and changes only the place of older rows', async () => {
  const { get, send } = await openPlant().as('planner')
  const { savedId: id } = await send('POST', '/lg/lgMps2/save', { ...head, orderNb: 'XS-0', ...run, finishedAmount: 4 })
  const part = { materialNb: '30001', materialName: '壳体', childAmount: 2, unit: '件' }
  const next = { ...run, scheduleDay: march(11), scheduleAmount: 5 }
  const { code } = await send('POST', '/lg/lgMps2', {
    scheduleData: [{ ...head, scheduleArr: [run, setUp, next, { id, ...run, prdSequence: 1, finishedAmount: 0 }] }],
    purData: [
      {
        consumerId: 22,
        purChildArr: [
          { ...part, hasChildStock: 0, hasLrs: 0 },
          { ...part, hasChildStock: 1, hasLrs: 1 },
        ],
      },
    ],
  })
  assert.equal(code, 200)
  const [older] = (await get(`/lg/lgMps2?ID$eq=${id}`)).dataSource
  assert.deepEqual([older.prdSequence, older.finishedAmount], [1, 4])
  const rows = (await get('/lg/lgMps2?ORDER_NB$eq=XS-1&SCHEDULE_AMOUNT$ne=0')).dataSource
  assert.deepEqual(
    rows.map((row: Record<string, unknown>) => [row.lineName, row.scheduleAmount, row.unit, row.isFg, row.status]),
    [
      ['水泵总装线', 10, '台', 1, 0],
      ['水泵总装线', 5, '台', 1, 0],
    ],
  )
  const demands = async () => (await get('/pur/purDemand?CUSTOMER_ORDER_NB$eq=XS-1')).dataSource
  const [{ volume, deadline }, ...more] = await demands()
  assert.deepEqual([volume, deadline, more], [30, march(10), []])
  // the line's list says what is brought: a motor that the plant makes, and a control board
  const feeding: Record<string, unknown>[] = (await get('/lg/lgLfs?ORDER_NB$eq=XS-1')).dataSource
  assert.deepEqual(
    feeding.map(row => [row.mpsId, row.materialNb, row.totalDemand]),
    rows.flatMap(({ id, scheduleAmount }: Record<string, unknown>) =>
      ['20004', '30103'].map(materialNb => [id, materialNb, scheduleAmount]),
    ),
  )

  await send('DELETE', '/lg/lgMps2?ORDER_NB$eq=XS-1')
  assert.deepEqual(await demands(), [])
})

test('of two plans for the same hours the second is refused', async () => {
  const { get, send } = await openPlant().as('planner')
  // the line works 52 200 seconds a day
  const plan = (orderNb: string, scheduleLength: number) =>
    send('POST', '/lg/lgMps2', {
      scheduleData: [{ ...head, orderNb, scheduleArr: [{ ...run, scheduleLength }, setUp] }],
    })
  assert.equal((await plan('XS-1', 52_200)).code, 200)
  assert.equal((await plan('XS-2', 1200)).msg, '产线时间已被占用，请重新排产')
  assert.deepEqual((await get('/lg/lgMps2?ORDER_NB$eq=XS-2')).dataSource, [])
})

test('a row that is planned by hand keeps its day, its product and what every row starts with', async () => {
  const { get, send } = await openPlant().as('planner')
  const { materialNb: matetialNb, ...rest } = head
  const scheduleDay = new Date(march(10, 23)).toISOString()
  const { savedId } = await send('POST', '/lg/lgMps2/save', { ...rest, matetialNb, ...run, scheduleDay })
  const [row] = (await get(`/lg/lgMps2?ID$eq=${savedId}`)).dataSource
  const { scheduleType, status, finishedAmount } = row
  assert.deepEqual(
    [row.materialNb, row.scheduleDay, scheduleType, status, finishedAmount],
    ['10007', march(10), 0, 0, 0],
  )
})

test('the length of what is booked counts set-ups, and splits at the end of the working time', async () => {
  const { get, send } = await openPlant().as('planner')
  // the line works 52 200 seconds a day
  for (const [day, scheduleLength] of [
    [10, 50_000],
    [10, 3000],
    [11, 1000],
    [12, 9],
  ] as const)
    await send('POST', '/lg/lgMps2/save', { ...head, ...setUp, scheduleDay: march(day), scheduleLength })
  const length = async (more = '') =>
    (await get(`/lg/lgMps2/mpsLength?lineIds=21,22&start=2031-03-10&end=2031-03-11${more}`)).dataSource
  assert.deepEqual(await length(), [{ lineId: 22, mpsLength: 54_000 }])
  assert.deepEqual(await length('&userWorktime=1'), [{ lineId: 22, mpsLength: 53_200 }])
  assert.deepEqual(await length('&useWorktime=0'), [{ lineId: 22, mpsLength: 800 }])
})

test('a run whose rest is made elsewhere keeps only the time of its finished pieces', async () => {
  const { get, send } = await openPlant().as('planner')
  const plan = {
    ...head,
    ...run,
    scheduleDay: march(10),
    scheduleAmount: 100,
    finishedAmount: 40,
    scheduleLength: 6000,
  }
  const { savedId: id } = await send('POST', '/lg/lgMps2/save', plan)
  const length = async () =>
    (await get('/lg/lgMps2/mpsLength?lineIds=22&start=2031-03-10&end=2031-03-10')).dataSource[0].mpsLength
  assert.equal(await length(), 6000)
  await send('PUT', '/lg/lgMps2', { id, status: 3 })
  assert.equal(await length(), 2400)
})

test('an order that is cancelled takes no plan any more', async () => {
  const { get, send } = await openPlant().as('planner')
  await send('POST', '/sale/saleOrder', { orderNb: 'XS-1', status: 3 })
  const schedule = { scheduleData: [{ ...head, scheduleArr: [setUp] }] }
  const plans = { '/lg/lgMps2/save': { ...head, ...setUp }, '/lg/lgMps2': schedule }
  for (const [path, plan] of Object.entries(plans))
    assert.equal((await send('POST', path, plan)).msg, '该订单已取消，请刷新')
  assert.deepEqual((await get('/lg/lgMps2?ORDER_NB$eq=XS-1')).dataSource, [])
})
