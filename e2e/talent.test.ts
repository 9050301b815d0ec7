import assert from 'node:assert/strict'
import { formatDate } from '../src/services/dates.ts'
import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'

journey('what somebody lacks is asked for, learnt, proved and judged, and then he is promoted', async plant => {
  const { holds, read } = await office(plant.address)
  const fileOf = async () => {
    const { positionCat, positionTitle, positionLevel } = await read('/hr/employee?REAL_NAME$eq=李晓燕')
    return [positionCat, positionTitle, positionLevel]
  }
  const before = await fileOf()

  const leader = await plant.phone('leader')
  await leader.tap('工作')
  await leader.tap('才智规划')
  await leader.tap('新增')
  await leader.tap('姓名')
  await leader.tap('李晓燕')
  await leader.tap('类别')
  await leader.tap('技能')
  await leader.tap('科目')
  await leader.type('科目名称关键字', '点检')
  await leader.tap('搜索')
  await leader.tap('设备点检')
  await leader.type('目标', '3')
  await leader.type('目的', '晋升前的最后一项')
  await leader.tap('确定')
  await leader.see('才智规划')
  await leader.tap('李晓燕')
  await leader.see('晋升前的最后一项')
  await leader.see('待处理')

  await leader.tap('返回')
  await leader.tap('返回')
  await leader.tap('提升计划')
  await leader.tap('新增')
  await leader.tap('课程名称')
  await leader.type('科目名称关键字', '点检')
  await leader.tap('搜索')
  await leader.tap(/设备日常点检/)
  await leader.tap('时间区间')
  for (const end of ['起始日期', '末尾日期']) {
    await leader.tap(end)
    await leader.tap('确定')
  }
  await leader.tap('完成')
  await leader.tap('保存')
  await leader.type('科目名称关键字', '设备点检')
  await leader.tap('搜索')
  await leader.tap('李晓燕')
  await leader.tap('确定')
  await leader.see('培训计划')

  const lecturer = await plant.phone('repair')
  await lecturer.tap('工作')
  await lecturer.tap('导师平台')
  await lecturer.tap('授课管理')
  await lecturer.tap('未开始')
  await lecturer.tap(`开始时间：${formatDate(new Date())}`)
  await lecturer.tap('发起评估')
  await lecturer.tap('添加图片')
  await lecturer.pickPicture('图片库')
  await lecturer.see('查看图片1')
  await lecturer.tap('提交')
  await lecturer.see('预评结果发送成功！')

  const manager = await plant.phone('manager')
  await manager.tap('工作')
  await manager.tap('能力考评')
  await manager.tap('晓燕')
  await manager.see('查看图片1')
  await manager.tap('通过')
  await manager.tap('确定')
  await manager.see('保存成功！')
  await leader.tap('返回')
  await leader.tap('才智规划')
  await leader.see('已达标')
  assert.deepEqual(await fileOf(), before)

  const operator = await plant.phone('operator')
  await operator.tap('工作')
  await operator.tap('晋升管理')
  await operator.tap('新增')
  await operator.holds('申请目标等级', '3')
  await operator.type('胜任力自述', '四项能力全部达标')
  await operator.tap('确定')
  await operator.tap('晓燕')
  await operator.see('四项能力全部达标')
  // nobody promotes himself
  await operator.page.getByRole('button', { name: '通过', disabled: true }).waitFor()

  await manager.tap('返回')
  await manager.tap('晋升管理')
  await manager.tap('晓燕')
  await manager.see('设备点检')
  // the application is approved, and the file follows as soon as it can
  const [, approved] = await Promise.all([
    manager.page.route('**/hr/employee', route => route.abort('connectionreset')),
    manager.page.waitForResponse(/hrPromotionApplication$/),
    manager.tap('通过').then(() => manager.tap('确定')),
  ])
  assert.equal((await approved.json()).code, 200)
  assert.deepEqual(await fileOf(), before)
  await manager.page.unrouteAll()
  await manager.see('保存成功！')
  assert.deepEqual(await fileOf(), ['生产岗', '操作工', 3])

  const employee = { employeeId: person('operator').userId, employeeName: '李晓燕' }
  await holds('/hr/hrCompetencyDemand?PURPOSE$eq=晋升前的最后一项', {
    ...employee,
    department: '生产部',
    competencyCat: '技能',
    demandSubject: '设备点检',
    demandLevel: 3,
    purpose: '晋升前的最后一项',
    trainingProgramId: /./,
    status: 3,
  })
  await holds(
    `/hr/hrEmployeeCompetency?EMPLOYEE_ID$eq=${employee.employeeId}&SUBJECT$eq=设备点检&COMPETENCY_LEVEL$eq=3`,
    {
      ...employee,
      competencyDemandId: /./,
      competencyCat: '技能',
      subject: '设备点检',
      competencyLevel: 3,
      preAppraiser: '王建国',
      evidenceId: /./,
      status: 3,
    },
  )
  await holds(`/hr/hrPromotionApplication?EMPLOYEE_ID$eq=${employee.employeeId}&TARGET_LEVEL$eq=3`, {
    ...employee,
    targetPositionCat: '生产岗',
    targetLevel: 3,
    competencyBriefIntroduction: '四项能力全部达标',
    status: 1,
  })
})
