import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { moment, office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'
import { photograph } from './harness/photo.ts'
import { goToWork, stationCode } from './harness/station.ts'

const station = stationCode('螺钉锁付')

/** Keeps what the phone reads aloud: headless browsers have no voice. */
const hear = (phone: Phone) =>
  phone.page.evaluate(() => {
    const heard: string[] = []
    Object.assign(globalThis, { heard })
    speechSynthesis.speak = ({ text }) => void heard.push(text)
  })
const hears = (phone: Phone, text: string) =>
  phone.page.waitForFunction(wanted => (globalThis as unknown as { heard: string[] }).heard.includes(wanted), text, {
    timeout: 1000,
  })

journey('a call goes from the alarm to the repair report', async plant => {
  const operator = await plant.phone('operator')
  const repair = await plant.phone('repair')
  await hear(repair)

  plant.showToCamera(station)
  await goToWork(operator)
  await operator.tap('按灯')
  await operator.tap('设备故障')
  await operator.type('按灯描述', '电批不转')
  await operator.tap('添加图片')
  await operator.pickPicture('图片库')
  await operator.see('删除图片1')
  await operator.tap('确定')
  await operator.see(/停机/)
  await hears(repair, '按灯报警 水泵总装线螺钉锁付，设备故障，电批不转')

  await repair.tap(/^按灯报警/)
  await repair.tap('电批不转')
  await repair.tap('接手')
  await repair.see('签到发送成功！')
  await repair.tap('自动锁螺丝机')
  await repair.tap('机械系统')
  await repair.tap('电批头')
  await repair.tap('换新')
  await repair.tap(/电批头.*85 PCS/)
  // the part is taken, but nobody says so
  await repair.page.route('**/ma/maSparepart/draw', async route => {
    await route.fetch()
    await route.abort('connectionreset')
  })
  await repair.tap('领用')
  await repair.see('操作成功')
  await repair.see(/电批头.*84 PCS/)
  await repair.tap('添加图片')
  await repair.pickPicture('图片库')
  await repair.see('删除图片1')
  await repair.tap('问题解除')
  await repair.see('按灯报告')
  await repair.type('填写故障原因', '电批头磨损')

  // the next alarm closes every screen, and loses nothing
  const leader = await plant.phone('leader')
  await goToWork(leader)
  await leader.tap('按灯')
  await leader.tap('设备故障')
  await leader.tap('确定')
  await repair.tap(/^按灯报警/)
  await repair.tap('我的按灯')
  await repair.tap('电批不转')
  await repair.see('删除图片1')
  await repair.tap('问题解除')
  await repair.holds('填写故障原因', '电批头磨损')

  await operator.tap('关闭')
  await operator.see('操作成功')
  await operator.see('追溯二维码')

  await repair.type('填写探测方法', '目视')
  await repair.type('填写预防措施', '每周检查')
  await repair.type('填写修复步骤', '更换电批头')
  await repair.tap('提交报告')
  await repair.see('我的按灯')
  await repair.see('送钉管堵塞，螺钉送不出来')
  await repair.unsee('电批不转')
  await repair.tap('返回')
  await repair.tap('近日解决')
  await repair.tap('电批不转')
  await repair.see('更换电批头')
  await repair.tap('返回')
  await repair.see('已完结')

  const { holds, read } = await office(plant.address)
  const { id } = await read('/andon/andon?DISCRIPTION$eq=电批不转')
  await holds(`/andon/andon?ID$eq=${id}`, {
    lineId: 22,
    lineName: '水泵总装线',
    stationName: '螺钉锁付',
    breakdownCategory: '设备故障',
    discription: '电批不转',
    andonImages: /\/Andon\//,
    claimer: '李晓燕',
    claimerId: person('operator').userId,
    responder: '王建国',
    responderId: person('repair').userId,
    deviceId: /./,
    startTime: moment,
    respondTime: moment,
    endTime: moment,
    durance: /^\d\./,
    status: 4,
    andonDetailId: /./,
  })
  await holds(`/andon/andonDetail?ANDON_ID$eq=${id}`, {
    andonId: id,
    claimer: '李晓燕',
    responder: '王建国',
    breakdownEquipment: '自动锁螺丝机',
    breakdownSystem: '机械系统',
    breakdownPart: '电批头',
    tempMeasure: '换新',
    repairImages: /\/Andon\//,
    durance: /^\d\./,
    breakdownReason: '电批头磨损',
    detectMethod: '目视',
    preventMeasure: '每周检查',
    repairSteps: '更换电批头',
  })
})

journey('an alarm does not wait for the answer to another one', async plant => {
  const operator = await plant.phone('operator')
  plant.showToCamera(station)
  await goToWork(operator)
  await operator.tap('按灯')
  let raised = 0
  await operator.page.route('**/andon/andon', async route => {
    if (route.request().method() !== 'POST' || ++raised > 1) await route.continue()
  })
  await operator.tap('设备故障')
  await operator.tap('确定')
  await operator.tap('安全隐患')
  await operator.tap('确定')
  await operator.see(/停机/)
})

journey('who is set up for a new kind of call hears it from each station', async plant => {
  const admin = await plant.phone('admin')
  await admin.tap('知识引擎')
  await admin.tap('按灯类别')
  await admin.tap('新增')
  await admin.type('按灯类别（简）', '模具')
  await admin.type('按灯类别（全）', '模具损坏或缺失')
  await admin.tap('确定')
  await admin.tap('模具')
  await admin.tap('编辑')
  await admin.type('按灯类别（简）', '模具故障')
  await admin.tap('确定')
  await admin.see('按灯类别详情')
  await admin.see('模具故障')
  await admin.tap('返回')
  await admin.tap('返回')

  await admin.tap('按灯响应')
  await admin.tap('新增')
  await admin.tap('产线名称')
  await admin.tap('水泵总装线')
  await admin.tap('确定')
  await admin.tap('工位名称')
  await admin.tap('性能测试')
  await admin.tap('螺钉锁付')
  await admin.tap('确定')
  await admin.tap('按灯类别')
  await admin.tap('模具故障')
  await admin.tap('确定')
  await admin.tap('响应人')
  await admin.type('输入姓名关键字', '建国')
  await admin.tap('搜索')
  await admin.tap('1 )  王建国')
  await admin.tap('确定')
  await admin.see('螺钉锁付')

  const repair = await plant.phone('repair')
  await hear(repair)
  const operator = await plant.phone('operator')
  plant.showToCamera(station)
  await goToWork(operator)
  await operator.tap('按灯')
  await operator.tap('模具故障')
  await operator.tap('确定')
  await operator.see(/停机/)
  await hears(repair, '按灯报警 水泵总装线螺钉锁付，模具故障')
})

journey('a responder hands a call to a colleague, whose own code is scanned', async plant => {
  const colleague = await plant.phone('engineer')
  await colleague.tap('工作')
  await colleague.tap('扫我')
  await colleague.see('请扫描上方二维码图案')
  plant.showToCamera(await photograph(colleague.page))

  const repair = await plant.phone('repair')
  await repair.tap('按灯')
  await repair.tap('我的按灯')
  await repair.tap('送钉管堵塞，螺钉送不出来')
  await repair.tap('转手')
  await repair.see('测试台进水压力不稳')
  await repair.unsee('送钉管堵塞，螺钉送不出来')
  await repair.tap('返回')
  await repair.tap('送钉管堵塞，螺钉送不出来')
  await repair.see('吴浩然')

  await colleague.tap('返回')
  await colleague.tap('按灯')
  await colleague.tap('我的按灯')
  await colleague.see('送钉管堵塞，螺钉送不出来')
})

journey('neither a stop of the backend nor a closed app costs anything', async plant => {
  const operator = await plant.phone('operator')
  const repair = await plant.phone('repair')
  await hear(repair)
  await repair.tap('按灯')
  await repair.see('送钉管堵塞，螺钉送不出来')
  plant.showToCamera(station)
  await goToWork(operator)
  await operator.tap('按灯')
  await operator.type('按灯描述', '电批不转')

  // whoever listens through a proxy hears from that instead
  const isGone = repair.page.waitForResponse(response => response.status() === 502)
  await repair.page.route(/push\/stream/, route => route.fulfill({ status: 502 }))
  plant.stop()
  await operator.tap('设备故障')
  await operator.tap('确定')
  await operator.see('操作失败，请重新尝试')
  await operator.holds('按灯描述', '电批不转')

  await isGone
  await repair.page.unroute(/push\/stream/)
  const listens = repair.page.waitForResponse(/push\/stream/)
  await plant.start()
  await listens
  await operator.tap('确定')
  await operator.see(/停机/)
  await hears(repair, '按灯报警 水泵总装线螺钉锁付，设备故障，电批不转')
  await repair.see('电批不转')

  await operator.page.reload()
  await operator.tap('按灯')
  await operator.tap('电批不转')
  await operator.tap('恢复生产')
  plant.stop()
  await operator.tap('关闭')
  await operator.see('操作失败，请重新尝试')
  await plant.start()
  await operator.tap('关闭')
  await operator.see('操作成功')
  await operator.unsee('电批不转')
})
