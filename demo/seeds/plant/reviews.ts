import { assessmentConclusions, kpiStages } from '../../../src/records/kpi.ts'
import type { Seed } from '../../db.ts'
import { clock, day, dice } from '../time.ts'
import { staff, type Person } from './staff.ts'

type Aim = [name: string, value: string, weight: number, description: string]

const technical: Aim[] = [
  ['响应及时率', '95', 40, '按灯报警后十分钟内到达现场'],
  ['计划完成率', '100', 40, '点检、保养与试验按计划日期完成'],
  ['培训授课', '8', 20, '为生产班组授课的课时数'],
]
const clerical: Aim[] = [
  ['库存准确率', '99.5', 60, '账物一致，盘点差异当日查清'],
  ['单据及时率', '98', 40, '单据当日录入并归档'],
]

const aims: Record<Person['category'], Aim[]> = {
  生产岗: [
    ['产量达成率', '98', 50, '当班实际产量与计划产量之比，按月统计'],
    ['一次合格率', '99', 30, '本工位流出的不良品计入'],
    ['改善提案', '4', 20, '每季度至少提交一项改善提案'],
  ],
  设备岗: technical,
  质量岗: technical,
  工艺岗: technical,
  物流岗: clerical,
  采购岗: clerical,
  销售岗: clerical,
  行政岗: clerical,
  管理岗: [
    ['设备综合效率', '85', 50, '本部门设备全年平均值'],
    ['人员流失率', '6', 20, '关键岗位人员流失控制在目标以内'],
    ['费用控制', '95', 30, '部门实际费用与预算之比'],
  ],
}

const summaries = [
  '全年表现稳定，能主动带教新同事，建议明年承担更多改善项目。',
  '目标基本完成，单据和现场管理仍需加强。',
  '在旺季保证了交付，质量意识强。',
]

/**
 * Last year's review is over. This year's begins: everybody sets targets. Those of the half-year are set already and
 * wait for the superiors.
 */
export const reviews: Seed = db => {
  const { now, midnight } = clock(Date.now())
  const year = new Date(now).getFullYear()
  const { whole, chance } = dice(20)

  /**
   * Six stages, one after the other; each begins so many days before today and lasts half a month at most: between the
   * targets and their results nothing is open.
   */
  const plan = (kpiYear: number, kpiType: string, starts: number[]) =>
    db.table('/hr/hrKpiSchedule').insertAll(
      kpiStages.map((kpiStage, place) => ({
        kpiYear,
        kpiType,
        kpiStage,
        startDate: midnight(starts[place]!),
        endDate: midnight(Math.max(starts[place]! - 15, starts[place + 1]!)) - 1000,
      })),
    )
  plan(year - 1, '年度', [320, 305, 298, 60, 45, 35, 28])
  plan(year, '年度', [5, -10, -17, -280, -295, -305, -312])
  // over before the year's first stage is: a superior who is late still gets to his own targets
  plan(year, '半年度', [19, 4, -5, -120, -135, -145, -152])

  const set = (person: Person, sheet: { year: number; kpiType: string; status: number }, results?: number[]) =>
    db.table('/kpi/kpiEmployee').insertAll(
      aims[person.category].map(([targetName, targetValue, targetWeight, targetDiscription], place) => ({
        ...sheet,
        userId: person.userId,
        departmentName: person.department.orgName,
        targetName,
        targetValue,
        targetWeight,
        targetDiscription,
        isSetOrgKpi: false,
        gmtCreat: now - 30 * day + place,
        ...(results && { assValue: targetValue, assDisc: '按计划完成', assScore: results[place] }),
      })),
    )

  for (const person of staff) {
    const { title, account } = person
    // the plant manager answers to the owners
    if (title !== '厂长') {
      const scores = aims[person.category].map(() => whole(6, 10))
      set(person, { year: year - 1, kpiType: '年度', status: 6 }, scores)
      const points = aims[person.category].reduce((sum, [, , weight], place) => sum + weight * scores[place]!, 0)
      db.table('/kpi/kpiAssRes').insert({
        employeeId: person.userId,
        employeeName: person.name,
        kpiYear: year - 1,
        kpiType: '年度',
        assScore: Math.floor(points) / 100,
        assRes: assessmentConclusions[points >= 900 ? 0 : points >= 800 ? 1 : points >= 700 ? 2 : 3],
        assSummary: summaries[whole(0, summaries.length - 1)],
      })
      set(person, { year, kpiType: '半年度', status: chance(0.25) ? 2 : 1 })
    }
    // superiors have set their own, so that those of their people come first; most accounts still have theirs to set
    const leads = staff.some(({ managerId }) => managerId === person.userId)
    if (leads || (account.startsWith('jh') && chance(0.5))) set(person, { year, kpiType: '年度', status: 1 })
  }
  // who runs a line has its efficiency in common with it, as a share of 1
  for (const { userId } of staff.filter(({ line, title }) => line && title === '主管'))
    db.table('/kpi/kpiEmployee').update(
      { userId, year, kpiType: '年度', targetName: '设备综合效率' },
      { isSetOrgKpi: true, targetValue: '0.85' },
    )
}
