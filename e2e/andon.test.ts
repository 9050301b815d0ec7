import { lines } from '../demo/seeds/plant/organisation.ts'
import { writeCode } from '../src/records/codes.ts'
import { journey } from './harness.ts'
import type { Phone } from './harness/phone.ts'
import { photograph } from './harness/photo.ts'

const station = writeCode('station', { lineId: lines.pump.id, opStation: '螺钉锁付', isHead: 3, workFlag: 1 })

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
  await operator.tap('工作')
  await operator.tap('扫码')
  await operator.tap('螺钉锁付：按灯')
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
  await repair.tap('领用')
  await repair.see('操作成功')
  await repair.see(/电批头.*84 PCS/)
  await repair.tap('添加图片')
  await repair.pickPicture('图片库')
  await repair.see('删除图片1')
  await repair.tap('问题解除')
  await repair.see('按灯报告')

  await operator.tap('关闭')
  await operator.see('操作成功')
  await operator.see('螺钉锁付：按灯')

  await repair.type('填写故障原因', '电批头磨损')
  await repair.type('填写探测方法', '目视')
  await repair.type('填写预防措施', '每周检查')
  await repair.type('填写修复步骤', '更换电批头')
  await repair.tap('提交报告')
  await repair.see('我的按灯')
  await repair.unsee('电批不转')
  await repair.tap('返回')
  await repair.tap('近日解决')
  await repair.tap('电批不转')
  await repair.see('更换电批头')
  await repair.tap('返回')
  await repair.see('已完结')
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

  await colleague.tap('返回')
  await colleague.tap('按灯')
  await colleague.tap('我的按灯')
  await colleague.see('送钉管堵塞，螺钉送不出来')
})

journey('a stop of the backend costs nothing that was typed', async plant => {
  const operator = await plant.phone('operator')
  const repair = await plant.phone('repair')
  await hear(repair)
  await repair.tap('按灯')
  await repair.see('送钉管堵塞，螺钉送不出来')
  plant.showToCamera(station)
  await operator.tap('工作')
  await operator.tap('扫码')
  await operator.tap('螺钉锁付：按灯')
  await operator.type('按灯描述', '电批不转')

  plant.stop()
  await operator.tap('设备故障')
  await operator.tap('确定')
  await operator.see('操作失败，请重新尝试')
  await operator.holds('按灯描述', '电批不转')

  const listens = repair.page.waitForResponse(/push\/stream/)
  await plant.start()
  await listens
  await operator.tap('确定')
  await operator.see(/停机/)
  await hears(repair, '按灯报警 水泵总装线螺钉锁付，设备故障，电批不转')
  await repair.see('电批不转')

  await operator.unsee('操作失败，请重新尝试')
  plant.stop()
  await operator.tap('关闭')
  await operator.see('操作失败，请重新尝试')
  await plant.start()
  await operator.tap('关闭')
  await operator.see('操作成功')
})
