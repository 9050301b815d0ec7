/*
 * Decides from a user's own id, or from the department in his file, whether a request may go on,
 * and refuses it with 403 otherwise.
 */
import { sameId, type Id } from '../../src/records/fields.ts'
import type { Context } from '../effect.ts'
import { Refusal } from '../refusal.ts'

export const checkOwner = ({ user }: Context, employeeId: unknown) => {
  if (!sameId(employeeId as Id, user.id)) throw new Refusal('只能提交或修改本人的记录', 403)
}

/** By its name: no field tells what a department does. */
export const isPersonnelOffice = (name: string | null | undefined) => /人事|人力/.test(name ?? '')

/**
 * Looked up afresh at each call; a user without a file is not personnel.
 */
export const isPersonnel = ({ db, user }: Context) =>
  isPersonnelOffice(db.table('/hr/employee').find({ userId: user.id })?.departmentName)

export const byHr = (context: Context) => {
  if (!isPersonnel(context)) throw new Refusal('只有人事部门可以办理', 403)
  return context.next()
}
