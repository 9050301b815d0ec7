import { person } from '../demo/seeds/plant/staff.ts'
import { writeCode } from '../src/records/codes.ts'
import { journey } from './harness.ts'
import { moment, office } from './harness/office.ts'

journey('whoever reported a finding reads why it was turned down', async plant => {
  const operator = await plant.phone('operator')
  const engineer = await plant.phone('engineer')
  await operator.tap('工作')
  await operator.tap('我的发现')
  await operator.tap('+ 新发现')
  await operator.tap('工艺部')
  await operator.type('填写改善标题', '料架加装滚轮')
  await operator.tap('添加图片')
  await operator.pickPicture('图片库')
  await operator.see('删除图片1')
  await operator.tap('提交')
  await operator.see('料架加装滚轮')

  await engineer.tap('工作')
  await engineer.tap('核查批复')
  // a picture is looked at without deciding anything
  await engineer.tap('查看图片1')
  await engineer.tap('关闭图片')
  await engineer.tap('料架加装滚轮')
  await engineer.tap('驳回')
  await engineer.type('建议', '已有统一的料架')
  await engineer.tap('发送')
  await engineer.unsee('料架加装滚轮')

  await operator.tap('未采纳')
  await operator.see('已有统一的料架')

  const { holds } = await office(plant.address)
  await holds('/kaizen/discovery?TITLE$eq=料架加装滚轮', {
    title: '料架加装滚轮',
    opportunityPics: /\/MyFinding\//,
    auditDepartmentId: 15,
    proposer: '李晓燕',
    proposerId: person('operator').userId,
    proposerPic: /\/Employee\//,
    submitDate: moment,
    status: 2,
    rejectAdvice: '已有统一的料架',
  })
})

journey('a task is delegated by a code, sent back once and approved', async plant => {
  const leader = await plant.phone('leader')
  const store = await plant.phone('store')
  const { userId: id, name } = person('store')
  plant.showToCamera(writeCode('person', { id, name }))
  await leader.tap('新建任务')
  await leader.type('填写问题描述', '空托盘堵住通道')
  await leader.type('填写行动计划', '每天下班前回收')
  await leader.tap('填写完成日期')
  await leader.tap('确定')
  await leader.tap('扫码委派')
  await leader.tap('扫描个人二维码')
  await leader.unsee('填写行动计划')

  await store.tap('工作')
  await store.tap('我的任务')
  await store.see('空托盘堵住通道')
  await store.tap('接受')
  await store.see('正常进行')
  await store.tap('编辑')
  for (let step = 0; step < 20; step++) await store.tap('增加')
  await store.see('100%')
  await store.tap('确定')
  await store.see('正常提交')

  await leader.tap('工作')
  await leader.tap('核查批复')
  await leader.tap('每天下班前回收')
  await leader.tap('返工')
  await leader.type('建议', '请附照片')
  await leader.tap('发送')
  await leader.unsee('每天下班前回收')
  await leader.tap('返回')

  await store.tap('进行中')
  await store.tap('返工进行')
  await store.see('请附照片')
  await store.tap('关闭')
  await store.tap('编辑')
  await store.tap('减少')
  await store.tap('确定')
  await store.see('95%')
  await store.tap('编辑')
  await store.tap('增加')
  await store.tap('确定')
  await store.see('返工提交')

  await leader.tap('核查批复')
  await leader.tap('每天下班前回收')
  await leader.tap('同意')
  await leader.see('审批完成！')
  await store.tap('已完结')
  // it was due on the day on which it was issued
  await store.see('返工及时完成')

  const { holds } = await office(plant.address)
  await holds('/kaizen/kaizenTask?PROBLEM$eq=空托盘堵住通道', {
    problem: '空托盘堵住通道',
    action: '每天下班前回收',
    pmId: person('leader').userId,
    owner: name,
    ownerId: id,
    issueDate: moment,
    deadline: moment,
    submitDate: moment,
    taskStatus: 6,
    taskProgress: 1,
    isAccept: 0,
    reworkAdvice: '请附照片',
  })
})

journey('points reach a colleague once, though the answer got lost', async plant => {
  const engineer = await plant.phone('engineer')
  await engineer.tap('工作')
  await engineer.tap('我的积分')
  const balance = async () => Number.parseInt(await engineer.page.getByText(/^[1-9]\d*积分$/).innerText())
  const before = await balance()
  await engineer.tap('转账')
  await engineer.type('对方账户', person('repair').mobile)
  await engineer.tap('下一步')
  await engineer.see('王建国')
  await engineer.type('转账数额', '15')

  const address = '**/kaizenCents/transfer'
  await engineer.page.route(address, async route => {
    await route.fetch()
    await route.abort('connectionreset')
  })
  await engineer.tap('确认转账')
  await engineer.see('转账成功')
  await engineer.tap('返回我的积分页')
  await engineer.see('转给：王建国')
  await engineer.see(new RegExp(`^${before - 15}积分$`))
})
