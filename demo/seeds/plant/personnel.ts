import type { Seed } from '../../db.ts'
import { clock, dice } from '../time.ts'
import { motors, pumps } from './goods.ts'
import { lines } from './organisation.ts'
import { posts, staff } from './staff.ts'

/** Punching, leave and pay of everybody. Money is in cents. */
export const personnel: Seed = db => {
  const { at, past, midnight, now } = clock(Date.now())
  const { whole, chance } = dice(41)

  const [day, office] = db.table('/hr/hrGeoRule').insertAll(
    [
      { geoLocation: '嘉禾工厂一号门', geoTimeIn: 8 * 3600, geoTimeOut: 17 * 3600 },
      { geoLocation: '嘉禾工厂办公楼', geoTimeIn: 8.5 * 3600, geoTimeOut: 17.5 * 3600 },
    ].map(rule => ({ ...rule, geoLongitude: 120.7606, geoLatitude: 30.7527, geoRadius: 500, unpunctualPenalty: 50 })),
  )
  const teams = new Map(
    db.table('/hr/orgTeam').rows.map(({ orgName, teamName }) => [`${orgName}${teamName}`, { orgName, teamName }]),
  )
  // the last team is left for somebody to try it
  db.table('/hr/hrAtGr').insertAll(
    [...teams.values()].slice(0, -1).map(team => ({ ...team, geoId: (team.orgName === '其他' ? office : day)!.id })),
  )

  for (let days = 45; days >= 0; days--) {
    const weekday = new Date(midnight(days)).getDay()
    if (weekday === 0 || weekday === 6) continue
    for (const { userId, name, department, account } of staff) {
      // whoever shows the app today punches in himself
      if (chance(0.03) || (days === 0 && account === 'operator')) continue
      db.table('/hr/hrPunchRecord').insert({
        gmtCreat: past(days, 8),
        employeeId: userId,
        employeeName: name,
        departmentName: department.orgName,
        punchDate: past(days, 7.8),
        punchIn: chance(0.04) ? -1 : 1,
        punchOut: days ? (chance(0.02) ? -1 : 1) : null,
      })
    }
  }

  const thisMonth = new Date(now)
  const months = Array.from(
    { length: 13 },
    (_, back) => new Date(thisMonth.getFullYear(), thisMonth.getMonth() - back, 1),
  )
  db.table('/hr/hrYcq').insertAll(
    months.map(first => {
      const last = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate()
      const offDays = Array.from(
        { length: last },
        (_, place) => new Date(first.getFullYear(), first.getMonth(), place + 1),
      ).filter(date => date.getDay() === 0 || date.getDay() === 6).length
      return {
        year: first.getFullYear(),
        month: first.getMonth() + 1,
        attendanceDays: last - offDays,
        holidays: offDays,
      }
    }),
  )

  for (const { userId, name, department, level, managerId, gender } of staff) {
    db.table('/hr/hrPayLeave').insert({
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
    if (userId % 4 === 3) {
      const days = whole(2, 90)
      db.table('/hr/hrLeaveApplicationRecord').insert({
        gmtCreat: at(days + 2, 10),
        employeeId: userId,
        employeeName: name,
        departmentName: department.orgName,
        supervisorId: managerId,
        absenseType: userId % 8 === 3 ? 2 : 1,
        absenseLength: userId % 8 === 3 ? 16 : 8,
        absenseDate: midnight(days),
        absenseReason: userId % 8 === 3 ? '回老家探亲' : '感冒发烧，去医院就诊',
        specialEvidence: '[]',
        status: days < 8 ? 0 : 4,
      })
    }
  }

  for (const { userId, name, department, level, title } of staff) {
    const direct = 'direct' in posts[title]
    const baseWage = (direct ? 3000 : 5200 + 1500 * level) * 100
    const share = (part: number) => Math.round(baseWage * part)
    const file = {
      employeeId: userId,
      employeeName: name,
      departmentId: department.id,
      baseWage,
      specAdditionalDeduct: (userId % 3) * 100000,
      annualBonus: 0,
      performanceBonus: share(0.1),
      dividend: 0,
      otherBonus: 0,
      trafficSubsidy: 20000,
      communicationSubsidy: direct ? 0 : 10000,
      nightShiftAllowance: direct ? 30000 : 0,
      highTemperatureSubsidy: 0,
      houseSubsidy: 40000,
      otherSubsidy: 0,
      houseFundCom: share(0.08),
      houseFundEm: share(0.08),
      pensionInsuranceCom: share(0.16),
      pensionInsuranceEm: share(0.08),
      medicalInsuranceCom: share(0.08),
      medicalInsuranceEm: share(0.02),
      injuryInsuranceCom: share(0.004),
      injuryInsuranceEm: 0,
      unemployeementInsuranceCom: share(0.005),
      unemployeementInsuranceEm: share(0.005),
      maternityInsuranceCom: share(0.008),
      maternityInsuranceEm: 0,
    }
    db.table('/hr/hrSalwel').insert({
      ...file,
      departmentName: department.orgName,
      status: 1,
      unitWageCat: direct ? 1 + (userId % 2) : 0,
      overTimePayPerHour: Math.round(baseWage / 174),
    })
    const income =
      baseWage +
      file.performanceBonus +
      file.trafficSubsidy +
      file.communicationSubsidy +
      file.nightShiftAllowance +
      file.houseSubsidy
    const insured =
      file.houseFundEm + file.pensionInsuranceEm + file.medicalInsuranceEm + file.unemployeementInsuranceEm
    for (const first of months.slice(1, 7)) {
      const performanceWage = direct ? whole(20, 36) * 10000 : 0
      const taxable = income + performanceWage - insured - file.specAdditionalDeduct - 500000
      const individualIncomeTax = Math.max(0, Math.round(taxable * 0.03))
      db.table('/hr/hrPayrollRecords').insert({
        ...file,
        gmtCreat: new Date(first.getFullYear(), first.getMonth() + 1, 10, 10).getTime(),
        salaryYear: first.getFullYear(),
        salaryMonth: first.getMonth() + 1,
        overtimePay: 0,
        attendanceDeduct: 0,
        performanceWage,
        individualIncomeTax,
        netPay: income + performanceWage - insured - individualIncomeTax,
      })
    }
  }
  db.table('/hr/hrWageUnitPrice').insertAll(
    [
      ...pumps.map(product => ({ product, line: lines.pump })),
      ...motors.map(product => ({ product, line: lines.motor })),
    ].flatMap(({ product, line }) =>
      line.stations.map((opName, place) => ({
        lineId: line.id,
        lineName: line.orgName,
        opName,
        productId: product.nb,
        productName: product.name,
        piecePrice: 30 + 2 * (place % 4),
        hourPrice: 2200 + 100 * (place % 4),
      })),
    ),
  )
}
