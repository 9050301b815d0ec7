import { setTimeout as sleep } from 'node:timers/promises'
import { journey } from './harness.ts'
import type { Phone } from './harness/phone.ts'

const writes = (phone: Phone) =>
  phone.requests.filter(request => /^(PUT|POST|DELETE) \/(?!oauth|rbac\/user\/deviceId)/.test(request))

journey('a double tap on a card does not delete what it opens', async plant => {
  const phone = await plant.phone('engineer')
  await phone.tap('知识引擎')
  await phone.tap('生产BOM')
  await phone.see('加载更多...')
  await sleep(400)
  const { width, height } = phone.page.viewportSize()!
  // "删除" will lie there
  await phone.page.touchscreen.tap(width / 2, height - 30)
  await phone.see('BOM详情')
  await sleep(400)
  await phone.page.touchscreen.tap(width / 2, height - 30)
  await sleep(500)
  await phone.unsee('确定')
  if (writes(phone).length) throw new Error(`It sent ${writes(phone)}`)
})

journey('a save that answers late leaves the next form alone', async plant => {
  const phone = await plant.phone('engineer')
  await phone.tap('知识引擎')
  await phone.tap('按灯类别')
  await phone.tap('新增')
  await phone.type('按灯类别（简）', '照明')
  let answer = () => {}
  const isLate = new Promise<void>(resolve => (answer = resolve))
  await phone.page.route('**/andon/andonCategory', async route => {
    if (route.request().method() === 'POST') await isLate
    await route.continue()
  })
  await phone.tap('确定')
  await phone.tap('返回')
  await phone.tap('返回')
  await phone.tap('产线工位')
  await phone.tap('新增')
  await phone.type('工位名称', '还没写完')
  answer()
  await phone.see(/^“照明 [\d:]+”已提交$/)
  await phone.tap('确定')
  await phone.holds('工位名称', '还没写完')
})

journey('a double tap does not answer the next card as well', async plant => {
  const phone = await plant.phone('operator')
  await phone.tap('工作')
  await phone.tap('我的会议')
  await phone.tap('待参会')
  const refused = new Set<unknown>()
  phone.page.on('request', request => request.method() === 'PUT' && refused.add(request.postDataJSON().id))
  await phone.see('拒绝')
  await sleep(400)
  const { x, y } = (await phone.page.getByText('拒绝', { exact: true }).first().boundingBox())!
  await phone.page.touchscreen.tap(x + 9, y + 9)
  await sleep(500)
  await phone.page.touchscreen.tap(x + 9, y + 9)
  await sleep(700)
  if (refused.size !== 1) throw new Error(`It refused ${refused.size} meetings`)
})

journey('a double tap takes one spare part', async plant => {
  const phone = await plant.phone('repair')
  await phone.tap('按灯')
  await phone.tap('送钉管堵塞，螺钉送不出来')
  await phone.tap('自动锁螺丝机')
  await phone.tap('机械系统')
  await phone.tap('电批头')
  await phone.tap('换新')
  await phone.tap(/电批头.*85 PCS/)
  const button = phone.page.getByText('领用', { exact: true })
  await button.scrollIntoViewIfNeeded()
  const { x, y } = (await button.boundingBox())!
  await phone.page.touchscreen.tap(x + 9, y + 9)
  await phone.see(/电批头.*84 PCS/)
  await sleep(200)
  await phone.page.touchscreen.tap(x + 9, y + 9)
  await sleep(700)
  await phone.see(/电批头.*84 PCS/)
})
