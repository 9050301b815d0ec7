import type { RouteTable } from './route'

declare module '../../services/navigation' {
  interface Routes {
    OrgMgn: Unbuilt
    NewOrg: Unbuilt
    EditOrg: Unbuilt
    RbacMgn: Unbuilt
    NewRole: Unbuilt
    RoleDetail: Unbuilt
    AuthReg: Unbuilt
    Menu3L: Unbuilt
    Menu4L: Unbuilt
    AccountMgn: Unbuilt
    AccDetail: Unbuilt
    NewAcc: Unbuilt
    RoleReg: Unbuilt
    EmployeeMgn: Unbuilt
    EditEmployee: Unbuilt
  }
}

export const people = {
  OrgMgn: { title: '组织管理' },
  NewOrg: { title: '新建组织' },
  EditOrg: { title: '组织变更' },
  RbacMgn: { title: '权限管理' },
  NewRole: { title: '新建角色' },
  RoleDetail: { title: '角色详情' },
  AuthReg: { title: '角色授权' },
  Menu3L: { title: '角色授权' },
  Menu4L: { title: '角色授权' },
  AccountMgn: { title: '账户管理' },
  AccDetail: { title: '账户详情 ' },
  NewAcc: { title: '新建账户' },
  RoleReg: { title: '角色授予' },
  EmployeeMgn: { title: '人事档案' },
  EditEmployee: { title: '编辑员工信息' },
} satisfies RouteTable
