import type { LeaveApplication, PaidLeave } from '../../records/attendance'
import { total } from '../../records/fields'
import { toDate, type Moment } from '../../services/dates'

/** The types of leave that have an allowance: these for a whole life at the plant, the others for each year. */
export const onceTypes = [3, 4, 5]
export const yearlyTypes = [1, 2, 7]
export const approved = 4

export const yearOf = (now: Date) => {
  const year = now.getFullYear()
  return { ABSENSE_DATE$ge: `${year}-01-01 00:00:00`, ABSENSE_DATE$le: `${year}-12-31 23:59:59` }
}

const fields: Partial<Record<number, keyof PaidLeave>> = {
  1: 'sickLeave',
  2: 'annualLeave',
  3: 'maternityLeave',
  4: 'paternityLeave',
  5: 'marriageLeave',
  7: 'convalescentLeave',
}
const workInjury = 6

/** Unpaid leave and business trips are granted without looking at hours. */
export const isLimited = (type: number) => type !== 0 && type !== 8

export const allowedHours = (type: number, allowance: PaidLeave | undefined) => {
  if (type === workInjury) return 365
  const field = fields[type]
  return Number((field && allowance?.[field]) || 0)
}

/** Only what has been approved is used, and what is granted each year by the leave that starts in the same one. */
export const usedHours = (type: number, applications: readonly LeaveApplication[], start: Moment) =>
  total(
    applications.filter(
      ({ absenseType, status, absenseDate }) =>
        Number(absenseType) === type &&
        Number(status) === approved &&
        (onceTypes.includes(type) || toDate(absenseDate ?? 0).getFullYear() === toDate(start).getFullYear()),
    ),
    ({ absenseLength }) => absenseLength,
  )
