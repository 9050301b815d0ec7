/*
 * Answers how long lines are booked and who works when, and gives newly arranged shifts their
 * times and people. Reading handlers turn the query into a filter, refusing bad input on the way,
 * and pass the matching rows on to be sorted or summed. People are tied to a shift only through
 * the rows in places, so a shift must be stored first to yield the id under which they are
 * entered. Payroll uses the same isOvertime and minutesOf, so a change to either also changes pay.
 */
import { total, type Id } from '../../src/records/fields.ts'
import { bookedSeconds, type DayLength, type ShiftArrangement, type ShiftHours } from '../../src/records/planning.ts'
import type { Db } from '../db.ts'
import type { Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { span, toTime } from '../values.ts'

const shifts = '/prd/prdShiftArrangement'
const places = '/prd/prdShiftOperator'

/** The start of the Monday that opens week so-and-so: of the year in which it lies nearest to today. */
const mondayOf = (week: number, now = new Date()) =>
  [-1, 0, 1]
    .map(years => {
      // Week 1 is the one that holds 4 January. If that is a Saturday, 4 - 5 gives day -1, so week
      // 1 opens on 30 December and week 2 on 6 January. The years on both sides are tried too, so
      // that week 1 asked for in late December means the coming one; candidates are compared by
      // their Thursdays.
      const first = new Date(now.getFullYear() + years, 0, 4)
      return new Date(first.getFullYear(), 0, 4 - ((first.getDay() + 6) % 7) + 7 * (week - 1)).getTime()
    })
    .toSorted((a, b) => Math.abs(a + 3 * 864e5 - now.getTime()) - Math.abs(b + 3 * 864e5 - now.getTime()))[0]!

const inWeek = (text: string | undefined) => {
  const week = Number(text)
  // An empty text would count as 0, which is in range, so it is refused separately. Week 0 is the
  // one before week 1.
  if (!text || !Number.isInteger(week) || week < 0 || week > 53) throw new Refusal('请指明周数')
  const monday = new Date(mondayOf(week))
  // Counted in calendar days, since a week in which the clocks change does not last 7 times 24
  // hours.
  const next = new Date(monday.getFullYear(), monday.getMonth(), monday.getDate() + 7).getTime()
  return ({ scheduleDay }: ShiftArrangement) => {
    const day = toTime(scheduleDay)
    return day >= monday.getTime() && day < next
  }
}

const inOrder = (rows: ShiftArrangement[]) =>
  rows.toSorted(
    (a, b) => toTime(a.shiftStart) - toTime(b.shiftStart) || String(a.orgName).localeCompare(String(b.orgName)),
  )

export const isOvertime = ({ shiftNb }: ShiftArrangement) => ['6', 'e'].includes(String(shiftNb))
/**
 * From 08:00 to 16:30 makes 510. An end before the start counts as 0, and so does a difference
 * that is NaN, which would otherwise spoil a whole sum.
 */
export const minutesOf = ({ shiftStart, shiftEnd }: ShiftArrangement) =>
  Math.max(0, Math.round((toTime(shiftEnd) - toTime(shiftStart)) / 60_000)) || 0

/**
 * Without ORG_ID the shifts of all lines match. Only a missing RANGE means everything; an empty
 * one is refused.
 */
const ofCompany = ({ ORG_ID, RANGE = '所有' }: Record<string, string>) => {
  if (!['所有', '常规', '加班'].includes(RANGE)) throw new Refusal('排产类别不正确')
  return (shift: ShiftArrangement) =>
    (!ORG_ID || String(shift.orgId) === ORG_ID) && (RANGE === '所有' || isOvertime(shift) === (RANGE === '加班'))
}

const ofPerson = (db: Db, userId: string | undefined) => {
  const own = new Set(
    db
      .table(places)
      .where({ userId })
      .map(({ shiftId }) => String(shiftId)),
  )
  return ({ id }: ShiftArrangement & { id: Id }) => own.has(String(id))
}

const byMonth = (rows: ShiftArrangement[]): ShiftHours[] => {
  const monthOf = ({ scheduleDay }: ShiftArrangement) => {
    const day = new Date(toTime(scheduleDay))
    // The padded month lets the text order be the order in time: 2024-09 sorts before 2024-10.
    return `${day.getFullYear()}-${String(day.getMonth() + 1).padStart(2, '0')}`
  }
  const sum = (some: ShiftArrangement[]) => total(some, minutesOf)
  return [...Map.groupBy(rows, monthOf)]
    .toSorted(([a], [b]) => a.localeCompare(b))
    .map(([month, ofMonth]) => ({
      month,
      monthWorktime: sum(ofMonth.filter(shift => !isOvertime(shift))),
      monthOvertime: sum(ofMonth.filter(isOvertime)),
    }))
}

export const shiftArrangements: Effects = {
  'GET /lg/lgMps2/dayLength': ({ db, query }) => {
    const [from, to] = [span(query.start)?.[0], span(query.end)?.[1]]
    if (from === undefined || to === undefined) throw new Refusal('请指明日期')
    const lineIds = (query.lineIds ?? '').split(',')
    const rows = db
      .table('/lg/lgMps2')
      .where(
        row => lineIds.includes(String(row.lineId)) && toTime(row.scheduleDay) >= from && toTime(row.scheduleDay) < to,
      )
    const sum = (some: typeof rows) => total(some, bookedSeconds)
    // A row with a scheduleType counts only at sequence 21 or 0; at another sequence it enters
    // none of the three sums.
    const lengths: DayLength = {
      prdLength: sum(rows.filter(row => !row.scheduleType)),
      bfSdLenght: sum(rows.filter(row => row.scheduleType && row.prdSequence === 21)),
      afSdLenght: sum(rows.filter(row => row.scheduleType && row.prdSequence === 0)),
    }
    return { code: 200, dataSource: rows.length ? [lengths] : [] }
  },

  'GET /hr/orgTeam/team': ({ db, query }) => {
    const ofLine = db.table('/hr/orgTeam').where(({ orgId }) => String(orgId) === query.ORG_ID)
    const names = new Set(ofLine.map(({ teamName }) => teamName))
    return { code: 200, dataSource: [...names].map(teamName => ({ teamName })) }
  },

  'GET /prd/prdShiftArrangement/arrangeLength': ({ db, query }) => {
    const [from, to] = [span(query.START)?.[0], span(query.END)?.[1]]
    if (from === undefined || to === undefined) throw new Refusal('请指明日期')
    const rows = db.table(shifts).where(shift => {
      const day = toTime(shift.scheduleDay)
      return String(shift.orgId) === query.ORG_ID && day >= from && day < to
    })
    // In seconds, unlike the monthly sums, which stay in minutes: a shift of 480 minutes adds
    // 28800.
    const arrangeLength = 60 * total(rows, minutesOf)
    return { code: 200, dataSource: rows.length ? [{ arrangeLength }] : [] }
  },

  /** A shift is that of its team. Added hours follow the last shift of their day, whose people stay for them. */
  'POST /prd/prdShiftArrangement': ({ db, body, next }) => {
    const { shiftNb, lineId, scheduleDay, shiftDurance } = body as ShiftArrangement
    if (shiftNb !== 'e') {
      const orgId = body.orgId as Id
      const answer = next()
      db.table(shifts).update({ id: answer.savedId }, { orgName: db.table('/orgM/org').find({ id: orgId })?.orgName })
      // The members are copied as the team stands now, each with his station, under the id that
      // next() has just given.
      const team = db.table('/hr/orgTeam').where({ orgId, teamName: String(body.shiftTeam ?? '') })
      db.table(places).insertAll(
        team.map(({ memberId, memberName, workStation }) => ({
          shiftId: answer.savedId,
          userId: memberId,
          realName: memberName,
          workStation,
        })),
      )
      return answer
    }
    if (!(Number(shiftDurance) > 0)) throw new Refusal('加班时长必须大于0')
    const day = new Date(toTime(scheduleDay)).setHours(0, 0, 0, 0)
    // Searched before next() stores the new row, which could otherwise be taken for its own
    // predecessor. Days are compared for equality, hence the cut to midnight above.
    const last = db
      .table(shifts)
      .where(shift => String(shift.orgId) === String(lineId) && toTime(shift.scheduleDay) === day)
      .toSorted((a, b) => toTime(b.shiftEnd) - toTime(a.shiftEnd))[0]
    // On a day without shifts the added hours start at 8:00 and get no people. After a shift that
    // ends at 16:30, 90 minutes run until 18:00, and a second addition would start there.
    const shiftStart = last ? toTime(last.shiftEnd) : new Date(day).setHours(8)
    const answer = next()
    db.table(shifts).update(
      { id: answer.savedId },
      {
        orgId: lineId,
        orgName: db.table('/orgM/org').find({ id: lineId as Id })?.orgName,
        shiftTeam: last?.shiftTeam,
        scheduleDay: day,
        shiftStart,
        shiftEnd: shiftStart + Math.round(Number(shiftDurance) * 60_000),
      },
    )
    const people = last ? db.table(places).where({ shiftId: last.id }) : []
    db.table(places).insertAll(
      people.map(({ userId, userName, realName, workStation }) => ({
        shiftId: answer.savedId,
        userId,
        userName,
        realName,
        workStation,
      })),
    )
    return answer
  },

  'GET /prd/prdShiftArrangement/weekArrange': ({ db, query }) => {
    const [isAsked, isThen] = [ofCompany(query), inWeek(query.WEEK)]
    return { code: 200, dataSource: inOrder(db.table(shifts).where(shift => isAsked(shift) && isThen(shift))) }
  },
  'GET /prd/prdShiftArrangement/comSts': ({ db, query }) => ({
    code: 200,
    dataSource: byMonth(db.table(shifts).where(ofCompany(query))),
  }),
  'GET /prd/prdShiftOperator/weekArrange': ({ db, query }) => {
    const [isOwn, isThen] = [ofPerson(db, query.USER_ID), inWeek(query.WEEK)]
    return { code: 200, dataSource: inOrder(db.table(shifts).where(shift => isOwn(shift) && isThen(shift))) }
  },
  'GET /prd/prdShiftOperator/personalSts': ({ db, query }) => ({
    code: 200,
    dataSource: byMonth(db.table(shifts).where(ofPerson(db, query.USER_ID))),
  }),

  'GET /prd/prdShiftOperator': ({ db, list }) => {
    // The present name of the account wins over the one copied into the row, which remains for
    // accounts that are gone.
    const names = new Map(db.table('/rbac/user').rows.map(({ id, realName }) => [String(id), realName]))
    return list(places, {
      show: place => ({ ...place, realName: names.get(String(place.userId)) ?? place.realName ?? null }),
    })
  },
}
