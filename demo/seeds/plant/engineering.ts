/*
 * Turns the recipes into product, material and work instruction tables, then adds shifts and
 * teams. For each recipe the line's stations are walked twice: once here for the materials, once
 * in the station helper for instructions and checks. That helper is exported and accepts other
 * instructions, so it can set up a product outside this seed. Teams are written one row per
 * member, and the attendance seed reads them back, so this one must run before it.
 */
import type { Db, Seed } from '../../db.ts'
import { clock } from '../time.ts'
import { recipes } from './goods.ts'
import { lines, type Line } from './organisation.ts'
import { photo, type Picture } from './pictures.ts'
import { staff } from './staff.ts'
import type { Person } from './staff.ts'

/** How each station does its work, in how many seconds. */
export const instructions: Record<string, [seconds: number, text: string]> = {
  定子压装: [
    42,
    '1. 将定子铁芯放入压装治具，缺口对准定位销\n2. 两侧放入绝缘骨架，确认无翘起\n3. 双手按启动，压装完成后取出\n4. 检查骨架与铁芯间隙不大于0.2mm',
  ],
  绕组焊接: [45, '1. 确认线头已去漆\n2. 将线头插入端子槽并压紧\n3. 关闭防护门，启动激光焊接\n4. 目视焊点饱满、无虚焊'],
  转子动平衡: [40, '1. 装入转子并锁紧夹头\n2. 启动测量，按提示位置去重\n3. 剩余不平衡量不大于0.5g·mm为合格'],
  轴承压入: [36, '1. 轴承标识面朝外放入压头\n2. 启动压装，观察压力曲线在绿色区域内\n3. 手转轴承应灵活无卡滞'],
  电机合装: [44, '1. 定子、转子依次放入端盖\n2. 注意磁力吸附，防止夹手\n3. 合装后手转轴伸应无擦碰声'],
  耐压测试: [38, '1. 连接测试夹，关闭安全罩\n2. 施加1500V，保持3秒\n3. 漏电流不大于1mA为合格，不合格品放入红箱'],
  电机下线: [30, '1. 激光打标后扫码确认\n2. 粘贴电机标签，位置偏差不大于1mm\n3. 放入周转箱，每箱20台'],
  壳体上线: [40, '1. 目视壳体无砂眼、磕碰\n2. 扫描壳体二维码，绑定工单\n3. 放入托盘，出水口朝右'],
  电机装入: [43, '1. 核对电机型号与工单一致\n2. 机械手取放电机，确认线束未被压住\n3. 轻按电机，确认已到底'],
  叶轮装配: [45, '1. 叶轮放入热压治具\n2. 启动热压，温度180±5℃\n3. 测量压装深度12.0±0.1mm'],
  密封圈装配: [38, '1. 密封圈均匀涂抹硅脂\n2. 装入壳体凹槽，不得扭曲\n3. 目视一圈，确认无漏装'],
  控制板装配: [46, '1. 佩戴防静电手环\n2. 控制板插入接插件，听到“咔”声\n3. 点胶轨迹连续、无断胶'],
  螺钉锁付: [44, '1. 盖板对准螺孔\n2. 启动自动锁付，扭力2.0±0.2N·m\n3. 漏锁或滑牙时按“按灯”呼叫维修'],
  性能测试: [46, '1. 接好进出水管和电源插头\n2. 启动测试，流量、噪声、电流全部为绿色方可放行\n3. 取下后装防尘帽'],
  包装下线: [35, '1. 检查外观和标签\n2. 每箱10台，放入隔板和合格证\n3. 封箱后贴箱唛，放至栈板'],
}

/**
 * The order of the fields must match the destructuring in the station helper: all five are
 * strings, so a swap would pass the type check.
 */
type Check = [kind: string, point: string, standard: string, method: string, reaction: string]
const firstChecks: Check[] = [
  ['设备点检', '急停按钮与安全门', '按下急停或打开安全门，设备立即停止', '动作试验', '停止使用，按灯呼叫设备故障'],
  ['设备点检', '气源压力', '0.5～0.6MPa', '查看压力表', '调整减压阀，仍不合格时按灯'],
  ['物料核对', '物料编号与工单', '标签、实物、工单三者一致', '扫码核对', '隔离错料，按灯呼叫物料短缺'],
  ['首件检验', '首件外观和关键尺寸', '符合作业指导书要求，连续3件合格', '目视、卡尺', '停止生产，按灯呼叫质量异常'],
]

/** How each station of a line makes a product, and what is looked at before the first piece. */
export const setUpStations = (
  db: Db,
  { nb }: { nb: string },
  line: (typeof lines)[Line],
  shown: Picture,
  work = instructions,
) => {
  const gmtCreat = clock(Date.now()).at(180, 9)
  for (const opStation of line.stations) {
    // The instructions passed in must cover every station of the line; a missing one throws here,
    // after earlier stations have been written.
    const [ct, wi] = work[opStation]!
    const subject = { gmtCreat, lineId: line.id, materialNb: nb, opStation }
    // The photos are requested anew for each station, the bench first and the given picture
    // second.
    const keyPointPics = JSON.stringify([photo(db, 'bench'), photo(db, shown)])
    db.table('/prd/prdWi').insert({ ...subject, wi, ct, keyPointPics })
    // The checks are the same for every station and are numbered from 1 in list order.
    db.table('/prd/prdStartCheck').insertAll(
      firstChecks.map(([checkType, checkPoint, checkSpecs, checkMethod, reactPlan], order) => ({
        ...subject,
        checkType,
        sequence: order + 1,
        checkPoint,
        checkSpecs,
        checkMethod,
        reactPlan,
      })),
    )
  }
}

/** What production engineers set up for the lines: products, recipes, instructions, checks, shifts and teams. */
export const engineering: Seed = db => {
  const { at } = clock(Date.now())
  const written = { gmtCreat: at(180, 9) }
  recipes.forEach(({ product, line, children, make }, place) => {
    const head = { lineId: line.id, parentNb: product.nb, parentName: product.name }
    // A recipe with a made part is the pump, which has no consuming line; the other feeds the pump
    // line. The line is as slow as its slowest station: with stations of 42 and 45 seconds, the
    // cycle time is 45.
    db.table('/prd/prdProductLineInfo').insert({
      ...written,
      lineId: line.id,
      lineName: line.orgName,
      consumerId: make ? null : lines.pump.id,
      materialNb: product.nb,
      materialName: product.name,
      unit: product.unit,
      ct: Math.max(...line.stations.map(station => instructions[station]![0])),
      fglt: make ? 25 : 18,
      setUpTime: make ? 20 : 30,
      mpsOrder: place + 1,
      status: 1,
      fstWipRatio: 1,
    })
    for (const station of line.stations) {
      // A part whose station is not on this line matches in no round and gets no row.
      const own = children.filter(part => part.station === station)
      const rows = own.map(part => ({
        childNb: part.nb,
        childName: part.name,
        childAmount: part.amount,
        childUnit: part.unit,
        childBomCost: part.cost,
        isDirMt: part.supplier === 'packaging' ? 0 : 1,
        isChildMake: 0,
        hasChildStock: 1,
        hasLrs: 1,
        childDeliveryLt: 30,
        lfSiteSn: part.site,
      }))
      // The motor made in house is not among the bought children, so it is added by hand at the
      // station that fits it. Its flags differ from theirs: made, and without hasLrs.
      if (make && station === '电机装入')
        rows.push({
          childNb: make.nb,
          childName: make.name,
          childAmount: 1,
          childUnit: make.unit,
          childBomCost: make.cost,
          isDirMt: 1,
          isChildMake: 1,
          hasChildStock: 1,
          hasLrs: 0,
          childDeliveryLt: 20,
          lfSiteSn: line.id * 100 + 90,
        })
      // Small amounts count as one for the stock limits: an amount of 0.05 gives 200 and 40, an
      // amount of 4 gives 800 and 160.
      db.table('/prd/prdBom').insertAll(
        rows.map(row => ({
          ...written,
          ...head,
          opName: station,
          isFirstOp: station === line.stations[0] ? 1 : 0,
          ...row,
          trainNb: make ? '2' : '1',
          siteMaxStock: 200 * Math.max(1, row.childAmount),
          siteSafetyStock: 40 * Math.max(1, row.childAmount),
        })),
      )
    }
    // A recipe without a made part shows the motor; pumps show the large picture only above a
    // power of 100.
    setUpStations(db, product, line, make ? (make.power > 100 ? 'largePump' : 'smallPump') : 'motor')
  })
  db.table('/prd/prdWrt').insertAll([
    { lineId: lines.motor.id, shifts: 1, shiftDurance: 600, breakTimeLength: 60 },
    { lineId: lines.pump.id, shifts: 2, shiftDurance: 480, breakTimeLength: 45 },
  ])
  const member = ({ userId, name, station }: Person) => ({ memberId: userId, memberName: name, workStation: station })
  for (const person of staff) {
    const { line, team, title } = person
    if (line && team)
      db.table('/hr/orgTeam').insert({ orgId: line.id, orgName: line.orgName, teamName: team, ...member(person) })
    // Independent of the condition before it, so a technician with a line and a team would get two
    // rows. This team has no orgId, and the attendance seed recognises it by the name 其他 to give
    // it office hours.
    if (title === '维修技师') db.table('/hr/orgTeam').insert({ orgName: '其他', teamName: '维修班', ...member(person) })
  }
}
