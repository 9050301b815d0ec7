import type { Id } from '../../records/fields'
import type { SalaryFile } from '../../records/payroll'
import { amount, type WorkedMonth, type YearToDate } from '../../records/payslip'
import { isKnown, succeeded, type Answer, type ListAnswer } from '../../services/api'
import {
  queryAttendanceSts,
  queryGeoRule,
  queryLeaveApplicationSts,
  queryYcq,
} from '../../services/operations/attendance'
import {
  queryOvertimeLength,
  queryPayrollRecords,
  queryPayRollSts,
  queryShiftLengthAndPrice,
  queryShiftOutputAndPrice,
} from '../../services/operations/talent'
import { showToast } from '../../services/toast'

export interface Asked {
  employeeId: Id | null | undefined
  unitWageCat: number
  year: number
  month: number
  /** The user has asked for a month of his own choice. */
  isChosen: boolean
}

interface PaidMonth extends WorkedMonth {
  /** Of the year so far. What else they tell holds in place of the salary file. */
  statistics: SalaryFile & YearToDate
  /** There is a payslip already. */
  isPaid: boolean
}

/** What is said when there are no figures, in the order of the questions: at first, and of a month that was chosen. */
const gaps = (month: number): readonly (readonly [atFirst: string, later?: string])[] => [
  ['未找到此人月度产出记录', `未找到此人${month}月度产出记录`],
  ['未找到此人上月度工时记录', `未找到此人${month}月度工时记录`],
  ['未找到此人上月度加班记录', `未找到此人${month}月度加班记录`],
  ['月度应出勤信息获取失败！请检查网络，或返回重试', '未找到该月度应出勤信息！请确认！'],
  ['未找到此人上月实际出勤记录', `未找到此人${month}月实际出勤记录`],
  ['考勤奖罚数据获取失败！请检查网络，或返回重试', '未查找到考勤奖罚数据！请确认！'],
  ['未查找到相关月份带薪休假数据！请确认！'],
  ['年度工资统计获取失败！请检查网络，或返回重试'],
]

/** Nothing has been paid in this year yet, which some backends tell by another code. */
const orNone = <A extends Answer>(answer: A | undefined) => (isKnown(answer) ? { ...answer, code: 200 } : answer)

/** The question that was asked last: what the month of an earlier one lacks does not matter any more. */
let latest: Asked

/** Everything that a payslip is worked out from, or nothing while a part of it has no answer. */
export const queryMonth = async (asked?: Asked): Promise<ListAnswer<PaidMonth> | undefined> => {
  if (!asked) return undefined
  latest = asked
  const { employeeId, unitWageCat, year, month, isChosen } = asked
  const of = { employeeId, year, month }
  const unasked = { code: 200, dataSource: [] }
  const answers = await Promise.all([
    unitWageCat === 1 ? queryShiftOutputAndPrice(of) : unasked,
    unitWageCat === 2 ? queryShiftLengthAndPrice(of) : unasked,
    unitWageCat === 1 || unitWageCat === 2 ? unasked : queryOvertimeLength(of),
    queryYcq({ YEAR$eq: year, MONTH$eq: month }),
    queryAttendanceSts(of),
    queryGeoRule(),
    queryLeaveApplicationSts(of),
    queryPayRollSts({ employeeId, year }).then(orNone),
    queryPayrollRecords({ EMPLOYEE_ID$eq: employeeId, SALARY_YEAR$eq: year, SALARY_MONTH$le: month }),
  ])
  const [atFirst, later = atFirst] = gaps(month)[answers.findIndex(answer => !succeeded(answer))] ?? []
  if (atFirst && asked === latest) showToast(isChosen ? later! : atFirst)
  // what the backend does not have counts as 0
  if (!answers.every(isKnown)) return undefined
  const [output, shifts, overtime, plan, punched, , leave, statistics, slips] = answers
  const worked = {
    output: output?.dataSource ?? [],
    shifts: shifts?.dataSource ?? [],
    overtime: amount(overtime?.dataSource?.[0]?.mOverTimeLength),
    attendanceDays: amount(plan?.dataSource?.[0]?.attendanceDays),
    holidays: amount(plan?.dataSource?.[0]?.holidays),
    punchTimes: amount(punched?.dataSource?.[0]?.punchTimes),
    salaryLeaveLength: amount(leave?.dataSource?.[0]?.salaryLeaveLength),
  }
  const isPaid = !!slips?.dataSource?.some(slip => Number(slip.salaryMonth) === month)
  // some backends name every field of a payslip, with null for what they do not tell
  const told = Object.entries(statistics?.dataSource?.[0] ?? {}).filter(([, value]) => value !== null)
  return { code: 200, dataSource: [{ ...worked, statistics: Object.fromEntries(told), isPaid }] }
}
