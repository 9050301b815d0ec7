import { sameId, type Id } from '../../src/records/fields.ts'
import { isLocked } from '../accounts.ts'
import type { Db } from '../db.ts'

/** Whether somebody still works here, and can sign in. */
export const isHere = (db: Db, userId: Id | null | undefined) => {
  const account = userId && db.table('/rbac/user').find({ id: userId })
  return !!account && !isLocked(account)
}

/** Whom somebody answers to: as long as his superior cannot sign in, the next one above. */
export const superiorOf = (db: Db, userId: Id | null | undefined) => {
  const above = (id: Id | null | undefined) =>
    db.table('/hr/employee').find(employee => sameId(employee.userId, id))?.managerId
  const passed: Id[] = []
  let superior = above(userId)
  while (superior && !passed.includes(superior)) {
    if (isHere(db, superior)) return superior
    passed.push(superior)
    superior = above(superior)
  }
  return null
}

/** Everybody who answers to somebody, each by his user id. */
export const staffOf = (db: Db, userId: Id | null | undefined): Id[] =>
  db
    .table('/hr/employee')
    .where(({ managerId }) => sameId(managerId, userId))
    .flatMap(member => [
      ...(member.userId ? [member.userId] : []),
      ...(isHere(db, member.userId) ? [] : staffOf(db, member.userId)),
    ])
