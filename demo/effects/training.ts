import { sameId, total, type Id } from '../../src/records/fields.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { toTime } from '../values.ts'
import { nameOf } from './goodsReceipt.ts'
import { isHere } from './superiors.ts'

const plans = '/hr/hrTrainingProgram'
const demands = '/hr/hrCompetencyDemand'

/** Who teaches a plan, and to what end, is the matter of its course. */
const planned = ({ db, body }: Context) => {
  const { courseId } = body
  const { start, end } = { ...db.table(plans).find({ id: body.id as Id }), ...body }
  if (start && end && toTime(end) < toTime(start)) throw new Refusal('结束日期早于起始日期')
  const course = db.table('/hr/hrCurriculumPool').find({ id: courseId as Id })
  if (courseId && !course) throw new Refusal('没有找到该课程', 404)
  return course && { instructorId: course.lecturerId, courseGoal: course.courseGoal }
}

/** A plan is finished after its last day, once all who are still here have been judged; with more days it goes on. */
const settle = (db: Context['db']) => {
  const awaited = new Set(
    db
      .table(demands)
      .where(({ status, employeeId }) => status === 1 && isHere(db, employeeId))
      .map(({ trainingProgramId }) => String(trainingProgramId)),
  )
  const isOver = ({ id, end }: { id: Id; end?: unknown }) =>
    !!end && toTime(end) < Date.now() && !awaited.has(String(id))
  db.table(plans).update(plan => plan.status !== 2 && isOver(plan), { status: 2 })
  db.table(plans).update(plan => plan.status === 2 && !isOver(plan), { status: 1 })
}

export const training: Effects = {
  'GET /hr/hrTrainingProgram': ({ db, next }) => {
    settle(db)
    return next()
  },
  'POST /hr/hrTrainingProgram': context => {
    const course = planned(context)
    if (!course) throw new Refusal('请选择课程')
    const answer = context.next()
    context.db.table(plans).update({ id: answer.savedId }, { ...course, status: 0 })
    return answer
  },
  'PUT /hr/hrTrainingProgram': context => {
    const course = planned(context)
    const answer = context.next()
    if (course) context.db.table(plans).update({ id: context.body.id as Id }, course)
    return answer
  },

  /** Agrees to the demands of those who are invited; who was invited elsewhere meanwhile stays there. */
  'POST /hr/hrCompetencyDemand/trainingProgram': ({ db, body }) => {
    const trainingProgramId = body.trainingProgramId as Id
    if (!db.table(plans).find({ id: trainingProgramId })) throw new Refusal('没有找到该培训计划', 404)
    const ids = JSON.parse(String(body.ids)) as Id[]
    const invited = db.table(demands).where(({ id }) => ids.some(one => sameId(one, id)))
    const taken = invited.find(demand => demand.status !== 0 && !sameId(demand.trainingProgramId, trainingProgramId))
    if (taken) throw new Refusal(`${taken.employeeName ?? ''}的需求已处理，请重新选择`)
    for (const { id, status } of invited) db.table(demands).update({ id }, { trainingProgramId, status: status || 1 })
    return { code: 200, rows: invited.length }
  },

  /** What was held and graded counts as taught. */
  'GET /hr/hrTrainingProgram/kpi': ({ db, query }) => {
    const taught = new Set(
      db
        .table(plans)
        .where(({ instructorId }) => sameId(instructorId, query.INSTRUCTOR_ID))
        .map(({ id }) => String(id)),
    )
    const held = db
      .table('/kaizen/kaizenMeeting')
      .where(({ kaizenId, status }) => status === 3 && taught.has(String(kaizenId)))
    const minutes = held.map(({ meetingStart, meetingEnd }) => (toTime(meetingEnd) - toTime(meetingStart)) / 60_000)
    const completedTrainingLength = Math.round(total(minutes, length => length))
    return {
      code: 200,
      dataSource: held.length ? [{ completedTrainingLectures: held.length, completedTrainingLength }] : [],
    }
  },

  'GET /hr/hrCurriculumPool/kpi': ({ db, query }) => {
    const isOwn = ({ lecturerId }: { lecturerId?: Id | null }) => sameId(lecturerId, query.LECTURER_ID$eq)
    return { code: 200, curriculumAmount: db.table('/hr/hrCurriculumPool').where(isOwn).length }
  },

  /** A course comes from whoever offers it, and waits to be let in. */
  'POST /hr/hrCurriculumPool': ({ db, user, next }) => {
    const answer = next()
    db.table('/hr/hrCurriculumPool').update({ id: answer.savedId }, { lecturerId: user.id, status: 0 })
    return answer
  },

  /** A course is let in by somebody else than its lecturer, and once. */
  'PUT /hr/hrCurriculumPool': ({ db, user, body, next }) => {
    const course = db.table('/hr/hrCurriculumPool').find({ id: body.id as Id })
    const isJudged = 'rejectReason' in body || !(Number(course?.status) > 0)
    if (course && isJudged && 'status' in body && Number(body.status) !== course.status) {
      if (sameId(course.lecturerId, user.id)) throw new Refusal('不能审核自己的课程', 403)
      if (course.status) throw new Refusal('该课程已由他人审核')
    }
    return next()
  },

  'POST /hr/hrComments': context => {
    const { employeeName } = context.body
    if (employeeName && employeeName !== nameOf(context)) throw new Refusal('只能以本人姓名或匿名发表', 403)
    return context.next()
  },
}
