import type { Draft } from '../../records/fields'
import type { EmployeeRecord, OrgUnit, Role, RoleMenuGrant, UserRoleGrant } from '../../records/people'
import type { UserAccount } from '../../records/account'
import { bare, type Filter, paged, plain, remove, save, send } from '../families'

export const queryOrg = paged<OrgUnit>('/orgM/org')
export const putOrg = save<OrgUnit>('/orgM/org')
export const queryRole = paged<Role>('/rbac/role')
export const putRole = save<Role>('/rbac/role')
export const deleteRole = remove<Role>('/rbac/role')
export const queryRoleMenus = plain<RoleMenuGrant>('/rbac/roleMenu')
export const queryMyMenu = plain<UserAccount>('/rbac/user/myMenuList')
export const putRoleMenus = send<Draft<RoleMenuGrant>>('POST', '/rbac/roleMenu')
export const deleteRoleMenu = remove<RoleMenuGrant>('/rbac/roleMenu')
export const queryUser = paged<UserAccount>('/rbac/user')
export const putUser = save<UserAccount>('/rbac/user')
export const deleteUser = remove<UserAccount>('/rbac/user')
export const queryUserRoles = plain<UserRoleGrant>('/rbac/userRole')
export const putUserRoles = send<Draft<UserRoleGrant>>('POST', '/rbac/userRole/batch')
export const deleteUserRole = remove<UserRoleGrant>('/rbac/userRole')
export const queryEmployee = paged<EmployeeRecord>('/hr/employee')
export const queryHeadCount = bare<EmployeeRecord>('/hr/employee/headCount')
export const querySubInfo = plain<EmployeeRecord>('/hr/employee/sub')
export const putEmployee = save<EmployeeRecord>('/hr/employee')
export const deleteEmployee = remove<EmployeeRecord>('/hr/employee')
export const putMyInfo = send<Draft<EmployeeRecord>>('PUT', '/hr/employee/me', 'id')
export const queryJudger = paged<EmployeeRecord>('/hr/employee')

const units = paged<OrgUnit>('/orgM/org')

/** Organisation units of level 5; level 6 are the production lines, whose ids are the line ids. */
export const queryDepartment = (filter?: Filter<OrgUnit>) => units({ ORG_TYPE$eq: 5, ...filter })
export const queryRegion = (filter?: Filter<OrgUnit>) => units({ ORG_TYPE$eq: 6, ...filter })
