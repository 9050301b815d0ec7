import { numberOf } from '../../records/fields'
import type { SalaryFile } from '../../records/payroll'
import { yuanToCents } from '../../records/payslip'

/** What pay is made of, with the names under which people read it. */
export const bonuses = {
  annualBonus: '年终奖金',
  performanceBonus: '绩效奖金',
  dividend: '年终分红',
  otherBonus: '其他奖金',
} as const
export const allowances = {
  trafficSubsidy: '交通补贴',
  communicationSubsidy: '通讯补贴',
  nightShiftAllowance: '夜班津贴',
  highTemperatureSubsidy: '高温津贴',
  houseSubsidy: '住房补贴',
  otherSubsidy: '其他补贴',
} as const
export const companyFunds = {
  houseFundCom: '住房公积金',
  pensionInsuranceCom: '养老保险',
  medicalInsuranceCom: '医疗保险',
  injuryInsuranceCom: '工伤保险',
  unemployeementInsuranceCom: '失业保险',
  maternityInsuranceCom: '生育保险',
} as const
export const personalFunds = {
  houseFundEm: '住房公积金',
  pensionInsuranceEm: '养老保险',
  medicalInsuranceEm: '医疗保险',
  injuryInsuranceEm: '工伤保险',
  unemployeementInsuranceEm: '失业保险',
  maternityInsuranceEm: '生育保险',
} as const

export type Names = Partial<Record<keyof SalaryFile, string>>
export const keysOf = <N extends Names>(names: N) => Object.keys(names) as (keyof N & keyof SalaryFile)[]

export const yuan = (cents: number | string | null | undefined) => (numberOf(cents) ?? 0) / 100
/** Some places leave an amount of nothing open, others count it. */
export const money = (cents: number | string | null | undefined, nothing: string | number = 0) =>
  `¥ ${yuan(cents) || nothing}`

/** Stored cents as the yuan that a form shows. */
export const yuanOf = <K extends keyof SalaryFile>(keys: readonly K[], file: SalaryFile) =>
  Object.fromEntries(keys.map(key => [key, yuan(file[key] as number | null)])) as Record<K, number | string>

/** What was typed of these amounts as cents, or nothing when something of it is no number. */
export const centsOf = <K extends string>(keys: readonly K[], typed: { [N in K]?: unknown }) => {
  const cents = keys.filter(key => key in typed).map(key => [key, yuanToCents(typed[key])])
  return cents.some(([, each]) => each === undefined) ? undefined : (Object.fromEntries(cents) as Record<K, number>)
}

/** The month that is paid now: the one before, and in January the last December. */
export const payMonth = (today = new Date()) => {
  const before = new Date(today.getFullYear(), today.getMonth() - 1, 1)
  return { year: before.getFullYear(), month: before.getMonth() + 1 }
}

/** Whether a month is over (below 0), goes on (0) or is still to come. */
export const monthsAhead = ({ year, month }: { year: number; month: number }, today = new Date()) =>
  12 * (year - today.getFullYear()) + month - 1 - today.getMonth()

/** This year's payslips of an employee, up to the month before this one. */
export const slipsOfYear = (employeeId: SalaryFile['employeeId'], today = new Date()) =>
  ({
    EMPLOYEE_ID$eq: employeeId,
    SALARY_YEAR$eq: today.getFullYear(),
    SALARY_MONTH$le: today.getMonth(),
    SALARY_MONTH$orderBy: 'DESC',
  }) as const

export const sinceLastYear = () =>
  ({
    SALARY_YEAR$ge: new Date().getFullYear() - 1,
    SALARY_YEAR$orderBy: 'DESC',
    SALARY_MONTH$orderBy: 'DESC',
  }) as const
