import { sameId, type Id } from '../../src/records/fields.ts'
import { isLocked } from '../accounts.ts'
import type { Db } from '../db.ts'

/** Whom somebody answers to: as long as his superior cannot sign in, the next one above. */
export const superiorOf = (db: Db, userId: Id | null | undefined) => {
  const above = (id: Id | null | undefined) =>
    db.table('/hr/employee').find(employee => sameId(employee.userId, id))?.managerId
  const passed: Id[] = []
  let superior = above(userId)
  while (superior && !passed.includes(superior)) {
    const account = db.table('/rbac/user').find({ id: superior })
    if (account && !isLocked(account)) return superior
    passed.push(superior)
    superior = above(superior)
  }
  return null
}
