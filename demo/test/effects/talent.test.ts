import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

for (const [path, opened, passed, failed] of [
  ['/hr/hrPromotionApplication', { status: 0 }, 1, 2],
  ['/hr/hrEmployeeCompetency', { status: 2, subject: '焊接' }, 3, 0],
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
