import { sameId, total, type Id } from '../../src/records/fields.ts'
import type { PieceRate } from '../../src/records/payroll.ts'
import type { ShiftArrangement } from '../../src/records/planning.ts'
import { contributions, type YearToDate } from '../../src/records/payslip.ts'
import type { Db, Row } from '../db.ts'
import type { Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { toTime } from '../values.ts'
import { daysAway, presence } from './attendance.ts'
import { byHr, isPersonnel } from './personnel.ts'
import { followFile } from './people.ts'
import { isOvertime, minutesOf } from './shifts.ts'

const files = '/hr/hrSalwel'
const slips = '/hr/hrPayrollRecords'
/** What everybody earns in a month without tax. */
const exemption = 500_000

/** A person is paid where he works. */
const keepFile = (context: Context) => {
  const { db, body } = context
  const answer = byHr(context)
  followFile(db, (body.employeeId ?? db.table(files).find({ id: body.id as Id })?.employeeId) as Id)
  return answer
}

const own =
  ({ user }: Context) =>
  ({ employeeId }: Row) =>
    sameId(employeeId as Id, user.id)

/** Whose figures are asked for: his own, or anybody's by HR. */
const asked = (context: Context) => {
  const { employeeId } = context.query
  if (!sameId(employeeId, context.user.id) && !isPersonnel(context)) throw new Refusal('只能查看本人的工资数据', 403)
  return employeeId as Id
}

/** From the first millisecond of a month to the one after its last; without a year the last such month that began. */
const monthOf = (query: Record<string, string>, today = new Date()) => {
  const month = Number(query.month)
  if (!(Number.isInteger(month) && month >= 1 && month <= 12)) throw new Refusal('请指明月份')
  const year = Number(query.year) || today.getFullYear() - (month > today.getMonth() + 1 ? 1 : 0)
  return [new Date(year, month - 1, 1).getTime(), new Date(year, month, 1).getTime()] as const
}

const dayOf = (time: unknown) => new Date(toTime(time)).setHours(0, 0, 0, 0)

/**
 * The shifts of a month for which somebody was arranged, with his stations and the part of them that he was there.
 * Leave takes its hours out of the day; who comes at all also stays for the added ones.
 */
const shiftsOf = (context: Context) => {
  const { db, query } = context
  const employeeId = asked(context)
  const [from, to] = monthOf(query)
  const places = Map.groupBy(
    db.table('/prd/prdShiftOperator').where(({ userId }) => sameId(userId, employeeId)),
    ({ shiftId }) => String(shiftId),
  )
  const leaves = db.table('/hr/hrLeaveApplicationRecord').where(leave => sameId(leave.employeeId, employeeId))
  const away = daysAway(leaves, to)
  return db
    .table('/prd/prdShiftArrangement')
    .where(({ scheduleDay }) => toTime(scheduleDay) >= from && toTime(scheduleDay) < to)
    .flatMap(shift => {
      const stations = [...new Set(places.get(String(shift.id))?.map(({ workStation }) => workStation))]
      const present = presence(away, dayOf(shift.scheduleDay))
      return stations.length && present ? [{ shift, stations, present: isOvertime(shift) ? 1 : present }] : []
    })
}

/** The price that was set last holds; one that names only the other kind leaves it alone. */
const priceOf = (db: Db, kind: 'piecePrice' | 'hourPrice', work: Partial<PieceRate>) =>
  db
    .table('/hr/hrWageUnitPrice')
    .where(work)
    .filter(price => price[kind])
    .toSorted((a, b) => b.gmtModified - a.gmtModified || Number(b.id) - Number(a.id))[0]?.[kind] ?? 0

/** What a shift finished of its line's day: as much as its share of the working time. */
const shareOf = (shift: ShiftArrangement, ofDay: readonly ShiftArrangement[]) => {
  const inOrder = ofDay.toSorted((a, b) => toTime(a.shiftStart) - toTime(b.shiftStart))
  const [all, before] = [total(inOrder, minutesOf), total(inOrder.slice(0, inOrder.indexOf(shift)), minutesOf)]
  const until = (pieces: number, minutes: number) => Math.floor((pieces * minutes) / (all || 1))
  return (pieces: number) => until(pieces, before + minutesOf(shift)) - until(pieces, before)
}

export const payroll: Effects = {
  'GET /hr/hrSalwel': context => context.list(files, { where: isPersonnel(context) ? undefined : own(context) }),
  'GET /hr/hrSalwel/self': context => context.list(files, { where: own(context) }),
  /** No form asks for the exemption. */
  'POST /hr/hrSalwel': context => {
    context.body.specAdditionalDeduct ??= exemption
    return keepFile(context)
  },
  'PUT /hr/hrSalwel': keepFile,
  'DELETE /hr/hrSalwel': byHr,

  'GET /hr/hrPayrollRecords': context =>
    context.list(slips, { where: isPersonnel(context) ? undefined : own(context) }),
  'GET /hr/hrPayrollRecords/self': context => context.list(slips, { where: own(context) }),
  'PUT /hr/hrPayrollRecords': byHr,
  'DELETE /hr/hrPayrollRecords': byHr,
  /** Nobody is paid twice for a month. */
  'POST /hr/hrPayrollRecords': context => {
    const { employeeId, salaryYear, salaryMonth } = context.body as Record<string, Id>
    const isSame = { employeeId, salaryYear: Number(salaryYear), salaryMonth: Number(salaryMonth) }
    if (isPersonnel(context) && context.db.table(slips).find(isSame))
      throw new Refusal(`该员工${salaryYear}年${salaryMonth}月的工资单已经存在`)
    return byHr(context)
  },
  'GET /hr/hrPayrollRecords/payRollSts': context => {
    const employeeId = asked(context)
    const ofYear = context.db.table(slips).where({ employeeId, salaryYear: Number(context.query.year) })
    const sum = (...names: (keyof (typeof ofYear)[number])[]) => total(ofYear, slip => total(names, name => slip[name]))
    const soFar: YearToDate = {
      accIncome: sum('netPay', 'individualIncomeTax', ...contributions),
      accSpecDeduct: sum(...contributions),
      accSpecAdditionalDeduct: sum('specAdditionalDeduct'),
      accIndividualIncomeTax: sum('individualIncomeTax'),
    }
    return { code: 200, dataSource: ofYear.length ? [soFar] : [] }
  },

  'POST /hr/hrWageUnitPrice': byHr,
  'PUT /hr/hrWageUnitPrice': byHr,
  'DELETE /hr/hrWageUnitPrice': byHr,

  'GET /prd/prdShiftArrangement/overTimeLength': context => {
    const minutes = total(shiftsOf(context), ({ shift }) => isOvertime(shift) && minutesOf(shift))
    return { code: 200, dataSource: [{ mOverTimeLength: minutes / 60 }] }
  },
  /** An hour pays the same for every product, and once: by the dearest of the stations that somebody served. */
  'GET /prd/prdShiftArrangement/shiftLengthAndPrice': context => ({
    code: 200,
    dataSource: shiftsOf(context).map(({ shift, stations, present }) => ({
      shiftLength: (minutesOf(shift) * present) / 60,
      hourPrice: Math.max(...stations.map(opName => priceOf(context.db, 'hourPrice', { lineId: shift.orgId, opName }))),
    })),
  }),
  /** Every piece passes every station of its line. */
  'GET /prd/prdShiftOperator/shiftOutPutAndPrice': context => {
    const { db } = context
    const byDay = Map.groupBy(db.table('/prd/prdShiftArrangement').rows, shift => dayOf(shift.scheduleDay))
    const runs = Map.groupBy(
      db.table('/lg/lgMps2').where(({ finishedAmount }) => Number(finishedAmount) > 0),
      run => dayOf(run.scheduleDay),
    )
    const rows = shiftsOf(context).flatMap(({ shift, stations, present }) => {
      const day = dayOf(shift.scheduleDay)
      const ofLine = byDay.get(day)!.filter(({ orgId }) => sameId(orgId, shift.orgId))
      const share = shareOf(shift, ofLine)
      return (runs.get(day) ?? [])
        .filter(({ lineId }) => sameId(lineId, shift.orgId))
        .flatMap(({ materialNb, finishedAmount }) =>
          stations.map(opName => ({
            finishedAmount: Math.floor(share(finishedAmount ?? 0) * present),
            piecePrice: priceOf(db, 'piecePrice', { lineId: shift.orgId, opName, productId: materialNb }),
          })),
        )
    })
    return { code: 200, dataSource: rows }
  },
}
