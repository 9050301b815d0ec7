import assert from 'node:assert/strict'
import { journey } from './harness.ts'
import { Phone } from './harness/phone.ts'

const grants = (phone: Phone) => phone.requests.filter(request => request === 'POST /oauth/token').length

journey('a wrong password does not let in, the right one does', async plant => {
  const phone = await plant.phone()
  await phone.type('账号', 'operator')
  await phone.type('密码', 'wrong')
  await phone.tap('提交')
  await phone.holds('密码', '')
  // there are no messages for nobody
  assert(!phone.requests.includes('GET /push/stream'))
  await phone.signIn('operator')
  await phone.tap('工作')
  // the session outlives the page, which asks for it once
  const before = grants(phone)
  await phone.page.reload()
  await phone.see('运营监控')
  assert.equal(grants(phone) - before, 1)
})

journey('a token that ends while the app is open is renewed once, and nobody notices', async plant => {
  const phone = await plant.phone()
  await phone.page.clock.install()
  await phone.page.reload()
  await phone.signIn('store')
  const before = grants(phone)
  const renewed = phone.page.waitForResponse(/oauth\/token/)
  await phone.page.clock.fastForward('02:00:00')
  await phone.tap('知识引擎')
  await phone.tap('制成品库')
  await phone.see('库位编号')
  await renewed
  await phone.tap('返回')
  await phone.tap('原材料库')
  await phone.see('库位编号')
  assert.equal(grants(phone) - before, 1)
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
  await second.page.bringToFront()
  await second.page.reload()
  await second.tap('知识引擎')
  await second.see('王建国')
})

journey('when somebody else signs in in another tab, this one starts anew', async plant => {
  const first = await plant.phone()
  const second = new Phone(await first.page.context().newPage())
  await second.page.goto(plant.address)
  await second.see('账户登陆')
  await first.page.bringToFront()
  await first.signIn('store')
  await first.tap('知识引擎')
  await first.tap('赵海涛')
  await first.tap('基本信息')
  await first.tap('编辑个人信息')
  await first.see('编辑个人资料')
  await second.page.bringToFront()
  await second.signIn('repair')
  await first.page.bringToFront()
  await first.see('运营监控')
  await first.tap('知识引擎')
  await first.see('王建国')
})

journey('a backend that is away at a start signs nobody out, in no tab', async plant => {
  const first = await plant.phone('store')
  await first.tap('知识引擎')
  await first.tap('制成品库')
  await first.tap('新增')
  await first.type('库位代号', 'C-99')
  const context = first.page.context()
  let cutOff = () => {}
  await context.route('**/oauth/token', async route => {
    await new Promise<void>(resolve => (cutOff = resolve))
    await route.abort()
  })
  const second = new Phone(await context.newPage())
  await second.page.goto(plant.address)
  await second.see('正在加载')
  cutOff()
  await second.see('连接不上服务器，请检查网络后重试')
  await context.unroute('**/oauth/token')
  await second.tap('重试')
  await second.see('运营监控')
  await first.holds('库位代号', 'C-99')
})
