import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('goods come and go by place or by material, and never more than there are', async () => {
  const { send, get } = await openPlant().as('store')
  const cases = [
    { path: '/lg/lgFpInventory', method: 'POST', in: 'drawAmount' },
    { path: '/lg/lgFpInventory', method: 'PUT', in: 'drawAmount', byId: true },
    { path: '/lg/lgSpInventory', sub: '/updateCurrInv', method: 'POST', in: 'updateAmount' },
    { path: '/lg/lgRbInventory', method: 'POST', in: 'drawAmount' },
    { path: '/lg/lgRmInventory', method: 'PUT', in: 'updateAmount', id: 'update' },
    { path: '/lg/lgRmInventory', sub: '/updateCurrInv', method: 'PUT', in: 'updateAmount', byId: true },
    { path: '/ma/maSparepart', method: 'PUT', in: 'updateAmount', byId: true },
  ]
  for (const { path, sub = '', method, in: field, byId, id } of cases) {
    const read = async () => (await get(`${path}?LOCATION_NB$orderBy=ASC`)).dataSource
    // a second place of the same material, to tell one from the other
    const [{ materialNb }] = await read()
    await send('POST', path, { materialNb, locationNb: '0', currentInventory: 5 })
    const [place, ...others] = await read()
    const { locationNb } = place
    const where = byId ? { id: place.id, materialNb } : { id, materialNb, locationNb }
    const move = (updateType: number, amount: number) =>
      send(method, path + sub, { ...where, updateType, [field]: String(amount) })
    assert.equal((await move(1, 7)).code, 200, path)
    assert.equal((await move(0, 3)).code, 200, path)
    assert.notEqual((await move(0, 1_000_000)).code, 200, path)
    assert.notEqual((await move(0, -5)).code, 200, path)
    const [after, ...untouched] = await read()
    assert.equal(after.currentInventory, place.currentInventory + 4, path)
    assert.deepEqual(untouched, others)
  }
})

test('what no shelf alone holds is issued from several, and never more than there is', async () => {
  const { send, get } = await openPlant().as('store')
  const materialNb = '49999'
  for (const currentInventory of [3, 4, 20])
    await send('POST', '/ma/maSparepart', { locationNb: 'E', materialNb, currentInventory })
  const issue = async (amount: number) => {
    const { savedId: id } = await send('POST', '/lg/lgCsFlow', { materialNb, amount, status: 6 })
    const { code } = await send('PUT', '/lg/lgCsFlow', { id, status: 9 })
    if (code === 200) await send('POST', '/ma/maSparepart', { materialNb, updateType: 0, updateAmount: amount })
    const shelves = (await get(`/ma/maSparepart?MATERIAL_NB$eq=${materialNb}`)).dataSource
    return [code, ...shelves.map((shelf: { currentInventory: number }) => shelf.currentInventory)]
  }
  assert.deepEqual(await issue(18), [200, 3, 4, 2])
  assert.deepEqual(await issue(10), [400, 3, 4, 2])
  assert.deepEqual(await issue(8), [200, 0, 0, 1])
})

test('a spare part is found by its model and drawn while there is any', async () => {
  const { send, get, userId } = await openPlant().as('repair')
  const read = async () => (await get('/ma/maSparepart?MODEL_MN$eq=DCF-210')).dataSource[0]
  const { id: spareId, partName, inventory, position, materialNb } = await read()
  const taken = async () =>
    (await get(`/lg/lgCsFlow?MATERIAL_NB$eq=${materialNb}&APPLICATOR_ID$eq=${userId}`)).dataSource
  const before = (await taken()).length
  assert.deepEqual([partName, inventory, position], ['电磁阀', 12, 'E-01-01'])
  assert.equal((await send('PUT', '/ma/maSparepart/draw', { spareId, drawAmount: 2 })).rows, 1)
  assert.equal((await read()).inventory, 10)
  assert.deepEqual(await send('PUT', '/ma/maSparepart/draw', { spareId, drawAmount: 11 }), { code: 200, rows: 0 })
  assert.equal((await read()).inventory, 10)
  assert.deepEqual(
    (await taken()).slice(before).map((flow: { amount: number }) => flow.amount),
    [2],
  )
})

test('repairs find spare parts whose place was set up in the app', async () => {
  const { send, get } = await openPlant().as('store')
  const places = async (model: string) =>
    (await get(`/ma/maSparepart?MODEL_MN$eq=${model}`)).dataSource.map((row: { position: string }) => row.position)
  const [{ materialNb }] = (await get('/ma/maSparepart?MODEL_MN$eq=DCF-210')).dataSource
  await send('POST', '/ma/maSparepart', { locationNb: 'E-09-01', materialNb, currentInventory: 5 })
  assert.deepEqual(await places('DCF-210'), ['E-01-01', 'E-09-01'])
  const { savedId } = await send('POST', '/ma/maSparepart', { locationNb: 'E-09-02', materialNb: 'PT-90' })
  assert.deepEqual(await places('PT-90'), ['E-09-02'])
  await send('PUT', '/ma/maSparepart', { id: savedId, materialNb: 'PT-91' })
  assert.deepEqual([await places('PT-90'), await places('PT-91')], [[], ['E-09-02']])
})

test('a tool that is lent is known by its number', async () => {
  const { send, get } = await openPlant().as('store')
  const read = async () => (await get('/lg/lgTjInventory?MATERIAL_NB$eq=50001')).dataSource[0]
  await send('PUT', '/lg/lgTjInventory', { materialNb: '50001', locaStatus: 2 })
  assert.equal((await read()).locaStatus, 2)
  await send('PUT', '/lg/lgTjInventory', { id: (await read()).id, locationNb: 'T-09-01' })
  assert.deepEqual([(await read()).locationNb, (await read()).locaStatus], ['T-09-01', 2])
})

test('a loan ends once, on the day on which the tool came back or went on', async () => {
  const { send, get } = await openPlant().as('store')
  const lend = async () => (await send('POST', '/lg/lgTjFlow', { materialNb: '50001', isBorrow: 1 })).savedId
  const end = async (id: number, isBorrow: number) => (await send('PUT', '/lg/lgTjFlow', { id, isBorrow })).code
  const read = async (id: number) => (await get(`/lg/lgTjFlow?ID$eq=${id}`)).dataSource[0]
  for (const [first, second] of [
    [0, 3],
    [3, 0],
  ]) {
    const id = await lend()
    assert.equal((await read(id)).gmtUpDate, undefined)
    assert.equal(await end(id, first!), 200)
    const ended = await read(id)
    assert.ok(Math.abs(ended.gmtUpDate - Date.now()) < 10_000)
    assert.equal(await end(id, first!), 200)
    assert.equal(await end(id, second!), 400)
    assert.deepEqual(await read(id), ended)
  }
})

test('an application stands in the name of whoever signed in, and the desk sees that name', async () => {
  const plant = openPlant()
  const leader = await plant.as('leader')
  const store = await plant.as('store')
  const apply = (amount: string) =>
    leader.send('POST', '/lg/lgCsFlow/apply', { materialNb: '40001', amount, status: 9, applicatorId: store.userId })
  assert.equal((await apply('0')).code, 400)
  assert.equal((await apply('两盒')).code, 400)
  const { savedId } = await apply('2')
  const waiting = (await store.get('/lg/lgCsFlow/listInclApplicator?STATUS_ARR=6%2C7')).dataSource
  const { applicatorId, realName, amount, status } = waiting.find(({ id }: { id: number }) => id === savedId)
  assert.deepEqual([applicatorId, realName, amount, status], [leader.userId, '陈志强', 2, 6])
  assert.ok(waiting.every((row: { status: number }) => row.status === 6 || row.status === 7))
})
