import type { Seed } from '../../db.ts'
import { dice } from '../time.ts'
import { motors, pumps } from './goods.ts'
import { lines } from './organisation.ts'
import { posts, staff } from './staff.ts'

/** What everybody earns. Money is in cents. */
export const personnel: Seed = db => {
  const { whole } = dice(41)

  const thisMonth = new Date()
  const months = Array.from(
    { length: 13 },
    (_, back) => new Date(thisMonth.getFullYear(), thisMonth.getMonth() - back, 1),
  )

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
