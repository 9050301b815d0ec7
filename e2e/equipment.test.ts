/*
 * Follows a machine and a care plan from the engineer who enters them to the people who work with
 * them. Both journeys hand over through the backend: what one phone saves, another has to find in
 * its own lists. The camera is the second link, since it shows one film to all phones, and the
 * film has to be changed before the scan that needs it. At the end the stored records are compared
 * field by field, with patterns for times that differ from run to run.
 */
import { journey } from './harness.ts'
import { moment, office } from './harness/office.ts'
import { photograph } from './harness/photo.ts'
import { goToWork, stationCode } from './harness/station.ts'

journey('a new machine gets its code, and its next call offers its parts', async plant => {
  const engineer = await plant.phone('engineer')
  await engineer.tap('知识引擎')
  await engineer.tap('设备台账')
  await engineer.tap('新增')
  await engineer.tap('所属产线：')
  await engineer.tap('水泵总装线')
  await engineer.tap('确定')
  await engineer.tap('所属工位：')
  await engineer.tap('螺钉锁付')
  await engineer.type('设备名称', '扭力复检机')
  await engineer.type('制造商', '联传机械')
  await engineer.tap('购入日期')
  await engineer.tap('确定')
  // The 确定 before this one answers the date picker, which lies on top; this one sends the form.
  await engineer.tap('确定')
  await engineer.tap('筛选')
  // Part of the name is enough for the filter: 螺钉 has to find the station 螺钉锁付.
  await engineer.type('工位名称： ', '螺钉')
  await engineer.tap('确定')
  await engineer.tap('扭力复检机')
  await engineer.see('水泵总装线')
  await engineer.tap('获取二维码')
  await engineer.tap('生成二维码')
  await engineer.see('制造商：联传机械')
  await engineer.tap('关闭')
  await engineer.tap('返回')
  await engineer.tap('返回')
  await engineer.tap('返回')

  await engineer.tap('设备系统')
  await engineer.tap('新增')
  await engineer.type('系统名称', '测量系统')
  await engineer.tap('确定')
  await engineer.see('测量系统')
  await engineer.tap('返回')
  await engineer.tap('设备组件')
  await engineer.tap('新增')
  await engineer.tap('所属系统')
  await engineer.tap('测量系统')
  await engineer.tap('确定')
  await engineer.tap('所属设备')
  await engineer.type('科目名称关键字', '复检')
  await engineer.tap('搜索')
  await engineer.tap('扭力复检机')
  await engineer.type('部件名称', '复检批头')
  await engineer.type('部件型号', 'PT-T10')
  await engineer.tap('确定')
  await engineer.tap('返回')

  const operator = await plant.phone('operator')
  // The code belongs to the station that the new machine was entered for, so the call made there
  // can offer this machine to the one who repairs.
  plant.showToCamera(stationCode('螺钉锁付'))
  await goToWork(operator)
  await operator.tap('按灯')
  await operator.tap('设备故障')
  await operator.type('按灯描述', '复检不合格')
  await operator.tap('确定')
  await operator.see(/停机/)
  const repair = await plant.phone('repair')
  await repair.tap('按灯')
  await repair.tap('复检不合格')
  await repair.tap('接手')
  await repair.see('签到发送成功！')
  await repair.tap('扭力复检机')
  await repair.tap('测量系统')
  await repair.tap('复检批头')
  await repair.tap('换新')
  await repair.see(/电批头.*85 PCS/)

  const { holds } = await office(plant.address)
  // The purchase date was taken as the picker offered it, so only its form is checked: 13 digits
  // or an ISO time.
  await holds('/ma/maEquipment?EQUIPMENT_NAME$eq=扭力复检机', {
    equipmentName: '扭力复检机',
    manufacturer: '联传机械',
    purchaseTime: moment,
    lineId: 22,
    opName: '螺钉锁付',
  })
  await holds('/ma/maEquPart?PART_NAME$eq=复检批头', {
    partName: '复检批头',
    modelMn: 'PT-T10',
    systemName: '测量系统',
    equipmentName: '扭力复检机',
  })
})

journey('a care plan comes up on its day, is signed in with its code, and reported', async plant => {
  const engineer = await plant.phone('engineer')
  await engineer.tap('工作')
  await engineer.tap('设备保养')
  await engineer.tap('保养清单')
  await engineer.tap('新增')
  await engineer.type('目标区域： ', '水泵总装线')
  await engineer.type('目标设备： ', '扭力复检机')
  await engineer.type('检查点位： ', '扭力传感器')
  await engineer.type('所需时长： ', '15')
  await engineer.tap('新建保养项')
  await engineer.tap('筛选')
  await engineer.type('检查点： ', '扭力')
  await engineer.tap('确定')
  await engineer.tap('扭力传感器')
  await engineer.see('15 分钟')
  await engineer.see('暂无保养计划')
  await engineer.tap('获取二维码')
  await engineer.tap('生成二维码')
  // Taken while the code is still open on the engineer's screen. The repair phone later scans this
  // very picture, which tests the code that the app drew and not one made by the harness.
  const careCode = await photograph(engineer.page)
  await engineer.tap('关闭')
  await engineer.tap('返回')
  await engineer.tap('新建保养计划')
  await engineer.type('责任人： ', '王建国')
  // Opens the three pickers in turn and accepts what they offer, so the plan falls on today
  // without a typed time.
  for (const row of ['日期： ', '起始： ', '结束： ']) {
    await engineer.tap(row)
    await engineer.tap('确定')
  }
  await engineer.tap('提交')
  await engineer.see('今日')
  // The list draws its rows as it is scrolled, so a card further down may not exist before.
  await engineer.scrollTo('扭力复检机')

  const repair = await plant.phone('repair')
  await repair.tap('工作')
  await repair.tap('设备保养')
  await repair.tap('后一天')
  await repair.unsee('今日')
  await repair.tap('前一天')
  await repair.see('今日')
  await repair.scrollTo('扭力复检机')
  await repair.tap('扭力复检机')
  await repair.see('扭力传感器')
  // A readable code, but of another machine, so the refusal must come from its content.
  plant.showToCamera('{"equipmentId":2,"equipmentName":"绕组激光焊机","qrcodeType":8}')
  await repair.tap('扫码签到')
  await repair.see('扫描到错误的二维码，请核对后再试')
  plant.showToCamera(careCode)
  // With the right code in view the sign-in itself is what fails now. Once the network is back,
  // another tap on 确定 has to be enough.
  await repair.setNetwork(false)
  await repair.tap('确定')
  await repair.see('签到发送失败！请重新扫码！')
  await repair.setNetwork(true)
  await repair.tap('确定')
  await repair.see('签到发送成功！')
  // the work takes longer than planned
  await repair.tap('编辑')
  for (const row of ['日期： ', '起始： ', '结束： ']) {
    await repair.tap(row)
    await repair.tap('确定')
  }
  await repair.tap('提交')
  await repair.scrollTo('扭力复检机')
  await repair.tap('扭力复检机')
  await repair.see('提交报告')
  // Once signed in, the plan can be reported but no longer cancelled.
  await repair.unsee('取消该计划')
  await repair.type('保养报告： ', '已校准')
  await repair.tap('添加图片')
  await repair.pickPicture('图片库')
  await repair.see('删除图片1')
  await repair.tap('提交报告')
  await repair.scrollTo('扭力复检机')
  await repair.tap('扭力复检机')
  await repair.see('已校准')
  await repair.see('查看图片1')
  // A report is final: opened again, the plan shows text and picture but offers no second report.
  await repair.unsee('提交报告')

  const { holds, read } = await office(plant.address)
  // The plan refers to its care item by id, which is known only after the item was saved.
  const { id } = await read('/ma/maEcList?CHECK_POINT$eq=扭力传感器')
  // Hours and minutes vary with the time of the run, while the seconds have to be zero: 14:30:00
  // fits, 14:30:05 does not.
  const clock = /^\d\d:\d\d:00$/
  await holds(`/ma/maEcPlan?EC_LIST_ID$eq=${id}`, {
    ecListId: id,
    lineName: '水泵总装线',
    equipmentName: '扭力复检机',
    owner: '王建国',
    ecDay: moment,
    ecStart: clock,
    ecEnd: clock,
    checkReport: '已校准',
    ecPicBefore: /\/EC\//,
    ecPicAfter: '[{"url":null}]',
    status: 1,
  })
})
