/*
 * Drives deliveries, material applications and purchase orders through their routes and judges
 * them by the answers. Every test opens a plant of its own, posts a record, takes its id from
 * savedId and sends changes to it. The first and the last test also read back what was stored,
 * because there the effect matters more than the code of the answer.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('a delivery brings the inspections of its material, unless it is exempt', async () => {
  const { send, get } = await openPlant().as('store')
  const receive = async (materialNb: string, status: number) => {
    // The body names no creator, so the name that is expected below cannot come from the caller's
    // own input.
    const { savedId } = await send('POST', '/lg/lgRmFlow', { materialNb, supplier: '芯禾电子', status })
    const rows = (await get(`/qa/qaIir?RM_FLOW_ID$eq=${savedId}`)).dataSource
    const [delivery] = (await get(`/lg/lgRmFlow?ID$eq=${savedId}`)).dataSource
    return { creator: delivery.creator, items: rows.map((row: { insName: string }) => row.insName) }
  }
  // Material and status both count: 30101 with status 0 gets two inspections, the same material
  // with status 1 gets none, and neither does 99999 with status 0.
  assert.deepEqual(await receive('30101', 0), { creator: '赵海涛', items: ['焊点', '静态电流'] })
  assert.deepEqual(await receive('30101', 1), { creator: '赵海涛', items: [] })
  assert.deepEqual(await receive('99999', 0), { creator: '赵海涛', items: [] })
})

test('a delivery that has gone on is not decided again', async () => {
  const { send } = await openPlant().as('quality')
  const cases: [from: number, to: number, good: boolean][] = [
    [0, 1, true],
    [0, 4, true],
    // an answer was lost, and the press repeated
    [1, 1, true],
    [4, 4, true],
    [1, 2, true],
    [4, 5, true],
    [2, 1, false],
    [2, 4, false],
    [5, 1, false],
    [1, 4, false],
    [4, 1, false],
    [0, 2, false],
  ]
  for (const [from, to, good] of cases) {
    const { savedId: id } = await send('POST', '/lg/lgRmFlow', { status: from })
    // Whatever code other than 200 comes back counts as a refusal here, and the message names the
    // pair that failed.
    assert.equal((await send('PUT', '/lg/lgRmFlow', { id, status: to })).code === 200, good, `${from} to ${to}`)
  }
})

test('only one of two people puts a delivery away, sends it back or issues an application', async () => {
  const { send } = await openPlant().as('store')
  const cases: [flow: string, from: number, to: number][] = [
    ['/lg/lgRmFlow', 1, 2],
    ['/lg/lgRmFlow', 4, 5],
    ['/lg/lgCsFlow', 1, 2],
    ['/lg/lgCsFlow', 4, 5],
    ['/lg/lgCsFlow', 6, 9],
    ['/lg/lgCsFlow', 7, 9],
  ]
  for (const [flow, from, to] of cases) {
    const { savedId: id } = await send('POST', flow, { status: from })
    assert.equal((await send('PUT', flow, { id, status: to })).code, 200, `${flow} ${from} to ${to}`)
    // Unlike the repeated 1 to 1 above, a repeated last step has to fail, so that the second
    // person learns that somebody was first.
    assert.equal((await send('PUT', flow, { id, status: to })).code, 400, `${flow} ${to} again`)
  }
})

test('an order counts what was put away and what was sent back', async () => {
  const { send, get } = await openPlant().as('store')
  const { savedId: id } = await send('POST', '/pur/purOrder', { purOrderNb: 'PO-1', purAmount: 100 })
  // The order is picked by its number inside the body. Because body is spread last, a call can
  // name another order, as the one with PO-2 does.
  const book = (body: object) => send('PUT', '/pur/purOrder/returnAndDeposit', { PUR_ORDER_NB$eq: 'PO-1', ...body })
  await book({ updateType: 'deposit', depositAmount: 60 })
  // An amount may arrive as text and still has to be added as a number: 60 and '25' make 85.
  await book({ updateType: 'deposit', depositAmount: '25' })
  await book({ updateType: 'return', returnAmount: 15 })
  assert.equal((await book({ updateType: 'return', returnAmount: 0 })).code, 400)
  assert.equal((await book({ updateType: 'deposit', depositAmount: 1, PUR_ORDER_NB$eq: 'PO-2' })).code, 404)
  const [order] = (await get(`/pur/purOrder?ID$eq=${id}`)).dataSource
  assert.deepEqual([order.depositAmount, order.returnAmount], [85, 15])
})
