import type { FieldKinds, RecordOf } from './fields'

// Every amount of pay is in cents

/** What a piece or an hour of work at a station pays. */
export const pieceRate = {
  id: 'id',
  lineId: 'id',
  lineName: 'text',
  opName: 'text',
  /** The product's number. */
  productId: 'text',
  productName: 'text',
  piecePrice: 'number',
  hourPrice: 'number',
} satisfies FieldKinds
export type PieceRate = RecordOf<typeof pieceRate>

/** Bonuses, allowances and contributions; those end in `Com` for the company's part and `Em` for the employee's. */
const payParts = {
  baseWage: 'number',
  annualBonus: 'number',
  performanceBonus: 'number',
  dividend: 'number',
  otherBonus: 'number',
  trafficSubsidy: 'number',
  communicationSubsidy: 'number',
  nightShiftAllowance: 'number',
  highTemperatureSubsidy: 'number',
  houseSubsidy: 'number',
  otherSubsidy: 'number',
  houseFundCom: 'number',
  pensionInsuranceCom: 'number',
  medicalInsuranceCom: 'number',
  injuryInsuranceCom: 'number',
  unemployeementInsuranceCom: 'number',
  maternityInsuranceCom: 'number',
  houseFundEm: 'number',
  pensionInsuranceEm: 'number',
  medicalInsuranceEm: 'number',
  injuryInsuranceEm: 'number',
  unemployeementInsuranceEm: 'number',
  maternityInsuranceEm: 'number',
  specAdditionalDeduct: 'number',
} satisfies FieldKinds

/** What an employee is paid by; the bonuses are those of a year. */
export const salaryFile = {
  id: 'id',
  employeeId: 'id',
  employeeName: 'text',
  departmentId: 'id',
  departmentName: 'text',
  status: 'number',
  unitWageCat: 'number',
  overTimePayPerHour: 'number',
  ...payParts,
} satisfies FieldKinds
export type SalaryFile = RecordOf<typeof salaryFile>

export const salaryStatuses = ['暂停', '正常'] as const
export const wageCategories = ['固定工资', '计件工资', '计时工资'] as const

/** The payslip of one month. */
export const payrollRecord = {
  id: 'id',
  salaryYear: 'number',
  salaryMonth: 'number',
  departmentId: 'id',
  employeeId: 'id',
  employeeName: 'text',
  overtimePay: 'number',
  attendanceDeduct: 'number',
  performanceWage: 'number',
  ...payParts,
  individualIncomeTax: 'number',
  netPay: 'number',
} satisfies FieldKinds
export type PayrollRecord = RecordOf<typeof payrollRecord>
