import { sameId, type Id } from '../../src/records/fields.ts'
import type { EmployeeRecord } from '../../src/records/people.ts'
import type { Db, Row } from '../db.ts'
import type { Context, Effects } from '../effect.ts'
import { opens } from '../password.ts'
import { Refusal } from '../refusal.ts'
import { may, need, needOwnNumbers } from './access.ts'
import { isPersonnel } from './personnel.ts'
import { toTime } from '../values.ts'
import { staffOf } from './superiors.ts'

/** Whoever belongs to the personnel office may read what everybody earns: nobody moves himself there. */
const needFiles = (context: Context) => {
  if (!isPersonnel(context)) need(context, '人事档案')
}

/** A birthday is for whoever keeps the files. */
const seenBy = (context: Context) => {
  const keeps = isPersonnel(context) || may(context, '人事档案')
  return (file: Row) => (keeps || sameId(file.userId as Id, context.user.id) ? file : { ...file, birthday: null })
}

/** When the position in a file was changed last, by the id of that file. */
const positionSince = new WeakMap<Db, Record<string, number>>()
const positionOf = ({ positionCat, positionLevel }: EmployeeRecord = {}) => `${positionCat} ${positionLevel}`

/** Whoever grants a promotion writes the new position into the file, and nothing else. One that was given later stays. */
const isPromotion = ({ db, body }: Context) => {
  const { id, positionCat, positionLevel, positionTitle, ...rest } = body as EmployeeRecord
  const file = db.table('/hr/employee').find({ id: id! })
  const granted = { status: 1, targetPositionCat: positionCat, targetLevel: positionLevel }
  const promotions = db.table('/hr/hrPromotionApplication').where(granted)
  const since = positionSince.get(db)?.[String(id)] ?? 0
  const isDue = promotions.some(
    ({ employeeId, gmtModified }) => sameId(employeeId, file?.userId) && since <= gmtModified,
  )
  const title = positionTitle && { positionTitle }
  const isPosition = !!db.table('/hr/hrPositionCompetencyMap').find({ positionCat, positionLevel, ...title })
  return Object.keys(rest).length === 0 && isDue && isPosition
}

/** The targets of a review that goes on are counted where their owner works; who has left is counted nowhere. */
const moveTargets = (db: Context['db'], userId: Id) => {
  const departmentName = db.table('/hr/employee').find({ userId })?.departmentName ?? null
  const stages = db.table('/hr/hrKpiSchedule').where(({ endDate }) => toTime(endDate) >= Date.now())
  for (const { kpiYear: year, kpiType } of stages)
    db.table('/kpi/kpiEmployee').update({ userId, year, kpiType }, { departmentName })
}

/** What goes on under somebody's name and department, and not under those that he had then, follows his file. */
export const followFile = (db: Context['db'], userId: Id | null | undefined) => {
  const file = userId && db.table('/hr/employee').find({ userId })
  if (!file) return
  moveTargets(db, userId)
  const { realName, mobile } = file
  // who is new may not have one yet
  const department = file.departmentId ? { departmentId: file.departmentId, departmentName: file.departmentName } : {}
  // codes for the sign-in go to the number that he has now
  db.table('/rbac/user').update({ id: userId }, { realName, ...(mobile && { mobile }) })
  needOwnNumbers(db)
  db.table('/hr/hrPayLeave').update({ userId }, { realName })
  db.table('/hr/orgTeam').update({ memberId: userId }, { memberName: realName })
  db.table('/hr/hrSalwel').update({ employeeId: userId }, { employeeName: realName, ...department })
}

export const people: Effects = {
  'PUT /rbac/user/deviceId': ({ db, user, phone, body }) => {
    const users = db.table('/rbac/user')
    const deviceId = String(body.deviceId ?? '')
    // who signs out on one phone goes on getting his messages on the other
    if (!deviceId && phone && phone !== user.deviceId) return { code: 200, rows: 0 }
    // a phone that changed hands must not go on ringing for the one before
    if (deviceId) users.update({ deviceId }, { deviceId: '' })
    return { code: 200, rows: users.update({ id: user.id }, { deviceId }) }
  },

  'POST /rbac/user/password': ({ db, user, body: { password, newPassword } }) => {
    if (!opens(String(password ?? ''), user.password)) throw new Refusal('当前密码不正确')
    if (typeof newPassword !== 'string' || !newPassword) throw new Refusal('新密码不能为空')
    return { code: 200, rows: db.table('/rbac/user').update({ id: user.id }, { password: newPassword }) }
  },

  'PUT /hr/employee/me': ({ db, user, body }) => {
    const { gender, birthday, headImgUrl, mobile } = body
    const rows = db.table('/hr/employee').update({ userId: user.id }, {
      gender,
      birthday,
      headImgUrl,
      mobile,
    } as Partial<typeof body>)
    if (!rows) throw new Refusal('没有找到您的人事档案', 404)
    followFile(db, user.id)
    return { code: 200, rows }
  },

  'GET /hr/employee': context => context.list('/hr/employee', { seen: seenBy(context) }),

  'GET /hr/employee/headCount': ({ db }) => {
    const members = db.table('/hr/employee').where(({ departmentName }) => !!departmentName)
    const departments = Map.groupBy(members, ({ departmentName }) => departmentName)
    return {
      code: 200,
      dataSource: [...departments].map(([departmentName, staff]) => ({ departmentName, headCount: staff.length })),
    }
  },

  'GET /hr/employee/sub': context => {
    const { db, user, list } = context
    const staff = new Set(staffOf(db, user.id).map(String))
    return list('/hr/employee', {
      seen: seenBy(context),
      where: ({ userId }) => staff.has(String(userId)),
      show: employee => ({
        ...employee,
        isSetOrgKpi: db
          .table('/kpi/kpiEmployee')
          .find(({ userId, isSetOrgKpi }) => !!isSetOrgKpi && String(userId) === String(employee.userId))
          ? 1
          : 0,
      }),
    })
  },

  'POST /hr/employee': context => {
    needFiles(context)
    return context.next()
  },

  'PUT /hr/employee': context => {
    if (!isPromotion(context)) needFiles(context)
    const { db, body, next } = context
    const read = () => db.table('/hr/employee').find({ id: body.id as Id })
    const before = read()
    const answer = next()
    const file = read()
    followFile(db, file?.userId)
    if (positionOf(file) !== positionOf(before))
      positionSince.set(db, { ...positionSince.get(db), [String(body.id)]: Date.now() })
    return answer
  },

  'DELETE /hr/employee': context => {
    needFiles(context)
    const { db, next } = context
    const files = db.table('/hr/employee')
    const before = files.rows
    const answer = next()
    for (const { id, userId, managerId = null } of before) {
      if (!userId || files.find({ id })) continue
      db.table('/rbac/user').update({ id: userId }, { employeeId: null })
      // his people answer to the next one above, and the next shifts are arranged without him
      files.update({ managerId: userId }, { managerId })
      db.table('/hr/orgTeam').remove({ memberId: userId })
      moveTargets(db, userId)
    }
    return answer
  },
}
