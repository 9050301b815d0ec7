import { contributions, payslip, type WorkedMonth, type YearToDate } from '../../../src/records/payslip.ts'
import type { Db, Seed } from '../../db.ts'
import { clock, dice, isWeekend } from '../time.ts'
import { motors, pumps } from './goods.ts'
import { lines, type Line } from './organisation.ts'
import { staff } from './staff.ts'
import type { Person } from './staff.ts'

/** What a person earns, in cents. Who stands at a station is paid by the piece or by the hour. */
const termsOf = ({ userId, name, department, level, station }: Person) => {
  const baseWage = (station ? 3000 : 5200 + 1500 * level) * 100
  const share = (part: number) => Math.round(baseWage * part)
  return {
    employeeId: userId,
    employeeName: name,
    departmentId: department.id,
    baseWage,
    specAdditionalDeduct: 500000 + (userId % 3) * 100000,
    annualBonus: station ? 200000 : baseWage,
    performanceBonus: share(1.2),
    dividend: level > 5 ? 1000000 : 0,
    otherBonus: 0,
    trafficSubsidy: 20000,
    communicationSubsidy: station ? 0 : 10000,
    nightShiftAllowance: station ? 30000 : 0,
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
}

/** The first team of the pumps stayed longer on four evenings of last month. */
const overtime = (db: Db, lastMonth: Date) => {
  for (let date of [3, 9, 15, 21]) {
    const at = (hour: number) => new Date(lastMonth.getFullYear(), lastMonth.getMonth(), date, hour).getTime()
    while (isWeekend(at(0))) date++
    const { id: shiftId } = db.table('/prd/prdShiftArrangement').insert({
      orgId: lines.pump.id,
      orgName: lines.pump.orgName,
      scheduleDay: at(0),
      shiftNb: 6,
      shiftTeam: '甲',
      shiftStart: at(16),
      shiftEnd: at(18),
    })
    db.table('/prd/prdShiftOperator').insertAll(
      staff
        .filter(({ line, team }) => line === lines.pump && team === '甲')
        .map(({ userId, account, name, station }) => ({
          shiftId,
          userId,
          userName: account,
          realName: name,
          workStation: station,
        })),
    )
  }
}

/** What each station of a line gets for one piece and for an hour, in cents. */
export const pricesOf = ({ nb, name }: { nb: string; name: string }, line: (typeof lines)[Line]) =>
  line.stations.map((opName, place) => ({
    lineId: line.id,
    lineName: line.orgName,
    opName,
    productId: nb,
    productName: name,
    piecePrice: 30 + 2 * (place % 4),
    hourPrice: 2200 + 100 * (place % 4),
  }))

/** Everybody's pay of a year. The last month is still to be paid to those who work at the lines. */
export const payroll: Seed = db => {
  const { now } = clock(Date.now())
  const { whole } = dice(41)
  const monthsAgo = (back: number) => new Date(new Date(now).getFullYear(), new Date(now).getMonth() - back, 1)
  overtime(db, monthsAgo(1))

  for (const person of staff) {
    const terms = termsOf(person)
    const file = { ...terms, unitWageCat: person.station ? (person.userId % 2 ? 1 : 2) : 0 }
    db.table('/hr/hrSalwel').insert({
      ...file,
      departmentName: person.department.orgName,
      status: 1,
      overTimePayPerHour: Math.round(terms.baseWage / 174),
    })
    const [pieces, hours] = person.line === lines.motor ? [480, 10] : [240, 8]
    let soFar: Required<YearToDate> | undefined
    for (let back = 13; back > (person.team ? 1 : 0); back--) {
      const first = monthsAgo(back)
      const [salaryYear, salaryMonth] = [first.getFullYear(), first.getMonth() + 1]
      if (salaryMonth === 1 || !soFar)
        soFar = { accIncome: 0, accSpecDeduct: 0, accSpecAdditionalDeduct: 0, accIndividualIncomeTax: 0 }
      const days = whole(20, 23)
      const month: WorkedMonth = {
        output: [{ finishedAmount: days * pieces, piecePrice: 32 }],
        shifts: [{ shiftLength: days * hours, hourPrice: 2200 }],
        overtime: 0,
        attendanceDays: 22,
        holidays: 8,
        punchTimes: 22,
        salaryLeaveLength: 0,
      }
      const isDecember = salaryMonth === 12
      const paid = { ...terms, ...(isDecember ? {} : { annualBonus: 0, dividend: 0 }) }
      const slip = payslip({ ...file, ...paid }, month, soFar)
      db.table('/hr/hrPayrollRecords').insert({
        ...paid,
        ...slip,
        gmtCreat: Math.min(new Date(salaryYear, salaryMonth, 10, 10).getTime(), now - 3_600_000),
        salaryYear,
        salaryMonth,
      })
      const insured = contributions.reduce((sum, name) => sum + paid[name], 0)
      soFar = {
        accIncome: soFar.accIncome! + slip.netPay + slip.individualIncomeTax + insured,
        accSpecDeduct: soFar.accSpecDeduct! + insured,
        accSpecAdditionalDeduct: soFar.accSpecAdditionalDeduct! + paid.specAdditionalDeduct,
        accIndividualIncomeTax: soFar.accIndividualIncomeTax! + slip.individualIncomeTax,
      }
    }
  }
  db.table('/hr/hrWageUnitPrice').insertAll([
    ...pumps.flatMap(product => pricesOf(product, lines.pump)),
    ...motors.flatMap(product => pricesOf(product, lines.motor)),
  ])
}
