import { sameId, type Id } from '../../src/records/fields.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { toTime } from '../values.ts'

const plans = '/hr/hrTrainingProgram'

/** Who teaches a plan, and to what end, is the matter of its course. */
const planned = ({ db, body }: Context) => {
  const { start, end, courseId } = body
  if (start && end && toTime(end) < toTime(start)) throw new Refusal('结束日期早于起始日期')
  const course = db.table('/hr/hrCurriculumPool').find({ id: courseId as Id })
  if (courseId && !course) throw new Refusal('没有找到该课程', 404)
  return course && { instructorId: course.lecturerId, courseGoal: course.courseGoal }
}

export const training: Effects = {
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
    const demands = db.table('/hr/hrCompetencyDemand').where(({ id }) => ids.some(one => sameId(one, id)))
    const taken = demands.find(demand => demand.status !== 0 && !sameId(demand.trainingProgramId, trainingProgramId))
    if (taken) throw new Refusal(`${taken.employeeName ?? ''}的需求已处理，请重新选择`)
    for (const { id, status } of demands)
      db.table('/hr/hrCompetencyDemand').update({ id }, { trainingProgramId, status: status || 1 })
    return { code: 200, rows: demands.length }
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
    const completedTrainingLength = Math.round(minutes.reduce((sum, length) => sum + length, 0))
    return {
      code: 200,
      dataSource: held.length ? [{ completedTrainingLectures: held.length, completedTrainingLength }] : [],
    }
  },

  'GET /hr/hrCurriculumPool/kpi': ({ db, query }) => {
    const isOwn = ({ lecturerId }: { lecturerId?: Id | null }) => sameId(lecturerId, query.LECTURER_ID$eq)
    return { code: 200, curriculumAmount: db.table('/hr/hrCurriculumPool').where(isOwn).length }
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

  'POST /hr/hrComments': ({ body, next }) => {
    if (!String(body.comments ?? '').trim()) throw new Refusal('请输入评论内容')
    return next()
  },
}
