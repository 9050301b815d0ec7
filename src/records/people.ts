import type { FieldKinds, Id, RecordOf } from './fields'

export const orgUnit = {
  id: 'id',
  orgName: 'text',
  parentId: 'id',
  /** The level in the tree: 5 are departments, 6 production lines, whose ids are the line ids. */
  orgType: 'number',
  status: 'number',
  plantId: 'text',
} satisfies FieldKinds
export type OrgUnit = RecordOf<typeof orgUnit>

export const orgStatuses = ['废除', '正常']
/** What is new belongs to none that was abolished. */
export const inUse = (units: readonly OrgUnit[]) => units.filter(({ status }) => String(status) !== '0')

export const role = {
  id: 'id',
  roleName: 'text',
  remark: 'text',
} satisfies FieldKinds
export type Role = RecordOf<typeof role>

export const menuNode = {
  /** At most 4 characters at the top level, more below it. */
  id: 'text',
  name: 'text',
  parentId: 'text',
} satisfies FieldKinds
export type MenuNode = RecordOf<typeof menuNode>

export const roleMenuGrant = {
  id: 'id',
  roleId: 'id',
  menuId: 'text',
  menuName: 'text',
  plantId: 'text',
} satisfies FieldKinds
export type RoleMenuGrant = RecordOf<typeof roleMenuGrant>

export const userAccount = {
  id: 'id',
  username: 'text',
  /** Only ever sent, never answered. */
  password: 'text',
  realName: 'text',
  idNo: 'text',
  mobile: 'text',
  email: 'text',
  accountNonLocked: 'flag',
  /** The phone on which the account is signed in, as the push service knows it. */
  deviceId: 'text',
  /** Accounts with 1 or 2 can be neither changed nor deleted. */
  status: 'number',
  employeeId: 'id',
} satisfies FieldKinds
export type UserAccount = RecordOf<typeof userAccount>

export const userRoleGrant = {
  id: 'id',
  userId: 'id',
  roleId: 'id',
  roleName: 'text',
} satisfies FieldKinds
export type UserRoleGrant = RecordOf<typeof userRoleGrant>

export const employeeRecord = {
  id: 'id',
  /** The person's account. Everywhere else a person is known by this id. */
  userId: 'id',
  /** The name under which the person signs in. */
  userName: 'text',
  realName: 'text',
  gender: 'number',
  birthday: 'time',
  mobile: 'text',
  headImgUrl: 'text',
  orgId: 'id',
  departmentId: 'id',
  departmentName: 'text',
  /** The user id of the superior. */
  managerId: 'id',
  positionCat: 'text',
  positionTitle: 'text',
  positionLevel: 'number',
  isKaizenJudgerMajor: 'number',
  isDirectLabor: 'number',
} satisfies FieldKinds
export type EmployeeRecord = RecordOf<typeof employeeRecord>

export const genders = ['女性', '男性']
/** As the personal centre shows them. */
export const gendersShort = ['女', '男']

export interface HeadCount {
  departmentName?: string | null
  headCount?: number | null
}

export interface Subordinate extends EmployeeRecord {
  isSetOrgKpi?: number | null
}

/** Menus picked for a role, under the menu that they belong to. */
export interface MenuPoolGroup {
  parentName: string
  childrenList: { id: Id; name: string }[]
}
