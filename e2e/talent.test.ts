import assert from 'node:assert/strict'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'

journey('what somebody lacks is asked for, learnt, proved and judged, and then he is promoted', async plant => {
  const { read, add } = await office(plant.address)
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
  await leader.tap('李晓燕')
  await leader.see('晋升前的最后一项')
  await leader.see('待处理')

  const demand = await read('/hr/hrCompetencyDemand?EMPLOYEE_NAME$eq=李晓燕')
  const { employeeId, employeeName, competencyCat, demandSubject: subject, demandLevel: competencyLevel } = demand
  const claim = { employeeId, employeeName, competencyCat, subject, competencyLevel, competencyDemandId: demand.id }
  await add('/hr/hrEmployeeCompetency', { ...claim, status: 2, preAppraiser: '吴浩然' })

  const manager = await plant.phone('manager')
  await manager.tap('工作')
  await manager.tap('能力考评')
  await manager.tap('晓燕')
  await manager.tap('通过')
  await manager.tap('确定')
  await manager.see('保存成功！')
  await leader.tap('返回')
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
  // the application is approved, the file is not changed
  await manager.page.route('**/hr/employee', route => route.abort('connectionreset'))
  await manager.tap('通过')
  await manager.tap('确定')
  await manager.see('保存保存失败，请检查网络！')
  await manager.page.unrouteAll()
  assert.deepEqual(await fileOf(), before)
  await manager.tap('返回')
  await manager.tap('晓燕')
  await manager.tap('通过')
  await manager.tap('确定')
  await manager.see('保存成功！')
  assert.deepEqual(await fileOf(), ['生产岗', '操作工', 3])
})
