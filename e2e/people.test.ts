/*
 * Follows the administration of people and of the organisation through the screens, then compares
 * the stored rows. In the first journey two phones run side by side: the administrator creates a
 * role, an account and a personnel file, while the newcomer's phone has to notice what changes, up
 * to the lock that throws it out. The steps build on each other, as the account needs the role and
 * the file needs the account. The second journey adds a line to the tree and abolishes it again.
 */
import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'

journey('a new employee gets a role, an account and a file, and signs in until he is locked out', async plant => {
  const admin = await plant.phone('admin')
  await admin.tap('知识引擎')
  await admin.tap('权限管理')
  await admin.tap('新增')
  await admin.type('角色名称', '夜班仓管员')
  await admin.type('角色备注', '夜班收发料')
  await admin.tap('确定')
  await admin.tap('选择持续改善')
  await admin.tap('物料管理')
  await admin.tap('选择线边超市')
  await admin.tap('原材料仓')
  await admin.tap('选择原材料领用')
  // Three are chosen across the groups. Tapping the count opens the choice, where one is removed,
  // so two remain to be saved.
  await admin.tap('已选择 3 项')
  await admin.tap('移除持续改善')
  // The failed attempt must leave the form and its choices as they are, because the second 确定
  // sends them without anything being entered again.
  await admin.setNetwork(false)
  await admin.tap('确定')
  await admin.see('保存失败，请重新发送！')
  await admin.setNetwork(true)
  await admin.tap('确定')
  await admin.tap('夜班仓管员')
  await admin.see('原材料领用')
  await admin.see('线边超市')
  await admin.tap('添加资源权限')
  await admin.tap('选择缺陷管理')
  await admin.see('已选择 1 项')
  await admin.tap('返回')
  await admin.tap('添加资源权限')
  // The one resource chosen a moment ago was not confirmed, so leaving the screen has to drop it.
  await admin.see('已选择 0 项')
  await admin.tap('返回')
  await admin.tap('返回')
  await admin.tap('返回')

  await admin.tap('账户管理')
  await admin.tap('新增')
  // This name is already taken, so the hint has to appear; after the change to a free name it must
  // turn round.
  await admin.type('用户账号', 'store')
  await admin.type('用户密码', 'night')
  await admin.see('已有相同用户名')
  await admin.type('用户账号', 'duxf')
  await admin.type('用户密码', 'night-7')
  await admin.see('该用户名可申请')
  await admin.type('真实姓名', '杜小芳')
  await admin.type('联系电话', '13900000001')
  await admin.tap('确定')
  await admin.tap('夜班仓管员')
  await admin.tap('已选择 1 项 （确定）')
  await admin.tap('返回')

  const newcomer = await plant.phone()
  // Used before and after the lock with the same name and password, so that the second refusal can
  // only come from the lock.
  const enter = async () => {
    await newcomer.type('账号', 'duxf')
    await newcomer.type('密码', 'night-7')
    await newcomer.tap('提交')
  }
  await enter()
  await newcomer.tap('知识引擎')
  await newcomer.see('杜小芳')

  await admin.tap('人事档案')
  await admin.tap('杜小芳')
  await admin.tap('女性')
  await admin.tap('直属组织')
  // A part of the name is enough for the search, which then offers the full 计划物流部.
  await admin.type('组织名称关键字', '物流')
  await admin.tap('搜索')
  await admin.tap('计划物流部')
  await admin.tap('所属部门')
  await admin.tap('计划物流部')
  await admin.tap('直属领导')
  await admin.type('名称关键字', '海涛')
  await admin.tap('搜索')
  await admin.tap('赵海涛')
  await admin.type('岗位级别', '1')
  await admin.tap('确定')
  await admin.see('保存成功！')
  await admin.tap('返回')

  // her phone learns about it without a new start
  await newcomer.tap('工作')
  await newcomer.tap('才智规划')
  await newcomer.tap('新增')
  // The form shows the department that was given to her after she had signed in.
  await newcomer.see('计划物流部')
  await newcomer.tap('返回')
  await newcomer.tap('返回')
  // Leaves her phone where 组织结构 can be tapped once the account is locked.
  await newcomer.tap('知识引擎')

  await admin.tap('账户管理')
  await admin.tap('筛选')
  await admin.type('用户名称： ', 'duxf')
  await admin.tap('确定')
  await admin.tap('duxf')
  await admin.see('解绑')
  await admin.see('夜班仓管员')
  await admin.tap('使用状态')
  await admin.tap('确定')
  await admin.tap('提交变更')
  await admin.tap('确定')
  // The list is filtered again, so the state is looked up anew after the change.
  await admin.tap('筛选')
  await admin.type('用户名称： ', 'duxf')
  await admin.tap('确定')
  await admin.see('• 锁定')

  // The session she still has open must not outlive the lock: her next step ends at the sign-in
  // screen.
  await newcomer.tap('组织结构')
  await newcomer.see('账户登陆')
  await enter()
  await newcomer.see('账号或密码不正确')

  const { holds } = await office(plant.address, 'admin')
  // The pattern /./ accepts any text that isn't empty, for ids nobody can know beforehand. Gender
  // 0 belongs to the 女性 tapped above, and the manager is compared with the id from the seed.
  await holds('/hr/employee?USER_NAME$eq=duxf', {
    userId: /./,
    userName: 'duxf',
    realName: '杜小芳',
    mobile: '13900000001',
    gender: 0,
    orgId: 14,
    departmentId: 14,
    departmentName: '计划物流部',
    managerId: person('store').userId,
    positionLevel: 1,
    isKaizenJudgerMajor: 0,
    isDirectLabor: 0,
  })
  await holds('/rbac/user?USER_NAME$eq=duxf', {
    username: 'duxf',
    realName: '杜小芳',
    mobile: '13900000001',
    employeeId: /./,
    accountNonLocked: false,
  })
})

journey('the tree of the plant grows by a line and loses one', async plant => {
  const admin = await plant.phone('admin')
  await admin.tap('知识引擎')
  await admin.tap('组织结构')
  await admin.tap('新增')
  await admin.type('组织名称', '水泵二线')
  await admin.tap('上级组织')
  // The parent is searched by its level, 5; the new line below it gets level 6.
  await admin.type('请输入组织级别代码', '5')
  await admin.tap('搜索')
  await admin.tap('生产部')
  await admin.type('组织级别', '6')
  await admin.tap('确定')
  await admin.tap('筛选')
  await admin.type('组织级别： ', '6')
  await admin.tap('确定')
  await admin.tap('水泵二线')
  await admin.tap('组织状态')
  await admin.see('确定废除组织？')
  // Declining must change nothing, so the same tap has to bring the question up again.
  await admin.tap('取消')
  await admin.tap('组织状态')
  await admin.tap('确定')
  await admin.tap('确定')
  await admin.scrollTo('• 废除')

  const { holds } = await office(plant.address)
  // An abolished organisation keeps its row and its parent; only its status is 0.
  await holds('/orgM/org?ORG_NAME$eq=水泵二线', {
    orgName: '水泵二线',
    parentId: 11,
    orgType: 6,
    status: 0,
    plantId: 'jiahe-plant',
  })
})
