import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('a care plan comes up on its day with the names of its item, which goes without what was done', async () => {
  const { get, send } = await openPlant().as('engineer')
  const item = { lineName: '试制线', equipmentName: '压机', checkPoint: '油位' }
  const { savedId: ecListId } = await send('POST', '/ma/maEcList', item)
  const plan = { ecListId, status: 0, ecDay: new Date(2031, 4, 5, 12).toISOString() }
  for (const [hour, status] of [[14], [8, 1], [10]] as const)
    await send('POST', '/ma/maEcPlan', { ...plan, ecStart: new Date(2031, 3, 1, hour, 30).toISOString(), status })
  const plans = async (day: string) => {
    const { dataSource } = await get(`/ma/maEcPlan?EC_DAY=${day}`)
    return (dataSource as Record<string, string>[]).map(row => [row.ecStart, row.lineName, row.equipmentName])
  }
  const done = ['08:30:00', '试制线', '压机']
  assert.deepEqual(await plans('2031-05-05'), [done, ['10:30:00', '试制线', '压机'], ['14:30:00', '试制线', '压机']])
  assert.deepEqual(await plans('2031-05-04'), [])
  await send('DELETE', `/ma/maEcList?ID$eq=${ecListId}`)
  assert.deepEqual(await plans('2031-05-05'), [done])
})

test('every day has care that is still to be done', async () => {
  const { get } = await openPlant().as('repair')
  const now = new Date()
  const today = [now.getFullYear(), now.getMonth() + 1, now.getDate()].map(part => String(part).padStart(2, '0'))
  const plans = (await get(`/ma/maEcPlan?EC_DAY=${today.join('-')}`)).dataSource as { owner: string; status: number }[]
  assert(plans.some(({ owner, status }) => owner === '王建国' && status === 0))
})
