import assert from 'node:assert/strict'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'
import { photograph } from './harness/photo.ts'
import { goToWork, stationCode } from './harness/station.ts'

/** A run that comes before all others of the day. */
const run = {
  lineId: 22,
  lineName: '水泵总装线',
  orderNb: 'XS-T20',
  matetialNb: '10001',
  materialName: '电子水泵EWP-60',
  scheduleAmount: 50,
  scheduleLength: 2500,
  prdSequence: 30,
  scheduleDay: Date.now() - 8 * 3_600_000,
}

/** Makes pieces; `shown` tells what the screen says after each of them. */
const makePieces = async (phone: Phone, count: number, shown: (piece: number) => string) => {
  for (let piece = 1; piece <= count; piece++) {
    await phone.tap('开始')
    await phone.see(/循环倒计时/)
    await phone.see(shown(piece))
    // a cycle takes 40 seconds
    await phone.page.clock.fastForward(42_000)
  }
}

journey('twenty pieces are made while the network comes and goes, and none is lost or counted twice', async plant => {
  const { add, holds, read } = await office(plant.address)
  await add('/lg/lgMps2/save', run)
  const operator = await plant.phone('operator')
  await operator.page.clock.install()
  plant.showToCamera(stationCode('壳体上线', { isHead: 1 }))
  await goToWork(operator)

  const plan = () => read('/lg/lgMps2?ORDER_NB$eq=XS-T20')
  const store = () => read('/lg/lgFpInventory?LINE_ID$eq=22&MATERIAL_NB$eq=10001&LIMIT$last=limit 1')
  const housings = () => read('/prd/prdLineRmStock?MATERIAL_NB$eq=30071')
  const before = { store: await store(), housings: await housings() }

  await makePieces(operator, 8, piece => `完成：${piece}`)
  await operator.setNetwork(false)
  await makePieces(operator, 3, piece => `${piece}件未上报，点此补报`)
  await operator.tap('3件未上报，点此补报')
  await operator.see('补报失败，请检查网络')
  await operator.setNetwork(true)
  await makePieces(operator, 9, piece => `完成：${8 + piece}`)
  await operator.tap('3件未上报，点此补报')
  await operator.see('完成：20')

  await operator.tap('不合格')
  await operator.tap('原材料')
  await operator.tap('水泵壳体-60')
  await operator.tap('外观')
  await operator.tap('确定')
  await operator.tap('按灯')
  await operator.tap('质量异常')
  await operator.tap('确定')
  await operator.see(/停机/)

  const { id, finishedAmount } = await plan()
  assert.equal(finishedAmount, 20)
  assert.equal(Number((await store()).currentInventory) - Number(before.store.currentInventory), 20)
  assert.equal(Number(before.housings.currentInv) - Number((await housings()).currentInv), 20)
  await holds('/qa/qaLdr', {
    mpsId: id,
    lineId: 22,
    lineName: '水泵总装线',
    stationName: '壳体上线',
    reporter: '李晓燕',
    materialNb: '30071',
    materialName: '水泵壳体-60',
    bomCost: 18.6,
    lfSiteSn: 2222,
    defectCat: 1,
    defectType: '外观',
    defectAmount: 1,
    isFg: 1,
    isPull: 0,
    invId: 1,
    status: 0,
  })
  const call = await read('/andon/andon')
  assert.deepEqual([call.lineName, call.stationName], ['水泵总装线', '壳体上线'])
})

journey('a scrapped pump leaves the plan, and its label says why', async plant => {
  const { add, read } = await office(plant.address)
  await add('/lg/lgMps2/save', { ...run, finishedAmount: 5 })
  const { id: mpsId } = await read('/lg/lgMps2?ORDER_NB$eq=XS-T20')
  const { id: invId, currentInventory } = await read('/lg/lgFpInventory?MATERIAL_NB$eq=10001')
  const place = { lineId: 22, lineName: '水泵总装线', stationName: '返修台', reporter: '杨磊' }
  const article = { materialNb: '10001', materialName: '电子水泵EWP-60半成品', defectCat: 2, defectAmount: 1 }
  await add('/qa/qaLdr', { ...place, ...article, defectType: '性能', isFg: 1, invId, mpsId })

  const leader = await plant.phone('leader')
  await leader.tap('工作')
  await leader.tap('在线返工')
  await leader.scrollTo('水泵总装线 - 返修台')
  await leader.tap('水泵总装线 - 返修台')
  await leader.see('暂废部件')
  await leader.tap('噪声超标')
  await leader.tap('报废拆解')
  await leader.tap('叶轮-60')
  await leader.tap('确定')
  await leader.see('缺陷描述： 噪声超标')
  await leader.tap('关闭')
  await leader.see('缺陷待处理')

  assert.equal((await read('/lg/lgMps2?ORDER_NB$eq=XS-T20')).finishedAmount, 4)
  assert.equal((await read(`/lg/lgFpInventory?ID$eq=${invId}`)).currentInventory, Number(currentInventory) - 1)
  const scrap = await read('/qa/qaScrap')
  assert.deepEqual([scrap.materialName, scrap.scrapAmount, scrap.scrapCash], ['叶轮-60', 1, 0.38])
  const defect = await read('/qa/qaLdr')
  assert.deepEqual([defect.status, defect.dealResult, defect.defectDisc], [1, 2, '噪声超标'])
})

journey('a defect that two people report is booked once, and what breaks off is finished', async plant => {
  const { read } = await office(plant.address)
  const stock = async () => Number((await read('/lg/lgFpInventory?LOCATION_NB$eq=C-01-04')).currentInventory)
  const before = await stock()
  const [leader, colleague] = [await plant.phone('leader'), await plant.phone('leader')]
  await leader.page.route('**/qa/qaScrap', route => route.fulfill({ json: { code: 500, msg: '请稍后' } }), { times: 1 })
  for (const phone of [leader, colleague]) {
    await phone.tap('工作')
    await phone.tap('在线返工')
    await phone.tap('10004')
    await phone.see('暂废部件')
    await phone.tap('报废拆解')
  }
  await leader.tap('确定')
  await leader.see('报废记录尚未记入：请稍后')
  await colleague.tap('确定')
  await colleague.see('已由他人处理，请返回后重新打开')
  await leader.tap('确定')
  await leader.tap('关闭')
  await leader.see('缺陷待处理')
  assert.equal(await stock(), before - 1)
})

journey('a driver scans the train, loads it and brings everything to the lines', async plant => {
  const planner = await plant.phone('planner')
  await planner.tap('知识引擎')
  await planner.tap('配送二维码')
  await planner.type('填写送料线路：', '2')
  await planner.tap('生成二维码')
  await planner.see('牵引车代号   2')
  plant.showToCamera(await photograph(planner.page))

  const driver = await plant.phone('store')
  await driver.tap('工作')
  await driver.tap('扫码')
  await driver.see('取料超市')
  await driver.see('出库')
  const open = (action: string) => driver.page.getByRole('button', { name: action, exact: true, disabled: false })
  const book = async (action: string) => {
    const left = await open(action).count()
    await open(action).first().tap()
    while ((await open(action).count()) === left) await driver.page.evaluate(() => new Promise(requestAnimationFrame))
  }
  const bookAll = async (action: string) => {
    while (await open(action).count()) {
      assert.equal(await open('下一步').count(), 0, 'the train would leave something behind')
      await book(action)
    }
    await driver.tap('下一步')
  }
  const due = await open('出库').count()
  await book('出库')
  // an app that starts anew still knows what lies on the train
  await driver.page.reload()
  await driver.tap('工作')
  await driver.tap('扫码')
  await driver.see('出库')
  assert.equal(await open('出库').count(), due - 1)
  assert.equal(await driver.page.getByRole('button', { name: '出库', exact: true }).count(), due)
  await bookAll('出库')
  await driver.see('上一站：超市站')
  while (!(await driver.page.getByText('下一站：超市站').isVisible())) await bookAll('完成')
  await bookAll('完成')
  await driver.see('暂无配送需求，点击此处刷新！')
})
