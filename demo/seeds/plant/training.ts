/*
 * Plants the course pool, then each programme with its demands, claims, lectures and tasks, and at
 * last the tutor policy and the comments. A plan finds its course by title: the row in the pool
 * gives the ids, the tuple the competency. The id of the programme ties together what belongs to
 * it, even in the kaizen tables, where it stands as kaizenId. Competencies seeded earlier count
 * towards the level that is demanded. Days are days ago throughout, with negative ones ahead.
 */
import type { Seed } from '../../db.ts'
import { clock, day } from '../time.ts'
import { claim } from './competencies.ts'
import { photo } from './pictures.ts'
import { staff } from './staff.ts'

/**
 * The assertion hides a miss: a name unknown to staff fails only where one of its fields is read.
 */
const named = (name: string) => staff.find(person => person.name === name)!

type Course = [
  title: string,
  lecturer: string,
  goal: string,
  subject: readonly [category: '认知' | '技能', subject: string, level: number],
  minutes: number,
  lectures: number,
  status: -1 | 0 | 1 | 2,
  daysAgo: number,
]

/**
 * The title is the key by which plans find a course, and the first match wins, so titles have to
 * differ. Each lecturer must be a name in staff.
 */
const courses: Course[] = [
  ['设备日常点检', '王建国', '能独立完成一条线的每日点检并记录异常', ['技能', '设备点检', 2], 180, 3, 1, 210],
  ['水泵装配标准作业', '吴浩然', '能按作业指导书独立完成装配，节拍达标', ['技能', '装配作业', 2], 240, 4, 1, 180],
  ['过程质量标准', '郑洁', '能判断常见缺陷，并按标准处理不合格品', ['认知', '质量标准', 3], 120, 2, 1, 150],
  ['工位安全与防护', '陈志强', '能识别本工位的危险源，正确使用防护用品', ['认知', '安全生产', 2], 60, 1, 1, 140],
  ['库存与计划数据分析', '刘敏', '能用周转和缺料数据找出计划的薄弱处', ['认知', '数据分析', 3], 120, 2, 1, 120],
  ['仓储系统操作', '赵海涛', '能独立完成收货、上架、领料和盘点', ['技能', '系统操作', 2], 90, 2, 1, 90],
  ['供应商沟通与协调', '冯军', '能按事实与供应商商定交期和改进措施', ['技能', '沟通协调', 3], 90, 1, 1, 75],
  ['人事流程与制度', '孙丽', '了解考勤、请假、晋升和培训的办理流程', ['认知', '流程制度', 2], 60, 1, 1, 60],
  ['班组长精益管理', '周国栋', '能带领班组发现浪费并持续改善', ['认知', '精益管理', 4], 240, 4, 1, 45],
  ['纸质看板填写', '高翔', '能正确填写生产看板', ['认知', '流程制度', 1], 45, 1, 2, 400],
  ['自学考试技巧', '丁雨欣', '提高个人考试成绩', ['认知', '流程制度', 1], 60, 1, -1, 35],
  ['电机绕线工艺改进', '潘晓东', '能分析绕线断线的原因并调整参数', ['技能', '工艺改进', 3], 150, 3, 0, 9],
  ['气动元件故障诊断', '马俊杰', '能在十分钟内找到气路故障点', ['技能', '故障诊断', 3], 120, 2, 0, 6],
  ['控制板装配防静电', '魏东升', '能按要求佩戴并检查防静电装备', ['认知', '安全生产', 2], 45, 1, 0, 4],
  ['换型作业标准化', '吴浩然', '能把换型时间缩短到二十分钟以内', ['技能', '工艺改进', 3], 120, 2, 0, 3],
  ['客户投诉的8D分析', '林秀珍', '能带领小组完成一份8D报告', ['认知', '质量工具', 4], 180, 3, 0, 2],
  ['动平衡机操作', '梁红霞', '能独立操作动平衡机并判断结果', ['技能', '装配作业', 2], 90, 2, 0, 1],
]

/** `from` and `to` are days ago; what lies ahead is negative. */
const plans: [course: string, status: 0 | 1 | 2, from: number, to: number, trainees: string[]][] = [
  ['设备日常点检', 2, 74, 60, ['范成', '石磊']],
  ['过程质量标准', 2, 62, 50, ['蒋文静', '许文涛']],
  ['水泵装配标准作业', 2, 55, 41, ['宋佳怡', '崔明']],
  ['设备日常点检', 1, 5, -9, ['李晓燕', '杨磊', '梁红霞']],
  ['水泵装配标准作业', 1, 3, -11, ['萧雅琴', '程志刚']],
  ['过程质量标准', 1, 4, -6, ['许文涛', '蒋文静', '钟立新']],
  ['工位安全与防护', 1, 2, -5, ['黄春梅', '邓小龙', '姜玉兰']],
  ['仓储系统操作', 1, 6, -8, ['沈国华', '余大伟']],
  ['库存与计划数据分析', 1, 3, -12, ['沈国华', '冯军']],
  ['供应商沟通与协调', 1, 2, -7, ['丁雨欣', '刘敏']],
  ['人事流程与制度', 1, 4, -3, ['金海洋', '崔明']],
  ['班组长精益管理', 1, 7, -21, ['陈志强', '高翔', '魏东升']],
  ['水泵装配标准作业', 0, -7, -21, ['苏秋月', '卢振华']],
  ['设备日常点检', 0, -14, -28, ['田秀芳']],
  ['过程质量标准', 0, -10, -17, []],
]

const comments: [author: string | null, text: string, daysAgo: number][] = [
  ['杨磊', '点检课讲得很实用，第二天就发现了一处漏气。', 0],
  [null, '希望夜班也能安排培训，白天的课总是赶不上。', 1],
  ['宋佳怡', '装配课的示范视频能不能放到工位平板上？', 2],
  ['李晓燕', '带教老师很耐心，四个工位现在都能独立操作了。', 3],
  ['沈国华', '盘点那一节建议多留一些练习时间。', 5],
  [null, '导师津贴什么时候发放？', 8],
  ['高翔', '班组长的课程和现场结合得很好，推荐其他班组参加。', 12],
  ['蒋文静', '缺陷样件展示很直观，比看图片好懂。', 16],
  ['马俊杰', '想开一门气动故障诊断的课，已经提交申请了。', 21],
  ['丁雨欣', '销售也可以参加质量标准的课程吗？', 30],
  ['余大伟', '谢谢赵师傅，扫码上架终于不出错了。', 44],
  ['许文涛', '考评通过了，感谢郑老师！', 49],
]

/** Courses, who teaches and who learns just now, and what people say about it. */
export const training: Seed = db => {
  // For what has happened, past keeps a time from lying ahead: a comment of today is dated at
  // noon, even when the seed runs in the morning. Plans use midnight and at, which may lie ahead.
  const { at, past, midnight } = clock(Date.now())

  db.table('/hr/hrCurriculumPool').insertAll(
    courses.map(([courseTitle, lecturer, courseGoal, [, subject], minutes, lectures, status, days]) => ({
      gmtCreat: past(days, 10),
      courseTitle,
      lecturer,
      lecturerId: named(lecturer).userId,
      courseDuration: minutes,
      totalLectures: lectures,
      courseGoal,
      courseInterface: `围绕“${subject}”，先讲要点，再到现场练习，最后逐人考核。`,
      openPremise: '不少于两名学员',
      status,
      isStar: 0,
      rejectReason: status === -1 ? '与岗位能力无关' : null,
    })),
  )

  /** The level that somebody can show already. */
  const reached = (employeeName: string, subject: string) =>
    Math.max(
      0,
      ...db
        .table('/hr/hrEmployeeCompetency')
        .where({ employeeName, subject, status: 3 })
        .map(({ competencyLevel }) => competencyLevel!),
    )

  // Plans are worked through in order, and reached reads the table as it is by then. At a course
  // of level 3, somebody who has already shown 3 is asked for 4.
  for (const [title, status, from, to, trainees] of plans) {
    const course = db.table('/hr/hrCurriculumPool').find({ courseTitle: title })!
    const [, , , [competencyCat, demandSubject, level]] = courses.find(([name]) => name === title)!
    const host = { invitor: course.lecturer, invitorId: course.lecturerId }
    // With 5 days added here and 9 for the demands, a demand is older than the programme that
    // answers it: a start 74 days ago gives 79 and 83. A start that lies ahead counts as 0. The
    // end is the last second of its day, hence the 1000 milliseconds taken off.
    const { id } = db.table('/hr/hrTrainingProgram').insert({
      gmtCreat: past(Math.max(from, 0) + 5, 14),
      courseId: course.id,
      courseName: title,
      courseInstructor: course.lecturer,
      courseGoal: course.courseGoal,
      instructorId: course.lecturerId,
      start: midnight(from),
      end: midnight(to) + day - 1000,
      courseImage: photo(db, competencyCat === '技能' ? 'bench' : 'room'),
      status,
    })
    // The rows come back with their ids, to which the claims below refer. Without trainees there
    // are no demands.
    const demands = db.table('/hr/hrCompetencyDemand').insertAll(
      trainees.map(name => ({
        gmtCreat: past(Math.max(from, 0) + 9, 9),
        department: named(name).department.orgName,
        employeeId: named(name).userId,
        employeeName: name,
        competencyCat,
        demandSubject,
        demandLevel: Math.max(level, reached(name, demandSubject) + 1),
        purpose: course.courseGoal,
        status: status === 2 ? 3 : 1,
        trainingProgramId: id,
      })),
    )
    // A programme still to begin has no claims, lectures or tasks. Of the others, a claim needs a
    // start more than 4 days ago: every finished one passes, a running one begun 3 days ago does
    // not.
    if (status === 0) continue

    // whoever finished a course has proved it; of the courses of last week one trainee each waits to be judged
    for (const { id: competencyDemandId, employeeId, employeeName, demandLevel } of status === 2
      ? demands
      : demands.slice(-1))
      if (from > 4)
        claim(db, {
          gmtCreat: past(status === 2 ? to : 1, 15),
          employeeId,
          employeeName,
          competencyCat,
          subject: demandSubject,
          competencyLevel: demandLevel,
          status: status === 2 ? 3 : 2,
          competencyDemandId,
          preAppraiser: course.lecturer,
        })

    // a running course has a lecture that waits for its grades, and the next one tomorrow
    const lectures = status === 2 ? [from - 1, from - 4] : [1, -1]
    // Days ago shrink towards today, so a finished programme that began 74 days ago had its
    // lectures 73 and 70 days ago. A running one must have begun by yesterday for its first
    // lecture to fall within it.
    for (const days of lectures) {
      const start = at(days, 14)
      const isGraded = status === 2
      const meeting = db.table('/kaizen/kaizenMeeting').insert({
        gmtCreat: past(Math.max(days, 0) + 2, 9),
        kaizenId: id,
        ...host,
        meetingTopic: `${title}现场实训`,
        meetingRoom: '培训工位',
        meetingStart: start,
        meetingEnd: start + 90 * 60_000,
        status: isGraded ? 3 : 1,
      })
      // Place 0 is the lecturer, who has read the invitation and counts as present even for
      // tomorrow; for trainees both hold only once the lecture has been.
      db.table('/kaizen/kaizenMeetingRecord').insertAll(
        [course.lecturer!, ...trainees].map((name, place) => ({
          meetingId: meeting.id,
          inviteeId: named(name).userId,
          inviteeName: name,
          isAccept: 1,
          isRead: place && days < 0 ? 0 : 1,
          attendanceRecord: days < 0 && place ? 0 : 1,
          meetingScore: isGraded ? 1 : 0,
        })),
      )
    }
    // At most two trainees get a task. While the programme runs, the deadline is the last second
    // of the fourth day ahead, not the end of the programme.
    db.table('/kaizen/kaizenTask').insertAll(
      trainees.slice(0, 2).map(name => ({
        gmtCreat: past(Math.max(from, 0), 16),
        kaizenId: id,
        pmId: course.lecturerId,
        issueDate: past(Math.max(from, 0), 16),
        deadline: status === 2 ? midnight(to) : midnight(-4) + day - 1000,
        problem: '',
        why: '',
        action: `完成“${title}”的现场练习，并请导师确认`,
        owner: name,
        ownerId: named(name).userId,
        taskStatus: status === 2 ? 5 : 1,
        taskProgress: status === 2 ? 1 : 0.4,
      })),
    )
  }

  // The pictures go in as JSON text, a list of objects with a url.
  db.table('/hr/hrTutorPolicy').insert({
    policyProfile: '每名新员工和转岗员工都有一位导师。导师负责岗位技能的示范、练习和考核，带教期为三个月。',
    incentives: '带教期间每月发放导师津贴300元；学员一次通过考评，另奖励200积分。',
    applicationRequirement: '在本岗位工作满两年，相关能力达到3级以上，近一年没有质量和安全事故。',
    certificationProcess: '提交课程申请，由他人审核课程内容，试讲一次，通过后列入课程资源库。',
    membershipMaintain: '每年至少授课两次，学员评价不低于4分；连续一年未授课的，需要重新认证。',
    policyAds: JSON.stringify((['lesson', 'practice'] as const).map(scene => ({ url: photo(db, scene) }))),
  })
  db.table('/hr/hrComments').insertAll(
    comments.map(([employeeName, text, days]) => ({ gmtCreat: past(days, 12), employeeName, comments: text })),
  )
}
