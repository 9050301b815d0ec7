import { person } from '../demo/seeds/plant/staff.ts'
import { journey } from './harness.ts'
import { office } from './harness/office.ts'
import type { Phone } from './harness/phone.ts'

/** Chooses in the panel that a row opens, and closes the panel where the choice does not. */
const choose = async (phone: Phone, row: string, choice: string, { stays = false } = {}) => {
  await phone.tap(row)
  await phone.tap(choice)
  if (stays) await phone.tap('确定')
}

const line = '水泵总装线'

journey(
  'an engineer sets up a line from nothing',
  async plant => {
    const phone = await plant.phone('engineer')
    await phone.tap('知识引擎')

    await phone.tap('产线工位')
    await phone.see('暂无')
    for (const station of ['叶轮装配', '性能测式']) {
      await phone.tap('新增')
      await choose(phone, '产线名称', line, { stays: true })
      await phone.type('工位名称', station)
      await phone.tap('确定')
      await phone.see(station)
    }
    await phone.tap('性能测式')
    await phone.type('工位名称', '性能测试')
    await phone.tap('确定')
    await phone.tap('性能测试')
    await phone.tap('获取二维码')
    await phone.tap('按计划生产')
    await phone.tap('末尾工序')
    await phone.tap('生成二维码')
    await phone.see(/水泵总装线 +性能测试/)
    await phone.tap('关闭')
    await phone.tap('返回')
    await phone.tap('返回')
    await phone.tap('返回')

    await phone.tap('产线能力')
    await phone.tap('新增')
    await choose(phone, '产线名称', line)
    await phone.type('产品名称', '电子水泵')
    await phone.type('产品编号', '10001')
    await phone.type('计量单位(必须与对应库存单位一致)', '台')
    await phone.type('循环时间（秒）', '45')
    await phone.tap('确定')
    await phone.tap('电子水泵')
    await phone.see('45秒')
    await phone.see('正常')
    await phone.tap('编辑')
    await phone.type('循环时间（秒）', '40')
    await phone.tap('确定')
    // the next edit starts from what was saved
    await phone.see('40秒')
    await phone.tap('编辑')
    await phone.type('制程周期（分钟）', '25')
    await phone.tap('确定')
    await phone.see('25分钟')
    await phone.see('40秒')
    await phone.tap('返回')
    await phone.tap('返回')

    await phone.tap('生产班制')
    await phone.tap('新增')
    await choose(phone, '产线名称', line, { stays: true })
    await phone.type('每日班次', '2')
    await phone.type('每班时长', '480')
    await phone.tap('确定')
    await phone.see('480分钟')
    await phone.see(line)
    await phone.tap('返回')

    await phone.tap('生产BOM')
    await phone.tap('新增')
    await choose(phone, '产线名称', line, { stays: true })
    await choose(phone, '工位名称', '叶轮装配', { stays: true })
    await phone.type('产品名称', '电子水泵')
    await phone.type('产品编号', '10001')
    await phone.type('子件名称', '叶轮')
    await phone.see('台')
    await phone.tap('确定')
    await phone.tap('叶轮')
    await phone.see('子件是否直接物料')
    await phone.tap('返回')
    await phone.tap('返回')

    await phone.tap('启动首检')
    await phone.tap('新增')
    await choose(phone, '产线名称', line, { stays: true })
    await choose(phone, '工位名称', '叶轮装配', { stays: true })
    await phone.type('检查类型', '设备点检')
    await phone.type('检查项目', '急停按钮')
    await phone.tap('增加')
    await phone.tap('确定')
    await phone.tap('设备点检')
    await phone.tap('删除')
    await phone.tap('确定')
    // the second block was left empty
    await phone.unsee('设备点检')
    await phone.see('启动首检')
    await phone.tap('返回')

    await phone.tap('作业指导')
    await phone.tap('新增')
    await choose(phone, '产线名称', line)
    await phone.type('产品编号', '10001')
    await choose(phone, '增加', '叶轮装配')
    await phone.type('作业指导', '叶轮放入热压治具')
    await phone.tap('添加图片')
    await phone.pickPicture('图片库')
    await phone.see('删除图片1')
    await phone.tap('确定')
    await phone.tap('叶轮装配')
    await phone.see('查看图片1')
    await phone.tap('删除')
    await phone.see('您将删除该项，删除后不可恢复')
    await phone.tap('确定')
    await phone.see('暂无')
    await phone.tap('返回')

    await phone.tap('出勤班组')
    await phone.tap('新增')
    await choose(phone, '组织单元', line)
    await phone.type('班组代号', '甲班')
    await choose(phone, '增加成员', '李晓燕', { stays: true })
    await choose(phone, '李晓燕', '叶轮装配')
    await phone.tap('确定')
    await phone.tap('甲班')
    await phone.see('组员　李晓燕')
    await phone.tap('返回')
    await phone.tap('返回')

    await phone.tap('线边超市')
    await phone.tap('新增')
    await choose(phone, '所属产线', line)
    await phone.type('物料名称', '叶轮')
    await phone.type('物料编号', '30001')
    await phone.type('配送站点', '7')
    await phone.type('最大库存', '200')
    await phone.tap('确定')
    await phone.tap('叶轮')
    await phone.tap('获取二维码')
    await phone.tap('生成二维码')
    await phone.see('库位编号：7')

    const { holds } = await office(plant.address)
    const ofLine = { lineId: 22, lineName: line }
    await holds('/prd/prdProductLineInfo', {
      ...ofLine,
      materialNb: '10001',
      materialName: '电子水泵',
      unit: '台',
      ct: 40,
      fglt: 25,
      fstWipRatio: 1,
      status: 1,
    })
    await holds('/prd/prdBom', {
      lineId: 22,
      opName: '叶轮装配',
      parentNb: '10001',
      parentName: '电子水泵',
      childName: '叶轮',
      isFirstOp: 0,
      isDirMt: 1,
      isChildMake: 0,
      hasChildStock: 0,
      hasLrs: 0,
    })
    await holds('/prd/prdWrt', { lineId: 22, shifts: 2, shiftDurance: 480 })
    await holds('/hr/orgTeam', {
      orgId: 22,
      orgName: line,
      teamName: '甲班',
      memberId: person('operator').userId,
      memberName: '李晓燕',
      workStation: '叶轮装配',
    })
    await holds('/prd/prdLineRmStock', {
      lineId: 22,
      materialNb: '30001',
      materialName: '叶轮',
      lfSiteSn: 7,
      maxInv: 200,
    })
  },
  { seed: 'empty-line' },
)

journey('a filter holds on the next pages too', async plant => {
  const phone = await plant.phone('engineer')
  await phone.tap('知识引擎')
  await phone.tap('生产BOM')
  await phone.see('加载更多...')
  await phone.tap('筛选')
  await phone.tap('电机装配线')
  await phone.tap('确定')
  await phone.scrollTo('- 我是有底线的 -')
  // without the filter the list would end with the other line
  await phone.see('电机装配线')
  await phone.unsee(line)
})
