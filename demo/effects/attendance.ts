import type { LeaveApplication, PunchRecord } from '../../src/records/attendance.ts'
import { exact, sameId, total, type Id } from '../../src/records/fields.ts'
import type { Row } from '../db.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { span, toTime } from '../values.ts'
import { byHr, checkOwner, isPersonnel } from './personnel.ts'
import { isHere, superiorOf } from './superiors.ts'

const workingDay = 8
const unpaid = 0
const [endorsed, approved] = [2, 4]

const dayOf = (time: number) => new Date(time).setHours(0, 0, 0, 0)
const isWeekend = (date: Date) => date.getDay() % 6 === 0

/**
 * The hours of a leave on each of its days. An application tells only where it begins and how long it is: it takes
 * eight hours of every working day from there on.
 */
const hoursByDay = ({ absenseDate, absenseLength }: LeaveApplication, end: number) => {
  const days = new Map<number, number>()
  const date = new Date(dayOf(toTime(absenseDate)))
  for (let left = absenseLength ?? 0; left > 0 && date.getTime() < end; date.setDate(date.getDate() + 1)) {
    // who asks for a Saturday would have worked on it
    if (days.size && isWeekend(date)) continue
    days.set(date.getTime(), Math.min(left, workingDay))
    left -= workingDay
  }
  return days
}

/** The hours that somebody is away on each day before `end`, at most the whole day, and those of them that are paid. */
export const daysAway = (leaves: readonly LeaveApplication[], end: number) => {
  const away = new Map<number, { hours: number; paid: number }>()
  for (const leave of leaves.filter(({ status }) => status === approved))
    for (const [day, asked] of hoursByDay(leave, end)) {
      const before = away.get(day) ?? { hours: 0, paid: 0 }
      const more = Math.min(asked, workingDay - before.hours)
      // somebody on a business trip is not punched either
      const paid = leave.absenseType === unpaid ? 0 : more
      away.set(day, { hours: before.hours + more, paid: before.paid + paid })
    }
  return away
}
/** The part of a day that somebody is there. */
export const presence = (away: ReturnType<typeof daysAway>, day: number) =>
  exact(1 - (away.get(day)?.hours ?? 0) / workingDay)

interface Records {
  punches: readonly PunchRecord[]
  leaves: readonly LeaveApplication[]
}

/**
 * What one employee's month comes to, in days. Hours of leave on a day with a punch are missing from that day: work
 * and all leave together never make more than the day.
 */
export const monthFigures = ({ punches, leaves }: Records, year: number, month: number) => {
  const [start, end] = [new Date(year, month - 1, 1).getTime(), new Date(year, month, 1).getTime()]
  const ofMonth = (time: number) => time >= start && time < end
  const away = daysAway(leaves, end)
  const paid = total([...away], ([day, hours]) => ofMonth(day) && hours.paid)
  const ofThisMonth = punches.filter(({ punchDate }) => ofMonth(toTime(punchDate)))
  const days = new Set(ofThisMonth.map(({ punchDate }) => dayOf(toTime(punchDate))))
  return {
    punchTimes: total([...days], day => presence(away, day)),
    lateTimes: ofThisMonth.filter(({ punchIn }) => punchIn === -1).length,
    earlyTimes: ofThisMonth.filter(({ punchOut }) => punchOut === -1).length,
    salaryLeaveLength: paid / workingDay,
  }
}

/** Personnel decides in a program of its own. Here it grants what the superior has, a minute later. */
const askPersonnel = ({ db }: Context) =>
  db
    .table('/hr/hrLeaveApplicationRecord')
    .update(({ status, gmtModified }) => status === endorsed && gmtModified < Date.now() - 60_000, { status: approved })

/** What waits for somebody who has left, or is locked out, goes to the next one above; from the top to personnel. */
const passOn = ({ db }: Context) => {
  const leaves = db.table('/hr/hrLeaveApplicationRecord')
  for (const { id, employeeId, supervisorId } of leaves.where({ status: 0 })) {
    if (!isHere(db, employeeId)) continue
    const superior = superiorOf(db, employeeId)
    if (!sameId(superior, supervisorId))
      leaves.update({ id }, { supervisorId: superior, status: superior ? 0 : endorsed })
  }
}

const listLeaves = (context: Context) => {
  passOn(context)
  askPersonnel(context)
  return context.next()
}

const figuresOf = (context: Context) => {
  askPersonnel(context)
  const { db, query } = context
  const { employeeId, year, month } = query
  const own = (record: { employeeId?: Id | null }) => sameId(record.employeeId, employeeId)
  const records = {
    punches: db.table('/hr/hrPunchRecord').where(own),
    leaves: db.table('/hr/hrLeaveApplicationRecord').where(own),
  }
  return monthFigures(records, Number(year), Number(month))
}

const keepRule = (context: Context) => {
  const answer = byHr(context)
  const { geoRadius } = context.body
  if (geoRadius !== undefined && !(Number(geoRadius) > 0)) throw new Refusal('有效半径必须大于0')
  return answer
}

/** The payslip of a month counts by its first plan: a second one would never be read. */
const keepPlan = (context: Context) => {
  const answer = byHr(context)
  const plans = context.db.table('/hr/hrYcq')
  const { year, month } = plans.find({ id: (answer.savedId ?? context.body.id) as Id })!
  if (![...Array(12).keys()].includes(month! - 1)) throw new Refusal('月份应为1至12')
  if (plans.where({ year, month }).length > 1) throw new Refusal('该月已有出勤计划')
  return answer
}

export const attendance: Effects = {
  /** The rule of the user's team; who belongs to none punches by the first. */
  'GET /hr/hrGeoRule/mine': ({ db, user, query }) => {
    const userId = query.userId ?? user.id
    const teams = db.table('/hr/orgTeam').where(({ memberId }) => sameId(memberId, userId))
    const bound = db
      .table('/hr/hrAtGr')
      .where(group => teams.some(team => team.orgName === group.orgName && team.teamName === group.teamName))
    const rules = db.table('/hr/hrGeoRule')
    const own = rules.where(({ id }) => bound.some(({ geoId }) => sameId(geoId, id)))
    return { code: 200, dataSource: own.length ? own : rules.rows.slice(0, 1) }
  },
  'POST /hr/hrGeoRule': keepRule,
  'PUT /hr/hrGeoRule': keepRule,
  /** Teams that punched by it are without a rule then. */
  'DELETE /hr/hrGeoRule': context => {
    const answer = byHr(context)
    const { db, body } = context
    db.table('/hr/hrAtGr').remove(({ geoId }) => sameId(geoId, body.id as Id))
    return answer
  },

  'POST /hr/hrAtGr': byHr,
  'PUT /hr/hrAtGr': byHr,
  'DELETE /hr/hrAtGr': byHr,

  'POST /hr/hrPunchRecord': context => {
    const { db, body, next } = context
    checkOwner(context, body.employeeId)
    const day = dayOf(toTime(body.punchDate))
    const isTaken = db
      .table('/hr/hrPunchRecord')
      .find(punch => sameId(punch.employeeId, body.employeeId as Id) && dayOf(toTime(punch.punchDate)) === day)
    if (isTaken) throw new Refusal('今日已有打卡记录')
    return next()
  },
  'PUT /hr/hrPunchRecord': context => {
    checkOwner(context, context.db.table('/hr/hrPunchRecord').find({ id: context.body.id as Id })?.employeeId)
    return context.next()
  },
  'DELETE /hr/hrPunchRecord': byHr,
  'GET /hr/hrPunchRecord/attendanceSts': context => {
    const { salaryLeaveLength: _, ...figures } = figuresOf(context)
    return { code: 200, dataSource: [figures] }
  },

  'POST /hr/hrYcq': keepPlan,
  'PUT /hr/hrYcq': keepPlan,
  'DELETE /hr/hrYcq': byHr,

  'GET /hr/hrPayLeave/my': ({ db, user }) => ({
    code: 200,
    dataSource: db.table('/hr/hrPayLeave').where(({ userId }) => sameId(userId, user.id)),
  }),
  /** Everybody has one allowance: a second one changes the hours that it names. */
  'POST /hr/hrPayLeave': context => {
    const { db, body } = context
    const allowances = db.table('/hr/hrPayLeave')
    const own = body.userId ? allowances.find({ userId: body.userId as Id }) : undefined
    if (!own || !isPersonnel(context)) return byHr(context)
    const given = Object.entries(body).filter(([, value]) => value !== null && value !== '')
    allowances.update({ id: own.id }, Object.fromEntries(given))
    return { code: 200, savedId: own.id }
  },
  'PUT /hr/hrPayLeave': byHr,
  'DELETE /hr/hrPayLeave': byHr,

  'GET /hr/hrLeaveApplicationRecord': listLeaves,
  'GET /hr/hrLeaveApplicationRecord/map': listLeaves,
  'GET /hr/hrLeaveApplicationRecord/my': context => {
    askPersonnel(context)
    const isOwn = ({ employeeId }: Row) => sameId(employeeId as Id, context.user.id)
    return context.list('/hr/hrLeaveApplicationRecord', { where: isOwn })
  },
  'GET /hr/hrLeaveApplicationRecord/leaveSts': context => ({
    code: 200,
    dataSource: [{ salaryLeaveLength: figuresOf(context).salaryLeaveLength }],
  }),
  /** It goes to the applicant's superior; from who has none, straight to the personnel department. */
  'POST /hr/hrLeaveApplicationRecord': context => {
    const { db, user, body } = context
    checkOwner(context, body.employeeId)
    if (!span(body.absenseDate)) throw new Refusal('请选择起始时间')
    if (Number(body.absenseLength) === 0) throw new Refusal('请填写请假时长')
    const supervisorId = superiorOf(db, user.id)
    const record = { ...body, supervisorId, status: supervisorId ? 0 : endorsed }
    return { code: 200, savedId: db.table('/hr/hrLeaveApplicationRecord').insert(record).id }
  },
  /** First the superior decides (1 no, 2 yes), then the personnel department (3 no, 4 yes). */
  'PUT /hr/hrLeaveApplicationRecord': context => {
    const { db, user, body, next } = context
    const leave = db.table('/hr/hrLeaveApplicationRecord').find({ id: body.id as Id })
    if (!leave) throw new Refusal('该申请已撤销', 404)
    const status = Number(body.status)
    const isFirst = status === 1 || status === 2
    if (isFirst ? !sameId(leave.supervisorId, user.id) : !isPersonnel(context)) throw new Refusal('您无权审批', 403)
    // an answer that got lost is asked for again
    if (leave.status !== status && leave.status !== (isFirst ? 0 : 2)) throw new Refusal('该申请已审批')
    return next()
  },
  'DELETE /hr/hrLeaveApplicationRecord': context => {
    const id = context.query.ID$eq as Id | undefined
    const leave = id && context.db.table('/hr/hrLeaveApplicationRecord').find({ id })
    if (leave) checkOwner(context, leave.employeeId)
    return context.next()
  },
}
