import type { Seed } from '../../db.ts'
import { accounts } from '../accounts.ts'
import { plantId } from './organisation.ts'
import { person } from './staff.ts'

/** What can be granted: the top level with what lies below it. */
const menus = {
  持续改善: ['我的任务', '我的改善', '我的发现', '核查批复', '我的积分'],
  准时交付: ['订单管理', '排班管理', '生产计划', '发货计划', '设备保养', '采购管理'],
  物料管理: ['制成品仓', '半成品仓', '原材料仓', '退回品仓', '线边超市', '易耗品仓', '工装夹具'],
  缺陷管理: ['在线返工', '来料检验', '在线抽检', '缺陷识别', '缺陷统计'],
  员工赋能: ['才智规划', '提升计划', '导师平台', '能力考评', '晋升管理', '薪酬管理', '我的绩效'],
  基础数据: ['组织结构', '账户管理', '人事档案', '权限管理', '产线工位', '生产BOM'],
}
type Menu = keyof typeof menus

type Role = (typeof accounts)[number]['role']
const grants: Record<Role, Menu[]> = {
  操作工: ['持续改善'],
  维修技师: ['持续改善'],
  班组长: ['持续改善', '缺陷管理'],
  工艺工程师: ['持续改善', '基础数据'],
  计划员: ['准时交付', '物料管理'],
  仓管员: ['物料管理'],
  采购员: ['准时交付'],
  质量工程师: ['缺陷管理', '持续改善'],
  系统管理员: Object.keys(menus) as Menu[],
  厂长: Object.keys(menus) as Menu[],
}

/** The roles, what they may do, and who has them. */
export const access: Seed = db => {
  const top = new Map<string, string>()
  for (const [name, below] of Object.entries(menus)) {
    const id = String(10 + top.size)
    top.set(name, id)
    db.table('/rbac/user/myMenuList').insertAll([
      { id, name },
      ...below.map((child, place) => ({ id: `${id}${String(place + 1).padStart(3, '0')}`, name: child, parentId: id })),
    ])
  }
  for (const [roleName, granted] of Object.entries(grants)) {
    const { id: roleId } = db.table('/rbac/role').insert({ roleName, remark: granted.join('、') })
    db.table('/rbac/roleMenu').insertAll(
      granted.map(menuName => ({ roleId, menuId: top.get(menuName), menuName, plantId })),
    )
    db.table('/rbac/userRole').insertAll(
      accounts
        .filter(({ role }) => role === roleName)
        .map(({ account }) => ({ userId: person(account).userId, roleId, roleName })),
    )
  }
}
