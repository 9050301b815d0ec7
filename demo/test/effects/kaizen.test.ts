/*
 * Follows a project from its creation through claim, scoring and settlement, and then checks the
 * ranking of points and the right to change their rule. Engineer and leader work on the same
 * project, so their rights are tested against its current state. The order of the calls is part of
 * the test, because a score or a settlement is judged by what happened before it.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

test('a project is claimed and settled once, by its leader alone, and counts for him', async () => {
  const plant = openPlant()
  const engineer = await plant.as('engineer')
  const leader = await plant.as('leader')
  const { savedId: id } = await engineer.send('POST', '/kaizen/kaizen', {
    title: '防错隔板',
    sponserName: '吴浩然',
    isRegularMeeting: 0,
    status: 0,
    currentStage: 0,
  })
  // Nobody posts a detail row here: creating the project has to bring exactly one, which carries
  // the sponsor's name.
  const [stages, ...others] = (await leader.get(`/kaizen/kaizenDetail?KAIZEN_ID$eq=${id}`)).dataSource
  assert.equal(stages.sponsor, '吴浩然')
  assert.equal(others.length, 0)

  const figures = async () => (await leader.get('/kaizen/kaizen/kaizenKpi')).dataSource[0]
  // Taken as a baseline, so that projects which already exist do not disturb the comparison.
  const before = await figures()
  // The claimant is the caller unless pmId says otherwise; claiming in the name of another is
  // refused with 403.
  const claim = (who: typeof leader, pmName: string, pmId = who.userId) =>
    who.send('PUT', '/kaizen/kaizen/claim', { id, pmId, pmName, status: 1, object: '零错锁' })
  assert.equal((await claim(leader, '吴浩然', engineer.userId)).code, 403)
  assert.equal((await claim(leader, '陈志强')).code, 200)
  const refused = await claim(engineer, '吴浩然')
  assert.equal(refused.code, 304)
  assert.match(refused.msg, /陈志强/)
  assert.equal((await engineer.send('PUT', '/kaizen/kaizen', { id, status: 2 })).code, 403)
  assert.equal((await figures()).kaizenOngoing, before.kaizenOngoing + 1)

  const judge = async ({ send, userId }: typeof leader) =>
    (await send('POST', '/kaizen/kaizenScore', { kaizenId: id, judgerId: userId, points: 90 })).code
  assert.deepEqual([await judge(leader), await judge(engineer)], [403, 200])
  const settle = async () => (await leader.send('PUT', '/kaizen/kaizen', { id, status: 3, cents: 770 })).code
  // The elements are awaited from left to right, so the engineer's score, accepted a moment ago,
  // now comes after the settlement and is refused.
  assert.deepEqual([await settle(), await settle(), await judge(engineer)], [200, 400, 400])
  const { kaizenOngoing, kaizenFinished } = await figures()
  assert.deepEqual([kaizenOngoing, kaizenFinished], [before.kaizenOngoing, before.kaizenFinished + 1])
})

test('people are ranked by what they earned in one way, best first', async () => {
  const operator = await openPlant().as('operator')
  const earn = (employeeName: string, userId: number, cents: number, type: number, isPlus = 1) =>
    operator.send('POST', '/kaizen/kaizenCentsFlow', {
      employeeName,
      userId,
      cents,
      type,
      isPlus,
      department: '生产部',
    })
  await earn('宋佳怡', 1, 30_000, 1)
  await earn('邓小龙', 2, 20_000, 1)
  await earn('邓小龙', 2, 20_000, 1)
  await earn('宋佳怡', 1, 90_000, 1, 0)
  await earn('宋佳怡', 1, 90_000, 2)
  const { dataSource } = await operator.get('/kaizen/kaizenCentsFlow/rank?TYPE=1')
  // Deductions and entries of another type stay out. One person keeps 30,000 despite two entries
  // of 90,000, while the other reaches 20,000 + 20,000 = 40,000 and leads.
  assert.deepEqual(dataSource.slice(0, 2), [
    { rank: 1, name: '邓小龙', department: '生产部', cents: 40_000 },
    { rank: 2, name: '宋佳怡', department: '生产部', cents: 30_000 },
  ])
})

test('what points are worked out from is not for everybody to change', async () => {
  const plant = openPlant()
  const change = async (account: 'operator' | 'manager') =>
    (await (await plant.as(account)).send('PUT', '/kaizen/kaizenCentsRule', { id: 1, discoveryCentsRatio: 25 })).code
  assert.deepEqual([await change('operator'), await change('manager')], [403, 200])
})
