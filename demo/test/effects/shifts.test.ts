import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

const text = (time: number) => {
  const day = new Date(time)
  return [day.getFullYear(), day.getMonth() + 1, day.getDate()].map(part => String(part).padStart(2, '0')).join('-')
}
const weekOf = (time: number) => {
  const day = new Date(time)
  const thursday = new Date(day.getFullYear(), day.getMonth(), day.getDate() + 3 - ((day.getDay() + 6) % 7))
  return 1 + Math.floor((thursday.getTime() - new Date(thursday.getFullYear(), 0, 1).getTime()) / 864e5 / 7 + 0.01)
}

test('a person sees his shifts of a week and the hours of each month, added ones apart', async () => {
  const plant = openPlant()
  const { get, send } = await plant.as('planner')
  const { userId } = await plant.as('leader')
  const WEEK = weekOf(Date.now())
  const own = async () => (await get(`/prd/prdShiftOperator/weekArrange?WEEK=${WEEK}&USER_ID=${userId}`)).dataSource
  // every day from the start of last month to a week from now, but for the weekends that are over
  const today = new Date(Date.now() - 8 * 36e5).setHours(0, 0, 0, 0)
  const lastMonth = new Date(new Date(today).getFullYear(), new Date(today).getMonth() - 1, 1).getTime()
  const days = Array.from({ length: Math.round((today - lastMonth) / 864e5) + 8 }, (_, day) => lastMonth + day * 864e5)
  const worked = days.filter(day => day >= today || new Date(day).getDay() % 6 > 0)
  const before = await own()
  assert.equal(before.length, worked.filter(day => weekOf(day) === WEEK).length)
  const hours = async () =>
    (await get(`/prd/prdShiftOperator/personalSts?USER_ID=${userId}`)).dataSource.reduce(
      ([work, over]: number[], month: Record<string, number>) => [
        work! + month.monthWorktime!,
        over! + month.monthOvertime!,
      ],
      [0, 0],
    )
  // and four long evenings
  assert.deepEqual(await hours(), [worked.length * 480, 4 * 120])

  // the motor line has one shift, and its people stay
  const [shift] = (await get(`/prd/prdShiftArrangement/weekArrange?WEEK=${WEEK}&ORG_ID=21&RANGE=常规`)).dataSource
  const more = { shiftNb: 'e', lineId: 21, scheduleDay: shift.scheduleDay, shiftDurance: 36 }
  const { savedId } = await send('POST', '/prd/prdShiftArrangement', more)
  const [added] = (await get(`/prd/prdShiftArrangement/weekArrange?WEEK=${WEEK}&RANGE=加班`)).dataSource
  assert.deepEqual(
    [added.id, added.orgName, added.shiftTeam, added.shiftStart, added.shiftEnd - added.shiftStart],
    [savedId, shift.orgName, shift.shiftTeam, shift.shiftEnd, 36 * 60_000],
  )
  const people = async (id: unknown) => (await get(`/prd/prdShiftOperator?SHIFT_ID$eq=${id}`)).dataSource.length
  assert.equal(await people(savedId), await people(shift.id))
})

test('a day of a line tells its production, its stops and its shifts', async () => {
  const { get, send } = await openPlant().as('planner')
  const scheduleDay = new Date(2031, 2, 10).getTime()
  const day = text(scheduleDay)
  const lengths = async () => (await get(`/lg/lgMps2/dayLength?lineIds=22&start=${day}&end=${day}`)).dataSource
  const arranged = async () =>
    (await get(`/prd/prdShiftArrangement/arrangeLength?ORG_ID=22&START=${day}&END=${day}`)).dataSource
  assert.deepEqual([await lengths(), await arranged()], [[], []])
  for (const [scheduleType, prdSequence, scheduleLength] of [
    [0, 20, 600],
    [2, 21, 1200],
    [4, 0, 1800],
  ])
    await send('POST', '/lg/lgMps2/save', { lineId: 22, scheduleDay, scheduleType, prdSequence, scheduleLength })
  assert.deepEqual(await lengths(), [{ prdLength: 600, bfSdLenght: 1200, afSdLenght: 1800 }])
  const shift = { orgId: 22, scheduleDay: day, shiftNb: 3, shiftTeam: '甲', shiftStart: `${day} 22:00:00` }
  await send('POST', '/prd/prdShiftArrangement', { ...shift, shiftEnd: '2031-03-11 06:00:00' })
  assert.deepEqual(await arranged(), [{ arrangeLength: 8 * 3600 }])
  const [saved] = (await get(`/prd/prdShiftArrangement?SCHEDULE_DAY$eq=${day}`)).dataSource
  assert.equal(saved.orgName, '水泵总装线')
})
