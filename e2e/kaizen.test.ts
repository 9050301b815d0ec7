import { journey } from './harness.ts'
import type { Phone } from './harness/phone.ts'

const title = '电机周转箱底部加缓冲垫'

const findProject = async (phone: Phone) => {
  await phone.tap('改善')
  await phone.tap('搜索')
  await phone.type('项目名称关键字', '周转箱底部')
  await phone.tap('确定')
  await phone.see('项目检索结果 1 例')
}

const judge = async (phone: Phone, answer: string) => {
  await findProject(phone)
  await phone.tap('评审')
  await phone.see('首次评价')
  await phone.tap(answer)
  await phone.tap('提交')
  await phone.see('项目检索结果 1 例')
}

journey('a project is claimed, led through its stages, judged and settled, and its points arrive once', async plant => {
  const leader = await plant.phone('engineer')
  await findProject(leader)
  await leader.tap(title)
  await leader.tap('确定领取')
  await leader.type('填写改善目标(不可变更项，请慎重填写)', '端盖磕碰降到每周1台')
  await leader.tap('电机装配线')
  await leader.tap('工艺部')
  await leader.tap('提交')
  await leader.see('成功领取，请转到‘我的改善’进行编辑')

  await leader.tap('工作')
  await leader.tap('我的改善')
  await leader.tap(`编辑：${title}`)
  for (const stage of ['定义', '测量', '分析', '实施', '控制']) {
    await leader.tap(`${stage}：点击编辑`)
    await leader.tap('添加图片')
    await leader.pickPicture('图片库')
    await leader.see('删除图片1')
    await leader.tap('提交')
    await leader.see('编辑基本信息')
  }
  await leader.tap('提交评审')
  await leader.see('操纵成功')
  await leader.unsee('提交评审')

  const finder = await plant.phone('operator')
  await judge(finder, '良好')
  const chiefJudge = await plant.phone('manager')
  await judge(chiefJudge, '优秀')

  // 30 from the judge weigh 70 %, 20 from the public the rest; a point is worth ten
  await leader.tap('返回')
  await leader.tap(`结算：${title}`)
  await leader.see('270')
  await leader.tap('确认结算')
  await leader.see('积分：270')
  await leader.see('公众打分：20   裁判打分：30')
  await finder.tap('改善之星')
  await finder.see('970')
})
