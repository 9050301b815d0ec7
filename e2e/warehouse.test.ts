import assert from 'node:assert/strict'
import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { moment, office } from './harness/office.ts'
import { type Phone, tapOn } from './harness/phone.ts'
import { photograph } from './harness/photo.ts'

/** The backend does what it is asked, but the answer never comes, and the network stays away. */
const cutOffAfter = (phone: Phone, method: string, path: string) =>
  phone.page.route(
    url => url.pathname === path,
    async route => {
      if (route.request().method() !== method) return route.fallback()
      await route.fetch()
      await phone.page.unroute(url => url.pathname === path)
      await phone.setNetwork(false)
      return route.abort('connectionreset')
    },
  )

/** Presses, and loses the network with the answer for a moment. */
const pressInDeadSpot = async (phone: Phone, button: string, method: string, path: string) => {
  await cutOffAfter(phone, method, path)
  await phone.tap(button)
  await phone.see('没有收到答复，正在核对是否已经提交')
  await phone.page.unrouteAll()
  await phone.setNetwork(true)
}

journey('a delivery is received and put away once, though the network fails at every step', async plant => {
  const { add, holds, read } = await office(plant.address)
  await add('/pur/purOrder', {
    purOrderNb: 'CG-77',
    supplierName: '佳美包装材料有限公司',
    materialNb: '30131',
    materialName: '包装纸箱',
    purAmount: 100,
    unitPrice: 4.2,
    arriveDate: Date.now(),
    insExempted: 1,
    status: 0,
  })
  const shelf = () => read('/lg/lgRmInventory?MATERIAL_NB$eq=30131')
  const before = (await shelf()).currentInventory as number

  const phone = await plant.phone('store')
  await phone.tap('工作')
  await phone.tap('原材料仓')
  await phone.tap('收货')
  plant.showToCamera('{"purOrderNb":"CG-77","deliveryAmount":100,"qrcodeType":14}')
  await phone.tap('扫码收货')
  await phone.see('免检产品，无需检验，可以直接入库')
  await phone.type('到货数量：', '60')
  await pressInDeadSpot(phone, '确认无误', 'POST', '/lg/lgRmFlow')
  await phone.see('扫码收货')
  await phone.tap('返回')

  await phone.tap('入库')
  await phone.scrollTo('CG-77')
  await tapOn(phone, 'CG-77', '入库')
  await phone.see('60')
  // whoever leaves half-way has nothing more to do
  await cutOffAfter(phone, 'PUT', '/lg/lgRmInventory/updateCurrInv')
  await phone.tap('确认完成')
  await phone.see('没有收到答复，正在核对是否已经提交')
  await phone.tap('返回')
  await phone.page.unrouteAll()
  await phone.setNetwork(true)
  await phone.see(/^“包装纸箱 入库 60 [\d:]+”提交后没有收到答复。库存原为 \d+，现为 \d+。是否已经记入？$/)
  await phone.tap('已经记入')
  await phone.unsee('CG-77')

  const { status, depositAmount } = await read('/pur/purOrder?PUR_ORDER_NB$eq=CG-77')
  assert.deepEqual([status, depositAmount, (await shelf()).currentInventory], [3, 60, before + 60])
  await holds('/lg/lgRmFlow?ORDER_NB$eq=CG-77', {
    orderNb: 'CG-77',
    supplier: '佳美包装材料有限公司',
    materialNb: '30131',
    materialName: '包装纸箱',
    recievedAmount: 60,
    isOntime: 1,
    status: 2,
    creator: '赵海涛',
  })
})

journey('goods are brought in and taken out by scanning their place, and the count is right', async plant => {
  const phone = await plant.phone('store')
  await phone.tap('工作')
  await phone.tap('制成品仓')
  plant.showToCamera('{"lineId":22,"locationNb":"C-01-01","materialNb":"10001","qrcodeType":2}')
  await phone.tap('入库')
  await phone.tap('扫码入库')
  await phone.see('10001')
  await phone.type('入库数量', '10')
  await pressInDeadSpot(phone, '录入完成', 'POST', '/lg/lgFpInventory')
  await phone.see(/^“C-01-01 10001 入库 10 [\d:]+”提交后没有收到答复。库存原为 \d+，现为 \d+。是否已经记入？$/)
  await phone.tap('已经记入')
  await phone.see('操作成功')
  // the next amount has to be typed
  await phone.holds('入库数量', '')
  await phone.tap('返回')
  await phone.tap('返回')

  await phone.tap('出库')
  plant.showToCamera('{"lineId":null,"locationNb":"A-01-01","materialNb":"30001","qrcodeType":4}')
  await phone.tap('扫码出库')
  await phone.see('错误的二维码，请将手机对准二维码重新尝试')
  plant.showToCamera('{"lineId":22,"locationNb":"C-01-01","materialNb":"10001","qrcodeType":2}')
  await phone.tap('确定')
  await phone.see('成品出库确认')
  await phone.type('出库数量', '1000')
  await phone.tap('录入完成')
  await phone.see('操作失败：库存不足')
  await phone.type('出库数量', '4')
  await phone.tap('录入完成')

  await phone.tap('筛选')
  await phone.type('库位编号： ', 'C-01-01')
  await phone.tap('确定')
  await phone.unsee('C-01-02')
  await phone.tap('C-01-01')
  await phone.see('126')
  await phone.tap('盘点')
  await phone.tap('一致')
  await phone.see('操作成功！')
  await phone.tap('盘点')
  await phone.tap('不一致')
  await phone.type('请输入准确的库存数量', '120')
  await phone.tap('提交')
  await phone.see('操作成功！')
  await phone.tap('返回')
  // whoever counts goes on in the list that he has narrowed
  await phone.see('C-01-01')
  await phone.unsee('C-01-02')

  await phone.tap('异常')
  await phone.tap('盘亏,处理中')
  await phone.tap('恢复正常')
  await phone.type('误差原因', '漏扫出库码')
  await phone.tap('提交报告')
  await phone.see('操作成功')
  await phone.tap('返回')
  await phone.tap('所有')
  await phone.see('账实一致')
  await phone.see('盘亏，处理完成')
  const { holds } = await office(plant.address)
  await holds('/lg/lgInvDeviationRecord?LOCATION_NB$eq=C-01-01&CHECKED_AMOUNT$eq=120', {
    locationNb: 'C-01-01',
    materialNb: '10001',
    materialName: '电子水泵EWP-60',
    systemAmount: 126,
    checkedAmount: 120,
    reason: '漏扫出库码',
    creator: '赵海涛',
    status: 2,
  })
})

journey('consumables go to the shelf, and from the application to the code to the counter', async plant => {
  const { read } = await office(plant.address)
  const { recievedAmount } = await read('/lg/lgCsFlow?MATERIAL_NB$eq=40013&STATUS$eq=1')
  const stock = 320 + Number(recievedAmount)
  const leader = await plant.phone('leader')
  const open = async (phone: Phone) => {
    await phone.tap('工作')
    await phone.tap('易耗品仓')
  }
  await open(leader)
  await leader.tap('防静电手套')
  await leader.tap('申领')
  await leader.type('申领数量：', '3')
  await leader.tap('确认')
  await leader.see('申请成功！')

  const store = await plant.phone('store')
  await open(store)
  await store.tap('存取')
  await tapOn(store, '防静电手套', '入库')
  await store.see('E-03-01')
  await store.tap('确认完成')
  await store.unsee('防静电手套')
  await store.tap('待取')
  await store.scrollTo('防静电手套')
  await store.tap('防静电手套')
  await store.tap('同意出货')
  await store.see('E-03-01')
  await pressInDeadSpot(store, '出货', 'POST', '/ma/maSparepart')
  await store.tap('已经记入')
  await store.see('待取')
  await store.unsee('防静电手套')
  await store.tap('返回')
  await store.see(`${stock - 3}`)

  const { randomCode, status } = await read('/lg/lgCsFlow?MATERIAL_NB$eq=40013&AMOUNT$eq=3&GMT_CREAT$orderBy=ASC')
  assert.equal(status, 9)
  assert.match(String(randomCode), /^[0-9A-Za-z]{6}$/)
  await leader.tap('防静电手套')
  await leader.tap('申领')
  await leader.tap('历史')
  await leader.see(String(randomCode))
  assert.equal((await read('/ma/maSparepart?MATERIAL_NB$eq=40013')).currentInventory, stock - 3)
})

journey('a tool is lent, handed on and brought back', async plant => {
  const shelf =
    '{"lineId":null,"locationNb":"T-01-01","materialNb":"50001","materailName":"壳体定位工装1号","qrcodeType":12}'
  const tool = '壳体定位工装1号'
  const borrow = async (phone: Phone) => {
    await phone.tap('工作')
    await phone.tap('工装夹具')
    await phone.tap('借出')
    await phone.tap('水泵总装线')
    await phone.tap('确认完成')
    await phone.tap('待还')
    await phone.see(tool)
  }
  const leader = await plant.phone('leader')
  plant.showToCamera(shelf)
  await borrow(leader)
  await tapOn(leader, tool, '移交')
  await leader.see('扫码转交')
  plant.showToCamera(await photograph(leader.page))

  const repair = await plant.phone('repair')
  await borrow(repair)
  await leader.page.touchscreen.tap(20, 100)
  await leader.unsee(tool)

  plant.showToCamera(shelf)
  await tapOn(repair, tool, '归还')
  await repair.see('归还成功')
  await repair.tap(tool)
  await repair.see('陈志强')
  await repair.see('移交日期')
  await repair.see('王建国')
  await repair.unsee('在持')
  const { holds } = await office(plant.address)
  const lent = { materialNb: '50001', materialName: tool, orgName: '水泵总装线', gmtUpDate: moment }
  const first = { operator: '陈志强', operatorId: person('leader').userId, isBorrow: 3 }
  await holds('/lg/lgTjFlow?MATERIAL_NB$eq=50001&IS_BORROW$eq=3', { ...lent, ...first })
  const second = { operator: '王建国', operatorId: person('repair').userId, isBorrow: 0 }
  await holds('/lg/lgTjFlow?MATERIAL_NB$eq=50001&IS_BORROW$eq=0', { ...lent, ...second })
})
