import type { Id } from '../../records/fields'
import type { EmployeeRecord, OrgUnit, Role, UserAccount } from '../../records/people'
import { screens, type RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    OrgMgn: undefined
    NewOrg: undefined
    EditOrg: OrgUnit
    RbacMgn: undefined
    NewRole: undefined
    RoleDetail: Role
    AuthReg: { roleId?: Id | null }
    Menu3L: { roleId?: Id | null; parentId?: string | null; parentName?: string | null }
    Menu4L: { roleId?: Id | null; parentId?: string | null; parentName?: string | null }
    AccountMgn: undefined
    AccDetail: UserAccount
    NewAcc: undefined
    RoleReg: { userId?: Id | null }
    EmployeeMgn: undefined
    EditEmployee: EmployeeRecord
  }
}

export const people = {
  ...screens(() => import('../../screens/people/organisations'), {
    OrgMgn: { title: '组织管理' },
    NewOrg: { title: '新建组织' },
    EditOrg: { title: '组织变更' },
  }),
  ...screens(() => import('../../screens/people/roles'), {
    RbacMgn: { title: '权限管理' },
    NewRole: { title: '新建角色' },
    RoleDetail: { title: '角色详情' },
  }),
  ...screens(() => import('../../screens/people/menus'), {
    AuthReg: { title: '角色授权' },
    Menu3L: { title: '角色授权' },
    Menu4L: { title: '角色授权' },
  }),
  ...screens(() => import('../../screens/people/accounts'), {
    AccountMgn: { title: '账户管理' },
    AccDetail: { title: '账户详情 ' },
    NewAcc: { title: '新建账户' },
    RoleReg: { title: '角色授予' },
  }),
  ...screens(() => import('../../screens/people/employees'), {
    EmployeeMgn: { title: '人事档案' },
    EditEmployee: { title: '编辑员工信息' },
  }),
} satisfies RouteTable
