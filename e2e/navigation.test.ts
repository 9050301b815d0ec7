import assert from 'node:assert/strict'
import { journey } from './harness.ts'

journey('the browser’s back button closes one thing after the other, and a reload keeps the session', async plant => {
  const phone = await plant.phone('store')
  const back = () => phone.page.evaluate(() => history.back())
  await phone.tap('知识引擎')
  await phone.tap('制成品库')
  await phone.tap('C-01-01')
  await phone.see('库位详情')
  await phone.tap('删除')
  await phone.see('稍后再说')
  const entries = () => phone.page.evaluate(() => navigation.entries().map(({ key }) => key))
  const asked = await entries()
  // the question stays until it is answered
  await back()
  await phone.tap('稍后再说')
  await phone.unsee('稍后再说')
  // a browser passes over entries that come without a tap, and would leave the app at the next press
  assert.deepEqual(await entries(), asked)
  await back()
  await phone.see('成品库位管理')
  await back()
  await phone.see('基础数据')
  await phone.tap('制成品库')
  await phone.page.reload()
  await phone.see('运营监控')
  // nothing of the visit before the reload is left to go back through
  await phone.page.waitForFunction(() => history.state === null)
})

journey('the back button closes screens also for who signs in after somebody else', async plant => {
  const phone = await plant.phone('operator')
  await phone.tap('知识引擎')
  await phone.tap('李晓燕')
  await phone.tap('退出登录')
  await phone.signIn('store')
  await phone.tap('知识引擎')
  await phone.tap('制成品库')
  await phone.see('成品库位管理')
  await phone.page.evaluate(() => history.back())
  await phone.see('基础数据')
})

journey('a push that is tapped on the way in opens its screen after signing in', async plant => {
  const phone = await plant.phone('operator')
  await phone.tap('知识引擎')
  await phone.tap('李晓燕')
  // until the stream of messages is open, nobody hears them
  const push = async (wanted: string) => {
    const send = async (title: string) => {
      const userId = JSON.parse(localStorage.getItem('userId')!).data
      const body = JSON.stringify({ userId, title, body: '九点，一号会议室' })
      const answer = await fetch('/demo/push', { method: 'POST', body })
      return (await answer.json()).rows > 0
    }
    while (!(await phone.page.evaluate(send, wanted))) await phone.page.waitForTimeout(50)
  }
  await push('会议提醒')
  await phone.see('会议提醒')
  await phone.tap('退出登录')
  await phone.see('账户登陆')
  await phone.tap('会议提醒')
  await phone.type('账号', 'operator')
  await phone.type('密码', '123456')
  await phone.tap('提交')
  await phone.see('我的会议')
  await push('按灯报警')
  await phone.tap('按灯报警')
  await phone.see('运营监控')
  await phone.unsee('我的会议')
})

journey('after an update a screen whose file is gone offers the newer app', async plant => {
  const phone = await plant.phone('engineer')
  await phone.tap('知识引擎')
  const { page } = phone
  await page.route('**/_expo/static/**', route => route.fulfill({ status: 404 }))
  await phone.tap('人事档案')
  await phone.see('页面无法显示，请检查网络后重试')
  const newer = '<script src="/_expo/static/js/web/index-newer.js"></script>'
  let tell = () => {}
  const told = new Promise<void>(resolve => (tell = resolve))
  await page.route(page.url(), async route => {
    await told
    await route.fulfill({ body: newer })
  })
  const question = page.waitForRequest(page.url())
  await phone.tap('重试')
  await question
  // or it would turn into another button under the finger
  await phone.unsee('重试')
  tell()
  await phone.see(/应用已更新/)
  await page.unrouteAll()
  await phone.tap('重新载入')
  await phone.see('运营监控')
})
