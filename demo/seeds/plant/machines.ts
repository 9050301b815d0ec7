/*
 * Describes the machine park and plants it in the maintenance tables. Machines are listed by line
 * and name their wear parts; each part belongs to a technical system, and each system has one
 * standard check. The seed follows that chain to write a machine's own row, the rows of its parts
 * and its checklist. Dates, asset numbers and check intervals are computed from a machine's
 * position, so they come out varied without any chance.
 */
import type { Seed } from '../../db.ts'
import { clock } from '../time.ts'
import { lines } from './organisation.ts'
import type { Line } from './organisation.ts'

/**
 * The type System is taken from this list, so a new entry does not compile until `checks` covers
 * it too.
 */
export const systems = ['机械系统', '电气系统', '气动系统', '控制系统', '光学系统'] as const
type System = (typeof systems)[number]

/** What wears out: the same part sits in several machines and lies once in the consumables store. */
export const wearParts = {
  电磁阀: { system: '气动系统', model: 'DCF-210', maker: '宁和气动', stock: 12, safe: 4, max: 20 },
  气缸: { system: '气动系统', model: 'QG-32X100', maker: '宁和气动', stock: 6, safe: 2, max: 10 },
  夹爪: { system: '气动系统', model: 'JZ-16', maker: '宁和气动', stock: 0, safe: 2, max: 8 },
  接近开关: { system: '电气系统', model: 'JK-M12', maker: '明测传感', stock: 26, safe: 10, max: 40 },
  伺服驱动器: { system: '电气系统', model: 'SF-750W', maker: '恒驱自动化', stock: 2, safe: 2, max: 4 },
  加热棒: { system: '电气系统', model: 'JR-300W', maker: '恒驱自动化', stock: 9, safe: 4, max: 12 },
  压力传感器: { system: '控制系统', model: 'YL-1MPA', maker: '明测传感', stock: 5, safe: 3, max: 8 },
  触摸屏: { system: '控制系统', model: 'HM-070', maker: '恒驱自动化', stock: 1, safe: 1, max: 2 },
  同步带: { system: '机械系统', model: 'TB-5M-600', maker: '联传机械', stock: 14, safe: 6, max: 20 },
  滚珠丝杠: { system: '机械系统', model: 'GS-1605', maker: '联传机械', stock: 3, safe: 1, max: 4 },
  电批头: { system: '机械系统', model: 'PT-T10', maker: '联传机械', stock: 85, safe: 30, max: 80 },
  保护镜片: { system: '光学系统', model: 'GX-20', maker: '华曜激光', stock: 18, safe: 10, max: 30 },
} satisfies Record<string, { system: System; model: string; maker: string; stock: number; safe: number; max: number }>
/**
 * Ties the part names in the machine list to the keys above; a misspelt part fails to compile.
 */
export type WearPart = keyof typeof wearParts

type Machine = [station: string, name: string, model: string, maker: string, value: number, parts: WearPart[]]

/**
 * Each line needs its list. The order counts, since asset numbers and dates follow from it.
 */
const park: Record<Line, Machine[]> = {
  motor: [
    ['定子压装', '定子伺服压机', 'SYJ-50', '联传机械', 268000, ['滚珠丝杠', '伺服驱动器', '压力传感器']],
    ['绕组焊接', '绕组激光焊机', 'JGH-1000', '华曜激光', 586000, ['保护镜片', '夹爪', '触摸屏']],
    ['转子动平衡', '转子动平衡机', 'DPH-5', '明测传感', 325000, ['同步带', '接近开关', '伺服驱动器']],
    ['轴承压入', '轴承压装机', 'ZYJ-20', '联传机械', 156000, ['气缸', '压力传感器', '接近开关']],
    ['电机合装', '电机合装专机', 'HZJ-300', '恒驱自动化', 412000, ['夹爪', '电磁阀', '伺服驱动器']],
    ['耐压测试', '耐压绝缘测试仪', 'NYC-5K', '明测传感', 68000, ['触摸屏', '接近开关']],
    ['电机下线', '激光打标机', 'JGD-30', '华曜激光', 95000, ['保护镜片', '同步带']],
  ],
  pump: [
    ['壳体上线', '壳体上料机', 'SLJ-12', '恒驱自动化', 138000, ['气缸', '接近开关', '电磁阀']],
    ['电机装入', '电机装入机械手', 'JXS-6', '恒驱自动化', 296000, ['夹爪', '伺服驱动器', '同步带']],
    ['叶轮装配', '叶轮热压机', 'RYJ-10', '联传机械', 174000, ['加热棒', '气缸', '压力传感器']],
    ['密封圈装配', '密封圈涂脂装配机', 'TZJ-8', '恒驱自动化', 118000, ['电磁阀', '气缸', '接近开关']],
    ['控制板装配', '控制板点胶机', 'DJJ-400', '恒驱自动化', 142000, ['加热棒', '电磁阀', '触摸屏']],
    ['螺钉锁付', '自动锁螺丝机', 'SLS-600', '联传机械', 186000, ['电批头', '电磁阀', '伺服驱动器']],
    ['性能测试', '水泵性能测试台', 'XNC-200', '明测传感', 468000, ['压力传感器', '触摸屏', '电磁阀']],
    ['性能测试', '气密检漏仪', 'QMJ-3', '明测传感', 82000, ['压力传感器', '气缸']],
    ['包装下线', '封箱打包机', 'FXJ-50', '联传机械', 56000, ['加热棒', '同步带', '接近开关']],
  ],
}

/**
 * One flat list, motor line first, then pumps. A station does not identify a machine, as 性能测试 has
 * two of them; the name does.
 */
export const machines = (Object.keys(park) as Line[]).flatMap(line =>
  park[line].map(([station, name, model, maker, value, parts]) => ({
    line: lines[line],
    station,
    name,
    model,
    maker,
    value,
    parts,
  })),
)

/**
 * One check for each system, the same on all machines that have it. The minutes also help to
 * choose how often it is done.
 */
const checks: Record<System, [point: string, item: string, method: string, repair: string, minutes: number]> = {
  机械系统: ['传动部位', '润滑充分，无异响和松动', '目视、手感', '加注润滑脂，紧固螺栓', 15],
  电气系统: ['电控柜', '接线牢固，散热风扇运转正常', '目视、红外测温', '紧固端子，清洁滤网', 20],
  气动系统: ['气源三联件', '压力0.5～0.6MPa，无漏气', '看压力表、听漏气声', '排水，更换密封件', 10],
  控制系统: ['急停与安全门', '按下急停后设备立即停止', '动作试验', '更换开关，复位程序', 5],
  光学系统: ['保护镜片', '镜片无灼点和灰尘', '强光手电目视', '用无水乙醇擦拭或更换', 10],
}
const frequencies = ['每日', '每周', '每月', '每季度']

/** The machines with their parts and the points at which they are looked after. */
export const equipment: Seed = db => {
  // Both count days back from today.
  const { at, midnight } = clock(Date.now())
  db.table('/ma/maSystem').insertAll(systems.map(systemName => ({ systemName })))
  machines.forEach((machine, place) => {
    // Four years take turns in the asset number while its last part runs on: the sixth machine, at
    // place 5, gets ZC-2020-006. Purchases lie 67 days apart, from 1100 days ago for the first
    // machine to 2105 for the sixteenth.
    db.table('/ma/maEquipment').insert({
      equipmentName: machine.name,
      lineId: machine.line.id,
      lineName: machine.line.orgName,
      opName: machine.station,
      assetNb: `ZC-${2019 + (place % 4)}-${String(place + 1).padStart(3, '0')}`,
      assetValue: machine.value,
      modelMn: machine.model,
      manufacturer: machine.maker,
      purchaseTime: midnight(1100 + 67 * place),
      designedLife: 40000,
      afterSaleServiceContact: `${machine.maker}售后 400-000-01${String(place).padStart(2, '0')}`,
    })
    machine.parts.forEach((partName, turn) => {
      const part = wearParts[partName]
      // The first part of a machine has never been repaired and has null for it. The others differ
      // by machine and turn: the second part of the first machine was repaired 223 days ago, its
      // third 236. Parts refer to their machine by name, so machine names have to stay unique.
      db.table('/ma/maEquPart').insert({
        systemName: part.system,
        equipmentName: machine.name,
        partName,
        modelMn: part.model,
        manufacturer: part.maker,
        designedLife: 8000 + 2000 * turn,
        lastRepairTime: turn ? at(210 + 9 * place + 13 * turn, 10) : null,
        purchaseContact: `${part.maker} 400-000-02${String(place).padStart(2, '0')}`,
      })
    })
    // A set, because two parts of one system need only one check. 壳体上料机 has three parts, two of
    // them pneumatic, and so gets two rows.
    const cared = new Set(machine.parts.map(part => wearParts[part].system))
    for (const system of cared) {
      const [checkPoint, checkItems, checkMethod, repairMethod, needTime] = checks[system]
      // The interval comes from place and minutes, modulo the four frequencies. For the first
      // machine, 15 minutes give index 3, every quarter, 20 give 0, daily, and 5 give 1, weekly.
      // Changing a check's minutes therefore shifts its interval as well.
      db.table('/ma/maEcList').insert({
        lineName: machine.line.orgName,
        opStation: machine.station,
        equipmentName: machine.name,
        checkPoint,
        checkItems,
        checkMethod,
        repairMethod,
        needTime,
        checkFrequency: frequencies[(place + needTime) % frequencies.length]!,
      })
    }
  })
}
