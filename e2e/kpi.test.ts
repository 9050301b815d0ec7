import assert from 'node:assert/strict'
import { password } from '../demo/seeds/accounts.ts'
import { kpiStages } from '../src/records/kpi.ts'
import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

const day = 24 * 3_600_000
const year = new Date().getFullYear()

/** Leaves the year's review alone, with a stage for each day from today on. */
const hurry = async (address: string) => {
  const form = new URLSearchParams({ grant_type: 'password', username: 'admin', password })
  const signedIn = await fetch(`${address}/oauth/token`, { method: 'POST', body: form })
  const { access_token } = (await signedIn.json()) as { access_token: string }
  const plan = (kpiType: string, stages: object[]) =>
    fetch(`${address}/hr/hrKpiSchedule`, {
      method: 'POST',
      headers: { Authorization: `bearer ${access_token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify({ kpiYear: year, kpiType, ksData: JSON.stringify(stages) }),
    })
  const start = Date.now() - day / 2
  await plan('半年度', [])
  await plan(
    '年度',
    kpiStages.map((kpiStage, place) => ({
      kpiStage,
      startDate: start + place * day,
      endDate: start + (place + 1) * day - 1000,
    })),
  )
}

/** Opens the stage of today or of a day after it. */
const openStage = async (phone: Phone, days = 0) => {
  if (days) await phone.page.clock.setFixedTime(Date.now() + days * day)
  await phone.tap('我的绩效')
}

const addTarget = async (phone: Phone, name: string, value: string, weight: string) => {
  await phone.tap('添加')
  await phone.type('指标名称', name)
  await phone.type('预设目标', value)
  await phone.type('指标权重', weight)
  await phone.tap('确定')
  await phone.see(name)
}

journey('an employee and her superior walk a review from the targets to the conclusion', async plant => {
  await hurry(plant.address)
  const admin = await plant.phone('admin')
  const operator = await plant.phone('operator')
  const leader = await plant.phone('leader')
  for (const phone of [operator, leader]) await phone.tap('工作')

  /** How many people of the first department have set their targets. */
  const ready = async () => {
    await admin.tap('绩效管理')
    await admin.tap('进程监控')
    await admin.see('当前阶段： 目标预设')
    await admin.see(/^总计：/)
    const [, all, finished] = /总计：(\d+)人已完成：(\d+)人/.exec(
      await admin.page
        .getByRole('tabpanel', { name: '进程监控' })
        .innerText()
        .then(text => text.replaceAll(/\s/g, '')),
    )!
    await admin.see(`${((100 * Number(finished)) / Number(all)).toFixed(1)}%`)
    await admin.tap('返回')
    return Number(finished)
  }
  await admin.tap('知识引擎')
  const before = await ready()

  await openStage(operator)
  await operator.see(`${year}年度目标预设`)
  await operator.see('您还未设置自己的绩效指标，请点击上方“添加”按钮')
  await addTarget(operator, '产量达成率', '98', '30')
  await addTarget(operator, '一次合格率', '99', '60')
  await operator.tap('返回')
  assert.equal(await ready(), before + 1)

  await openStage(leader, 1)
  await leader.see(`${year}年度目标复核`)
  await leader.tap('李晓燕')
  await leader.tap('一次合格率')
  await leader.type('指标权重', '70')
  await leader.tap('确定')
  await leader.see('70%')
  await leader.tap('提交')
  await leader.see(`${year}年度目标复核`)
  await leader.tap('返回')

  await openStage(operator, 2)
  await operator.see(`${year}年度目标确认`)
  await operator.see('70%')
  await operator.see('待处理')
  await operator.tap('确认')
  await operator.unsee('待处理')
  await operator.page.goBack()

  await openStage(operator, 3)
  for (const [name, value] of [
    ['产量达成率', '96'],
    ['一次合格率', '99.2'],
  ] as const) {
    await operator.tap(name)
    await operator.type('指标结果', value)
    await operator.tap('确定')
    await operator.tap('确定')
    await operator.see(value)
  }
  await operator.unsee('待处理')
  await operator.tap('返回')

  await openStage(leader, 4)
  await leader.tap('李晓燕')
  for (const [name, score] of [
    ['产量达成率', '7'],
    ['一次合格率', '8'],
  ] as const) {
    await leader.tap(name)
    await leader.type('结果评分', '11')
    await leader.holds('结果评分', '')
    await leader.type('结果评分', score)
    await leader.tap('确定')
    await leader.see(score)
  }
  await leader.unsee('待处理')
  await leader.tap('总结')
  // 30 % of 7 and 70 % of 8
  await leader.see('7.7 分')
  await leader.tap('满足期望')
  await leader.type('综合评价：', '质量意识强')
  await leader.tap('确定')
  await leader.see('质量意识强')
  // a second look takes nothing away
  await leader.tap('最终结论')
  await leader.holds('综合评价：', '质量意识强')
  await leader.tap('超出期望')
  await leader.tap('确定')
  await leader.see('超出期望')

  await openStage(operator, 5)
  await operator.see('7.7')
  await operator.see('超出期望')
  await operator.see('质量意识强')
  await operator.tap('确定')
  await operator.unsee('待处理')
  await operator.tap('返回')
  await openStage(operator, 6)
  await operator.see(/^\d+绩效目标$/)

  await admin.tap('绩效管理')
  await admin.tap('绩效查询')
  await admin.tap('年度绩效评估结果')
  await admin.see(`${year}年度绩效评估结果`)
  await admin.see('7.7')

  const { userId } = person('operator')
  const { holds } = await office(plant.address, 'admin')
  await holds(`/kpi/kpiEmployee?USER_ID$eq=${userId}&YEAR$eq=${year}&TARGET_NAME$eq=一次合格率`, {
    userId,
    departmentName: '生产部',
    year,
    kpiType: '年度',
    targetName: '一次合格率',
    targetValue: '99',
    targetWeight: 70,
    isSetOrgKpi: false,
    assValue: '99.2',
    assScore: 8,
    status: 6,
  })
  await holds(`/kpi/kpiAssRes?EMPLOYEE_ID$eq=${userId}&KPI_YEAR$eq=${year}&KPI_TYPE$eq=年度`, {
    employeeId: userId,
    employeeName: '李晓燕',
    kpiYear: year,
    kpiType: '年度',
    assScore: 7.7,
    assSummary: '质量意识强',
    assRes: '超出期望',
  })
})

journey(
  'HR opens a review, which calls the people, and a target is kept through a failure',
  async plant => {
    const operator = await plant.phone('operator')
    const admin = await plant.phone('admin')
    await admin.tap('知识引擎')
    await admin.tap('绩效管理')
    await admin.see('暂无相关日程规划')
    await admin.tap('新增')
    await admin.type('绩效年份', String(year))
    await admin.tap('半年度')
    await admin.tap('起始时间')
    await admin.tap('确定')
    await admin.tap('结束时间')
    await admin.page.getByText(`${year + 1}年`, { exact: true }).tap()
    await admin.tap('确定')
    await admin.tap('保存日程')
    await admin.tap('半年度绩效管理日程')
    await admin.see('结果确认')

    await operator.tap('绩效阶段提醒')
    await operator.see(`${year}半年度目标预设`)
    await operator.tap('添加')
    await operator.type('指标名称', '改善提案')
    await operator.setNetwork(false)
    await operator.tap('确定')
    await operator.see('发送失败，请检查网络重新发送')
    await operator.setNetwork(true)
    await operator.tap('确定')
    await operator.tap('改善提案')
    await operator.tap('删除')
    await operator.tap('确定')
    await operator.see('您还未设置自己的绩效指标，请点击上方“添加”按钮')
  },
  { seed: 'empty-line' },
)
