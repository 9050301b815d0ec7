/*
 * Checks who may see and enter pay, how slips add up over a year, and how shifts become hours and
 * pieces. The later tests build their shifts through the planner, let HR set prices or approve
 * leave, and read the month back as the payroll would. They use 2031, so that records of the
 * present do not mix in.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { openPlant } from './plant.ts'

const slips = '/hr/hrPayrollRecords'

test('everybody sees his own pay, the personnel department that of all, and it alone pays', async () => {
  const plant = openPlant()
  const [hr, worker] = [await plant.as('admin'), await plant.as('operator')]
  // Collects whose rows a list contains; as a set, so several rows of one person count once.
  const owners = async (get: typeof hr.get, path: string) =>
    new Set((await get(path)).dataSource.map(({ employeeId }: { employeeId: number }) => employeeId))
  for (const path of ['/hr/hrSalwel', slips]) {
    assert((await owners(hr.get, path)).size > 40)
    // Even the personnel department gets just its own rows from the self route.
    assert.deepEqual([...(await owners(hr.get, `${path}/self?`))], [hr.userId])
    for (const asked of [path, `${path}/self?`])
      assert.deepEqual([...(await owners(worker.get, asked))], [worker.userId])
    // Entering pay is refused even for his own record.
    assert.equal((await worker.send('POST', path, { employeeId: worker.userId, baseWage: 9e9 })).code, 403)
  }
  const statistics = `${slips}/payRollSts?year=2026&employeeId=`
  assert.equal((await worker.get(statistics + hr.userId)).code, 403)
  assert.equal((await worker.get(statistics + worker.userId)).code, 200)
})

test('a month is paid once, and the year sums up what was paid', async () => {
  const { get, send } = await openPlant().as('admin')
  const slip = {
    employeeId: 77,
    salaryYear: 2031,
    netPay: 900,
    individualIncomeTax: 30,
    houseFundEm: 50,
    houseFundCom: 7,
  }
  const pay = async (salaryMonth: number) =>
    (await send('POST', slips, { ...slip, salaryMonth, injuryInsuranceEm: 20, specAdditionalDeduct: 5 })).code
  const year = async () => (await get(`${slips}/payRollSts?employeeId=77&year=2031`)).dataSource
  // A year without slips gives an empty list and not a row of zeros.
  assert.deepEqual(await year(), [])
  // The second slip for month 1 is refused, so two months enter the sums.
  assert.deepEqual([await pay(1), await pay(1), await pay(2)], [200, 400, 200])
  // Income is net pay plus what was taken off: 900 + 30 + 50 + 20 = 1000 a month. The deduction is
  // 50 + 20 = 70, and the 7 of houseFundCom appears in no sum.
  assert.deepEqual(await year(), [
    { accIncome: 2000, accSpecDeduct: 140, accSpecAdditionalDeduct: 10, accIndividualIncomeTax: 60 },
  ])
})

test('pieces and hours are those of the own shifts, at the newest prices of the own stations', async () => {
  const plant = openPlant()
  const [planner, hr] = [await plant.as('planner'), await plant.as('admin')]
  const scheduleDay = new Date(2031, 2, 10).getTime()
  const at = (hour: number) => scheduleDay + hour * 36e5
  // Puts one person on a shift, with a row for each station he works at; the first station is the
  // same for everybody.
  const arrange = async (shiftNb: number, from: number, to: number, userId: number, ...more: string[]) => {
    const shift = { orgId: 22, scheduleDay, shiftNb, shiftStart: at(from), shiftEnd: at(to) }
    const { savedId: shiftId } = await planner.send('POST', '/prd/prdShiftArrangement', shift)
    for (const workStation of ['叶轮装配', ...more])
      await planner.send('POST', '/prd/prdShiftOperator', { shiftId, userId, workStation })
  }
  await arrange(1, 8, 16, 901, '测试二站')
  await arrange(2, 16, 22, 902)
  // Hour 24 is midnight at the end of the day, so this shift lasts two hours.
  await arrange(6, 22, 24, 902)
  const run = { lineId: 22, scheduleDay, materialNb: '10001', scheduleAmount: 101, finishedAmount: 101 }
  await planner.send('POST', '/lg/lgMps2', run)
  const [price] = (await hr.get('/hr/hrWageUnitPrice?OP_NAME$eq=叶轮装配&PRODUCT_ID$eq=10001')).dataSource
  // The existing price is changed to 44 and 2600, then a newer row brings 45 with an hour price of
  // 0. The results expect 45 for a piece but still 2600 for an hour, so the 0 does not replace the
  // older hour price.
  await hr.send('PUT', '/hr/hrWageUnitPrice', { id: price.id, piecePrice: 44, hourPrice: 2600 })
  const { lineId, productId } = price
  await hr.send('POST', '/hr/hrWageUnitPrice', { lineId, productId, opName: '叶轮装配', piecePrice: 45, hourPrice: 0 })
  await hr.send('POST', '/hr/hrWageUnitPrice', { lineId, productId, opName: '测试二站', piecePrice: 7, hourPrice: 900 })

  const ask = async (path: string, employeeId: number) =>
    (await hr.get(`/prd/${path}?employeeId=${employeeId}&year=2031&month=3`)).dataSource
  const pieces = async (employeeId: number) =>
    (await ask('prdShiftOperator/shiftOutPutAndPrice', employeeId)).map(
      (row: { finishedAmount: number; piecePrice: number }) => [row.finishedAmount, row.piecePrice],
    )
  // The 101 pieces are divided by hours, 8, 6 and 2 of 16. The exact shares are 50.5, 37.875 and
  // 12.625, and the expected 50, 38 and 13 add up to 101 again. Each station is a row of its own
  // with the full share.
  assert.deepEqual(await pieces(901), [
    [50, 45],
    [50, 7],
  ])
  assert.deepEqual(await pieces(902), [
    [38, 45],
    [13, 45],
  ])
  assert.deepEqual(await ask('prdShiftArrangement/shiftLengthAndPrice', 902), [
    { shiftLength: 6, hourPrice: 2600 },
    { shiftLength: 2, hourPrice: 2600 },
  ])
  // Two stations do not double the hours: the shift appears once.
  assert.deepEqual(await ask('prdShiftArrangement/shiftLengthAndPrice', 901), [{ shiftLength: 8, hourPrice: 2600 }])
  // The two hours of shift 6 are the overtime; a person without such a shift gets a row with 0,
  // not an empty list.
  assert.deepEqual(await ask('prdShiftArrangement/overTimeLength', 902), [{ mOverTimeLength: 2 }])
  assert.deepEqual(await ask('prdShiftArrangement/overTimeLength', 901), [{ mOverTimeLength: 0 }])
})

test('a shift is worked by its team, but for the hours of leave, which are paid with the basic wage', async () => {
  const plant = openPlant()
  const [planner, hr, worker] = [await plant.as('planner'), await plant.as('admin'), await plant.as('operator')]
  const arrange = async (date: number, shiftNb: number, from: number, to: number) => {
    const at = (hour: number) => new Date(2031, 2, date, hour).getTime()
    // The shift names a team and no operators are added, so the worker's hours have to come from
    // belonging to that team.
    const shift = { orgId: 22, shiftTeam: '甲', scheduleDay: at(0), shiftNb, shiftStart: at(from), shiftEnd: at(to) }
    await planner.send('POST', '/prd/prdShiftArrangement', shift)
  }
  await arrange(10, 1, 8, 16)
  await arrange(11, 1, 8, 16)
  await arrange(12, 1, 8, 16)
  await arrange(12, 6, 16, 18)
  const leaves = '/hr/hrLeaveApplicationRecord'
  const ask = { employeeId: worker.userId, absenseType: 2, absenseDate: new Date(2031, 2, 11, 8).getTime() }
  const { savedId: id } = await worker.send('POST', leaves, { ...ask, absenseLength: 12 })
  const month = `employeeId=${worker.userId}&year=2031&month=3`
  const hours = async () =>
    (await hr.get(`/prd/prdShiftArrangement/shiftLengthAndPrice?${month}`)).dataSource.map(
      ({ shiftLength }: { shiftLength: number }) => shiftLength,
    )
  // Leave that has merely been asked for takes nothing away.
  assert.deepEqual(await hours(), [8, 8, 8, 2])
  await (await plant.as('leader')).send('PUT', leaves, { id, status: 2 })
  await hr.send('PUT', leaves, { id, status: 4 })
  // Once the leader and then HR have passed the leave, its 12 hours are taken from the shifts in
  // turn: all 8 of the 11th and 4 of the first shift on the 12th. They are hours of work and not
  // of the clock, which would have run out on the evening of the 11th.
  assert.deepEqual(await hours(), [8, 4, 2])
})
