/*
 * Adds seven projects that consist of regular meetings, each with a team and four tasks, then
 * gives every running project in the table three meetings and has every project with status 2
 * scored. The steps hand data on through the tables: the query for meetings finds the new projects
 * along with running ones inserted earlier, and invitations are read back from the team rows, so
 * teams must be in place first. Employee rows must exist too, since they decide who the major
 * judges are.
 */
import type { Id } from '../../../src/records/fields.ts'
import type { Seed } from '../../db.ts'
import type { Account } from '../accounts.ts'
import { clock, day } from '../time.ts'
import { person, staff } from './staff.ts'

const hour = 3_600_000

/**
 * The leader becomes the project's manager and gets no team row. The order of `members` matters:
 * the first becomes deputy, and tasks are dealt out by position, so the list must not be empty.
 */
interface Circle {
  title: string
  why: string
  goal: string
  where: string
  leader: Account
  members: readonly Account[]
}

/** Projects that need no finding: people meet regularly until something is better. */
const circles: Circle[] = [
  {
    title: '甲班安全与质量周例会',
    why: '把班组里的小隐患当周解决，不带到下一周',
    goal: '每周关闭5个问题点，全年零工伤',
    where: '水泵总装线',
    leader: 'leader',
    members: ['operator', 'quality', 'repair'],
  },
  {
    title: '降本增效月度例会',
    why: '各部门的降本项目缺少统一跟踪',
    goal: '单台制造成本下降3%',
    where: '全厂',
    leader: 'manager',
    members: ['engineer', 'planner', 'buyer', 'store'],
  },
  {
    title: '来料质量改善例会',
    why: '轴承与密封圈来料不良反复发生',
    goal: '来料合格率达到99.5%',
    where: '供应商与来料检验',
    leader: 'buyer',
    members: ['quality', 'store'],
  },
  {
    title: '库房5S例会',
    why: '领料找料时间长，账实差异偏高',
    goal: '找料时间不超过2分钟',
    where: '原料库与备件库',
    leader: 'store',
    members: ['planner', 'buyer'],
  },
  {
    title: '防错专题例会',
    why: '错装漏装占线上不良的四成',
    goal: '关键工位防错覆盖率100%',
    where: '电机装配线与水泵总装线',
    leader: 'engineer',
    members: ['leader', 'operator', 'quality'],
  },
  {
    title: '现场无纸化例会',
    why: '点检表与交接班记录仍是纸质',
    goal: '纸质表单减少80%',
    where: '全厂',
    leader: 'admin',
    members: ['leader', 'engineer'],
  },
  {
    title: '锁付工位自主改善例会',
    why: '电批头更换频繁，影响节拍',
    goal: '换头时间由6分钟降到2分钟',
    where: '螺钉锁付工位',
    leader: 'operator',
    members: ['repair', 'leader'],
  },
]

const actions: [problem: string, why: string, action: string, taskStatus: number, taskProgress: number][] = [
  ['问题点关闭不及时', '没有固定责任人', '为每个问题点指定责任人和期限', 1, 0.45],
  ['改善前后缺少对比数据', '没有统一的记录表', '制作记录表并试用两周', 2, 1],
  ['经验没有推广到其他班组', '没有整理成标准', '整理成单点课程并培训', 0, 0],
  ['会议超时', '议题没有提前收集', '会前一天收集议题', 5, 1],
]

/** Regular meetings, what every running project has on its board, and the scores of those under review. */
export const projects: Seed = db => {
  const { at, now, past } = clock(Date.now())
  circles.forEach(({ title, why, goal, where, leader, members }, place) => {
    const { userId: pmId, name: pmName } = person(leader)
    // Starts lie a week apart, from 60 days back for the first project to 102 for the seventh, so
    // with a length of 180 days all of them still run today.
    const startDate = at(60 + 7 * place, 9)
    const { id: kaizenId } = db.table('/kaizen/kaizen').insert({
      gmtCreat: startDate,
      title,
      chanceDisc: why,
      object: goal,
      region: where,
      startDate,
      endDate: startDate + 180 * day,
      isRegularMeeting: 1,
      status: 1,
      pmId,
      pmName,
    })
    // Meetings invite only team rows with `isAccept` 1, so every member is entered as accepted.
    db.table('/kaizen/kaizenTeam').insertAll(
      members.map((account, turn) => {
        const member = person(account)
        return {
          kaizenId,
          kaizenTitle: title,
          memberId: member.userId,
          memberName: member.name,
          memberDepartment: member.department.orgName,
          positionTitle: member.title,
          teamRole: turn ? '组员' : '副组长',
          teamDuty: turn ? '提出并关闭问题点' : '收集议题并跟踪任务',
          timeContributed: 4,
          isAccept: 1,
        }
      }),
    )
    db.table('/kaizen/kaizenTask').insertAll(
      actions.map(([problem, cause, action, taskStatus, taskProgress], turn) => {
        // Wraps round when there are more tasks than members: two members take turns, and of three
        // the first gets a second task.
        const owner = person(members[turn % members.length]!)
        // Issued 18, 15, 12 and 9 days ago, hence due in 3, 6, 9 and 12 days. All of this lies
        // after the latest project start and before the submit date two days ago.
        const issueDate = past(18 - 3 * turn, 9)
        return {
          gmtCreat: issueDate,
          kaizenId,
          pmId,
          issueDate,
          deadline: issueDate + 21 * day,
          problem,
          why: cause,
          action,
          owner: owner.name,
          ownerId: owner.userId,
          taskStatus,
          taskProgress,
          submitDate: taskProgress === 1 ? past(2, 15) : null,
          isAccept: 0,
        }
      }),
    )
  })

  const meet = (kaizenId: Id, host: { id: Id; name: string }, meetingStart: number, turn: number) => {
    const over = meetingStart < now
    // Created a day before the meeting, or a day before now if it is still to come; otherwise a
    // meeting in three days would carry a creation date in the future.
    const gmtCreat = Math.min(now, meetingStart) - day
    const { id: meetingId } = db.table('/kaizen/kaizenMeeting').insert({
      gmtCreat,
      kaizenId,
      invitor: host.name,
      invitorId: host.id,
      meetingTopic: over ? '上期任务回顾' : '本期任务推进',
      meetingRoom: '现场看板室',
      meetingStart,
      meetingEnd: meetingStart + hour / 2,
      status: over ? 3 : 1,
    })
    // Scores rotate by member and meeting: the third member (place 2) gets 0.7 at turn 0 and 0.8
    // at turn 1.
    db.table('/kaizen/kaizenMeetingRecord').insertAll(
      db
        .table('/kaizen/kaizenTeam')
        .where({ kaizenId, isAccept: 1 })
        .map(({ memberId, memberName }, place) => ({
          gmtCreat,
          meetingId,
          inviteeId: memberId,
          inviteeName: memberName,
          isAccept: 1,
          isRead: over ? 1 : 0,
          attendanceRecord: over ? 1 : 0,
          meetingScore: over ? [1, 0.9, 0.7, 0.8][(place + turn) % 4] : 0,
        })),
    )
  }
  db.table('/kaizen/kaizen')
    .where({ status: 1 })
    .forEach(({ id, pmId, pmName }, place) => {
      const host = { id: pmId!, name: pmName! }
      // one after the other in the same room, in the afternoon, when nobody else has it
      const hours = 13 + place / 2
      // The half-hour steps match the length of a meeting, so none overlap on a shared day: place
      // 0 starts at 13:00, place 3 at 14:30.
      meet(id, host, at(14, hours), 0)
      meet(id, host, at(7, hours), 1)
      meet(id, host, at(-1 - (place % 2), hours), 2)
    })

  const judges = staff.filter(({ userId }) => db.table('/hr/employee').find({ userId, isKaizenJudgerMajor: 1 }))
  // `turn` runs on through both lists, so points and advice continue their cycle of three from the
  // major judges to the others.
  db.table('/kaizen/kaizen')
    .where({ status: 2 })
    .forEach(({ id: kaizenId }) =>
      // the plant manager has not judged yet
      [
        ...judges.filter(({ account }) => account !== 'manager').map(judge => ({ judge, isMajor: 1 })),
        ...(['engineer', 'operator'] as const).map(account => ({ judge: person(account), isMajor: 0 })),
      ].forEach(({ judge, isMajor }, turn) =>
        db.table('/kaizen/kaizenScore').insert({
          kaizenId,
          judgerId: judge.userId,
          judger: judge.name,
          isMajor,
          points: [80, 70, 60][turn % 3],
          advice: ['建议推广到电机装配线', '数据再跟踪一个月更有说服力', '周转箱清洗也要列入标准'][turn % 3],
        }),
      ),
    )
}
