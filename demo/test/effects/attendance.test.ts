import assert from 'node:assert/strict'
import { test } from 'node:test'
import { monthFigures } from '../../effects/attendance.ts'
import { openPlant } from './plant.ts'

/** `hours` after midnight of a day in January 2027, whose first is a Friday. */
const on = (date: number, hours = 8) => new Date(2027, 0, date, 0, hours * 60).getTime()
const punch = (date: number, hours = 8, punchIn = 1, punchOut = 1) => ({
  punchDate: on(date, hours),
  punchIn,
  punchOut,
})
const leave = (date: number, absenseLength: number, absenseType = 2, status = 4) => ({
  absenseDate: on(date),
  absenseLength,
  absenseType,
  status,
})

const cases: [string, Parameters<typeof monthFigures>[0], month: number, worked: number, late: number, paid: number][] =
  [
    [
      'a day with a late punch and half a day of leave',
      { punches: [punch(5, 13, -1)], leaves: [leave(5, 4)] },
      1,
      0.5,
      1,
      0.5,
    ],
    ['half a day without pay', { punches: [punch(5)], leaves: [leave(5, 4, 0)] }, 1, 0.5, 0, 0],
    ['a night from the 31st is a day of January', { punches: [punch(31, 22)], leaves: [] }, 1, 1, 0, 0],
    ['and none of February', { punches: [punch(31, 22)], leaves: [] }, 2, 0, 0, 0],
    // Friday the 29th, then Monday and Tuesday, 1 and 2 February
    ['leave over the turn of the month, its first part', { punches: [], leaves: [leave(29, 20)] }, 1, 0, 0, 1],
    ['and the rest of it', { punches: [], leaves: [leave(29, 20)] }, 2, 0, 0, 1.5],
    ['leave from a Saturday on that would have been worked', { punches: [], leaves: [leave(30, 16)] }, 1, 0, 0, 1],
    ['a month away, with 21 working days', { punches: [], leaves: [leave(1, 784, 3)] }, 1, 0, 0, 21],
    [
      'a day is paid once, however often it was asked for',
      { punches: [punch(5)], leaves: [leave(5, 4), leave(5, 8, 8)] },
      1,
      0,
      0,
      1,
    ],
    ['a business trip is paid', { punches: [], leaves: [leave(5, 16, 8)] }, 1, 0, 0, 2],
    [
      'what is refused or still undecided counts nothing',
      { punches: [punch(5)], leaves: [leave(5, 8, 2, 0), leave(5, 8, 2, 2), leave(5, 8, 2, 3)] },
      1,
      1,
      0,
      0,
    ],
  ]
for (const [name, records, month, punchTimes, lateTimes, salaryLeaveLength] of cases)
  test(name, () =>
    assert.deepEqual(monthFigures(records, 2027, month), { punchTimes, lateTimes, earlyTimes: 0, salaryLeaveLength }),
  )

test('leave goes to the superior, then to the personnel department, and only there becomes paid days', async () => {
  const plant = openPlant()
  const [operator, leader, personnel] = [await plant.as('operator'), await plant.as('leader'), await plant.as('admin')]
  const path = '/hr/hrLeaveApplicationRecord'
  const now = new Date()
  const absenseDate = new Date(now.getFullYear() + 1, 5, 1, 8).getTime()
  const application = { absenseType: 2, absenseLength: '4', absenseDate, status: 4 }
  assert.equal((await leader.send('POST', path, { ...application, employeeId: operator.userId })).code, 403)
  const { savedId: id } = await operator.send('POST', path, { ...application, employeeId: operator.userId })

  const waiting = await leader.get(`${path}?SUPERVISOR_ID$eq=${leader.userId}&STATUS$eq=0`)
  assert(waiting.dataSource.some((leave: { id: number }) => leave.id === id))
  const paid = async () => {
    const month = `employeeId=${operator.userId}&month=6&year=${now.getFullYear() + 1}`
    return (await personnel.get(`${path}/leaveSts?${month}`)).dataSource[0].salaryLeaveLength
  }
  const decide = async (person: typeof leader, status: number) => (await person.send('PUT', path, { id, status })).code
  assert.equal(await decide(operator, 2), 403)
  assert.equal(await decide(personnel, 4), 400)
  assert.equal(await decide(leader, 2), 200)
  assert.equal(await decide(leader, 2), 200)
  assert.equal(await paid(), 0)
  assert.equal(await decide(personnel, 4), 200)
  assert.equal(await decide(leader, 1), 400)
  assert.equal(await paid(), 0.5)
})

test('what the superior grants is granted by personnel a minute later', async t => {
  const plant = openPlant()
  const [operator, leader] = [await plant.as('operator'), await plant.as('leader')]
  const path = '/hr/hrLeaveApplicationRecord'
  const application = { employeeId: operator.userId, absenseType: 2, absenseLength: '4', absenseDate: Date.now() }
  const { savedId: id } = await operator.send('POST', path, application)
  await leader.send('PUT', path, { id, status: 2 })
  const status = async () => (await operator.get(`${path}?ID$eq=${id}`)).dataSource[0].status
  assert.equal(await status(), 2)
  t.mock.timers.enable({ apis: ['Date'], now: Date.now() + 61_000 })
  assert.equal(await status(), 4)
})

test('one record for each day, person and month', async () => {
  const { get, send, userId } = await openPlant().as('admin')
  const twice = async (path: string, record: object) => [
    (await send('POST', path, record)).code,
    (await send('POST', path, record)).code,
  ]
  const punchDate = new Date().toISOString()
  assert.deepEqual(await twice('/hr/hrPunchRecord', { employeeId: userId, punchDate, punchIn: 1 }), [200, 400])
  assert.deepEqual(await twice('/hr/hrYcq', { year: '2099', month: '1', attendanceDays: 21, holidays: 10 }), [200, 400])

  const [before] = (await get('/hr/hrPayLeave/my')).dataSource
  await send('POST', '/hr/hrPayLeave', { id: null, userId, annualLeave: '99', sickLeave: null })
  const after = (await get('/hr/hrPayLeave/my')).dataSource
  assert.deepEqual(after, [{ ...before, annualLeave: 99, gmtModified: after[0].gmtModified }])
})

test('nobody but personnel gives leave, plans a month, or moves the place to punch', async () => {
  const { get, send, userId } = await openPlant().as('operator')
  const [rule] = (await get('/hr/hrGeoRule')).dataSource
  const [plan] = (await get('/hr/hrYcq')).dataSource
  const [own] = (await get('/hr/hrPayLeave/my')).dataSource
  const answers = [
    await send('POST', '/hr/hrPayLeave', { userId, annualLeave: 999 }),
    await send('PUT', '/hr/hrPayLeave', { id: own.id, annualLeave: 999 }),
    await send('DELETE', `/hr/hrYcq?id$eq=${plan.id}`),
    await send('PUT', '/hr/hrGeoRule', { id: rule.id, geoLatitude: 31 }),
  ]
  assert.deepEqual(
    answers.map(({ code }) => code),
    [403, 403, 403, 403],
  )
})

test('a team punches by its rule, and by the first of all when that is deleted', async () => {
  const plant = openPlant()
  const [{ get, userId }, { send }] = [await plant.as('buyer'), await plant.as('admin')]
  const place = async () => (await get(`/hr/hrGeoRule/mine?userId=${userId}`)).dataSource[0]
  const { id } = await place()
  const { savedId: geoId } = await send('POST', '/hr/hrGeoRule', { geoLocation: '东门', geoTimeIn: 79200 })
  const team = { orgName: '其他', teamName: '夜班' }
  await send('POST', '/hr/orgTeam', { ...team, teamArr: JSON.stringify([{ memberId: userId }]) })
  await send('POST', '/hr/hrAtGr', { ...team, geoId })
  assert.equal((await place()).geoLocation, '东门')
  await send('DELETE', '/hr/hrGeoRule', { id: geoId })
  assert.equal((await place()).id, id)
})
