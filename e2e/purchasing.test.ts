/*
 * Follows purchases through the hands of several people, each on a phone of his own. In the first
 * journey two demands are merged into an order, the goods are received, inspected and stored, and
 * the bill is settled; the phones hand over by the order number and by a photographed code, so
 * their steps can't change places. The second journey creates a supplier with an offer and orders
 * from it. Both end by comparing the stored rows with what was typed.
 */
import type { Route } from 'playwright-core'
import { journey } from './harness.ts'
import { moment, office } from './harness/office.ts'
import { tapOn } from './harness/phone.ts'
import { photograph } from './harness/photo.ts'

journey('a demand becomes an order, the order a receipt, and the receipt a payment', async plant => {
  const { holds, read } = await office(plant.address)
  // Read before the demand is used up, to be compared with the arrival date of the finished order
  // at the end.
  const { deadline } = await read('/pur/purDemand?MATERIAL_NB$eq=30031&VOLUME$eq=300')
  const buyer = await plant.phone('buyer')
  await buyer.tap('工作')
  await buyer.tap('采购管理')
  await buyer.tap('采购需求')
  await buyer.tap('400')
  await buyer.tap('300')
  // The third demand is for another material. It must be refused without touching the two already
  // chosen: 400 + 300 make the 700 below.
  await buyer.tap('200')
  await buyer.see('不能合并处理两种不同的物料！')
  await buyer.tap('批量处理（ 已选择2项 ）')
  await buyer.see('700件')
  await buyer.tap('供应商全称： ')
  await buyer.tap(/^宏磁材料科技有限公司 .*价格14\.5元\/件/)
  // The price of the offer is filled in, and typing another one must replace it for this order.
  await buyer.holds('采购单价： ', '14.5')
  await buyer.type('订单编号：', 'CG-E2E-1')
  await buyer.type('采购单价： ', '14.35')
  // the order is saved, its answer gets lost, and so does what closes the demands
  const once = { times: 1 }
  // The request gets through and only the answer is lost, unlike the route for the demands, which
  // never reaches the backend. Both handlers work once, so a repeated request passes.
  const lose = async (route: Route) => {
    await route.fetch()
    await route.abort('connectionreset')
  }
  await buyer.page.route('**/pur/purOrder', lose, once)
  await buyer.page.route('**/pur/purDemand', route => route.abort('connectionreset'), once)
  await buyer.tap('提交订单')
  // Despite both failures the order must count as placed and its demands must be gone from the
  // list.
  await buyer.see('批量处理（ 已选择0项 ）')
  await buyer.unsee('300')
  await buyer.tap('返回')
  await buyer.tap('CG-E2E-1')
  await buyer.see('未交付')

  const store = await plant.phone('store')
  await store.tap('工作')
  await store.tap('原材料仓')
  await store.tap('收货')
  // The buyer's phone still shows the order opened above, and its code is what the store scans.
  // Don't move that phone before this point.
  plant.showToCamera(await photograph(buyer.page))
  await store.tap('扫码收货')
  await store.see('非免检产品，请将货物移至待检区')
  await store.tap('确认无误')
  await store.see('手工录入:')
  const quality = await plant.phone('quality')
  await quality.tap('工作')
  await quality.tap('来料检验')
  await quality.scrollTo('CG-E2E-1')
  await quality.tap('CG-E2E-1')
  // The goods need an inspection, so they are released here before the store puts them away.
  await quality.tap('放行')
  await quality.unsee('CG-E2E-1')
  await store.tap('返回')
  await store.tap('入库')
  await store.scrollTo('CG-E2E-1')
  // The button 入库 is taken from the row of this order, as the word alone may stand on the screen
  // more than once.
  await tapOn(store, 'CG-E2E-1', '入库')
  await store.tap('确认完成')
  await store.see('来料待入库')
  await store.unsee('CG-E2E-1')

  await buyer.tap('返回')
  await buyer.tap('CG-E2E-1')
  // Opened anew, the order shows what the others have done meanwhile: all 700 are in, before the
  // deadline.
  await buyer.see('提前交付完成')
  await buyer.see('700')
  await buyer.tap('返回')
  await buyer.tap('返回')
  await buyer.tap('应收应付')
  await buyer.tap('应付待处理')
  await buyer.tap('筛选')
  await buyer.type('订单编号： ', 'CG-E2E-1')
  await buyer.tap('确定')
  // 700 pieces for 14.35 yuan each
  await buyer.see('¥ 10045')
  await buyer.tap('CG-E2E-1')
  await buyer.see('是否确定款项已经结清？')
  await buyer.tap('确定')
  await buyer.unsee('¥ 10045')

  // The price is the one typed, not the 14.5 of the offer. Here it is kept in yuan, and the 700
  // stored pieces appear as depositAmount.
  await holds('/pur/purOrder?PUR_ORDER_NB$eq=CG-E2E-1', {
    purOrderNb: 'CG-E2E-1',
    supplierName: '宏磁材料科技有限公司',
    materialNb: '30031',
    materialName: '转子磁钢-60',
    unit: '件',
    unitPrice: 14.35,
    arriveDate: deadline,
    insExempted: 0,
    purAmount: 700,
    depositAmount: 700,
    paymentStatus: 1,
    status: 4,
  })
})

journey('a new supplier offers a material, and its first order is written by hand', async plant => {
  const { holds } = await office(plant.address)
  const phone = await plant.phone('buyer')
  await phone.tap('工作')
  await phone.tap('采购管理')
  await phone.tap('供应商')
  await phone.tap('添加')
  // The keys have to match the labels on the form to the character, including the colon and the
  // space at the end.
  const company = {
    '供应商全称： ': '恒通弹簧有限公司',
    '销售人员： ': '周敏',
    '销售电话 ': '13800000001',
    '销售邮箱： ': 'sale@hengtong.example',
    '售后人员： ': '何平',
    '售后电话： ': '13800000002',
    '售后邮箱： ': 'service@hengtong.example',
    '供应商开户行： ': '工商银行平湖支行',
    '开户行账号： ': '6222000000000001',
    '机构代码： ': 'HT-0573',
    '供应商地址： ': '平湖市新凯路8号',
  }
  for (const [label, text] of Object.entries(company)) await phone.type(label, text)
  await phone.tap('保存')
  await phone.tap('恒通弹簧有限公司')
  await phone.tap('添加原料供应（QCCCD）信息')
  await phone.type('物料名称：', '包装纸箱')
  await phone.type('物料编号: ', '30131')
  await phone.type('采购单价： ', '3.9')
  // Nobody types the unit; it appears once the material is entered, and it is stored with the
  // offer.
  await phone.see('元/个')
  await phone.tap('B级供应商')
  await phone.tap('免检')
  await phone.tap('添加图片')
  await phone.pickPicture('图片库')
  // The picture must have arrived before the offer is saved, since its address is part of the
  // stored row.
  await phone.see('查看图片1')
  await phone.tap('保存')

  await phone.type('输入物料名称关键字 模糊搜索', '纸箱')
  await phone.tap('搜索')
  await phone.see('恒通弹簧有限公司')
  // Ordering from the search result takes over supplier, material and price, so only amount, date
  // and number are left to enter.
  await phone.tap('采购')
  await phone.see('元/个')
  await phone.type('订购数量： ', '120')
  // Accepts the time the picker proposes, which is why the stored date is only checked as a
  // moment.
  await phone.tap('到货时间： ')
  await phone.tap('确定')
  await phone.type('订单编号：', 'CG-E2E-2')
  await phone.tap('保存')
  await phone.tap('CG-E2E-2')
  await phone.tap('编辑')
  await phone.type('订购数量： ', '150')
  await phone.tap('保存')
  await phone.see('150')

  // Shared by the checks of the offer and of the order, which must agree in these fields.
  const offered = { materialNb: '30131', materialName: '包装纸箱', unit: '个', unitPrice: 3.9, insExempted: 1 }
  // Counts on the new supplier getting the id 8, which the offer has to name as well.
  await holds('/pur/purSupplierInfo?ID$eq=8', {
    supplierName: '恒通弹簧有限公司',
    salesman: '周敏',
    saleMobile: '13800000001',
    saleEmail: 'sale@hengtong.example',
    afterSaleMan: '何平',
    afterSaleMobile: '13800000002',
    afterSaleEmail: 'service@hengtong.example',
    banker: '工商银行平湖支行',
    bankAccount: '6222000000000001',
    orgCode: 'HT-0573',
    supplierAddress: '平湖市新凯路8号',
  })
  await holds('/pur/purQcccd?SUPPLIER_ID$eq=8', {
    ...offered,
    supplierId: 8,
    supplierName: '恒通弹簧有限公司',
    supplyClass: 'B',
    imgUrl: /\/Qcccd\//,
  })
  // The amount is that of the correction, 150, and not the 120 first saved.
  await holds('/pur/purOrder?PUR_ORDER_NB$eq=CG-E2E-2', {
    ...offered,
    supplierName: '恒通弹簧有限公司',
    purOrderNb: 'CG-E2E-2',
    purAmount: 150,
    arriveDate: moment,
    paymentStatus: 0,
    status: 0,
  })
})
