import { formatDate } from '../src/services/dates.ts'
import { journey } from './harness.ts'
import { dayIn, pickDay } from './harness/days.ts'
import { office } from './harness/office.ts'

journey('the shifts of a day are arranged, also one over midnight', async plant => {
  const planner = await plant.phone('planner')
  const [day, next] = [dayIn(20), dayIn(21)]
  await planner.tap('工作')
  await planner.tap('排班管理')
  await planner.tap('新增')
  await planner.tap('水泵总装线')
  await planner.tap(formatDate(day))
  await planner.tap('确定')
  const arrange = async (place: number, shift: string, team: string, start: number, end: [Date, number]) => {
    const slot = planner.page.getByText(`选择排班${place}`).locator('xpath=ancestor::*[contains(., "结束时间")][1]')
    for (const choice of [shift, team]) await slot.getByRole('radio', { name: choice, exact: true }).tap()
    await pickDay(planner, new RegExp(`起始时间${place}`), day, start)
    await pickDay(planner, new RegExp(`结束时间${place}`), ...end)
  }
  await arrange(1, '早班', '甲', 8, [day, 20])
  await planner.tap('下一张左右滑动, 选择排班')
  await arrange(2, '晚班', '乙', 20, [next, 8])
  await planner.tap('确定')
  await planner.see('周度排班')
  const { holds } = await office(plant.address)
  const stored = (shiftNb: number, shiftTeam: string, shiftStart: string, shiftEnd: string) =>
    holds(`/prd/prdShiftArrangement?ORG_ID$eq=22&SCHEDULE_DAY$eq=${formatDate(day)}&SHIFT_NB$eq=${shiftNb}`, {
      orgId: 22,
      orgName: '水泵总装线',
      scheduleDay: formatDate(day),
      shiftNb,
      shiftTeam,
      shiftStart,
      shiftEnd,
    })
  await stored(1, '甲', `${formatDate(day)} 08:00:00`, `${formatDate(day)} 20:00:00`)
  await stored(3, '乙', `${formatDate(day)} 20:00:00`, `${formatDate(next)} 08:00:00`)
})
