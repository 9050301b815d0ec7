import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { moment, office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

const title = '周转箱加装导向角'

const findProject = async (phone: Phone, keyword = '导向角') => {
  await phone.tap('改善')
  await phone.tap('搜索')
  await phone.type('项目名称关键字', keyword)
  await phone.tap('确定')
  await phone.see('项目检索结果 1 例')
}

/** Every write arrives, but the first answer of each kind does not come back. */
const loseAnswers = async (phone: Phone) => {
  const lost = new Set<string>()
  await phone.page.route(/\/kaizen\/kaizen/, async route => {
    const { pathname } = new URL(route.request().url())
    if (route.request().method() === 'GET' || lost.has(pathname)) return route.continue()
    lost.add(pathname)
    await route.fetch()
    await route.abort('connectionreset')
  })
}

const judge = async (phone: Phone, answer: string) => {
  await findProject(phone)
  await phone.tap('评审')
  await phone.see('首次评价')
  await phone.tap(answer)
  await phone.tap('提交')
  await phone.see('项目检索结果 1 例')
}

journey('a finding becomes a project, which is led, judged and settled, and its points arrive once', async plant => {
  const finder = await plant.phone('operator')
  await finder.tap('工作')
  await finder.tap('我的发现')
  await finder.tap('+ 新发现')
  await finder.tap('工艺部')
  await finder.type('填写改善标题', title)
  await finder.type('改善机会具体描述', '叠放时歪斜，每天倒箱两次')
  await finder.tap('提交')
  await finder.see(title)

  const leader = await plant.phone('engineer')
  await leader.tap('工作')
  await leader.tap('核查批复')
  await leader.tap(title)
  await leader.tap('同意')
  await leader.tap('质量')
  await leader.tap('提交')
  await leader.see('积分分配成功！')
  await leader.tap('返回')

  await findProject(leader)
  await leader.tap('领取')
  await leader.tap('确定领取')
  await leader.type('填写改善目标(不可变更项，请慎重填写)', '不再倒箱')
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

  await finder.tap('返回')
  await judge(finder, '良好')
  await judge(await plant.phone('manager'), '优秀')

  // 30 from the chief judge weigh 70 %, 20 from the public the rest; one is worth ten points
  await leader.tap('返回')
  await leader.tap(`结算：${title}`)
  await leader.see('270')
  await leader.tap('确认结算')
  await leader.see('积分：270')
  await leader.tap('返回')
  await leader.tap('我的积分')
  // he had 720, and 20 for the finding that he adopted
  await leader.see('1010积分')
  await leader.see(`完成：${title}`)

  const { holds, read } = await office(plant.address)
  const [finds, leads] = [person('operator').userId, person('engineer').userId]
  const { id } = await read(`/kaizen/kaizen?TITLE$eq=${title}`)
  await holds(`/kaizen/kaizen?ID$eq=${id}`, {
    title,
    images: '[]',
    chanceDisc: '叠放时歪斜，每天倒箱两次',
    object: '不再倒箱',
    category: '质量',
    region: '电机装配线',
    regionId: 21,
    department: '工艺部',
    departmentId: 15,
    proposerName: '李晓燕',
    proposerId: finds,
    proposerPic: /\/Employee\//,
    sponserName: '吴浩然',
    sponserId: leads,
    pmName: '吴浩然',
    pmId: leads,
    pmPic: /\/Employee\//,
    startDate: moment,
    endDate: moment,
    isRegularMeeting: 0,
    currentStage: 6,
    status: 3,
    judgeScore: 30,
    publicScore: 20,
    cents: 270,
  })
  const picture = /^[^,]*\/Kaizen\/[^,]*$/
  await holds(`/kaizen/kaizenDetail?KAIZEN_ID$eq=${id}`, {
    kaizenId: id,
    sponsor: '吴浩然',
    ...Object.fromEntries(['define', 'measure', 'analysis', 'implement', 'control'].map(stage => [stage, picture])),
  })
})

journey('whoever sets up a regular meeting invites his team and keeps its board', async plant => {
  const host = await plant.phone('planner')
  await host.tap('工作')
  await host.tap('我的改善')
  await host.tap('新增')
  await host.type('例会标题:', '排产例会')
  await host.type('例会简介', '插单频繁，每周对齐一次')
  await host.type('目标:', '插单减少一半')
  await host.tap('提交')
  await host.see('请将信息填写完整，再提交！')
  await host.type('范围:', '两条产线')
  await loseAnswers(host)
  await host.tap('提交')

  await host.type('输入角色', '联络人')
  await host.type('输入人员姓名(可选)', '晓')
  await host.tap('搜索成员')
  await host.tap('李晓燕')
  await host.tap('发送邀请')
  await host.see('邀请发送成功！')
  await host.tap('李晓燕')
  await host.tap('发送邀请')
  await host.see('李晓燕已受邀，尚未答复')
  await host.tap('返回')
  await host.tap('返回')

  const member = await plant.phone('operator')
  await member.tap('工作')
  await member.tap('核查批复')
  await member.see('排产例会')
  await member.tap('返回')
  await findProject(member, '排产例会')

  await host.tap('进行中')
  await host.tap('编辑：排产例会')
  await host.see('暂无待召开的会议')
  await host.tap('编辑基本信息')
  await host.see('联络人')
  await host.tap('移除李晓燕')
  await host.tap('确定')
  await host.unsee('联络人')
  await host.type('目标:', '插单每周不超过一次')
  await host.tap('提交')
  await host.see('插单每周不超过一次')

  const { holds } = await office(plant.address)
  await holds('/kaizen/kaizen?TITLE$eq=排产例会', {
    title: '排产例会',
    chanceDisc: '插单频繁，每周对齐一次',
    object: '插单每周不超过一次',
    region: '两条产线',
    pmName: '刘敏',
    pmId: person('planner').userId,
    startDate: moment,
    endDate: moment,
    isRegularMeeting: 1,
    status: 1,
  })
})

journey('a settlement pays once, though answers get lost and the app is closed', async plant => {
  const leader = await plant.phone('planner')
  await leader.tap('工作')
  await leader.tap('我的改善')
  await leader.tap('结算：线边纸箱改用可折叠周转箱')
  await leader.see('755')
  await loseAnswers(leader)
  const credits = '**/kaizen/kaizenCents'
  await leader.page.route(credits, route => route.abort('connectionreset'))
  // the project is finished by then
  await Promise.all([leader.page.waitForRequest(credits), leader.tap('确认结算')])
  await leader.page.clock.install()
  await leader.page.reload()
  await leader.page.unroute(credits)
  await leader.see('运营监控')
  await leader.page.clock.fastForward('01:00')
  await leader.see(/^“结算 线边纸箱改用可折叠周转箱 [\d:]+”已提交$/)
  await leader.tap('确定')
  await leader.tap('工作')
  await leader.tap('我的改善')
  await leader.see('积分：755')
  await leader.tap('返回')
  await leader.tap('我的积分')
  await leader.see('755积分')
  await leader.see('完成：线边纸箱改用可折叠周转箱')
})
