import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { dayIn, pickDay } from './harness/days.ts'
import { moment, office } from './harness/office.ts'

const subject = '叉车驾驶'

journey('what somebody is to learn becomes a training, which is held, graded and talked about', async plant => {
  const { add, holds, read } = await office(plant.address)
  const { userId: employeeId } = await read('/hr/employee?REAL_NAME$eq=李晓燕')
  const demand = { employeeId, employeeName: '李晓燕', demandSubject: subject, demandLevel: 2, status: 0 }
  await add('/hr/hrCompetencyDemand', demand)

  const manager = await plant.phone('manager')
  await manager.tap('工作')
  await manager.tap('提升计划')
  await manager.tap('新增')
  await manager.tap('保存')
  await manager.see('保存失败：请选择课程')
  await manager.tap('课程名称')
  await manager.type('科目名称关键字', '安全')
  await manager.tap('搜索')
  await manager.tap(/工位安全与防护 - 陈志强/)
  await manager.tap('时间区间')
  for (const end of ['起始日期', '末尾日期']) {
    await manager.tap(end)
    await manager.tap('确定')
  }
  await manager.tap('完成')
  await manager.tap('添加图片')
  await manager.pickPicture('图片库')
  await manager.tap('查看图片1')
  await manager.tap('关闭图片')
  // the plan is stored, but nobody says so
  await manager.page.route('**/hr/hrTrainingProgram', async route => {
    await route.fetch()
    await route.abort('connectionreset')
  })
  await manager.tap('保存')
  await manager.see('邀请学员')
  await manager.page.unrouteAll()
  await manager.type('科目名称关键字', subject)
  await manager.tap('搜索')
  await manager.tap('李晓燕')
  await manager.tap('确定')
  await manager.tap('工位安全与防护')
  await manager.see(`${subject} 2级`)

  const lecturer = await plant.phone('leader')
  await lecturer.tap('工作')
  await lecturer.tap('导师平台')
  await lecturer.tap('授课管理')
  await lecturer.see('0 节')
  await lecturer.tap('未开始')
  await lecturer.tap('工位安全与防护')
  await lecturer.see('暂无待召开的会议')
  await lecturer.tap('新建会议')
  await lecturer.tap('教室培训')
  await pickDay(lecturer, '会议日期', dayIn(1))
  await lecturer.type('会议主题', '叉车理论课')
  await lecturer.tap('精益会议室')
  await lecturer.tap('18:00~18:30')
  await lecturer.tap('18:30~19:00')
  await lecturer.tap('确定')
  await lecturer.tap('邀请参会人')
  await lecturer.tap('李晓燕')
  await lecturer.tap('发出邀请')
  await lecturer.see('叉车理论课')
  await lecturer.tap('新建任务')
  await lecturer.type('任务描述', '背熟叉车的安全规程')
  await lecturer.tap('李晓燕')
  await lecturer.tap('确定')
  await lecturer.see('背熟叉车的安全规程')

  const trainee = await plant.phone('operator')
  await trainee.tap('工作')
  await trainee.tap('我的会议')
  await trainee.scrollTo('叉车理论课')
  await trainee.tap('返回')
  await trainee.tap('我的任务')
  await trainee.scrollTo('背熟叉车的安全规程')
  await trainee.tap('返回')

  await lecturer.tap('评估会议')
  await lecturer.tap('李晓燕')
  await lecturer.tap('迟到')
  await lecturer.tap('确定')
  await lecturer.tap('完成评价')
  await lecturer.tap('评价完毕')
  await lecturer.see('暂无待召开的会议')
  await lecturer.tap('返回')
  await lecturer.see('1 节')
  await lecturer.see('1 小时')

  await trainee.tap('导师平台')
  await trainee.tap('»» 猛戳此处发表评论')
  await trainee.type('评论', '叉车课讲得清楚')
  await trainee.tap('匿名发送')
  await trainee.tap('发送')
  await trainee.see('发送成功！')
  await trainee.see('叉车课讲得清楚')
  await trainee.tap('»» 猛戳此处发表评论')
  await trainee.tap('发送')
  await trainee.see('这条评论已经发送')

  const lecturerId = person('leader').userId
  const { id } = await read('/hr/hrTrainingProgram?COURSE_IMAGE$like=Training&ID$orderBy=ASC')
  await holds(`/hr/hrTrainingProgram?ID$eq=${id}`, {
    courseName: '工位安全与防护',
    courseId: 4,
    courseInstructor: '陈志强',
    courseGoal: /防护用品/,
    courseImage: /\/Training\//,
    instructorId: lecturerId,
    start: moment,
    end: moment,
    status: 0,
  })
  await holds(`/kaizen/kaizenTask?KAIZEN_ID$eq=${id}`, {
    kaizenId: id,
    pmId: lecturerId,
    owner: '李晓燕',
    ownerId: employeeId,
    action: '背熟叉车的安全规程',
    issueDate: moment,
    deadline: moment,
    taskStatus: 0,
    taskProgress: 0,
  })
})

journey('a course is offered by one and let in by another', async plant => {
  const lecturer = await plant.phone('operator')
  await lecturer.tap('工作')
  await lecturer.tap('导师平台')
  await lecturer.tap('申请入口')
  await lecturer.type('课程名称', '水泵目视检查')
  await lecturer.type('课程总时', '45')
  await lecturer.tap('确定')
  await lecturer.see('发送成功')

  const judge = await plant.phone('quality')
  await judge.tap('工作')
  await judge.tap('导师平台')
  await judge.tap('审批入口')
  const decide = async (course: string, answer: string) => {
    await judge.scrollTo(course)
    await judge.tap(course)
    await judge.tap(answer)
    await judge.tap('确定')
    await judge.unsee(course)
  }
  await judge.tap('电机绕线工艺改进')
  await judge.tap('驳回')
  await judge.type('驳回理由： ', '内容太少')
  await judge.tap('确定')
  await judge.unsee('电机绕线工艺改进')
  for (const course of ['气动元件故障诊断', '控制板装配防静电']) await decide(course, '通过')

  // nobody lets in his own course
  await lecturer.tap('审批入口')
  await lecturer.scrollTo('水泵目视检查')
  await lecturer.page.getByRole('button', { name: '水泵目视检查', disabled: true }).waitFor()
  await decide('水泵目视检查', '通过')
  await lecturer.tap('返回')
  await lecturer.tap('授课管理')
  await lecturer.see('1 项')
  const { holds } = await office(plant.address)
  await holds('/hr/hrCurriculumPool?COURSE_TITLE$eq=水泵目视检查', {
    courseTitle: '水泵目视检查',
    courseDuration: 45,
    lecturer: '李晓燕',
    lecturerId: person('operator').userId,
    isStar: 0,
    status: 1,
  })
})
