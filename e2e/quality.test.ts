/*
 * Walks through the inspection of goods and products, each time from the screen to the stored row.
 * The first journey sends two deliveries to the inspector, who rejects one and releases the other,
 * and the store then has to find each in the right list. The second takes a sample during
 * production and records a kind of flaw with a picture. The third creates an inspection type, uses
 * it for an item, changes the item and deletes it.
 */
import assert from 'node:assert/strict'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'
import { tapOn } from './harness/phone.ts'
import { photograph } from './harness/photo.ts'

journey('of two deliveries one passes its inspection and the other goes back', async plant => {
  const { add, holds, read } = await office(plant.address)
  // Both orders share everything but their number, which the loop adds. With insExempted 0 the
  // goods have to go to inspection.
  const order = {
    supplierName: '瑞丰精密压铸有限公司',
    materialNb: '30051',
    materialName: '电机端盖-60',
    purAmount: 100,
    arriveDate: Date.now(),
    insExempted: 0,
    status: 0,
  }
  const store = await plant.phone('store')
  await store.tap('工作')
  await store.tap('原材料仓')
  await store.tap('收货')
  // Each order is put into the backend first, because the receipt typed by hand refers to its
  // number.
  for (const purOrderNb of ['CG-88', 'CG-89']) {
    await add('/pur/purOrder', { ...order, purOrderNb })
    await store.type('订单号：', purOrderNb)
    await store.type('收货数量：', '100')
    await store.tap('录入完成')
    await store.see('非免检产品，请将货物移至待检区')
    await store.tap('确认无误')
    // The entry form is back, so the next number can be typed.
    await store.see('手工录入:')
  }
  // the same delivery note once more
  await store.type('订单号：', 'CG-89')
  await store.type('收货数量：', '100')
  await store.tap('录入完成')
  await store.see('100 / 100')
  await store.tap('确认无误')
  // Of the 100 ordered 100 have already come, so another 100 would be too many and the store is
  // asked first.
  await store.see('订单共 100，此前已到货 100，本次再收 100。是否继续？')
  // Declined, so that CG-89 keeps its single receipt for the steps below.
  await store.tap('取消')
  await store.tap('返回')
  await store.tap('返回')

  const inspector = await plant.phone('quality')
  await inspector.tap('工作')
  await inspector.tap('来料检验')
  await inspector.scrollTo('CG-88')
  await inspector.tap('CG-88')
  await inspector.see('检验二维码： ')
  // The inspector's phone photographs its own screen and scans the code after going back, which
  // leads to the same delivery as the tap in the list.
  plant.showToCamera(await photograph(inspector.page))
  await inspector.tap('返回')
  await inspector.tap('扫码检验')
  await inspector.tap('砂眼与磕碰')
  await inspector.tap('不符合要求')
  await inspector.type('缺陷描述： ', '密封面有砂眼')
  await inspector.type('缺陷数量： ', '3')
  await inspector.tap('添加图片')
  await inspector.pickPicture('图片库')
  // Wait for the picture before submitting; the stored row is expected to hold its address.
  await inspector.see('查看图片1')
  await inspector.tap('提交')
  await inspector.see('不符合要求')
  await inspector.tap('安装孔间距')
  await inspector.tap('符合要求')
  await inspector.tap('提交')
  await inspector.unsee('安装孔间距')
  await inspector.tap('返回')

  await inspector.scrollTo('CG-88')
  await inspector.tap('CG-88')
  // Opened again, the delivery must show the flaw recorded before, which is the reason for sending
  // it back.
  await inspector.see('密封面有砂眼')
  await inspector.see('查看图片1')
  await inspector.tap('退货')
  await inspector.unsee('CG-88')
  await inspector.scrollTo('CG-89')
  await inspector.tap('CG-89')
  await inspector.tap('放行')
  await inspector.unsee('CG-89')

  await store.tap('入库')
  await store.scrollTo('CG-89')
  // Checked after CG-89 has appeared, because a list that isn't loaded yet would lack CG-88 too.
  await store.unsee('CG-88')
  await store.tap('返回')
  await store.tap('退货')
  await store.scrollTo('CG-88')
  // Here 退货 is the button in the row of CG-88, not the entry tapped two steps before.
  await tapOn(store, 'CG-88', '退货')
  await store.tap('已完成')
  await store.unsee('CG-88')
  // what the buyer sees of it
  assert.equal((await read('/pur/purOrder?PUR_ORDER_NB$eq=CG-88')).returnAmount, 100)
  // The id of the receipt is what links the inspection results to it.
  const { id } = await read('/lg/lgRmFlow?ORDER_NB$eq=CG-88')
  const article = { supplier: order.supplierName, materialNb: order.materialNb, materialName: order.materialName }
  await holds(`/lg/lgRmFlow?ID$eq=${id}`, {
    ...article,
    orderNb: 'CG-88',
    recievedAmount: 100,
    isOntime: 1,
    status: 5,
    creator: '赵海涛',
  })
  // Narrowed by type as well, because two items of this delivery were inspected. The result is
  // kept as text, and 0 stands for the failed item.
  await holds(`/qa/qaIir?RM_FLOW_ID$eq=${id}&INS_TYPE$eq=外观`, {
    ...article,
    rmFlowId: id,
    insType: '外观',
    insName: '砂眼与磕碰',
    insSpec: '密封面无砂眼，其他面直径不大于0.5mm',
    insResult: '0',
    ncDisc: '密封面有砂眼',
    ncNb: 3,
    insImg: /\/IIS\//,
  })
})

journey('a sample is taken by the standards of its product, and a flaw is described with a photo', async plant => {
  const phone = await plant.phone('quality')
  await phone.tap('工作')
  await phone.tap('在线抽检')
  await phone.tap('新建')
  // The name is made up while the number is that of a known product. So the standards must be
  // found by the number, and the stored sample by the name.
  await phone.type('产品名称', '试制水泵')
  await phone.type('产品编号', '10001')
  await phone.tap('水泵总装线')
  await phone.tap('确定')
  await phone.see('密封面及外露面无划伤')
  await phone.tap('不符合要求')
  await phone.type('缺陷描述： ', '壳体有两处划伤')
  await phone.tap('提交')
  await phone.tap('试制水泵')
  await phone.see('壳体有两处划伤')
  // The inspector isn't typed anywhere; the name comes from the account that is signed in.
  await phone.see('郑洁')
  await phone.tap('返回')
  await phone.tap('返回')
  const { holds } = await office(plant.address)
  // No picture was added to this sample, which is stored as the text of an empty list and not as
  // null.
  await holds('/qa/qaRcr?MATERIAL_NAME$eq=试制水泵', {
    lineId: 22,
    lineName: '水泵总装线',
    materialNb: '10001',
    materialName: '试制水泵',
    insResult: '0',
    ncDisc: '壳体有两处划伤',
    ncImg: '[]',
    inspector: '郑洁',
  })

  await phone.tap('缺陷识别')
  await phone.tap('新增')
  await phone.type('缺陷名称： ', '缩水')
  await phone.tap('添加图片')
  await phone.pickPicture('图片库')
  await phone.see('查看图片1')
  await phone.tap('提交')
  await phone.see('缩水')
  // Opens the uploaded picture and closes it again, so it has to be usable and not merely counted.
  await phone.tap('查看图片1')
  await phone.tap('关闭图片')
  await phone.tap('删除缩水')
  await phone.tap('确定')
  await phone.unsee('缩水')
})

journey('inspection types and items are set up', async plant => {
  const phone = await plant.phone('quality')
  await phone.tap('知识引擎')
  await phone.tap('检验类别')
  await phone.tap('新增')
  await phone.type('类别名称', '清洁度')
  await phone.tap('确定')
  await phone.see('清洁度')
  await phone.tap('返回')

  await phone.tap('检验项目')
  await phone.tap('新增')
  await phone.type('物料名称', '水泵滤网')
  await phone.tap('检验类别：')
  // The type created a moment ago must be offered here without a new start.
  await phone.tap('清洁度')
  await phone.tap('确定')
  await phone.type('检验项目', '残留颗粒')
  await phone.tap('确定')
  // The list is narrowed to the new type, which only this item has, so the item is easy to reach.
  await phone.tap('筛选')
  await phone.tap('清洁度')
  await phone.tap('确定')
  await phone.tap('残留颗粒')
  await phone.see('水泵滤网')
  await phone.tap('编辑')
  await phone.type('检验要求', '不大于600μm')
  await phone.tap('确定')
  // After the change the filter is set once more and the item opened again, so the text comes from
  // the saved item.
  await phone.tap('筛选')
  await phone.tap('清洁度')
  await phone.tap('确定')
  await phone.tap('残留颗粒')
  await phone.see('不大于600μm')
  await phone.tap('删除')
  await phone.tap('确定')
  await phone.see('检验项目管理')
})
