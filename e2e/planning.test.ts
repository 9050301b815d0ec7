/*
 * Takes sales orders from entry to a production plan and checks the tables on the screen as well
 * as the stored rows. The shared steps open a customer, enter an order and choose a delivery day
 * on which the lines are free; later days are counted back from it. Planning goes level by level,
 * pumps, then motors, then rotors, and each level has to be confirmed before the next. The other
 * journeys break this path: a level without time, a reload halfway, a lost network.
 */
import assert from 'node:assert/strict'
import { person } from '../demo/seeds/plant/staff.ts'
import { formatDate } from '../src/services/dates.ts'
import { journey } from './harness.ts'
import { dayIn, pickDay } from './harness/days.ts'
import { moment, office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

/**
 * Ends on an empty order form for this customer, which enter then fills.
 */
const openCustomer = async (planner: Phone, name: string) => {
  await planner.tap('工作')
  await planner.tap('订单管理')
  await planner.tap('客户信息')
  await planner.tap(name)
  await planner.tap('创建订单信息')
}

/**
 * Leaves the delivery date as the form proposes it; arriveLater changes it. The fixed price of
 * 312.5 comes back from the backend as 312_500.
 */
const enter = async (planner: Phone, orderNb: string, materialNb: string, amount: string) => {
  await planner.type('输入订单编号', orderNb)
  await planner.type('输入产品编号', materialNb)
  await planner.type('输入订单数额', amount)
  await planner.type('输入销售单价', '312.5')
  await planner.tap('公路运输')
}

/** The rows of the table on the screen, each as one text. */
const tableOf = async ({ page }: Phone) => {
  // A row is found by its date cell, whose parent holds the whole row. Waiting for the first date
  // matters because all() doesn't wait and would return an empty list. It is content with any
  // table of dates, so the callers first wait for a text of their own step.
  const days = page.getByText(/^\d{4}-\d\d-\d\d$/).filter({ visible: true })
  await days.first().waitFor()
  return Promise.all((await days.all()).map(async day => (await day.locator('..').innerText()).replaceAll(/\s+/g, ' ')))
}

/** What the backend keeps for an order. */
const stored = (
  { page }: Phone,
  path: string,
  orderNb: string,
  column = 'ORDER_NB',
): Promise<Record<string, unknown>[]> =>
  page.evaluate(async address => {
    // Runs inside the page, so it asks with the token of the signed-in planner. An answer without
    // rows becomes an empty list, which lets callers compare with [].
    const { data } = JSON.parse(localStorage.getItem('accessToken')!)
    const answer = await fetch(address, { headers: { Authorization: `Bearer ${data}` } })
    return (await answer.json()).dataSource ?? []
  }, `${path}?${column}$eq=${orderNb}`)

/** Chooses noon in fifty days, when the lines have nothing to do yet. Returns the day so many days before. */
const arriveLater = async (planner: Phone) => {
  await pickDay(planner, /输入交付日期/, dayIn(50), 12)
  // The larger the number, the earlier the day: day(1) is 49 days from now, the last day before
  // delivery.
  return (days: number) => formatDate(dayIn(50 - days))
}

journey('an order is planned through three levels of parts', async plant => {
  const planner = await plant.phone('planner')
  await openCustomer(planner, '蓝湾热管理系统有限公司')
  await enter(planner, 'XS-E2E-1', '10007', '1500')
  await planner.see('电子水泵EWP-300（定制）')

  // for today it is too late
  await planner.tap('自动排产')
  await planner.see('匹配失败，请返回调整参数')
  await planner.tap('返回')
  const day = await arriveLater(planner)

  await planner.tap('自动排产')
  await planner.see('成功匹配1条产线')
  await planner.tap('水泵总装线')
  await planner.tap('排产运算')

  // 1500 × 60 s and 30 min of set-up on a line that works 52 200 s a day, ready the day before the pumps leave
  await planner.see('生产主计划')
  // The rows end in seconds and pieces, and a set-up row has 0 pieces. The last day is filled
  // first: 52200 ÷ 60 = 870 pumps, and the other 660 take 39600 s the day before. Together they
  // are 1530, 30 more than ordered, and the lower levels follow this number.
  assert.deepEqual(await tableOf(planner), [`${day(1)} 20 52200 870`, `${day(2)} 1 39600 660`, `${day(2)} 1 1800 0`])
  await planner.tap('确认')

  // a motor takes 50 s, its set-up 20 min, and the line works 32 400 s a day
  await planner.see('成功匹配, 可以继续')
  await planner.tap('排产运算')
  await planner.see('生产子计划')
  // Each run of pumps needs its motors by the day before. For the 870 of day(1) a full day gives
  // 32400 ÷ 50 = 648 on day(2), and 222 are left for day(3). There 11100 + 1200 + 20100 s fill the
  // line again, so of the 660 motors for day(2) 402 fit in and 258 move to day(4). Each of the two
  // runs has its own set-up.
  assert.deepEqual(await tableOf(planner), [
    `${day(2)} 20 32400 648`,
    `${day(3)} 1 11100 222`,
    `${day(3)} 1 1200 0`,
    `${day(3)} 20 20100 402`,
    `${day(4)} 1 12900 258`,
    `${day(4)} 1 1200 0`,
  ])
  await planner.tap('确认')

  // the rotors for them take 20 s each on the same line, their set-up 10 min
  await planner.see('成功匹配，可以继续')
  await planner.tap('排产运算')
  // The motors already take 12900 + 1200 s of day(4), which leaves 18300. The rotors for 648 and
  // 222 motors and one set-up use 18000 of them, and the last 300 s are enough for 15 pieces. So
  // the 402 split into 15 and 387, and the 387 go to day(5) with a set-up of their own.
  const rotors = [
    `${day(4)} 2 12960 648`,
    `${day(4)} 2 600 0`,
    `${day(4)} 2 4440 222`,
    `${day(4)} 20 300 15`,
    `${day(5)} 1 7740 387`,
    `${day(5)} 1 600 0`,
    `${day(5)} 1 5160 258`,
  ]
  await planner.see('20014')
  assert.deepEqual(await tableOf(planner), rotors)
  await planner.tap('确认')

  await planner.tap('订单查询')
  await planner.type('订单编号：', 'XS-E2E-1')
  await planner.tap('确定')
  await planner.tap(/XS-E2E-1/)
  await planner.see('已排产')
  await planner.tap('生产计划')
  const name = { pump: '电子水泵EWP-300（定制）', motor: '无刷电机BM-300', rotor: '转子总成RT-300' }
  // The same runs in hours, without the set-ups: 52200 s are 14.50 and 300 s are 0.08. Sorting the
  // texts makes the check independent of the order on the screen, so the expected rows have to be
  // written in sorted order, the earliest day first.
  assert.deepEqual((await tableOf(planner)).toSorted(), [
    `${day(5)} ${name.rotor} 1.43 258`,
    `${day(5)} ${name.rotor} 2.15 387`,
    `${day(4)} ${name.motor} 3.58 258`,
    `${day(4)} ${name.rotor} 0.08 15`,
    `${day(4)} ${name.rotor} 1.23 222`,
    `${day(4)} ${name.rotor} 3.60 648`,
    `${day(3)} ${name.motor} 3.08 222`,
    `${day(3)} ${name.motor} 5.58 402`,
    `${day(2)} ${name.motor} 9.00 648`,
    `${day(2)} ${name.pump} 11.00 660`,
    `${day(1)} ${name.pump} 14.50 870`,
  ])

  const { holds } = await office(plant.address)
  // Midnight, local time, of the first day on which pumps are made. The parts from outside must be
  // there by then.
  const firstRun = new Date(`${day(2)}T00:00`).getTime()
  await holds('/sale/saleOrder?ORDER_NB$eq=XS-E2E-1', {
    orderNb: 'XS-E2E-1',
    customerName: '蓝湾热管理系统有限公司',
    materialNb: '10007',
    materialName: name.pump,
    orderVolume: 1500,
    unit: '台',
    unitPrice: 312_500,
    shipDate: moment,
    arriveDate: moment,
    salesManId: person('planner').userId,
    status: 1,
    // nobody has paid it yet
    paymentStatus: 0,
  })
  const board = { materialNb: '30103', materialName: '控制板-200', unit: '件' }
  // The order has two runs of pumps, so the demand of 660 picks the one of the first day.
  await holds('/lg/lgLfs?ORDER_NB$eq=XS-E2E-1&TOTAL_DEMAND$eq=660', {
    ...board,
    orderNb: 'XS-E2E-1',
    mpsId: /./,
    lineName: '水泵总装线',
    scheduleDay: firstRun,
    sequence: 1,
    totalDemand: 660,
    lfSiteSn: 2293,
    trainNb: '2',
    safetyStock: 40,
    maxStock: 200,
  })
  // One demand covers both runs, 870 + 660 = 1530, and is due on the first of them.
  await holds('/pur/purDemand?CUSTOMER_ORDER_NB$eq=XS-E2E-1', {
    ...board,
    customerOrderNb: 'XS-E2E-1',
    volume: 1530,
    deadline: firstRun,
    status: 0,
  })
})

journey('an order whose parts find no time is withdrawn with its plan, and entered anew', async plant => {
  const planner = await plant.phone('planner')
  await openCustomer(planner, '蓝湾热管理系统有限公司')
  // the pumps take 550 of about 630 hours, their motors 458 of about 430
  await enter(planner, 'XS-E2E-2', '10007', '33000')
  await arriveLater(planner)
  await planner.tap('自动排产')
  await planner.tap('水泵总装线')
  await planner.tap('排产运算')
  await planner.tap('确认')
  await planner.see('匹配失败，请返回调整参数')
  // The pumps were confirmed and stored before the motors failed. Without this check the empty
  // lists below would prove nothing.
  assert((await stored(planner, '/lg/lgMps2', 'XS-E2E-2')).length > 20)

  await planner.tap('修改订单')
  // The order is gone from the backend, but the form must still hold what was entered.
  await planner.holds('输入订单数额', '33000')
  for (const path of ['/sale/saleOrder', '/lg/lgMps2', '/lg/lgLfs'])
    assert.deepEqual(await stored(planner, path, 'XS-E2E-2'), [], path)
  // Purchase demands keep the number of the order in another column, hence the last argument.
  assert.deepEqual(await stored(planner, '/pur/purDemand', 'XS-E2E-2', 'CUSTOMER_ORDER_NB'), [])

  await planner.type('输入订单数额', '300')
  await planner.tap('仅作保存')
  // what is saved can't be saved again
  await planner.page.getByRole('button', { name: '仅作保存', disabled: true }).waitFor()
  await planner.tap('自动排产')
  await planner.tap('水泵总装线')
  await planner.tap('排产运算')
  await planner.see('生产主计划')
  // Saved once and then planned, the order must still be a single row, with the new volume and not
  // the 33000.
  const orders = await stored(planner, '/sale/saleOrder', 'XS-E2E-2')
  assert.deepEqual(
    orders.map(({ orderVolume, status }) => [orderVolume, status]),
    [[300, 1]],
  )
})

journey('an order that was left halfway is planned anew or cancelled, also after a restart', async plant => {
  const planner = await plant.phone('planner')
  // Called twice with the same order number. It stops after the calculation, because the second
  // call is answered by a question and not by the plan.
  const begin = async (amount: string) => {
    await openCustomer(planner, '蓝湾热管理系统有限公司')
    await enter(planner, 'XS-E2E-3', '10007', amount)
    await arriveLater(planner)
    await planner.tap('自动排产')
    await planner.tap('水泵总装线')
    await planner.tap('排产运算')
  }
  await begin('1500')
  await planner.see('生产主计划')
  // The reload throws away what the page knows, so the unfinished order can only be recognised by
  // what is stored.
  await planner.page.reload()
  await planner.see('运营监控')
  await begin('300')
  await planner.see(/尚未完成排产/)
  // Agrees to plan anew; the check at the end finds one order with the 300 of the second attempt.
  await planner.tap('确定')
  await planner.tap('确认')
  // the pumps have their days, the motors have none
  await planner.see('成功匹配, 可以继续')
  await planner.page.reload()
  await planner.see('运营监控')
  await planner.tap('工作')
  await planner.tap('订单管理')
  await planner.tap('订单查询')
  await planner.type('订单编号：', 'XS-E2E-3')
  await planner.tap('确定')
  await planner.tap(/XS-E2E-3/)
  await planner.see('-> 去排产')
  await planner.tap('取消订单')
  await planner.tap('确定')
  await planner.see('订单管理')
  // A cancelled order stays as a row with status 3, whereas its production plan is deleted. The
  // rest must be empty, as the number was entered twice.
  const [order, ...others] = await stored(planner, '/sale/saleOrder', 'XS-E2E-3')
  assert.deepEqual([order.orderVolume, order.status, others], [300, 3, []])
  assert.deepEqual(await stored(planner, '/lg/lgMps2', 'XS-E2E-3'), [])
})

journey('an order is planned by hand, once, although the network goes', async plant => {
  const planner = await plant.phone('planner')
  await planner.tap('工作')
  await planner.tap('订单管理')
  // Takes whatever order the list shows first, so the test isn't tied to a number. The digits
  // right after XS exclude numbers such as XS-E2E-1.
  const orderNb = await planner.page
    .getByText(/^XS\d+$/)
    .first()
    .innerText()
  await planner.tap(new RegExp(orderNb))
  await planner.tap('-> 去排产')
  await planner.tap(/产线名称/)
  await planner.tap('水泵总装线')
  await planner.type('排产数量 (台 x 1)', '120')
  await planner.setNetwork(false)
  await planner.tap('确定')
  await planner.see('主计划保存失败，请检查mps记录！')
  await planner.setNetwork(true)
  await planner.tap('确定')
  await planner.see('订单管理')
  // The failed attempt and the repeated one together must leave exactly one row.
  assert.equal((await stored(planner, '/lg/lgMps2', orderNb)).length, 1)
  const { holds, read } = await office(plant.address)
  const { materialNb, materialName } = await read(`/sale/saleOrder?ORDER_NB$eq=${orderNb}`)
  const { ct } = await read(`/prd/prdProductLineInfo?LINE_ID$eq=22&MATERIAL_NB$eq=${materialNb}`)
  await holds(`/lg/lgMps2?ORDER_NB$eq=${orderNb}`, {
    orderNb,
    materialNb,
    materialName,
    unit: '台',
    lineId: 22,
    lineName: '水泵总装线',
    scheduleAmount: 120,
    scheduleLength: 120 * Number(ct),
    scheduleDay: new Date().setHours(0, 0, 0, 0),
    scheduleType: 0,
    isFg: 1,
    status: 0,
    finishedAmount: 0,
  })
  assert.equal((await stored(planner, '/sale/saleOrder', orderNb))[0].status, 1)
})
