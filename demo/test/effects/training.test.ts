import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

const pool = '/hr/hrCurriculumPool'
const plans = '/hr/hrTrainingProgram'

test('a plan belongs to the lecturer of its course, and a demand to one plan', async () => {
  const plant = openPlant()
  const [manager, leader] = [await plant.as('manager'), await plant.as('leader')]
  const [course] = (await manager.get(`${pool}?LECTURER_ID$eq=${leader.userId}`)).dataSource
  const plan = { courseName: course.courseTitle, courseId: course.id }
  assert.equal((await manager.send('POST', plans, { courseName: '没有课程' })).msg, '请选择课程')
  const backwards = { start: '2027-02-03', end: '2027-02-01' }
  assert.equal((await manager.send('POST', plans, { ...plan, ...backwards })).msg, '结束日期早于起始日期')
  const { savedId } = await manager.send('POST', plans, { ...plan, start: '2027-02-01', end: '2027-02-03' })
  // a form sends only the day that was touched
  assert.equal((await manager.send('PUT', plans, { id: savedId, end: '2027-01-31' })).msg, '结束日期早于起始日期')
  await manager.send('DELETE', `${plans}?ID$eq=${savedId}`)
  const ids = [await manager.send('POST', plans, plan), await manager.send('POST', plans, plan)].map(
    ({ savedId }) => savedId,
  )
  const own = (await leader.get(`${plans}?INSTRUCTOR_ID$eq=${leader.userId}&STATUS$eq=0`)).dataSource
  assert.deepEqual(
    own.map(({ id }: { id: number }) => id),
    ids,
  )

  const demands = '/hr/hrCompetencyDemand'
  const { savedId: id } = await manager.send('POST', demands, {
    employeeId: 3,
    demandSubject: '焊接',
    demandLevel: 2,
    status: 0,
  })
  const invite = async (trainingProgramId: number) =>
    (await manager.send('POST', `${demands}/trainingProgram`, { trainingProgramId, ids: JSON.stringify([id]) })).code
  const demand = async () => {
    const { status, trainingProgramId } = (await manager.get(`${demands}?ID$eq=${id}`)).dataSource[0]
    return [status, trainingProgramId]
  }
  assert.deepEqual([await invite(ids[0]), await invite(ids[0]), await invite(ids[1])], [200, 200, 400])
  assert.deepEqual(await demand(), [1, ids[0]])
  await manager.send('PUT', demands, { id, trainingProgramId: '', status: 0 })
  assert.equal(await invite(ids[1]), 200)
  assert.deepEqual(await demand(), [1, ids[1]])
})

test('a plan is finished when its days are over and everybody in it has been judged', async () => {
  const { get, send } = await openPlant().as('manager')
  const [plan] = (await get(`${plans}?STATUS$eq=1`)).dataSource
  const now = async () => (await get(`${plans}?ID$eq=${plan.id}`)).dataSource[0].status
  const endIn = (days: number) => send('PUT', plans, { id: plan.id, end: Date.now() + days * 86_400_000 })
  await endIn(-1)
  assert.equal(await now(), 1)
  const [last, ...judged] = (await get(`/hr/hrCompetencyDemand?TRAINING_PROGRAM_ID$eq=${plan.id}`)).dataSource
  for (const { id } of judged) await send('PUT', '/hr/hrCompetencyDemand', { id, status: 3 })
  assert.equal(await now(), 1)
  // nobody will judge who has left
  await send('PUT', '/rbac/user', { id: last.employeeId, accountNonLocked: false })
  assert.equal(await now(), 2)
  await endIn(3)
  assert.equal(await now(), 1)
})

test('a course is judged once, and not by its lecturer', async () => {
  const plant = openPlant()
  const [lecturer, quality, repair] = [await plant.as('engineer'), await plant.as('quality'), await plant.as('repair')]
  const { savedId: id } = await lecturer.send('POST', pool, {
    courseTitle: '换型',
    lecturerId: quality.userId,
    status: 1,
  })
  const judge = async ({ send }: typeof lecturer, status: number) =>
    (await send('PUT', pool, { id, status, rejectReason: null })).code
  assert.equal(await judge(lecturer, 1), 403)
  // nor by the way around it
  assert.equal((await lecturer.send('PUT', pool, { id, status: 1 })).code, 403)
  // the answer to a decision may get lost
  assert.deepEqual([await judge(quality, 1), await judge(quality, 1), await judge(repair, -1)], [200, 200, 400])
  assert.equal((await lecturer.send('PUT', pool, { id, status: 2 })).code, 200)
})

test('what was held and graded counts as taught', async () => {
  const { userId, get, send } = await openPlant().as('planner')
  const taught = async () => (await get(`${plans}/kpi?INSTRUCTOR_ID=${userId}`)).dataSource
  assert.deepEqual(await taught(), [])
  const [plan] = (await get(`${plans}?INSTRUCTOR_ID$eq=${userId}`)).dataSource
  const meetings = (await get(`/kaizen/kaizenMeeting?KAIZEN_ID$eq=${plan.id}`)).dataSource
  await send('PUT', '/kaizen/kaizenMeeting', { id: meetings[0].id, status: 3 })
  assert.deepEqual(await taught(), [{ completedTrainingLectures: 1, completedTrainingLength: 90 }])
})
