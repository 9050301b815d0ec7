import type { Draft, Id } from '../../records/fields'
import { inUse } from '../../records/people'
import type {
  EmployeeRecord,
  HeadCount,
  MenuNode,
  OrgUnit,
  Role,
  RoleMenuGrant,
  Subordinate,
  UserAccount,
  UserRoleGrant,
} from '../../records/people'
import { type Answer, bare, type Filter, paged, plain, remove, save, send } from '../api'

// Roles and accounts answer a new record's id as `id`
export interface Created extends Answer {
  id?: Id
}

export const queryOrg = paged<OrgUnit>('/orgM/org')
export const putOrg = save<OrgUnit>('/orgM/org')
export const queryRole = paged<Role>('/rbac/role')
export const putRole = save<Role, unknown, Created>('/rbac/role')
export const deleteRole = remove<Role>('/rbac/role')
export const queryRoleMenus = plain<RoleMenuGrant, { roleId?: Id | null }>('/rbac/roleMenu')
/** The menus that the user may grant, one level below `parentId`; null is the top. */
export const queryMyMenu = plain<MenuNode, { parentId?: string | null }>('/rbac/user/myMenuList')
export const putRoleMenus = send<{ id?: Id | null; plantId?: string | null; menuIdList: readonly string[] }>(
  'POST',
  '/rbac/roleMenu',
  undefined,
  ({ id, menuIdList }) => ({ of: { ROLE_ID$eq: id, MENU_ID$in: menuIdList }, shows: {} }),
)
export const deleteRoleMenu = remove<RoleMenuGrant>('/rbac/roleMenu')
export const queryUser = paged<UserAccount, { USER_NAME$eq?: string; USER_NAME$like?: string }>('/rbac/user')
export const putUser = save<UserAccount, unknown, Created>('/rbac/user')
export const deleteUser = remove<UserAccount>('/rbac/user')
export const queryUserRoles = plain<UserRoleGrant, { userId?: Id | null }>('/rbac/userRole')
export const putUserRoles = send<{ id?: Id | null; roleIdList: readonly Id[] }>(
  'POST',
  '/rbac/userRole/batch',
  undefined,
  ({ id, roleIdList }) => ({ of: { USER_ID$eq: id, ROLE_ID$in: roleIdList }, shows: {} }),
)
export const deleteUserRole = remove<UserRoleGrant>('/rbac/userRole')
/** `cName` is part of a name. */
export const queryEmployee = paged<EmployeeRecord, { cName?: string }>('/hr/employee')
export const queryHeadCount = bare<HeadCount>('/hr/employee/headCount')
export const querySubInfo = plain<Subordinate>('/hr/employee/sub')
export const putEmployee = save<EmployeeRecord>('/hr/employee')
export const deleteEmployee = remove<EmployeeRecord>('/hr/employee')
export const putMyInfo = send<Draft<EmployeeRecord>>('PUT', '/hr/employee/me', 'id')
export const queryJudger = queryEmployee

// The level goes first, and stays what it is whatever the filter says
const unitsOfLevel = (level: number) => async (filter?: Filter<OrgUnit>) => {
  const fixed = { ORG_TYPE$eq: level }
  const answer = await queryOrg({ ...fixed, ...filter, ...fixed })
  return answer?.dataSource ? { ...answer, dataSource: inUse(answer.dataSource) } : answer
}
export const queryDepartment = unitsOfLevel(5)
export const queryRegion = unitsOfLevel(6)
