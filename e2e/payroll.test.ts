/*
 * Runs a payroll through the phone screens and compares the result with what the backend keeps.
 * Attendance, shifts and finished pieces are first written straight to the backend. Then one
 * employee gets a file with a fixed wage and another one with a piece wage, and slips of last year
 * are opened and submitted. The tax of a month builds on the slips submitted before it, so
 * January, February and December have to be paid in this order. At the end two other phones look
 * up their own slips.
 */
import assert from 'node:assert/strict'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

/**
 * A row opens its choices, and 确定 takes the choice over before the caller goes on with the form.
 */
const choose = async (hr: Phone, row: string, choice: string) => {
  await hr.tap(row)
  await hr.tap(choice)
  await hr.tap('确定')
}

/**
 * Starts on the payroll screen. The amounts are in yuan and keyed by their label on the form
 * without the ¥ part, which the loop appends. The name is searched by its first two characters and
 * then tapped in full.
 */
const newFile = async (hr: Phone, name: string, category: string, amounts: Record<string, string>) => {
  await hr.tap('新增')
  await hr.tap('薪酬档案')
  await choose(hr, '所属部门', '生产部')
  await hr.tap('员工姓名')
  await hr.type('输入姓名关键字', name.slice(0, 2))
  await hr.tap('搜索')
  await hr.tap(name)
  await choose(hr, '薪资类别', category)
  for (const [label, yuan] of Object.entries(amounts)) await hr.type(`${label} ¥ (小数点后2位)`, yuan)
  await hr.tap('确定')
  await hr.see('保存成功！')
}

/** Of which every month is over. */
const lastYear = new Date().getFullYear() - 1

/** Opens the payslip of a month, which shows what it comes to. */
const open = async (hr: Phone, name: string, month: number) => {
  await hr.tap(name)
  await hr.tap('生成月度工资账单')
  await hr.type('工资年份', String(lastYear))
  await hr.type('工资月份', String(month))
  await hr.page.keyboard.press('Enter')
}
/**
 * Checks tax and net pay before it submits, both written as the screen prints them. Waiting for
 * the button to vanish makes sure that this slip is closed before the next one is opened.
 */
const pay = async (hr: Phone, tax: string, netPay: string) => {
  await hr.see(`¥ ${tax}`)
  await hr.see(`¥ ${netPay}`)
  await hr.tap('提交工资单')
  await hr.see('薪酬管理')
  await hr.unsee('提交工资单')
}

const ownSlips = async (phone: Phone, name: string) => {
  await phone.tap('知识引擎')
  await phone.tap(new RegExp(name))
  await phone.tap('我的薪资')
  await phone.tap('查看我的工资记录')
}

journey(
  'the personnel department pays by the month and by the piece, to the cent, and everybody sees his own pay',
  async plant => {
    const { add } = await office(plant.address)
    const { read, add: addByHr } = await office(plant.address, 'admin')
    // nobody has punched: of each month one day is missed, a thirtieth of the wage
    for (const month of [1, 2, 12])
      await addByHr('/hr/hrYcq', { year: lastYear, month, attendanceDays: 1, holidays: 29 })
    const product = { lineId: 22, materialNb: 'P-1', materialName: '电子水泵EWP-1' }
    await add('/prd/prdProductLineInfo', { ...product, lineName: '水泵总装线' })
    // Puts one employee on a shift. The hours count from midnight of scheduleDay, and 36e5 is an
    // hour in milliseconds, so 18.5 becomes half past six in the evening. The returned userId is
    // what the slips call employeeId.
    const arrange = async (name: string, scheduleDay: number, shiftNb: number, from: number, to: number) => {
      const at = (hour: number) => scheduleDay + hour * 36e5
      const shift = { orgId: 22, scheduleDay, shiftNb, shiftStart: at(from), shiftEnd: at(to) }
      await add('/prd/prdShiftArrangement', shift)
      // This read has no filter, so the operator lands on the right shift only if it yields the
      // row just added. Keep the two calls together.
      const { id: shiftId } = await read('/prd/prdShiftArrangement')
      const { userId } = await read(`/hr/employee?REAL_NAME$eq=${name}`)
      await add('/prd/prdShiftOperator', { shiftId, userId, workStation: '叶轮装配' })
      return userId
    }
    // Months count from 0 here, so this is 10 January and the 1 further down stands for February.
    const scheduleDay = new Date(lastYear, 0, 10).getTime()
    const userId = await arrange('李晓燕', scheduleDay, 1, 8, 16)
    // Line, product and day are those of the shift above. The slip is expected to pay her for the
    // whole 1001 pieces.
    await add('/lg/lgMps2', { ...product, scheduleDay, scheduleAmount: 1001, finishedAmount: 1001 })
    // From 16 to 18.5 are the 2.5 hours of overtime: at 80 yuan they make 200, the 20_000 of the
    // stored slip.
    const employeeId = await arrange('陈志强', new Date(lastYear, 1, 10).getTime(), 6, 16, 18.5)

    const hr = await plant.phone('admin')
    await hr.tap('工作')
    await hr.tap('薪酬管理')
    await newFile(hr, '陈志强', '固定工资', {
      基本工资: '30000',
      加班小时工资: '80',
      绩效奖金: '1200',
      交通补贴: '200',
      '住房公积金（个人）': '1500.55',
    })
    await newFile(hr, '李晓燕', '计件工资', { 基本工资: '3000' })
    await hr.tap('新增')
    await hr.tap('工资计价')
    await choose(hr, '所属产线', '水泵总装线')
    await hr.tap('部件名称')
    await hr.type('科目名称关键字', 'EWP')
    await hr.tap('搜索')
    await hr.tap('电子水泵EWP-1')
    // Has to be the same text as workStation in arrange, or the price doesn't belong to the work
    // she did.
    await hr.type('工位名称', '叶轮装配')
    await hr.type('单件价格 ¥ (小数点后2位)', '2.35')
    await hr.tap('确定')
    await hr.see('保存成功！')

    // 30000 − 1000 + 1200 ÷ 12 + 200 − 1500.55 = 27799.45, of which 3 % are tax but for 5000
    await open(hr, '陈志强', 1)
    await hr.see('¥ 1000')
    await pay(hr, '683.98', '27115.47')
    // 45798.90 in two months, with 2.5 hours of 80: 10 % less 2520, less what January paid. The answer gets lost
    await open(hr, '陈志强', 2)
    await hr.see('¥ 1375.91')
    // The pattern has no query part, so filtered reads pass. The backend gets the request and
    // stores the slip before the phone sees a broken connection, and pay still expects the slip to
    // close.
    await hr.page.route('**/hr/hrPayrollRecords', async route => {
      await route.fetch()
      await route.abort('connectionreset')
    })
    await pay(hr, '1375.91', '26623.54')
    await hr.page.unrouteAll()
    // 15000.50 more at the end of the year: 10 % of 83598.85 less 2520, less 2059.89
    await open(hr, '陈志强', 12)
    await hr.type('年终奖金 ¥', '10000')
    await hr.type('年终分红 ¥', '5000.5')
    // The tax comes to 3779.995 exactly and is expected as 3779.99. The net pay is 27799.45 +
    // 15000.50 − 3779.99 = 39019.96.
    await pay(hr, '3779.99', '39019.96')
    // 3000 − 100 + 1001 × 2.35 = 5252.35
    await open(hr, '李晓燕', 1)
    await hr.see('¥ 2352.35')
    // Only 252.35 lie above the 5000, and 3 % of them are 7.57.
    await pay(hr, '7.57', '5244.78')
    const slip = await read(`/hr/hrPayrollRecords?EMPLOYEE_ID$eq=${employeeId}&SALARY_MONTH$eq=2`)
    // Amounts are stored in cents. Empty and zero fields, the id and the gmt fields are left out;
    // one more filled field would fail the comparison. The bonus is stored whole, although a
    // twelfth of it enters the net pay.
    assert.deepEqual(
      Object.fromEntries(Object.entries(slip).filter(([field, value]) => value && !/^(id|gmt.*)$/.test(field))),
      {
        salaryYear: lastYear,
        salaryMonth: 2,
        departmentId: 11,
        employeeId,
        employeeName: '陈志强',
        baseWage: 3_000_000,
        overtimePay: 20_000,
        attendanceDeduct: 100_000,
        performanceBonus: 120_000,
        trafficSubsidy: 20_000,
        houseFundEm: 150_055,
        specAdditionalDeduct: 500_000,
        individualIncomeTax: 137_591,
        netPay: 2_662_354,
      },
    )
    // nobody is paid twice
    await open(hr, '李晓燕', 1)
    await hr.see('¥ 2352.35')
    await hr.tap('提交工资单')
    await hr.see(`该员工${lastYear}年1月的工资单已经存在`)
    // The screen has refused the second slip. A request that goes past the screen must be refused
    // too.
    assert.equal(
      (await addByHr('/hr/hrPayrollRecords', { employeeId: userId, salaryYear: lastYear, salaryMonth: 1 })).ok,
      false,
    )

    const leader = await plant.phone('leader')
    await ownSlips(leader, '陈志强')
    await leader.see('27115.47 元')
    await leader.see('26623.54 元')
    await leader.see(`${lastYear}年12月`)
    // Asked after his own slips have appeared, since a list that is still empty would pass as
    // well.
    await leader.unsee('5244.78 元')
    await leader.tap('39019.96 元')
    await leader.see('¥ 10000')
    await leader.see('其中本月发放')
    await leader.see('¥ 3779.99')
    const worker = await plant.phone('operator')
    await ownSlips(worker, '李晓燕')
    await worker.see('5244.78 元')
    await worker.unsee(`${lastYear}年12月`)
  },
  { seed: 'empty-line' },
)
