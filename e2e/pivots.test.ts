/*
 * Lets one phone show a printed code and another one scan it, and checks that the page behind the
 * code tells the expected facts. The first journey goes through six stores and compares the stock
 * in the list with the stock after the scan. The second feeds the camera with the text of a code
 * instead of a photo. The camera has to get its picture before 扫码 is tapped.
 */
import { journey } from './harness.ts'
import { photograph } from './harness/photo.ts'

/**
 * Here place is the location tapped in the list, pivot the title expected after the scan, and last
 * a text far down the page, which proves that the page is filled to its end.
 */
const stores = [
  { store: '制成品库', place: 'C-01-01', stock: '120', pivot: '制成品数据透视', last: '# 抽检缺陷（本月）' },
  { store: '半成品库', place: 'B-01-01', stock: '48', pivot: '半成品数据透视', last: '# 抽检缺陷（本月）' },
  { store: '原材料库', place: 'A-01-01', stock: '863', pivot: '原料数据透视', last: '# 交付异常（全年）' },
  { store: '易耗品库', place: 'E-01-01', stock: '12', pivot: '易耗品数据透视', last: '# 交付异常（全年）' },
  { store: '线边超市', place: '2101', stock: '102', pivot: '线边物料数据透视', last: '# 盘点异常' },
  { store: '退回品库', place: 'R-01-01', stock: '28', pivot: '退回品数据透视', last: '# 盘点异常' },
]

journey('the printed code of a location tells the same stock as the list of its store', async plant => {
  const engineer = await plant.phone('engineer')
  const manager = await plant.phone('manager')
  await manager.tap('工作')
  for (const { store, place, stock, pivot, last } of stores) {
    await engineer.tap('知识引擎')
    await engineer.tap(store)
    await engineer.tap(place)
    await engineer.see(stock)
    await engineer.tap('获取二维码')
    // what a camera sees worst
    await engineer.tap('粉色')
    await engineer.tap('生成二维码')
    // The photo must not be taken earlier: this text shows that the code of this location is
    // there.
    await engineer.see(`库位编号：${place}`)
    plant.showToCamera(await photograph(engineer.page))
    // Loads the app anew, so that the next round can begin at 知识引擎 again.
    await engineer.page.goto(plant.address)

    await manager.tap('扫码')
    await manager.see(pivot)
    await manager.see(place)
    await manager.see(stock)
    await manager.scrollTo(last)
    // Goes back to where 扫码 can be tapped in the next round.
    await manager.tap('返回')
  }
})

journey('a machine and a meeting room tell about themselves', async plant => {
  plant.showToCamera('{"equipmentId":2,"equipmentName":"绕组激光焊机","qrcodeType":8}')
  const phone = await plant.phone('manager')
  await phone.tap('工作')
  await phone.tap('扫码')
  await phone.see('ZC-2020-002')
  await phone.see('华曜激光')
  await phone.scrollTo('气源三联件')
  await phone.tap('返回')

  // Replaces the code of the machine, which the next scan would otherwise read again.
  plant.showToCamera('{"roomId":1,"roomName":"启明会议室","qrcodeType":9}')
  await phone.tap('扫码')
  await phone.see('投影仪、视频会议')
  await phone.see('产销协调会')
  // Matches only the beginning, so the rate behind it may be anything.
  await phone.scrollTo(/^利用率/)
})
