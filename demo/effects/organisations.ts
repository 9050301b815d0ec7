import { sameId } from '../../src/records/fields.ts'
import type { OrgUnit } from '../../src/records/people.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { need } from './access.ts'
import { isPersonnelOffice } from './personnel.ts'

/** Whoever keeps the organisations gives no two of them the same name. */
const check = (context: Context) => {
  need(context, '组织结构')
  const { id, orgName } = context.body as OrgUnit
  const namesake = context.db.table('/orgM/org').find({ orgName: orgName ?? '' })
  if (namesake && !sameId(namesake.id, id)) throw new Refusal('已有同名组织')
}

export const organisations: Effects = {
  'POST /orgM/org': context => {
    check(context)
    const { db, body, next } = context
    Object.assign(body, { status: 1, plantId: db.table('/orgM/org').rows[0]?.plantId })
    return next()
  },

  'PUT /orgM/org': context => {
    check(context)
    const { db, body, next } = context
    const { id, orgName } = body as OrgUnit
    const before = db.table('/orgM/org').find({ id: id! })?.orgName
    const answer = next()
    // nobody would be left who may pay
    if (before && orgName && isPersonnelOffice(before) && !isPersonnelOffice(orgName))
      throw new Refusal('人事部门的名称应含“人事”或“人力”')
    return answer
  },

  /** People, lines and records belong to it. */
  'DELETE /orgM/org': () => {
    throw new Refusal('组织不能删除，只能废除')
  },
}
