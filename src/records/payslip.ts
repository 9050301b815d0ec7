import { exact, numberOf, total } from './fields.ts'
import type { SalaryFile } from './payroll.ts'

/** What the backend knows of an employee's month. Prices are in cents. */
export interface WorkedMonth {
  output: readonly { finishedAmount?: number | null; piecePrice?: number | null }[]
  /** Hours. */
  shifts: readonly { shiftLength?: number | null; hourPrice?: number | null }[]
  /** Hours. */
  overtime: number
  /** Days on which everybody works, and days on which nobody does. */
  attendanceDays: number
  holidays: number
  /** Days on which the employee came, and days of leave that are paid. */
  punchTimes: number
  salaryLeaveLength: number
}

/** What an employee earned, deducted and paid in tax in a year so far, in cents. */
export interface YearToDate {
  accIncome?: number | null
  accSpecDeduct?: number | null
  accSpecAdditionalDeduct?: number | null
  accIndividualIncomeTax?: number | null
}

/** Whatever is no number counts as nothing. */
export const amount = (value: unknown) => numberOf(value) ?? 0

const toCents = (figure: number) => Math.round(exact(figure)) || 0
const downToCents = (figure: number) => Math.floor(exact(figure)) || 0

/** Whole cents for typed or stored yuan, and nothing for a text that is no number. */
export const yuanToCents = (yuan: unknown) => {
  if (yuan === null || yuan === undefined || String(yuan).trim() === '') return 0
  const number = numberOf(yuan)
  return number === undefined ? undefined : toCents(number * 100)
}

/** Up to which taxable income of the year so far, in cents, which percentage applies, less what. */
const brackets = [
  { upTo: 3_600_000, percent: 3, less: 0 },
  { upTo: 14_400_000, percent: 10, less: 252_000 },
  { upTo: 30_000_000, percent: 20, less: 1_692_000 },
  { upTo: 42_000_000, percent: 25, less: 3_192_000 },
  { upTo: 66_000_000, percent: 30, less: 5_292_000 },
  { upTo: 96_000_000, percent: 35, less: 8_592_000 },
  { upTo: Infinity, percent: 45, less: 18_192_000 },
]

/** The tax on a year's income so far, in cents. */
export const yearlyTax = (taxable: number) => {
  const { percent, less } = brackets.find(({ upTo }) => taxable <= upTo)!
  return Math.floor((taxable * percent) / 100) - less
}

/** The contributions that the employee pays himself. */
export const contributions = [
  'houseFundEm',
  'pensionInsuranceEm',
  'medicalInsuranceEm',
  'injuryInsuranceEm',
  'unemployeementInsuranceEm',
  'maternityInsuranceEm',
] as const

/** The performance bonus is one of a year. */
export const monthlyBonus = ({ performanceBonus }: Pick<SalaryFile, 'performanceBonus'>) =>
  toCents(amount(performanceBonus) / 12)

/** Paid as they stand. */
const extras = [
  'annualBonus',
  'dividend',
  'otherBonus',
  'trafficSubsidy',
  'communicationSubsidy',
  'nightShiftAllowance',
  'highTemperatureSubsidy',
  'houseSubsidy',
  'otherSubsidy',
] as const

/** Whatever the pay of a month is made of, in whole cents. A month without a plan of attendance deducts nothing. */
export const payslip = (file: SalaryFile, month: WorkedMonth, year: YearToDate) => {
  const category = Number(file.unitWageCat)
  const performanceWage = toCents(
    category === 1
      ? total(month.output, ({ finishedAmount, piecePrice }) => amount(finishedAmount) * amount(piecePrice))
      : category === 2
        ? total(month.shifts, ({ shiftLength, hourPrice }) => amount(shiftLength) * amount(hourPrice))
        : 0,
  )
  const overtimePay = category === 1 || category === 2 ? 0 : toCents(month.overtime * amount(file.overTimePayPerHour))
  const baseWage = amount(file.baseWage)
  const days = month.attendanceDays + month.holidays
  const missed = exact(month.attendanceDays - month.punchTimes - month.salaryLeaveLength)
  const attendanceDeduct = days > 0 ? downToCents((baseWage * missed) / days) : 0

  const beforeTax =
    baseWage -
    attendanceDeduct +
    performanceWage +
    overtimePay +
    monthlyBonus(file) +
    total(extras, name => file[name]) -
    total(contributions, name => file[name])
  const taxable =
    amount(year.accIncome) -
    amount(year.accSpecDeduct) -
    amount(year.accSpecAdditionalDeduct) +
    beforeTax -
    amount(file.specAdditionalDeduct)
  // what was withheld too much earlier in the year is settled with the tax office, not here
  const individualIncomeTax = Math.max(0, yearlyTax(taxable) - amount(year.accIndividualIncomeTax))
  return {
    overtimePay,
    attendanceDeduct,
    performanceWage,
    individualIncomeTax,
    netPay: beforeTax - individualIncomeTax,
  }
}
