/*
 * Plants a shift for each team on each day worked, then its operators, who need the id that the
 * insert returns. Days are counted as days ago, so the loop runs down to -7, a week ahead. The
 * clock is set back eight hours, which keeps the small hours in the day whose shifts began at
 * eight.
 */
import type { Seed } from '../../db.ts'
import { clock, day as oneDay, isWeekend } from '../time.ts'
import { lines } from './organisation.ts'
import { staff } from './staff.ts'

const teams = [
  { line: lines.pump, team: '甲', shiftNb: 1, from: 8, to: 16 },
  { line: lines.pump, team: '乙', shiftNb: 2, from: 16, to: 24 },
  { line: lines.motor, team: '甲', shiftNb: 1, from: 8, to: 18 },
]

/**
 * Who works when, from the start of last month to next week. The lines rested on weekends, but orders press: they
 * run on each day from today on.
 */
export const shifts: Seed = db => {
  const { at, midnight, now } = clock(Date.now() - oneDay / 3)
  const lastMonth = new Date(new Date(now).getFullYear(), new Date(now).getMonth() - 1, 1).getTime()
  // Rounding absorbs the hour that a change of summer time can put between the two midnights.
  for (let day = Math.round((midnight(0) - lastMonth) / oneDay); day >= -7; day--) {
    if (day > 0 && isWeekend(midnight(day))) continue
    for (const { line, team, shiftNb, from, to } of teams) {
      const { id: shiftId } = db.table('/prd/prdShiftArrangement').insert({
        orgId: line.id,
        orgName: line.orgName,
        scheduleDay: midnight(day),
        shiftNb,
        shiftTeam: team,
        shiftStart: at(day, from),
        shiftEnd: at(day, to),
      })
      // Both lines have a team 甲, so the line has to match too; it is compared by identity.
      const members = staff.filter(person => person.line === line && person.team === team)
      db.table('/prd/prdShiftOperator').insertAll(
        members.map(({ userId, account, name, station }) => ({
          shiftId,
          userId,
          userName: account,
          realName: name,
          workStation: station,
        })),
      )
    }
  }
}
