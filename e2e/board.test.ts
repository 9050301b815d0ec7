/*
 * Plays six journeys through production planning, shift rosters and shipping, on phones signed in
 * for the role that does the work. Taps, inputs and checks go through a Phone, which waits for its
 * target, and three journeys also read the record that the backend kept, through office. A journey
 * begins with a fresh backend, so none relies on what another booked. Within one the order counts,
 * because a step carries on from the page that the step before left open. Three of them cut the
 * network halfway, to see that the work is done once in the end.
 */
import assert from 'node:assert/strict'
import { formatDate } from '../src/services/dates.ts'
import { journey } from './harness.ts'
import { dayIn } from './harness/days.ts'
import { office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

/**
 * Worked out anew at each call, as a local midnight, so a journey that runs past midnight would
 * compare two different days.
 */
const tomorrow = () => dayIn(1)

/**
 * A date row has three fields, named by the row's label with 年, 月 or 日 put straight behind it.
 * Labels are matched exactly, so the space that ends a label such as '计划日期： ' has to stay. Months
 * count from zero in a Date: 5 March is typed as 3 and 5, without leading zeros.
 */
const typeDay = async (phone: Phone, label: string, day: Date) => {
  await phone.type(`${label}年`, String(day.getFullYear()))
  await phone.type(`${label}月`, String(day.getMonth() + 1))
  await phone.type(`${label}日`, String(day.getDate()))
}

/**
 * Starts on the page 生产计划 and ends with the tap on 下一步, without waiting for an outcome. The caller
 * has to look for the message, as the same steps serve a stop that is refused and one that is
 * accepted.
 */
const stopLine = async (planner: Phone, minutes: string, day = tomorrow()) => {
  await planner.tap('计划停机')
  await typeDay(planner, '计划日期： ', day)
  await planner.tap('计划保养')
  await planner.tap('水泵总装线')
  await planner.type('计划时长', minutes)
  await planner.tap('末尾')
  await planner.tap('下一步')
}

journey('a line is stopped for an afternoon, and its leader sees the plan and the hours', async plant => {
  const planner = await plant.phone('planner')
  await planner.tap('工作')
  await planner.tap('生产计划')
  // longer than the line works
  await stopLine(planner, '1200')
  await planner.see('添加失败，剩余时间不足，请返回调整参数')
  await planner.tap('返回')
  // Only the length is typed again: day, line and position must have outlasted the refusal.
  await planner.type('计划时长', '240')
  await planner.tap('下一步')
  await planner.see('成功添加停机计划，点击下方按钮返回计划主页')
  await planner.tap('返回“生产计划”页')

  const leader = await plant.phone('leader')
  await leader.tap('工作')
  await leader.tap('生产计划')
  await leader.tap('计划查询')
  await typeDay(leader, '排产日期： ', tomorrow())
  await leader.tap('计划保养')
  await leader.tap('确定')
  await leader.see(formatDate(tomorrow()))
  await leader.see('240分钟')
  await leader.tap('返回')

  await leader.tap('排班管理')
  await leader.tap('新增')
  await leader.tap('水泵总装线')
  await leader.tap(formatDate(tomorrow()))
  await leader.tap('确定')
  await leader.see(/后计划停机 240 分钟/)
  await leader.see('960 分钟')
  const { holds } = await office(plant.address)
  // The 240 minutes are kept as seconds, 240 × 60 = 14400. The whole record is compared except for
  // its id and its two time stamps, so a further field that is neither null nor empty fails the
  // journey too.
  await holds('/lg/lgMps2?SCHEDULE_TYPE$eq=2&SCHEDULE_LENGTH$eq=14400', {
    lineId: 22,
    lineName: '水泵总装线',
    scheduleType: 2,
    scheduleDay: tomorrow().getTime(),
    scheduleLength: 14400,
    prdSequence: 0,
    status: 0,
    finishedAmount: 0,
  })
})

journey('a stop that was booked without an answer does not stand in its own way', async plant => {
  const planner = await plant.phone('planner')
  await planner.tap('工作')
  await planner.tap('生产计划')
  const address = '**/lgMps2/save'
  await planner.page.route(address, async route => {
    // Passes the request on, so the backend has handled the stop before the app learns of a
    // failure. Aborting without this would only test a stop that never arrived.
    await route.fetch()
    // Cut before the abort, so that the app's check after the failure finds no backend either and
    // its message stays until the network returns.
    await planner.setNetwork(false)
    await route.abort('connectionreset')
  })
  // more than half of what the line works on an empty day
  await stopLine(planner, '600', dayIn(60))
  await planner.see('没有收到答复，正在核对是否已经提交')
  await planner.page.unroute(address)
  await planner.setNetwork(true)
  await planner.see('成功添加停机计划，点击下方按钮返回计划主页')
  // Aborted requests are in this list too, so a single entry means that the app found its stop by
  // asking and did not send it a second time.
  assert.equal(planner.requests.filter(request => request.endsWith('/lgMps2/save')).length, 1)
})

journey('a shift is arranged, manned and taken back', async plant => {
  const planner = await plant.phone('planner')
  await planner.tap('工作')
  await planner.tap('排班管理')
  await planner.tap('公司')
  await planner.tap(/早班甲组/)
  await planner.tap('添加')
  await planner.type('岗位', '巡线')
  await planner.type('输入人员姓名', '崔')
  await planner.tap('搜索成员')
  await planner.tap(/^崔明/)
  await planner.tap('确定')
  await planner.see('巡线')
  await planner.see('崔明')
  await planner.tap('编辑')
  // 夜班 is not among the four shifts that the message lists, so the form has to refuse it.
  await planner.type('生产班次', '夜班')
  await planner.tap('确定')
  await planner.see('请录入 早班, 中班, 晚班, 加班')
  await planner.type('生产班次', '晚班')
  // Remembered before the field is overwritten, to put the valid day back after the refusal.
  const day = await planner.page.getByLabel('生产日期').inputValue()
  // Well formed, but February 2027 has 28 days, so a check of the pattern alone would let it pass.
  await planner.type('生产日期', '2027-02-30')
  await planner.tap('确定')
  await planner.see('请录入正确的生产日期')
  await planner.type('生产日期', day)
  await planner.tap('确定')
  await planner.see('操作成功')
  await planner.tap('返回')
  await planner.see('晚班')
  await planner.tap('删除排班')
  await planner.tap('确定')
  await planner.see('本周')
})

journey('the rest of a run goes to overtime once, and stays a run of its day', async plant => {
  const planner = await plant.phone('planner')
  await planner.tap('工作')
  await planner.tap('生产计划')
  await planner.tap('转移')
  await planner.see('补救方式')
  await planner.tap('当日顺延加班方式')
  // The first attempt must fail with the choice still in place, since the second is a mere tap on
  // the same button.
  await planner.setNetwork(false)
  await planner.tap('确定加班')
  await planner.see(/操作失败/)
  await planner.setNetwork(true)
  await planner.tap('确定加班')
  await planner.see('已转')
  // Without a filter this reads the last run in the list, which is expected to be the one just
  // moved to overtime.
  const rest = await (await office(plant.address)).read('/lg/lgMps2')
  assert.deepEqual(
    [formatDate(new Date(rest.scheduleDay!)), rest.status, rest.finishedAmount],
    [formatDate(new Date()), 0, 0],
  )
  await planner.tap('返回')
  await planner.tap('排班管理')
  await planner.tap('公司')
  await planner.see(/加班.*组/)
})

journey('goods leave their place once, and the order is shipped', async plant => {
  const store = await plant.phone('store')
  await store.tap('工作')
  await store.tap('发货计划')
  await store.see('今日')
  const cards = store.page.getByRole('button').filter({ hasText: '订单编号' })
  // Counted from zero, so this opens the second order.
  await cards.nth(1).tap()
  await store.see('出库操作')
  const field = store.page.getByLabel(/^提取C/).first()
  // Drops the two characters 提取 and keeps the place: 提取C1 would give C1.
  const place = (await field.getAttribute('aria-label'))!.slice(2)
  // Takes the first part of the row that consists of digits alone, which skips the place because
  // of its letter. It does not wait, and gives NaN when there is no such part, so a negative stock
  // would not pass for 0 either.
  const stock = async () => {
    const row = store.page.getByText(place, { exact: true }).locator('..')
    return Number((await row.innerText()).split(/\s+/).find(part => /^\d+$/.test(part)))
  }
  const before = await stock()
  // all that there is
  await field.fill(String(before))
  await store.setNetwork(false)
  await store.tap('取出')
  await store.see(`将从库位${place}中扣除${before}个产品`)
  await store.tap('确定')
  await store.see('操作失败，请重新发送')
  await store.setNetwork(true)
  await store.tap('取出')
  await store.tap('确定')
  await store.see('操作成功！')
  // The old figure has to go first, because stock reads whatever the screen shows at that moment.
  await store.unsee(String(before))
  assert.equal(await stock(), 0)
  await store.tap('确认发货完成')
  await store.tap('确定')
  await store.see('今日')
})

journey('more is planned on a line that has the time, and not on one that cannot make it', async plant => {
  const planner = await plant.phone('planner')
  // the line has nothing to do yet
  const day = dayIn(40)
  await planner.tap('工作')
  await planner.tap('生产计划')
  await planner.tap('计划补救')
  await planner.type('订单编号：', 'XS-E2E-9')
  await planner.type('计划数量：', '50')
  await planner.type('物料代号：', '10001')
  await typeDay(planner, '计划日期： ', day)
  await planner.tap('电机装配线')
  await planner.tap('下一步')
  await planner.see('该产线目前不能生产该型号产品！')
  await planner.tap('返回')
  // Only the line is chosen again; order, amount, material and day are still filled in from
  // before.
  await planner.tap('水泵总装线')
  await planner.tap('下一步')
  await planner.tap('确定')
  await planner.see('操作成功')
  await planner.tap('计划查询')
  await typeDay(planner, '排产日期： ', day)
  await planner.tap('确定')
  await planner.see('XS-E2E-9')
  const { holds } = await office(plant.address)
  // The length follows from the amount: 50 × 46 s = 2300 s, and 20 min = 1200 s on top make 3500.
  await holds('/lg/lgMps2?ORDER_NB$eq=XS-E2E-9', {
    orderNb: 'XS-E2E-9',
    materialNb: '10001',
    materialName: '电子水泵EWP-60',
    unit: '台',
    lineId: 22,
    lineName: '水泵总装线',
    scheduleAmount: 50,
    scheduleDay: day.getTime(),
    // 46 s for each, and 20 min of set-up
    scheduleLength: 3500,
    prdSequence: 1,
    scheduleType: 0,
    isFg: 1,
    status: 0,
    finishedAmount: 0,
  })
})
