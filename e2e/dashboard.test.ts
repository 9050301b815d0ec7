/*
 * Lets a manager look through the charts, swap the indicators of the plant and line panels, and
 * find the choice again after a reload, with no figure requested twice.
 */
import assert from 'node:assert/strict'
import { journey } from './harness.ts'

journey('a manager sees the plant, chooses panels and finds them again', async plant => {
  const phone = await plant.phone('manager')
  await phone.see('工厂')
  await phone.see('总销售额')
  await phone.see('产品销量饼图')
  // beyond the first figure of a chart there is nothing, least of all the page before the app
  for (let times = 0; times < 4; times++) await phone.swipe([60, 600], [380, 600])
  await phone.tap('下一张构成分析')
  await phone.see('产品报废饼图')

  await phone.tap('知识引擎')
  await phone.tap('周国栋')
  await phone.tap('运营监控设置')
  await phone.tap('添加工厂板块一指标')
  await phone.tap('报废率')
  await phone.tap('质量投诉次数')
  await phone.tap('确定')
  await phone.tap('移除工厂板块一的报废率')
  await phone.tap('添加产线板块一指标')
  await phone.tap('人均小时产出')
  await phone.tap('确定')
  await phone.tap('保存')
  // An indicator for lines needs a line, so the first attempt to save is refused.
  await phone.see('请先选择产线')
  await phone.tap('选择产线')
  await phone.tap('电机装配线')
  await phone.tap('确定')
  await phone.tap('保存')
  await phone.tap('返回')
  await phone.tap('运营监控')
  await phone.see('质量投诉次数')
  await phone.unsee('总销售额')

  const asked: string[] = []
  // Listens before the reload, to catch the first requests as well. Whole addresses are compared,
  // so one path with two different queries does not count as a repeat.
  phone.page.on('request', request => request.url().includes('/kpi/') && asked.push(request.url()))
  await phone.page.reload()
  await phone.see('质量投诉次数')
  await phone.tap('电机装配线')
  await phone.see('人均小时产出')
  assert.equal(new Set(asked).size, asked.length)
})
