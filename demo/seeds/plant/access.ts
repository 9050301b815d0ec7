/*
 * Writes the menu tree, then the roles, the menus granted to them and the users who hold them. The
 * menu pass must come first, because it collects the ids by which the grants refer to menus. Role
 * holders are found by job title, so the employees have to be in the database before this runs.
 */
import type { Seed } from '../../db.ts'
import type { accounts } from '../accounts.ts'
import { clock } from '../time.ts'
import { plantId } from './organisation.ts'

/** What can be granted: the top level, what lies below it, and what below that. */
const menus: Record<string, Record<string, string[]>> = {
  持续改善: { 我的任务: [], 我的改善: [], 我的发现: [], 核查批复: [], 我的积分: [] },
  准时交付: {
    订单管理: ['新建订单', '客户管理'],
    排班管理: [],
    生产计划: ['产能匹配', '补救计划'],
    发货计划: [],
    设备保养: [],
    采购管理: ['供应商管理', '应付账款'],
  },
  物料管理: {
    制成品仓: ['制成品入库', '制成品出库'],
    半成品仓: [],
    原材料仓: ['原材料入库', '原材料领用', '原材料盘点'],
    退回品仓: [],
    线边超市: [],
    易耗品仓: [],
    工装夹具: ['工装借出', '工装归还'],
  },
  缺陷管理: { 在线返工: [], 来料检验: [], 在线抽检: [], 缺陷识别: [], 缺陷统计: [] },
  员工赋能: {
    才智规划: [],
    提升计划: [],
    导师平台: [],
    能力考评: [],
    晋升管理: [],
    薪酬管理: ['薪酬档案', '计件单价'],
    我的绩效: [],
  },
  基础数据: { 组织结构: [], 账户管理: [], 人事档案: [], 权限管理: [], 产线工位: [], 生产BOM: [] },
}

/**
 * Taken from the accounts, so that a role without an entry in the grants fails the type check.
 */
type Role = (typeof accounts)[number]['role']
const grants: Record<Role, string[]> = {
  操作工: ['持续改善'],
  维修技师: ['持续改善', '设备保养'],
  班组长: ['持续改善', '缺陷管理', '排班管理'],
  工艺工程师: ['持续改善', '产线工位', '生产BOM'],
  计划员: ['准时交付', '物料管理'],
  仓管员: ['物料管理'],
  采购员: ['采购管理'],
  质量工程师: ['缺陷管理', '持续改善'],
  系统管理员: Object.keys(menus),
  厂长: Object.keys(menus),
}

/** The roles, what they may do, and who has them by his job. */
export const access: Seed = db => {
  // Grants name a menu without its parent, so a name must be unique across all three levels: a
  // second one would replace the first id.
  const menuIds = new Map<string, string>()
  const add = (name: string, id: string, parentId?: string) => {
    menuIds.set(name, id)
    db.table('/rbac/user/myMenuList').insert({ id, name, parentId })
  }
  // Three digits per level, counted from 1: 准时交付 is 11, 采购管理 below it 11006, and 供应商管理 below that
  // 11006001. Reordering the menus therefore changes their ids.
  const below = (id: string, place: number) => id + String(place + 1).padStart(3, '0')
  for (const [top, [name, second]] of Object.entries(menus).entries()) {
    const id = String(10 + top)
    add(name, id)
    for (const [place, [child, third]] of Object.entries(second).entries()) {
      add(child, below(id, place), id)
      third.forEach((leaf, at) => add(leaf, below(below(id, place), at), below(id, place)))
    }
  }
  const { past } = clock(Date.now())
  for (const [place, [roleName, granted]] of Object.entries(grants).entries()) {
    const gmtCreat = past(400 + place, 9)
    const { id: roleId } = db.table('/rbac/role').insert({ gmtCreat, roleName, remark: granted.join('、') })
    // One row per granted name; the menus below it get no rows of their own.
    db.table('/rbac/roleMenu').insertAll(
      granted.map(menuName => ({ roleId, menuId: menuIds.get(menuName), menuName, plantId })),
    )
    db.table('/rbac/userRole').insertAll(
      db
        .table('/hr/employee')
        .where({ positionTitle: roleName })
        .map(({ userId }) => ({ userId, roleId, roleName })),
    )
  }
}
