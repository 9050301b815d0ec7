import assert from 'node:assert/strict'
import { journey } from './harness.ts'
import { Phone } from './harness/phone.ts'

journey('a wrong password does not let in, the right one does', async plant => {
  const phone = await plant.phone()
  await phone.type('账号', 'operator')
  await phone.type('密码', 'wrong')
  await phone.tap('提交')
  await phone.holds('密码', '')
  await phone.signIn('operator')
  await phone.tap('工作')
  // the session outlives the page
  await phone.page.reload()
  await phone.see('运营监控')
})

journey('a token that ends while the app is open is renewed once, and nobody notices', async plant => {
  const phone = await plant.phone()
  await phone.page.clock.install()
  await phone.page.reload()
  await phone.signIn('store')
  const grants = () => phone.requests.filter(request => request === 'POST /oauth/token').length
  const before = grants()
  const renewed = phone.page.waitForResponse(/oauth\/token/)
  await phone.page.clock.fastForward('02:00:00')
  await phone.tap('知识引擎')
  await phone.tap('制成品库')
  await phone.see('库位编号')
  await renewed
  await phone.tap('返回')
  await phone.tap('原材料库')
  await phone.see('库位编号')
  assert.equal(grants() - before, 1)
})

journey('who signs out in one tab of a browser has left the others too', async plant => {
  const first = await plant.phone('store')
  const second = new Phone(await first.page.context().newPage())
  await second.page.goto(plant.address)
  await second.see('运营监控')
  await first.page.bringToFront()
  await first.tap('知识引擎')
  await first.tap('赵海涛')
  await first.tap('退出登录')
  await second.see('账号')
  await first.signIn('repair')
  await second.page.reload()
  await second.tap('知识引擎')
  await second.see('王建国')
})
