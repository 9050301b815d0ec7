/*
 * Fills the inboxes of the day with findings that no department has answered yet and tasks that
 * colleagues have set each other. Both start as short typed lists in which people are account keys
 * and dates are counted in days. The seed looks the people up and turns the days into times
 * relative to now, so the data looks fresh whenever it is planted. Employees have to be in the
 * database before it runs.
 */
import type { Seed } from '../../db.ts'
import type { Account } from '../accounts.ts'
import { clock } from '../time.ts'
import { departments } from './organisation.ts'
import type { Department } from './organisation.ts'
import { person } from './staff.ts'

/**
 * `by` is the account that proposes, `audit` the department that has to answer.
 */
const waiting: [title: string, why: string, by: Account, audit: Department][] = [
  ['下班前五分钟统一清扫设备', '铁屑进入导轨，每月约有2次卡滞报警', 'repair', 'production'],
  ['换型计划提前一天张贴', '班组当天才知道换型，备料平均晚20分钟', 'planner', 'production'],
  ['压装机旁增加备件柜', '换密封圈要往返备件库，每次停线约12分钟', 'leader', 'maintenance'],
  ['首件检验改用通止规', '卡尺测量每件40秒，通止规只需10秒', 'engineer', 'quality'],
  ['空托盘每天集中回收', '空托盘占用发货通道，叉车需要绕行', 'buyer', 'logistics'],
  ['轴承来料增加批次标签', '出现异响时无法追溯到供应商批次', 'quality', 'purchasing'],
  ['食堂分两批错峰就餐', '排队平均15分钟，下午开线经常推迟', 'manager', 'people'],
  ['新员工工装提前备好', '入职当天领不到工装，不能上线实习', 'admin', 'production'],
]

interface Task {
  from: Account
  to: Account
  problem: string
  why: string
  action: string
  status: number
  /**
   * A share from 0 to 1. Exactly 1 also gives the task a date of submission.
   */
  progress: number
  /** Days until it is due. */
  due: number
  reworkAdvice?: string
}

const tasks: Task[] = [
  {
    from: 'manager',
    to: 'leader',
    problem: '甲班换型时间偏长',
    why: '工装没有提前备好',
    action: '换型前一小时备齐工装并点检',
    status: 1,
    progress: 0.6,
    due: 6,
  },
  {
    from: 'manager',
    to: 'planner',
    problem: '上周两张订单延期发货',
    why: '插单后没有重新核对产能',
    action: '插单当天重排计划并通知销售部',
    status: 2,
    progress: 1,
    due: 2,
  },
  {
    from: 'manager',
    to: 'store',
    problem: '原材料仓账实不符',
    why: '夜班领料没有当场登记',
    action: '每天交班前抽盘十个库位',
    status: 4,
    progress: 1,
    due: -3,
    reworkAdvice: '请附上本周的抽盘记录',
  },
  {
    from: 'manager',
    to: 'admin',
    problem: '离职人员账号没有及时停用',
    why: '人事与系统管理之间没有交接单',
    action: '建立离职交接单并核对全部账号',
    status: 3,
    progress: 1,
    due: 4,
    reworkAdvice: '还差外包人员的账号，请补齐',
  },
  {
    from: 'leader',
    to: 'operator',
    problem: '螺钉锁付工位偶尔漏打',
    why: '员工靠记忆计数',
    action: '试用带计数的电批一周',
    status: 1,
    progress: 0.35,
    due: 5,
  },
  {
    from: 'planner',
    to: 'buyer',
    problem: '磁钢到货晚于计划',
    why: '供应商按月排产',
    action: '与供应商约定每周滚动预测',
    status: 0,
    progress: 0,
    due: 8,
  },
  {
    from: 'quality',
    to: 'manager',
    problem: '客户要求提供整改承诺',
    why: '',
    action: '审阅并签发整改报告',
    status: 0,
    progress: 0,
    due: 1,
  },
  {
    from: 'buyer',
    to: 'store',
    problem: '退回品仓积压超过一个月',
    why: '供应商没有确认退货',
    action: '整理清单并拍照',
    status: 9,
    progress: 1,
    due: -12,
  },
]

/** What waits for an answer today: findings for every department, and tasks that people gave each other. */
export const ideas: Seed = db => {
  const { at, past, now } = clock(Date.now())
  waiting.forEach(([title, opportunityDiscription, by, audit], place) => {
    const { userId, name } = person(by)
    const submitDate = past(1 + (place % 4), 8 + place)
    // The proposer's picture comes from the employee's row, and the lookup is taken to succeed:
    // without that row, reading headImgUrl throws.
    db.table('/kaizen/discovery').insert({
      gmtCreat: submitDate,
      title,
      opportunityDiscription,
      opportunityPics: '[]',
      submitDate,
      proposerId: userId,
      proposer: name,
      proposerPic: db.table('/hr/employee').find({ userId })!.headImgUrl,
      auditDepartmentId: departments[audit].id,
      status: 0,
    })
  })
  // These rows carry no kaizenId, unlike the tasks of improvement projects in the same table.
  // Problem, why, action and any advice on rework pass through by the rest spread, so their names
  // must match the columns.
  db.table('/kaizen/kaizenTask').insertAll(
    tasks.map(({ from, to, status, progress, due, ...task }) => {
      // Days are counted backwards, which is why the deadline takes -due. A task due in 6 days was
      // issued 3 days ago, one overdue by 3 days 12 days ago. The lower bound of 3 keeps one due
      // in 8 days from having been issued only yesterday.
      const issueDate = at(Math.max(3, 9 - due), 9)
      return {
        ...task,
        gmtCreat: issueDate,
        pmId: person(from).userId,
        ownerId: person(to).userId,
        owner: person(to).name,
        issueDate,
        deadline: at(-due, 17),
        taskStatus: status,
        taskProgress: progress,
        submitDate: progress === 1 ? Math.min(at(1, 16), now) : null,
        isAccept: 0,
      }
    }),
  )
}
