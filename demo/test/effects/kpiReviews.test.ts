/*
 * Checks the staff reviews: which stage is open for whom, how targets pass from status to status,
 * and who may see or change them. The first test replaces the clock, others take the current year
 * or one far enough ahead to start with an empty sheet. Several people sign in to one plant, and a
 * step taken by one is judged by what another then reads.
 */
import assert from 'node:assert/strict'
import { mock, test } from 'node:test'
import { accounts } from '../../seeds/accounts.ts'
import { formatDateTime } from '../../../src/services/dates.ts'
import { openPlant } from './plant.ts'

/**
 * Builds the query for the stages that have begun and not yet ended. The clock is read at each
 * call, so a replaced date has to be in force before this runs.
 */
const openNow = () => {
  const now = encodeURIComponent(formatDateTime(new Date()))
  return `/hr/hrKpiSchedule?START_DATE$le=${now}&END_DATE$ge=${now}`
}

test('whatever the date, a stage waits for everybody', async () => {
  // The moments are just after New Year's midnight, late on a July evening and on a leap day.
  // Without a zone they are read as local time.
  for (const now of ['2027-01-01T00:10', '2027-07-04T23:50', '2028-02-29T12:00']) {
    // Just Date is replaced, so real timers go on and requests can finish.
    mock.timers.enable({ apis: ['Date'], now: new Date(now) })
    const plant = openPlant()
    for (const { account } of accounts) {
      const { get } = await plant.as(account)
      const [stage] = (await get(openNow())).dataSource
      // The two superiors are expected in another stage than everybody else at the same moment.
      const isSuperior = ['leader', 'manager'].includes(account)
      assert.equal(stage.kpiStage, isSuperior ? '目标复核' : '目标预设', `${account} ${now}`)
    }
    // The clock has to be given back before the next round, because enabling the mock a second
    // time throws.
    mock.timers.reset()
  }
})

test('who has set his targets gets back to them, however late HR saves the schedule again', async () => {
  const plant = openPlant()
  const [hr, operator] = [await plant.as('admin'), await plant.as('operator')]
  const review = { kpiYear: new Date().getFullYear(), kpiType: '年度' }
  await operator.send('POST', '/kpi/kpiEmployee', { year: review.kpiYear, kpiType: '年度', targetName: '产量达成率' })
  const { dataSource } = await hr.get(`/hr/hrKpiSchedule?KPI_YEAR$eq=${review.kpiYear}&KPI_TYPE$eq=年度`)
  // The rows go back as they were read, as JSON text inside the body. The same save is refused for
  // the operator and accepted from HR.
  const save = { ...review, ksData: JSON.stringify(dataSource) }
  assert.equal((await operator.send('POST', '/hr/hrKpiSchedule', save)).code, 403)
  await hr.send('POST', '/hr/hrKpiSchedule', save)
  const [stage] = (await operator.get(openNow())).dataSource
  // Having posted a target, the operator is still led to the stage for setting them after HR's
  // save.
  assert.deepEqual([stage.kpiType, stage.kpiStage], ['年度', '目标预设'])
})

test('who moves is counted in his new department, and who leaves in none', async () => {
  const { get, send } = await openPlant().as('admin')
  const [year, kpiType] = [new Date().getFullYear(), '半年度']
  const fileOf = async (name: string) => (await get(`/hr/employee?REAL_NAME$eq=${name}`)).dataSource[0]
  // Targets are found by userId, while the employee's file is changed and deleted by its own id;
  // the two must not be mixed up.
  const departmentOf = async (userId: number) =>
    (await get(`/kpi/kpiEmployee?USER_ID$eq=${userId}&YEAR$eq=${year}&KPI_TYPE$eq=${kpiType}`)).dataSource[0]
      .departmentName
  const [mover, leaver] = [await fileOf('沈国华'), await fileOf('冯军')]
  await send('PUT', '/hr/employee', { id: mover.id, departmentId: 19, departmentName: '财务部' })
  await send('DELETE', `/hr/employee?ID$eq=${leaver.id}`)
  // Targets that already exist follow their owner to the new department. Those of the person who
  // left stay in the list with null as department.
  assert.deepEqual([await departmentOf(mover.userId), await departmentOf(leaver.userId)], ['财务部', null])
})

test('targets are changed by their owner and his superior alone, and go from stage to stage', async () => {
  const plant = openPlant()
  const operator = await plant.as('operator')
  const leader = await plant.as('leader')
  const buyer = await plant.as('buyer')
  const sheet = 'YEAR$eq=2030&KPI_TYPE$eq=年度'
  // The status of the one target on this sheet; it would be undefined if there were none.
  const statusOf = async () => (await operator.get(`/kpi/kpiEmployee/self?${sheet}`)).dataSource[0]?.status

  const target = { year: 2030, kpiType: '年度', targetName: '产量达成率', targetWeight: '100' }
  // The body claims the buyer as owner, but the target goes to the operator who sent it, and the
  // buyer's sheet stays empty.
  const { savedId: id } = await operator.send('POST', '/kpi/kpiEmployee', { ...target, userId: buyer.userId })
  assert.equal(await statusOf(), 1)
  assert.deepEqual((await buyer.get(`/kpi/kpiEmployee/self?${sheet}`)).dataSource, [])

  const review = { kpiYear: 2030, kpiType: '年度' }
  const finish = (USER_ID: number, STATUS: number) =>
    `/kpi/kpiEmployee/kpiStatus?USER_ID=${USER_ID}&YEAR=2030&KPI_TYPE=年度&STATUS=${STATUS}`
  // The steps build on one another and cannot be reordered: each starts from the status the one
  // before left, and the last number is the status expected afterwards. The leader takes the
  // target from 1 to 2, the operator to 3 and with his own assessment to 4, the leader's score to
  // 5, and the operator closes it with 6.
  for (const [person, method, path, body, code, status] of [
    [buyer, 'PUT', '/kpi/kpiEmployee', { id, targetWeight: 1 }, 403, 1],
    [buyer, 'PUT', '/kpi/kpiEmployee/subKpi', { id, targetWeight: 1 }, 403, 1],
    [buyer, 'DELETE', `/kpi/kpiEmployee/subKpi?ID$eq=${id}`, undefined, 403, 1],
    [operator, 'PUT', finish(operator.userId, 2), undefined, 403, 1],
    [leader, 'PUT', finish(operator.userId, 2), undefined, 200, 2],
    [leader, 'PUT', finish(operator.userId, 3), undefined, 403, 2],
    [operator, 'PUT', '/kpi/kpiEmployee', { id, targetWeight: 1 }, 400, 2],
    [operator, 'PUT', finish(operator.userId, 3), undefined, 200, 3],
    // one that was added late goes out, the others stay as far as they are
    [leader, 'PUT', finish(operator.userId, 2), undefined, 200, 3],
    [operator, 'PUT', '/kpi/kpiEmployee/selfAss', { id, assValue: '96' }, 200, 4],
    [leader, 'PUT', '/kpi/kpiEmployee/subAss', { id, employeeId: operator.userId, assScore: 8 }, 200, 5],
    [operator, 'PUT', '/kpi/kpiEmployee/selfAss', { id, assValue: '100' }, 400, 5],
    [operator, 'POST', '/kpi/kpiAssRes', { employeeId: operator.userId, assScore: 10 }, 403, 5],
    [leader, 'POST', '/kpi/kpiAssRes', { employeeId: operator.userId, ...review, assScore: 8 }, 200, 5],
    [operator, 'PUT', finish(operator.userId, 6), undefined, 200, 6],
    [operator, 'DELETE', '/kpi/kpiAssRes?KPI_YEAR$eq=2030', undefined, 403, 6],
    [operator, 'DELETE', `/kpi/kpiEmployee?ID$eq=${id}`, undefined, 400, 6],
    [leader, 'PUT', '/kpi/kpiEmployee/subAss', { id, assScore: 2 }, 400, 6],
    [leader, 'POST', '/kpi/kpiAssRes', { employeeId: operator.userId, ...review }, 400, 6],
  ] as const) {
    assert.equal((await person.send(method, path, body)).code, code, `${method} ${path}`)
    // Checked after refusals too, so a request that answers with an error and yet changes the
    // status is noticed.
    assert.equal(await statusOf(), status, `${method} ${path}`)
  }
})

test('how somebody did is known to him, his superior and HR', async () => {
  const plant = openPlant()
  const { userId } = await plant.as('operator')
  const known = async (account: 'operator' | 'leader' | 'admin' | 'buyer') => {
    const { get } = await plant.as(account)
    const lists = [`/kpi/kpiAssRes?EMPLOYEE_ID$eq=${userId}`, `/kpi/kpiEmployee?USER_ID$eq=${userId}`]
    return Promise.all(lists.map(async path => (await get(path)).dataSource.length > 0))
  }
  for (const account of ['operator', 'leader', 'admin'] as const)
    assert.deepEqual(await known(account), [true, true], account)
  // A colleague is not refused with an error but gets empty lists.
  assert.deepEqual(await known('buyer'), [false, false])
})

test('nobody scores himself', async () => {
  const { get, send } = await openPlant().as('operator')
  const scores = async () =>
    (await get('/kpi/kpiEmployee/self')).dataSource.map(({ assScore }: { assScore: number }) => assScore)
  const before = await scores()
  // The codes are not looked at: what counts is that a score sent along with one's own assessment
  // leaves the stored scores as they were.
  for (const { id } of (await get('/kpi/kpiEmployee/self')).dataSource)
    await send('PUT', '/kpi/kpiEmployee/selfAss', { id, assScore: 1 })
  assert.deepEqual(await scores(), before)
})

test('a schedule takes the place of the one before, and an organisation target is found by what it is about', async () => {
  const { get, send } = await openPlant().as('admin')
  const plan = (...stages: string[]) => ({
    kpiYear: '2030',
    kpiType: '半年度',
    ksData: JSON.stringify(stages.map(kpiStage => ({ id: 1, kpiStage, startDate: null, endDate: null }))),
  })
  await send('POST', '/hr/hrKpiSchedule', plan('目标预设', '目标复核'))
  await send('POST', '/hr/hrKpiSchedule', plan('目标确认'))
  const { dataSource } = await get('/hr/hrKpiSchedule?KPI_YEAR$eq=2030')
  // The second plan shares year and kind with the first, so its single stage replaces both earlier
  // ones instead of joining them.
  assert.deepEqual(
    dataSource.map(({ kpiStage }: { kpiStage: string }) => kpiStage),
    ['目标确认'],
  )

  const target = { orgId: 18, year: 2030, kpiType: '年度', targetName: '销售额', targetValue: 5 }
  // The body has no id, so the target is looked up by organisation, year, kind and name, and a
  // missing one gives 404 instead of being created.
  assert.equal((await send('PUT', '/kpi/kpiTargetOrg', target)).code, 404)
  await send('POST', '/kpi/kpiTargetOrg', target)
  await send('PUT', '/kpi/kpiTargetOrg', { ...target, targetValue: '7' })
  // No such target was posted for 17, and still the answer is 403 instead of 404.
  assert.equal((await send('PUT', '/kpi/kpiTargetOrg', { ...target, orgId: 17 })).code, 403, 'not for another one')
  const [found] = (await get('/kpi/kpiTargetOrg?ORG_ID$eq=18&YEAR$eq=2030')).dataSource
  // The text '7' comes back as a number.
  assert.equal(found.targetValue, 7)
})
