import type { Id } from '../../records/fields'
import type { WorkedMonth, YearToDate } from '../../records/payslip'
import { succeeded, type ListAnswer } from '../../services/api'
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

export interface PaidMonth extends WorkedMonth, YearToDate {
  /** There is a payslip already. */
  isPaid: boolean
}

export const emptyMonth: WorkedMonth = {
  output: [],
  shifts: [],
  overtime: 0,
  attendanceDays: 0,
  holidays: 0,
  punchTimes: 0,
  salaryLeaveLength: 0,
}

/** Everything that a payslip is worked out from, or nothing when a part of it cannot be read. */
export const queryMonth = async (asked?: Asked): Promise<ListAnswer<PaidMonth> | undefined> => {
  if (!asked) return undefined
  const { employeeId, unitWageCat, year, month, isChosen } = asked
  const of = { employeeId, year, month }
  let isWhole = true
  const read = async <R>(question: Promise<ListAnswer<R> | undefined>, atFirst: string, later = atFirst) => {
    const answer = await question
    if (succeeded(answer)) return answer.dataSource ?? []
    if (isWhole) showToast(isChosen ? later : atFirst)
    isWhole = false
    return []
  }
  const personal = (what: string) => `未找到此人${month}${what}`

  const output =
    unitWageCat === 1
      ? await read(queryShiftOutputAndPrice(of), '未找到此人月度产出记录', personal('月度产出记录'))
      : []
  const shifts =
    unitWageCat === 2
      ? await read(queryShiftLengthAndPrice(of), '未找到此人上月度工时记录', personal('月度工时记录'))
      : []
  const [overtime] =
    unitWageCat === 1 || unitWageCat === 2
      ? []
      : await read(queryOvertimeLength(of), '未找到此人上月度加班记录', personal('月度加班记录'))
  const [plan] = await read(
    queryYcq({ YEAR$eq: year, MONTH$eq: month }),
    '月度应出勤信息获取失败！请检查网络，或返回重试',
    '未找到该月度应出勤信息！请确认！',
  )
  const [punched] = await read(queryAttendanceSts(of), '未找到此人上月实际出勤记录', personal('月实际出勤记录'))
  await read(queryGeoRule(), '考勤奖罚数据获取失败！请检查网络，或返回重试', '未查找到考勤奖罚数据！请确认！')
  const [leave] = await read(queryLeaveApplicationSts(of), '未查找到相关月份带薪休假数据！请确认！')
  const [soFar] = await read(queryPayRollSts({ employeeId, year }), '年度工资统计获取失败，请检查网络')
  const slips = await read(
    queryPayrollRecords({ EMPLOYEE_ID$eq: employeeId, SALARY_YEAR$eq: year, SALARY_MONTH$eq: month }),
    '工资记录获取失败，请检查网络',
  )
  if (!isWhole) return undefined
  const worked = {
    output,
    shifts,
    overtime: Number(overtime?.mOverTimeLength ?? 0),
    attendanceDays: Number(plan?.attendanceDays ?? 0),
    holidays: Number(plan?.holidays ?? 0),
    punchTimes: Number(punched?.punchTimes ?? 0),
    salaryLeaveLength: Number(leave?.salaryLeaveLength ?? 0),
  }
  return { code: 200, dataSource: [{ ...soFar, ...worked, isPaid: slips.length > 0 }] }
}
