import type { AttendanceGroup, LeaveApplication } from '../../../src/records/attendance.ts'
import type { Seed } from '../../db.ts'
import { clock, dice, isWeekend } from '../time.ts'
import { type Person, staff } from './staff.ts'

type Leave = [who: string, type: number, hours: number, daysAgo: number, from: number, reason: string, status: number]

/** What waits for an answer, or has just got one. The others come to everybody in turn. */
const leaves: Leave[] = [
  ['王建国', 2, 8, -2, 8, '参加孩子的家长会', 2],
  ['王建国', 4, 40, 120, 8, '妻子生产，需要陪护', 4],
  ['李晓燕', 5, 24, 190, 8, '登记结婚', 4],
  ['李晓燕', 1, 4, 6, 13, '牙疼，下午去医院就诊', 4],
  ['李晓燕', 0, 8, -4, 8, '送孩子入学报到', 0],
  ['杨磊', 2, 16, -5, 8, '回老家探亲', 0],
  ['黄春梅', 1, 4, -1, 8, '预约了上午的产检', 0],
  ['郭永强', 8, 16, -3, 8, '到供应商处验收新压机', 0],
  ['林秀珍', 2, 8, -8, 8, '家中装修', 0],
  ['陈志强', 2, 8, -9, 8, '陪父母体检', 2],
  ['吴浩然', 8, 24, 15, 9, '到客户现场处理异响问题', 4],
  ['刘敏', 2, 16, 12, 8, '旺季无人顶岗，希望调休', 1],
  ['赵海涛', 2, 8, 9, 8, '盘点周请假', 3],
]

/** The second team of a line follows on the first. */
const startOf = ({ team }: Person) => (team === '乙' ? 16 : 8)

/** Where and when everybody punches, how long they may be away, and how they were there. */
export const attendance: Seed = db => {
  const { at, midnight, now } = clock(Date.now())
  const { between, chance } = dice(19)

  const place = { geoRadius: 500, unpunctualPenalty: 50 }
  const gate = { ...place, geoLocation: '嘉禾工厂一号门', geoLongitude: 120.7606, geoLatitude: 30.7527 }
  // who belongs to no team works in the office, and punches by the first
  const [office, day, evening] = db.table('/hr/hrGeoRule').insertAll([
    {
      ...place,
      geoLocation: '嘉禾工厂办公楼',
      geoLongitude: 120.7618,
      geoLatitude: 30.7535,
      geoTimeIn: 8.5 * 3600,
      geoTimeOut: 17.5 * 3600,
    },
    { ...gate, geoTimeIn: 8 * 3600, geoTimeOut: 16 * 3600 },
    { ...gate, geoTimeIn: 16 * 3600, geoTimeOut: 24 * 3600 },
  ])
  const teams = new Map(
    db.table('/hr/orgTeam').rows.map(({ orgName, teamName }) => [`${orgName}${teamName}`, { orgName, teamName }]),
  )
  const ruleOf = ({ orgName, teamName }: AttendanceGroup) =>
    orgName === '其他' ? office! : teamName === '乙' ? evening! : day!
  // the last team is left for somebody to try it
  db.table('/hr/hrAtGr').insertAll([...teams.values()].slice(0, -1).map(team => ({ ...team, geoId: ruleOf(team).id })))

  const thisMonth = new Date(now)
  for (let month = -12; month <= 2; month++) {
    const first = new Date(thisMonth.getFullYear(), thisMonth.getMonth() + month, 1)
    const days = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
    const holidays = Array.from({ length: days }, (_, date) => new Date(first).setDate(date + 1)).filter(isWeekend)
    db.table('/hr/hrYcq').insert({
      year: first.getFullYear(),
      month: first.getMonth() + 1,
      attendanceDays: days - holidays.length,
      holidays: holidays.length,
    })
  }

  const away = new Set<string>()
  const ask = (person: Person, [, absenseType, absenseLength, daysAgo, from, absenseReason, status]: Leave) => {
    // nobody asks for a free day
    while (isWeekend(midnight(daysAgo))) daysAgo += daysAgo > 0 ? 1 : -1
    const absenseDate = at(daysAgo, from)
    const leave: LeaveApplication = { absenseType, absenseLength, absenseDate, absenseReason, status }
    db.table('/hr/hrLeaveApplicationRecord').insert({
      ...leave,
      gmtCreat: at(Math.max(daysAgo, 0) + 2, 10),
      gmtModified: now,
      employeeId: person.userId,
      employeeName: person.name,
      departmentName: person.department.orgName,
      supervisorId: person.managerId,
      specialEvidence: '[]',
    })
    if (status === 4 && absenseLength >= 8)
      for (let left = absenseLength; left > 0; daysAgo--) {
        if (isWeekend(midnight(daysAgo))) continue
        away.add(`${person.userId} ${daysAgo}`)
        left -= 8
      }
  }
  for (const leave of leaves)
    ask(
      staff.find(({ name }) => name === leave[0])!,
      leave,
    )
  for (const person of staff) {
    const { userId, name, level, gender } = person
    db.table('/hr/hrPayLeave').insert({
      gmtCreat: at(200, 9) - userId,
      userId,
      realName: name,
      annualLeave: 40 + 8 * Math.min(level, 5),
      sickLeave: 40,
      maternityLeave: gender ? 0 : 784,
      marriageLeave: 24,
      paternityLeave: gender ? 120 : 0,
      convalescentLeave: 0,
      otherLeave: 0,
    })
    ask(person, ['', 2, userId % 3 ? 8 : 16, 18 + ((userId * 7) % 40), startOf(person), '家中有事', 4])
  }

  // two whole months at least: payslips count the one before this
  for (let days = 62; days >= 0; days--) {
    if (isWeekend(midnight(days))) continue
    for (const person of staff) {
      const { userId, name, department, account, direct } = person
      const punchDate = at(days, startOf(person) - between(0.05, 0.4))
      if (away.has(`${userId} ${days}`) || chance(0.01) || punchDate >= now) continue
      // whoever shows the app today punches in himself; the two who have come already can go
      const isShown = !account.startsWith('jh') && !['leader', 'manager'].includes(account)
      if (days === 0 && isShown) continue
      const isLate = !direct && chance(0.06)
      db.table('/hr/hrPunchRecord').insert({
        gmtCreat: punchDate,
        employeeId: userId,
        employeeName: name,
        departmentName: department.orgName,
        punchDate,
        punchIn: isLate ? -1 : 1,
        punchOut: days ? (!direct && chance(0.04) ? -1 : 1) : null,
      })
    }
  }
}
