import assert from 'node:assert/strict'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'

journey('a storekeeper adds a stock location, changes it and removes it', async plant => {
  const phone = await plant.phone('store')
  await phone.tap('知识引擎')
  await phone.tap('制成品库')

  await phone.tap('新增')
  await phone.type('库位代号', 'Z-99-01')
  await phone.tap('所属产线')
  await phone.tap('水泵总装线')
  await phone.tap('确定')
  await phone.tap('物料名称')
  await phone.type('科目名称关键字', 'EWP-80')
  await phone.tap('搜索')
  await phone.tap('电子水泵EWP-80')
  await phone.type('库存单位（必须与销售单位一致）', '台')
  await phone.type('当前库存', '12')
  await phone.type('最大库存', '40')
  await phone.type('安全库存', '8')
  await phone.type('补货周期(分钟)', '90')
  await phone.tap('M2S（拉动）')
  await phone.tap('确定')
  await phone.see('保存成功！')

  await phone.scrollTo('Z-99-01')
  await phone.see('- 我是有底线的 -')
  const pages = phone.requests.filter(request => request === 'GET /lg/lgFpInventory/page')
  assert.ok(pages.length > 2, 'the list came in several pages')

  await phone.tap('Z-99-01')
  await phone.see('40')
  // the number came with the material that was picked
  await phone.see('10002')
  await phone.tap('编辑')
  await phone.type('最大库存', '60')
  await phone.tap('确定')
  await phone.see('保存成功！')

  await phone.tap('筛选')
  await phone.type('库位编号： ', 'Z-99-01')
  await phone.tap('确定')
  await phone.tap('Z-99-01')
  await phone.see('60')
  const { holds } = await office(plant.address)
  await holds('/lg/lgFpInventory?LOCATION_NB$eq=Z-99-01', {
    locationNb: 'Z-99-01',
    lineId: 22,
    lineName: '水泵总装线',
    materialNb: '10002',
    materialName: '电子水泵EWP-80',
    unit: '台',
    currentInventory: 12,
    maxInventory: 60,
    safeInventory: 8,
    replenishLt: 90,
    replenishStrategy: 1,
  })
  await phone.tap('删除')
  await phone.tap('确定')
  await phone.unsee('Z-99-01')
})
