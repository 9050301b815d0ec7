import type { Fields, RecordOf } from './fields'

export const orgUnit = {
  id: 'id',
  orgName: 'text',
  parentId: 'id',
  orgType: 'number',
  status: 'number',
  plantId: 'text',
} satisfies Fields
export type OrgUnit = RecordOf<typeof orgUnit>

export const role = {
  id: 'id',
} satisfies Fields
export type Role = RecordOf<typeof role>

export const roleMenuGrant = {
  id: 'id',
} satisfies Fields
export type RoleMenuGrant = RecordOf<typeof roleMenuGrant>

export const userRoleGrant = {
  id: 'id',
} satisfies Fields
export type UserRoleGrant = RecordOf<typeof userRoleGrant>

export const employeeRecord = {
  id: 'id',
} satisfies Fields
export type EmployeeRecord = RecordOf<typeof employeeRecord>
