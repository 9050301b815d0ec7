import { sameId, type Id } from '../../src/records/fields.ts'
import { taskStatuses } from '../../src/records/kaizen.ts'
import type { Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

const share = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) / 100 : 0)

/** What an open task can become, by its status. Whoever wants anything else sees an older one on his phone. */
const steps = [
  [1, 7, 8],
  [2, 8],
  [1, 3, 5, 8, 9],
  [4, 8],
  [3, 6, 8, 10],
]

export const ideas: Effects = {
  'PUT /kaizen/discovery/approve': ({ db, user, body }) => {
    const findings = db.table('/kaizen/discovery')
    const finding = findings.find({ id: body.id as Id })
    if (!finding) throw new Refusal('没有找到该发现', 404)
    const { departmentId } = db.table('/hr/employee').find({ userId: user.id }) ?? {}
    if (!sameId(departmentId, finding.auditDepartmentId)) throw new Refusal('只有受理部门可以批复', 403)
    if (sameId(finding.proposerId, user.id)) throw new Refusal('不能采纳自己的发现', 403)
    if (finding.status) throw new Refusal('该发现已批复')
    const { auditDate, approver, cents } = body as Partial<typeof finding>
    const changes = { status: 1, auditDate, approverId: user.id, approver, cents }
    return { code: 200, rows: findings.update({ id: finding.id }, changes) }
  },

  'PUT /kaizen/discovery': ({ db, body, next }) => {
    const before = db.table('/kaizen/discovery').find({ id: body.id as Id })
    if (before?.status && 'status' in body) throw new Refusal('该发现已批复')
    return next()
  },

  'GET /kaizen/discovery/discoveryKpi': ({ db, user }) => {
    const mine = db.table('/kaizen/discovery').where({ proposerId: user.id })
    const count = (status: number) => mine.filter(finding => finding.status === status).length
    return {
      code: 200,
      dataSource: [{ discoveryOngoing: count(0), discoveryFinished: count(1), discoveryTarget: 6 }],
    }
  },

  'PUT /kaizen/kaizenTask': ({ db, body, next }) => {
    const { taskStatus, taskProgress } = db.table('/kaizen/kaizenTask').find({ id: body.id as Id }) ?? {}
    const status = taskStatus ?? 0
    const { taskStatus: to = status, taskProgress: progress = taskProgress } = body
    const isStep = Number(to) !== status
    // all of it hands a task in, and less takes that back: either changes the status, too
    const isProgress = Number(progress ?? 0) !== (taskProgress ?? 0) && status !== 1 && status !== 3
    if (isStep ? !steps[status]?.includes(Number(to)) : isProgress)
      throw new Refusal(status > 4 ? '该任务已完结，请刷新' : `该任务现为“${taskStatuses[status]}”，请刷新`)
    return next()
  },

  'GET /kaizen/kaizenTask/taskKpi': ({ db, user }) => {
    const statuses = db
      .table('/kaizen/kaizenTask')
      .where({ ownerId: user.id })
      .map(({ taskStatus }) => taskStatus ?? 0)
    const count = (...some: number[]) => statuses.filter(status => some.includes(status)).length
    const finished = count(5, 6, 9, 10)
    return {
      code: 200,
      dataSource: [
        {
          taskTbd: count(0, 1, 2, 3, 4),
          onTimeRate: share(count(5, 6), finished),
          reworkRate: share(count(3, 4, 6, 10), finished + count(2, 3, 4)),
        },
      ],
    }
  },

  'POST /kaizen/kaizenCents': ({ db, body, next }) => {
    if (body.updateType === undefined) return next()
    const { userId, employeeName, updateCents } = body as { userId?: Id; employeeName?: string; updateCents?: unknown }
    const cents = Number(updateCents)
    if (!userId || !Number.isFinite(cents)) throw new Refusal('请指明账户与积分')
    const accounts = db.table('/kaizen/kaizenCents')
    const account = accounts.find({ userId }) ?? accounts.insert({ userId, employeeName, totalCents: 0 })
    accounts.update({ id: account.id }, { totalCents: (account.totalCents ?? 0) + cents })
    return { code: 200, savedId: account.id }
  },

  'POST /kaizen/kaizenCents/transfer': ({ db, user, body }) => {
    const accounts = db.table('/kaizen/kaizenCents')
    const [payer, payee] = [body.from, body.to].map(userId => accounts.find({ userId: userId as Id }))
    const cents = Number(body.amount)
    if (!sameId(body.from as Id, user.id) || !payee || payee === payer || !(cents > 0 && cents < Infinity))
      return { code: 200, res: '转账失败' }
    if ((payer?.totalCents ?? 0) < cents) return { code: 200, res: '余额不足' }
    const book = ({ id, totalCents, userId, employeeName }: typeof payee, isPlus: 0 | 1, record: string) => {
      accounts.update({ id }, { totalCents: (totalCents ?? 0) + (isPlus ? cents : -cents) })
      const department = db.table('/hr/employee').find({ userId: userId! })?.departmentName
      db.table('/kaizen/kaizenCentsFlow').insert({
        userId,
        employeeName,
        department,
        cents,
        isPlus,
        type: 3,
        record,
      })
    }
    book(payer!, 0, `转给：${payee.employeeName}`)
    book(payee, 1, `来自：${payer!.employeeName}`)
    return { code: 200, res: 'success' }
  },
}
