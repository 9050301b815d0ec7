import type { LimitBarData } from '../../../components/charts/barCharts'
import { labelOf, numberOf } from '../../../records/fields'
import { shiftsShort, type ShiftArrangement, type ShiftHours } from '../../../records/planning'
import type { TeamMemberRow } from '../../../records/production'
import { newtoFixed } from '../../../services/common'
import { yearStart } from '../../../services/dates'

/** The number of the week that a day belongs to: the first one of a year has its first Thursday. */
export const weekOf = (date: Date) => {
  const thursday = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 3 - ((date.getDay() + 6) % 7))
  const dayOfYear = Math.round((thursday.getTime() - yearStart(thursday).getTime()) / 864e5)
  return Math.floor(dayOfYear / 7) + 1
}

/** The weeks are a ring from 0 to 52. */
export const stepWeek = (week: number, by: -1 | 1) => {
  const next = week + by
  return next < 0 ? 52 : next > 52 ? 0 : next
}

export const shiftName = ({ shiftNb }: ShiftArrangement) => `${labelOf(shiftsShort, shiftNb, '加')}班`

/** Teams that belong to no line have no shifts. */
export const lineChoices = (rows: readonly TeamMemberRow[]) =>
  rows.flatMap(row => (row?.orgId == null ? [] : [{ label: row.orgName ?? '', value: row.orgId }]))

const inHours = (minutes: unknown) => {
  const given = numberOf(minutes || 0)
  return given === undefined ? '--' : newtoFixed(given / 60, 2)
}

export const hoursOf = (row: ShiftHours) => ({
  // some backends number the months
  month: String(row.month ?? ''),
  regular: inHours(row.monthWorktime),
  overtime: inHours(row.monthOvertime),
})

export const chartOf = (rows: readonly ShiftHours[]): LimitBarData & { title: string } => {
  const months = rows.map(hoursOf)
  return {
    title: '月度排班统计(小时)',
    xValue: months.map(({ month }) => month),
    yValue: months.map(({ regular, overtime }) => ({
      y: [regular, overtime].map(hours => numberOf(hours) ?? 0),
      marker: [`常规${regular}`, `加班${overtime}`],
    })),
    limit1: 0,
    label1: '',
    limit2: 0,
    label2: '',
  }
}
