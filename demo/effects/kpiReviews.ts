import { sameId, type Id } from '../../src/records/fields.ts'
import {
  stageNumber,
  type AssessmentResult,
  type EmployeeTarget,
  type KpiScheduleStage,
} from '../../src/records/kpi.ts'
import type { Row } from '../db.ts'
import type { Answer, Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { toTime } from '../values.ts'
import { byHr, isPersonnel } from './personnel.ts'
import { staffOf, superiorOf } from './superiors.ts'

const targets = '/kpi/kpiEmployee'
const results = '/kpi/kpiAssRes'
type Owner = Id | null | undefined
type Allowed = (context: Context, owner: Owner) => boolean

const isOwn: Allowed = ({ user }, owner) => sameId(owner, user.id)
const isOfStaff: Allowed = ({ db, user }, owner) => sameId(superiorOf(db, owner), user.id)

const check = (context: Context, allowed: Allowed, owner: Owner) => {
  if (!allowed(context, owner)) throw new Refusal(allowed === isOwn ? '只能处理本人的绩效' : '只能处理下属的绩效', 403)
}

/**
 * Who is reviewed changes nothing any more that his superior has dealt with, and his superior nothing of a result that
 * he has agreed to.
 */
const checkStage = (
  { db }: Context,
  allowed: Allowed,
  { status, userId, year, kpiType }: EmployeeTarget,
  last: number,
) => {
  if (allowed === isOwn && Number(status) > last) throw new Refusal('上级已处理该指标，不能再修改')
  if (Number(status) === 6 && db.table(results).find({ employeeId: userId, kpiYear: year, kpiType }))
    throw new Refusal('本人已确认绩效结果，不能再修改')
}

/** Changes one target, which stays with its owner and never goes back to an earlier stage. */
const change =
  (allowed: Allowed, stage = 1) =>
  (context: Context): Answer => {
    const { id, userId: _userId, employeeId: _employeeId, status: _status, ...values } = context.body
    const row = context.db.table(targets).find(target => sameId(target.id, id as Id))
    if (!row) throw new Refusal('该指标已不存在，请刷新', 404)
    check(context, allowed, row.userId)
    checkStage(context, allowed, row, stage)
    // nobody scores himself
    if (allowed === isOwn) delete values.assScore
    const status = Math.max(row.status ?? 0, stage)
    return { code: 200, rows: context.db.table(targets).update({ id: row.id }, { ...values, status }) }
  }

/** Results are written by the superior of whom they are about. */
const conclude = (context: Context): Answer => {
  const { db, body } = context
  const row = db.table(results).find(({ id }) => sameId(id, body.id as Id)) ?? (body as Partial<AssessmentResult>)
  const { employeeId: userId, kpiYear, kpiType } = row
  check(context, isOfStaff, userId)
  const sheet = { userId, year: Number(kpiYear), kpiType }
  const target = db.table(targets).find(sheet)
  if (target) checkStage(context, isOfStaff, target, 5)
  const answer = context.next()
  // who has agreed before there was one reads it first
  db.table(targets).update({ ...sheet, status: 6 }, { status: 5 })
  return answer
}

const drop =
  (allowed: Allowed) =>
  (context: Context): Answer => {
    const row = context.db.table(targets).find(({ id }) => sameId(id, context.query.ID$eq))
    if (row) {
      check(context, allowed, row.userId)
      checkStage(context, allowed, row, 1)
    }
    return { code: 200, rows: row ? context.db.table(targets).remove({ id: row.id }) : 0 }
  }

/** How somebody did is known to himself, to his superior and to the personnel office. */
const isKnown = (context: Context) => {
  if (isPersonnel(context)) return () => true
  const people = new Set([context.user.id, ...staffOf(context.db, context.user.id)].map(String))
  return (owner: unknown) => people.has(String(owner))
}

const add = (context: Context, owner: Owner): Answer => {
  const { db, body } = context
  const departmentName = db.table('/hr/employee').find(({ userId }) => sameId(userId, owner))?.departmentName
  const { id } = db.table(targets).insert({ ...body, id: undefined, userId: owner, departmentName, status: 1 })
  return { code: 200, savedId: id }
}

/**
 * 0 when a stage waits for the signed-in person, 1 when he may still change what he has set there, 2 when nothing is
 * left to do. The stages of superiors come last for who has no staff.
 */
const rankOf = ({ db, user }: Context, { kpiYear, kpiType, kpiStage }: KpiScheduleStage) => {
  const number = stageNumber(kpiStage)
  const isForStaff = kpiStage === '目标复核' || kpiStage === '绩效复评'
  const people = isForStaff ? staffOf(db, user.id) : [user.id]
  const isAwaited = (userId: Id) => {
    const sheet = db
      .table(targets)
      .where(target => sameId(target.userId, userId) && target.year === kpiYear && target.kpiType === kpiType)
    if (!sheet.length) return kpiStage === '目标预设'
    const isSummary = kpiStage === '绩效复评' && !db.table(results).find({ employeeId: userId, kpiYear, kpiType })
    return isSummary || sheet.some(({ status }) => status === number - 1)
  }
  if (!people.length) return 3
  if (people.some(isAwaited)) return 0
  return kpiStage === '目标预设' || kpiStage === '绩效自评' ? 1 : 2
}

const openStage = (stages: KpiScheduleStage[]) =>
  stages.find(({ startDate, endDate }) => toTime(startDate) <= Date.now() && Date.now() <= toTime(endDate))?.kpiStage

/** Takes the place of the schedule that the review has, and calls the people once another stage is open. */
const schedule = ({ db, body, push }: Context): Answer => {
  const review = { kpiYear: Number(body.kpiYear), kpiType: String(body.kpiType) }
  if (!review.kpiYear) throw new Refusal('请填写绩效年份')
  let stages: unknown
  try {
    stages = JSON.parse(String(body.ksData))
  } catch {
    // said below
  }
  if (!Array.isArray(stages)) throw new Refusal('字段 ksData 不是列表')
  const table = db.table('/hr/hrKpiSchedule')
  const before = openStage(table.where(review))
  table.remove(review)
  const rows = table.insertAll(
    (stages as KpiScheduleStage[]).map(({ kpiStage, startDate, endDate }) => ({
      ...review,
      kpiStage,
      startDate,
      endDate,
    })),
  )
  const stage = openStage(rows)
  if (stage && stage !== before)
    for (const { id } of db.table('/rbac/user').rows)
      push(id, { title: '绩效阶段提醒', body: `${review.kpiYear}${review.kpiType}绩效进入${stage}阶段` })
  return { code: 200, rows: rows.length, savedId: rows[0]?.id }
}

/** An organisation aims at what one of its people does: he sets it, or his superior. */
const forMembers =
  (effect: Effects[string]): Effects[string] =>
  context => {
    const orgId = (context.body.orgId ?? context.query.ORG_ID$eq) as Id
    const members = context.db.table('/hr/employee').where(file => sameId(file.orgId, orgId))
    if (!members.some(({ userId }) => isOwn(context, userId) || isOfStaff(context, userId)))
      throw new Refusal('只能设定本组织的目标', 403)
    return effect(context)
  }

const orgKey = ['orgId', 'year', 'kpiType', 'targetName'] as const

/** The review of a year's or half-year's targets, from setting them to the result. */
export const kpiReviews: Effects = {
  'GET /hr/hrKpiSchedule': context => {
    const answer = context.next()
    if (!context.query.START_DATE$le || !answer.dataSource) return answer
    // several reviews may have a stage open: what waits for whoever asks comes first, and of that what ends first
    const open = (answer.dataSource as KpiScheduleStage[]).map(stage => ({
      stage,
      rank: rankOf(context, stage),
      end: toTime(stage.endDate),
    }))
    return {
      ...answer,
      dataSource: open.toSorted((a, b) => a.rank - b.rank || a.end - b.end).map(({ stage }) => stage),
    }
  },

  'POST /hr/hrKpiSchedule': context => byHr({ ...context, next: () => schedule(context) }),
  'PUT /hr/hrKpiSchedule': byHr,
  'DELETE /hr/hrKpiSchedule': byHr,

  'POST /kpi/kpiTargetOrg': forMembers(({ next }) => next()),
  'PUT /kpi/kpiTargetOrg': forMembers(({ db, body }) => {
    const isSame = (row: object) => orgKey.every(field => String(row[field as never]) === String(body[field]))
    const rows = db.table('/kpi/kpiTargetOrg').update(isSame, { targetValue: body.targetValue as number })
    if (!rows) throw new Refusal('没有找到该组织目标', 404)
    return { code: 200, rows }
  }),
  'DELETE /kpi/kpiTargetOrg': forMembers(({ next }) => next()),

  'GET /kpi/kpiEmployee': context => {
    const knows = isKnown(context)
    // what an organisation aims at is no secret
    const hide = ({ assValue: _value, assDisc: _disc, assScore: _score, ...target }: Row) => target
    return context.list(targets, {
      where: ({ userId, isSetOrgKpi }) => !!isSetOrgKpi || knows(userId),
      show: target => (knows(target.userId) ? target : hide(target)),
    })
  },
  'GET /kpi/kpiEmployee/self': context => context.list(targets, { where: row => isOwn(context, row.userId as Id) }),
  'POST /kpi/kpiEmployee': context => add(context, context.user.id),
  'PUT /kpi/kpiEmployee': change(isOwn),
  'DELETE /kpi/kpiEmployee': drop(isOwn),

  'POST /kpi/kpiEmployee/subKpi': context => {
    const owner = context.body.userId as Id
    check(context, isOfStaff, owner)
    return add(context, owner)
  },
  'PUT /kpi/kpiEmployee/subKpi': change(isOfStaff),
  'DELETE /kpi/kpiEmployee/subKpi': drop(isOfStaff),

  'PUT /kpi/kpiEmployee/selfAss': change(isOwn, 4),
  'PUT /kpi/kpiEmployee/subAss': change(isOfStaff, 5),

  'PUT /kpi/kpiEmployee/kpiStatus': context => {
    const { USER_ID, YEAR, KPI_TYPE, STATUS } = context.query
    const status = Number(STATUS)
    if (![2, 3, 6].includes(status)) throw new Refusal('字段 STATUS 的值不正确')
    check(context, status === 2 ? isOfStaff : isOwn, USER_ID)
    const isOfSheet = (row: EmployeeTarget) =>
      sameId(row.userId, USER_ID) && String(row.year) === YEAR && row.kpiType === KPI_TYPE
    // what has gone further stays there
    const isBehind = (row: EmployeeTarget) => isOfSheet(row) && Number(row.status) < status
    return { code: 200, rows: context.db.table(targets).update(isBehind, { status }) }
  },

  'GET /kpi/kpiAssRes': context => {
    const knows = isKnown(context)
    return context.list(results, { where: ({ employeeId }) => knows(employeeId) })
  },
  'POST /kpi/kpiAssRes': conclude,
  'PUT /kpi/kpiAssRes': conclude,
  'DELETE /kpi/kpiAssRes': byHr,
  'GET /kpi/kpiAssRes/self': context => context.list(results, { where: row => isOwn(context, row.employeeId as Id) }),
}
