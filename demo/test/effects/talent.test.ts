import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

const promotion = { targetPositionCat: '生产岗', targetLevel: 5, competencyBriefIntroduction: '能独立带班' }

for (const [path, opened, passed, failed] of [
  ['/hr/hrPromotionApplication', { status: 0, ...promotion }, 1, 2],
  ['/hr/hrEmployeeCompetency', { status: 2, subject: '焊接', competencyLevel: 2 }, 3, 0],
] as const)
  test(`${path} is judged once, and not by the person concerned`, async () => {
    const plant = openPlant()
    const [own, manager, leader] = [await plant.as('operator'), await plant.as('manager'), await plant.as('leader')]
    const { savedId: id } = await own.send('POST', path, { employeeId: own.userId, ...opened })
    const judge = async ({ send }: typeof own, status: number) => (await send('PUT', path, { id, status })).code
    assert.equal(await judge(own, passed), 403)
    // the answer to a decision may get lost
    assert.deepEqual([await judge(manager, passed), await judge(manager, passed)], [200, 200])
    assert.equal(await judge(leader, failed), 400)
  })

test('a granted promotion is written into the file, unless HR has given another position since', async t => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.now() })
  const plant = openPlant()
  const [own, leader, hr] = [await plant.as('operator'), await plant.as('leader'), await plant.as('admin')]
  const path = '/hr/hrPromotionApplication'
  const { savedId: id } = await own.send('POST', path, { employeeId: own.userId, ...promotion, status: 0 })
  const [{ id: file }] = (await hr.get(`/hr/employee?USER_ID$eq=${own.userId}`)).dataSource
  const write = async () =>
    (await leader.send('PUT', '/hr/employee', { id: file, positionCat: '生产岗', positionLevel: 5 })).code
  assert.equal(await write(), 403)
  await leader.send('PUT', path, { id, status: 1 })
  t.mock.timers.tick(1000)
  await hr.send('PUT', '/hr/employee', { id: file, mobile: '13900000001' })
  assert.equal(await write(), 200)
  // a decision that is sent once more is no new one
  t.mock.timers.tick(1000)
  await hr.send('PUT', '/hr/employee', { id: file, positionLevel: 3 })
  t.mock.timers.tick(1000)
  await leader.send('PUT', path, { id, status: 1 })
  assert.equal(await write(), 403)
})

test('everybody has the title that belongs to his category and level', async () => {
  const { get } = await openPlant().as('admin')
  const { dataSource: files } = await get('/hr/employee')
  const { dataSource: requirements } = await get('/hr/hrPositionCompetencyMap')
  // a promotion would give him another job otherwise
  for (const { realName, positionCat, positionLevel, positionTitle } of files) {
    const titles = requirements
      .filter((row: typeof requirements) => row.positionCat === positionCat && row.positionLevel === positionLevel)
      .map((row: typeof requirements) => row.positionTitle)
    if (positionCat) assert.deepEqual([...new Set(titles)], [positionTitle], realName)
  }
})
