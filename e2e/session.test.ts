import assert from 'node:assert/strict'
import { journey } from './harness.ts'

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
