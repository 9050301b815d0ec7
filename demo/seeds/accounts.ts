/** The people who sign in when the app is shown or tested. Their password is only for development. */
export const password = '123456'

export const accounts = [
  { account: 'operator', name: '李晓燕', role: '操作工' },
  { account: 'repair', name: '王建国', role: '维修技师' },
  { account: 'leader', name: '陈志强', role: '班组长' },
  { account: 'engineer', name: '吴浩然', role: '工艺工程师' },
  { account: 'planner', name: '刘敏', role: '计划员' },
  { account: 'store', name: '赵海涛', role: '仓管员' },
  { account: 'buyer', name: '冯军', role: '采购员' },
  { account: 'quality', name: '郑洁', role: '质量工程师' },
  { account: 'admin', name: '孙丽', role: '系统管理员' },
  { account: 'manager', name: '周国栋', role: '厂长' },
] as const

export type Account = (typeof accounts)[number]['account']
