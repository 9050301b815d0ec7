import { sameId, total, type Id } from '../../src/records/fields.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { need } from './access.ts'

/** How many projects a year everybody is asked to complete. */
const kaizenTarget = 3

const judge = ({ db, user, body, next }: Context) => {
  const { status, pmId } = db.table('/kaizen/kaizen').find({ id: body.kaizenId as Id }) ?? {}
  if (status === 3) throw new Refusal('该项目已结算，请刷新')
  if (sameId(pmId, user.id)) throw new Refusal('不能评审自己负责的项目', 403)
  return next()
}

/** What all points are worked out from is not for everybody to change. */
const keepRule = (context: Context) => {
  need(context, '基础数据')
  return context.next()
}

/** Projects, from the day on which somebody claims them. */
export const kaizen: Effects = {
  /**
   * A project made from a finding gets the record of its stages at once, and whoever adopted that belongs to its team;
   * no screen creates either.
   */
  'POST /kaizen/kaizen': ({ db, user, body, next }) => {
    const answer = next()
    if (Number(body.isRegularMeeting) === 1) return answer
    const kaizenId = answer.savedId
    db.table('/kaizen/kaizenDetail').insert({ kaizenId, sponsor: String(body.sponserName ?? '') })
    const sponsor = db.table('/hr/employee').find({ userId: user.id })
    db.table('/kaizen/kaizenTeam').insert({
      kaizenId,
      kaizenTitle: String(body.title ?? ''),
      memberId: user.id,
      memberName: sponsor?.realName,
      memberDepartment: sponsor?.departmentName,
      positionTitle: sponsor?.positionTitle,
      teamRole: '项目发起者',
      isAccept: 1,
    })
    return answer
  },

  'PUT /kaizen/kaizen': ({ db, user, body, next }) => {
    const { pmId, status } = db.table('/kaizen/kaizen').find({ id: body.id as Id }) ?? {}
    if (pmId && !sameId(pmId, user.id)) throw new Refusal('只有项目负责人可以修改项目', 403)
    // of two phones that settle it at the same moment only one may go on to the credit
    if (status === 3 && ('status' in body || 'cents' in body)) throw new Refusal('该项目已结算，请刷新')
    if (Number(body.status) < Number(status)) throw new Refusal('该项目已提交评审，请刷新')
    return next()
  },

  'PUT /kaizen/kaizen/claim': ({ db, user, body }) => {
    const projects = db.table('/kaizen/kaizen')
    const project = projects.find({ id: body.id as Id })
    if (!project) throw new Refusal('没有找到该项目', 404)
    if (!sameId(body.pmId as Id, user.id)) throw new Refusal('只能为自己领取项目', 403)
    if (project.status) return { code: 304, msg: `该项目已由${project.pmName}领取` }
    return { code: 200, rows: projects.update({ id: project.id }, body) }
  },

  /** A project that is settled is judged no more, and never by its leader. */
  'POST /kaizen/kaizenScore': judge,
  'PUT /kaizen/kaizenScore': judge,

  'POST /kaizen/kaizenCentsRule': keepRule,
  'PUT /kaizen/kaizenCentsRule': keepRule,

  'GET /kaizen/kaizen/kaizenKpi': ({ db, user }) => {
    const mine = db.table('/kaizen/kaizen').where({ pmId: user.id })
    const kaizenFinished = mine.filter(({ status }) => status === 3).length
    return {
      code: 200,
      dataSource: [{ kaizenOngoing: mine.length - kaizenFinished, kaizenFinished, kaizenTarget }],
    }
  },

  'GET /kaizen/kaizenCentsFlow/rank': ({ db, query }) => {
    const earned = db
      .table('/kaizen/kaizenCentsFlow')
      .where(({ isPlus, type }) => isPlus === 1 && sameId(type, query.TYPE))
    const people = [...Map.groupBy(earned, ({ userId }) => String(userId)).values()].map(entries => ({
      name: entries[0]!.employeeName,
      department: entries[0]!.department,
      cents: total(entries, ({ cents }) => cents),
    }))
    const best = people.toSorted((a, b) => b.cents - a.cents).slice(0, 10)
    return { code: 200, dataSource: best.map((person, place) => ({ rank: place + 1, ...person })) }
  },
}
