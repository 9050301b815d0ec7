/*
 * Tells the story of the plant's improvement work, from a suggestion to a finished project with
 * its team, tasks and points. Each typed idea becomes a finding; adopted ones go on to a project,
 * and claimed projects also get members and tasks. How far an idea has come follows from its
 * adopter and its place in the list. Points add up in a map along the way and are written as
 * totals at the very end. Small suggestions for the stations are added separately and bring no
 * points.
 */
import type { Seed } from '../../db.ts'
import type { Account } from '../accounts.ts'
import { clock, day } from '../time.ts'
import { departments, lines } from './organisation.ts'
import { photo } from './pictures.ts'
import { person, staff } from './staff.ts'
import type { Person } from './staff.ts'

/** Whoever adopted an idea belongs to the department that was asked. */
const ideas: [title: string, why: string, by: Account, adopter: Account | false | null][] = [
  ['螺钉料盒加装防错隔板', '两种螺钉混放，每月约有3次错锁', 'operator', 'engineer'],
  ['性能测试台改为快插接头', '每台泵接拆水管需要18秒，可节约一半', 'leader', 'repair'],
  ['线边纸箱改用可折叠周转箱', '每天产生约60个废纸箱，占用通道', 'store', 'operator'],
  ['点胶工位增加称重自检', '断胶到下工序才发现，返工时间长', 'engineer', 'quality'],
  ['空压机余热用于车间供暖', '冬季供暖用电量大', 'repair', 'leader'],
  ['电机周转箱底部加缓冲垫', '运输中端盖磕碰，每周约5台', 'quality', 'store'],
  ['早会看板改为电子屏', '手写看板每天耗时20分钟', 'leader', false],
  ['工装夹具按编号上墙管理', '换型时找工装平均需要8分钟', 'operator', null],
  ['叶轮热压机增加自动吹气', '碎屑影响压装深度，需人工清理', 'operator', null],
  ['来料标签增加防错底色', '相似型号容易拿错', 'store', null],
]
/**
 * In order of work, since a project shows the first few of them. The names are also columns of a
 * project's details.
 */
const stages = ['define', 'measure', 'analysis', 'implement', 'control'] as const

/** What somebody suggests for nearly every station; such things are done without a project. */
const smallIdeas: [title: string, why: string][] = [
  ['增加工具定置架', '工具随手放，每班找工具约5分钟'],
  ['作业台加高5厘米', '长时间弯腰作业，腰部疲劳'],
  ['料盒增加物料标识', '新员工容易拿错物料'],
  ['增加局部照明', '晚班光线不足，看不清细小划痕'],
  ['点检表改为扫码填写', '纸质点检表容易弄脏和丢失'],
]

/** Ideas for improvement, the projects made of them with their tasks, and the points that they brought. */
export const kaizen: Seed = db => {
  const { at, now } = clock(Date.now())
  db.table('/kaizen/kaizenCat').insertAll(
    [
      ['效率', '提高生产效率'],
      ['质量', '减少不良与返工'],
      ['成本', '降低材料与能源消耗'],
      ['安全', '改善安全与现场环境'],
    ].map(([catName, catEname]) => ({ catName, catEname })),
  )
  // The inserted row is kept because adopted ideas take their points from its discoveryCentsRatio.
  const [rule] = db.table('/kaizen/kaizenCentsRule').insertAll([
    {
      scoreCentsRatio: 10,
      judgerScoreWeight: 0.7,
      percentOfJudgerScoredToCollect: 0.5,
      amountOfPublicScoredToCollect: 1,
      discoveryCentsRatio: 20,
    },
  ])
  db.table('/kaizen/kaizenRatingSheet').insertAll(
    ['目标达成情况', '方法运用', '可推广性'].flatMap(subject =>
      [
        ['优秀', 30],
        ['良好', 20],
        ['一般', 10],
      ].map(([options, weight]) => ({ subject, options: String(options), weight: Number(weight) })),
    ),
  )
  // Throws for somebody without an employee's row, so those rows must exist first.
  const face = ({ userId }: Pick<Person, 'userId'>) => db.table('/hr/employee').find({ userId })!.headImgUrl
  // Running totals by userId, which become the rows of kaizenCents at the end.
  const points = new Map<number, number>()
  // Adds to the total and writes the single entry in one go, so that the two agree. Points given
  // without this function would be missing from one of them.
  const earn = (who: Person, cents: number, type: 1 | 2, record: string, gmtCreat: number) => {
    const { userId, name, department } = who
    points.set(userId, (points.get(userId) ?? 0) + cents)
    db.table('/kaizen/kaizenCentsFlow').insert({
      gmtCreat,
      userId,
      employeeName: name,
      department: department.orgName,
      cents,
      isPlus: 1,
      type,
      record,
    })
  }
  // Matched to the ideas by place, one for each of the six adopted ideas. These therefore have to
  // stay at the head of the list.
  const leaders: Account[] = ['engineer', 'leader', 'planner', 'quality', 'repair', 'engineer']
  ideas.forEach(([title, opportunityDiscription, by, adopter], place) => {
    const proposer = person(by)
    const approver = adopter ? person(adopter) : undefined
    // Ideas still waiting stand at places 7 to 9 and so date from 0, 1 and 2 days ago. The others
    // lie further back: the first 300 days, the second 255, the rejected one at place 6 still 30.
    // Today's idea may fall later than the present moment, hence the limit to now on insertion.
    const submitDate = at(adopter === null ? place - 7 : 300 - 45 * place, 7.5)
    const proposerPic = face(proposer)
    const images = JSON.stringify([{ url: place % 2 ? photo(db, 'bench') : photo(db, 'machine') }])
    const decided = submitDate + 2 * day
    db.table('/kaizen/discovery').insert({
      gmtCreat: Math.min(submitDate, now),
      title,
      opportunityDiscription,
      opportunityPics: images,
      submitDate: Math.min(submitDate, now),
      proposerId: proposer.userId,
      proposer: proposer.name,
      proposerPic,
      auditDepartmentId: (approver?.department ?? departments.engineering).id,
      status: adopter === null ? 0 : adopter ? 1 : 2,
      ...(approver && {
        auditDate: decided,
        approverId: approver.userId,
        approver: approver.name,
        cents: rule!.discoveryCentsRatio,
      }),
      ...(adopter === false && { rejectAdvice: '现有电子屏项目已立项，请并入该项目' }),
    })
    // Rejected and undecided ideas end here with nothing but their finding.
    if (!approver) return
    earn(approver, rule!.discoveryCentsRatio!, 2, `发现：${title}`, decided)

    // the first ones are done, then one in review, two under way and one that nobody has claimed yet
    const status = place < 2 ? 3 : place === 2 ? 2 : place < 5 ? 1 : 0
    // Stage 6 is past all five stages. Projects under way take their place as the stage, so the
    // fourth idea is in stage 3 and the fifth in stage 4.
    const currentStage = status > 1 ? 6 : status ? place : 0
    const leader = person(leaders[place]!)
    const region = place % 2 ? lines.pump : lines.motor
    const claimed = {
      object: `${title}，见效后固化为标准`,
      regionId: region.id,
      region: region.orgName,
      departmentId: departments.production.id,
      department: departments.production.orgName,
      startDate: decided + 3 * day,
      // the last one is overdue
      endDate: decided + (place === 3 ? 240 : 93) * day,
      pmId: leader.userId,
      pmName: leader.name,
      pmPic: face(leader),
    }
    // The id ties details, team and tasks to the project. Spreading a status of 0 adds nothing, so
    // an unclaimed project has no leader, region or dates. The cents of a finished one repeat the
    // sum that its leader earns below, and both must change together.
    const { id: kaizenId } = db.table('/kaizen/kaizen').insert({
      gmtCreat: decided,
      title,
      chanceDisc: opportunityDiscription,
      images,
      category: place % 3 ? '效率,成本' : '质量',
      proposerId: proposer.userId,
      proposerName: proposer.name,
      proposerPic,
      sponserId: approver.userId,
      sponserName: approver.name,
      isRegularMeeting: 0,
      status,
      currentStage,
      ...(status && claimed),
      ...(status === 3 && { cents: 700 + 50 * place, judgeScore: 75, publicScore: 70 }),
    })
    // Only stages already left behind have pictures: stage 3 gives define and measure, stage 6 all
    // five. Without the lower bound, stage 0 would slice to -1 and show four stages.
    const shown = stages
      .slice(0, Math.max(0, currentStage - 1))
      .map(stage => [stage, `${photo(db, 'bench')},${photo(db, 'repair')}`])
    db.table('/kaizen/kaizenDetail').insert({
      gmtCreat: decided,
      kaizenId,
      chanceDisc: opportunityDiscription,
      sponsor: approver.name,
      ...Object.fromEntries(shown),
      ...(status && {
        investByCash: 3000 + 800 * place,
        revenueByCash: 26000 + 9000 * place,
        msDefine: '第1周',
        msMeasure: '第3周',
      }),
    })
    // Nobody has claimed it yet, so there is no team and there are no tasks.
    if (!status) return
    // Somebody may be leader, proposer and operator at once and is listed only the first time.
    // People are compared by reference, so person has to return the same object for the same
    // account. The leader stays first, on which the roles below depend. In this callback `at` is
    // an index, not the clock's function.
    const members = [leader, person(by), person('operator')].filter((member, at, all) => all.indexOf(member) === at)
    db.table('/kaizen/kaizenTeam').insertAll(
      members.map((member, turn) => ({
        kaizenId,
        kaizenTitle: title,
        memberId: member.userId,
        memberName: member.name,
        memberDepartment: member.department.orgName,
        positionTitle: member.title,
        teamRole: turn ? '组员' : '项目组长',
        teamDuty: turn ? '现场验证与数据记录' : '统筹推进',
        timeContributed: 8,
        isAccept: status === 1 && turn === 2 ? 0 : 1,
      })),
    )
    db.table('/kaizen/kaizenTask').insertAll(
      members.map((member, turn) => {
        // Tasks of running projects were issued 12, 11 and 10 days ago, so with 14 days to go they
        // fall due in 2, 3 and 4 days.
        const issueDate = status === 1 ? at(12 - turn, 9) : decided + 10 * day
        // In running projects the leader's task is in progress at 0.6, the second is handed in and
        // the third not begun. Later projects have all tasks at 5.
        const taskStatus = status > 1 ? 5 : turn === 0 ? 1 : turn === 1 ? 2 : 0
        return {
          gmtCreat: issueDate,
          kaizenId,
          pmId: leader.userId,
          issueDate,
          deadline: issueDate + 14 * day,
          problem: opportunityDiscription,
          why: ['缺少防错设计', '作业标准不明确', '没有量化数据'][turn],
          action: ['制作样件并试用一周', '修订作业指导书', '连续记录5天数据'][turn],
          owner: member.name,
          ownerId: member.userId,
          taskStatus,
          taskProgress: taskStatus === 5 || taskStatus === 2 ? 1 : taskStatus ? 0.6 : 0,
          submitDate: taskStatus === 5 || taskStatus === 2 ? issueDate + 9 * day : null,
          isAccept: 0,
        }
      }),
    )
    if (status === 3) earn(leader, 700 + 50 * place, 1, `完成：${title}`, decided + 95 * day)
  })
  // `place` counts only staff with a station, since the filter comes first.
  staff
    .filter(({ station }) => station)
    .forEach(({ station, name, userId, ...member }, place) =>
      smallIdeas.forEach(([title, opportunityDiscription], turn) => {
        // Scatters the suggestions over the past year without chance, between 4 and 358 days back.
        // The first person's five date from 4, 75, 146, 217 and 288 days ago.
        const submitDate = at(4 + ((place * 53 + turn * 71) % 355), 11)
        db.table('/kaizen/discovery').insert({
          gmtCreat: submitDate,
          title: `${station}${title}`,
          opportunityDiscription,
          opportunityPics: '[]',
          submitDate,
          proposerId: userId,
          proposer: name,
          proposerPic: face({ userId }),
          auditDepartmentId: member.department.id,
          status: 2,
          rejectAdvice: '好建议，班组可自行实施，不单独立项',
        })
      }),
    )
  // Has to follow every call of earn, or points would be missing from the totals.
  db.table('/kaizen/kaizenCents').insertAll(
    [...points].map(([userId, totalCents]) => ({
      userId,
      employeeName: staff.find(member => member.userId === userId)!.name,
      totalCents,
    })),
  )
}
