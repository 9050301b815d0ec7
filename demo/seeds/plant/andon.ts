/*
 * Fills the call tables with a finished history and a handful of calls still open. Both kinds go
 * through one helper, which writes a call and its handling as a pair that point at each other. The
 * history runs from the oldest day to today, and the open calls follow, so rows are added roughly
 * in order of time. Finished machine calls also move the last repair time of the part concerned.
 */
import type { Seed } from '../../db.ts'
import type { Account } from '../accounts.ts'
import { clock, dice } from '../time.ts'
import { breakdowns, categories, otherFaults } from './faults.ts'
import type { Category, Fault } from './faults.ts'
import { machines, wearParts } from './machines.ts'
import { lines, lineStations } from './organisation.ts'
import type { Line } from './organisation.ts'
import { photo } from './pictures.ts'
import { person, staff } from './staff.ts'

/**
 * The name must exist in the staff list; the assertion hides a miss from the type check, and the
 * caller would then fail on reading the name.
 */
const colleague = (name: string) => staff.find(member => member.name === name)!

/** Who answers each kind of call; the machines of the two lines have a technician each. */
const responder = (category: Category, lineId: number) => {
  // Looks up only the person needed: an account for the pump line, a name for the other.
  const either = (pump: Account, motor: string) => (lineId === lines.pump.id ? person(pump) : colleague(motor))
  switch (category) {
    case '设备故障':
      return either('repair', '马俊杰')
    case '质量异常':
      return either('quality', '袁小娟')
    case '物料短缺':
      return either('store', '沈国华')
    case '工艺异常':
      return either('engineer', '潘晓东')
    case '安全隐患':
      return either('leader', '高翔')
  }
}

interface OpenCall {
  /**
   * How long ago the call was made, counted from the moment of seeding.
   */
  minutes: number
  line: Line
  station: string
  status: 0 | 1 | 2 | 3
  category: Category
  says: string
  /**
   * Minutes from the call to its end; left out while the call has no end.
   */
  stop?: number
}
/** The calls that somebody still has to do something about, newest first. */
const open: OpenCall[] = [
  { minutes: 3, line: 'pump', station: '螺钉锁付', status: 0, category: '设备故障', says: '送钉管堵塞，螺钉送不出来' },
  { minutes: 9, line: 'pump', station: '控制板装配', status: 0, category: '物料短缺', says: '控制板只剩最后一盘' },
  { minutes: 14, line: 'motor', station: '绕组焊接', status: 1, category: '设备故障', says: '焊接头回不到原点' },
  { minutes: 24, line: 'pump', station: '性能测试', status: 1, category: '设备故障', says: '测试台进水压力不稳' },
  { minutes: 38, line: 'motor', station: '耐压测试', status: 2, category: '质量异常', says: '连续2台电机耐压不合格' },
  { minutes: 55, line: 'pump', station: '包装下线', status: 3, category: '设备故障', says: '封箱机卡箱', stop: 17 },
]

/** One machine of each line fails more often than the rest. */
const troublesome = machines.filter(({ name }) => name === '绕组激光焊机' || name === '自动锁螺丝机')

/**
 * The column holds JSON text, so no pictures means '[]' rather than an empty value.
 */
const pictureList = (keys: string[]) => JSON.stringify(keys.map(url => ({ url })))

/**
 * Without a report only the temporary measure is filled in, since spreading false adds no fields.
 */
const solution = (fault: Fault, reported: boolean) => ({
  tempMeasure: fault.measure,
  ...(reported && {
    breakdownReason: fault.reason,
    detectMethod: fault.detect,
    preventMeasure: fault.prevent,
    diagnoseMethod: fault.diagnose,
    repairSteps: fault.steps,
  }),
})

/** Calls for help since last spring: who called, who came, what was broken and how long the line stood. */
export const andon: Seed = db => {
  const { now, past, minutesAgo } = clock(Date.now())
  const { whole, one, chance } = dice(7)
  const calls = db.table('/andon/andon')
  const handlings = db.table('/andon/andonDetail')

  const names = Object.keys(categories) as Category[]
  db.table('/andon/andonCategory').insertAll(
    names.map(andonCatName => ({ andonCatName, andonCatEname: categories[andonCatName] })),
  )
  // Every station gets one row per category, from the same lookup that picks the helper of a call,
  // so table and calls agree.
  db.table('/andon/andonResponder').insertAll(
    lineStations.flatMap(({ lineId, lineName, opName }) =>
      names.map(andonCat => {
        const { name, userId } = responder(andonCat, lineId)
        return { lineName, stationName: opName, andonCat, responder: name, responderId: userId }
      }),
    ),
  )

  const raise = (
    line: (typeof lines)[Line],
    station: string,
    category: Category,
    call: { says: string; start: number; status: number; response?: number; stop?: number; picture?: string },
    handling: object = {},
  ) => {
    // The first person found at that station makes the call; a station without staff falls back to
    // the leader.
    const caller = staff.find(member => member.line === line && member.station === station) ?? person('leader')
    const helper = responder(category, line.id)
    // The stop is in minutes, the times in milliseconds: a call 55 minutes ago with a stop of 17
    // ended 38 minutes ago.
    const end = call.stop === undefined ? undefined : call.start + call.stop * 60_000
    // Last changed an hour after the end, or after the start if there is no end, but never later
    // than now.
    const written = { gmtCreat: call.start, gmtModified: Math.min(now, (end ?? call.start) + 3_600_000) }
    // far from the ids of the calls, so that nothing works by mistaking one for the other
    const andonDetailId = 5001 + calls.rows.length
    const { id } = calls.insert({
      ...written,
      lineId: line.id,
      lineName: line.orgName,
      stationName: station,
      breakdownCategory: category,
      discription: call.says,
      andonImages: pictureList(call.picture ? [call.picture] : []),
      claimer: caller.name,
      claimerId: caller.userId,
      startTime: call.start,
      responder: helper.name,
      responderId: helper.userId,
      respondTime: call.response === undefined ? undefined : call.start + call.response * 60_000,
      durance: call.stop,
      endTime: end,
      status: call.status,
      andonDetailId,
    })
    // The handling is spread last, so its fields win over the common ones; open calls pass none.
    handlings.insert({
      ...written,
      id: andonDetailId,
      andonId: id,
      claimer: caller.name,
      responder: helper.name,
      durance: call.stop,
      ...handling,
    })
  }

  // this morning each reason once, but machines four times
  const todays = [...names, ...Array<Category>(3).fill('设备故障')]
  // Counts down from the oldest call to the newest; the last rounds, as many as there are entries
  // for today, are today's.
  for (let count = 64; count > 0; count--) {
    // the others ever closer together towards today
    const today = count <= todays.length
    // The power spreads old calls thin: with 8 calls for today, count 64 falls 201 days back,
    // count 36 falls 74 back and count 9 is yesterday.
    const days = today ? 0 : 1 + Math.floor(((count - todays.length - 1) / 55) ** 1.4 * 200)
    // The second bound keeps the newest call at least 80 minutes back. Its stop is at most 9 + 45
    // = 54 minutes, so it has ended by now, and it is older than the open calls, which start at
    // 55.
    const start = Math.min(past(days, 8 + whole(0, 60) / 6), minutesAgo(60 + 20 * count))
    const response = whole(1, 9)
    // False only for counts 13 and 4, which stay at status 3 with a bare handling.
    const reported = count % 9 !== 4 || count > 20
    // The slice leaves out machine faults only as long as they are the first key of the
    // categories.
    const category = today ? todays[count - 1]! : chance(0.62) ? '设备故障' : one(names.slice(1))
    const call = { start, response, status: reported ? 4 : 3, stop: response + whole(4, 45) }
    if (category === '设备故障') {
      const machine = one(today || chance(0.2) ? troublesome : machines)
      const part = one(machine.parts)
      raise(
        machine.line,
        machine.station,
        category,
        { ...call, says: breakdowns[part].says, picture: chance(0.6) ? photo(db, 'machine') : undefined },
        {
          breakdownEquipment: machine.name,
          breakdownSystem: wearParts[part].system,
          breakdownPart: part,
          repairImages: pictureList(chance(0.4) ? [photo(db, 'repair')] : []),
          ...solution(breakdowns[part], reported),
        },
      )
      // Later rounds overwrite earlier ones, so a part keeps the time of the last call written for
      // it. A measure of 放行 leaves the time alone.
      if (breakdowns[part].measure !== '放行')
        db.table('/ma/maEquPart').update({ equipmentName: machine.name, partName: part }, { lastRepairTime: start })
    } else {
      const fault = one(otherFaults[category])
      // The fault names only its station, so the line is found through it; the station must belong
      // to one of the lines.
      const line = Object.values(lines).find(({ stations }) => (stations as readonly string[]).includes(fault.station))!
      raise(
        line,
        fault.station,
        category,
        { ...call, says: fault.says, picture: category === '质量异常' ? photo(db, 'pump') : undefined },
        { breakdownEquipment: '非生产设备类', repairImages: '[]', ...solution(fault, reported) },
      )
    }
  }

  // The list is newest first, so it is reversed to go on in the order of the history. Status 0
  // means nobody has responded yet, hence no response time; the others were answered after 4
  // minutes.
  for (const { minutes, line, station, status, category, says, stop } of open.toReversed())
    raise(lines[line], station, category, {
      says,
      start: minutesAgo(minutes),
      status,
      stop,
      response: status ? 4 : undefined,
      picture: category === '设备故障' ? photo(db, 'machine') : undefined,
    })
}
