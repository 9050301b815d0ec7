import type { MpsPlanGroup, MpsRow } from '../../src/records/planning'
import type { BomChildRow } from '../../src/records/production'
import { splitBoms } from '../../src/screens/planning/schedule/bom'
import { matchLine, productionDays } from '../../src/screens/planning/schedule/capacity'
import { creatDayArr, dayStamp } from '../../src/screens/planning/schedule/days'
import { book, schedule } from '../../src/screens/planning/schedule/mpsScheduler'
import { earliestStart, shipTime } from '../../src/screens/planning/schedule/orderDates'
import { type PartMatch, runsOfParent, schedulePart } from '../../src/screens/planning/schedule/parts'
import { formatDateTime } from '../../src/services/dates'

const march = (day: number | string) => `2027-03-${String(day).padStart(2, '0')}`

/** "10 20 3600 60 fan": day of March, place in the day, seconds, pieces and, unless it is the pump, the product. */
const rowsOf = (text: string): MpsRow[] =>
  text
    .split(', ')
    .filter(Boolean)
    .map((row, place) => {
      const [day, prdSequence, scheduleLength, scheduleAmount, materialNb = 'pump'] = row.split(' ')
      return {
        id: place + 1,
        scheduleDay: dayStamp(march(day)),
        prdSequence: +prdSequence,
        scheduleLength: +scheduleLength,
        scheduleAmount: +scheduleAmount,
        materialNb,
      }
    })
const textOf = (rows: readonly MpsRow[]) =>
  rows
    .map(({ scheduleDay, prdSequence, scheduleLength, scheduleAmount }) =>
      [new Date(scheduleDay!).getDate(), prdSequence, scheduleLength, scheduleAmount].join(' '),
    )
    .join(', ')

interface Case {
  demand: number
  booked?: string
  days?: number
  ct?: number
  plan: string
}
test.each<[string, Case]>([
  ['runs over midnight', { demand: 4800, plan: '10 20 3600 60, 9 1 1200 20, 9 1 600 0' }],
  ['fits a day to the second', { demand: 3600, plan: '10 2 3600 60, 10 2 600 0' }],
  ['finishes a piece that was begun', { demand: 3601, plan: '10 20 3600 60, 9 1 1 1, 9 1 600 0' }],
  ['counts no piece for what rounding left', { demand: 3 * 1.1, ct: 1.1, plan: '10 2 4 3, 10 2 600 0' }],
  ['needs nothing', { demand: 0, plan: '' }],
  ['has no day to fill', { demand: 600, days: 3, plan: '' }],
  ['ends where the days end', { demand: 9000, days: 5, plan: '10 20 3600 60, 9 20 3600 60' }],
  [
    'goes on into the run of the next morning, which needs no set-up any more',
    {
      demand: 1200,
      booked: '11 5 1800 30, 11 5 600 0, 11 4 60 1 fan',
      plan: '11 20 1800 30, 11 20 0 0, 10 1 1200 20, 10 1 600 0',
    },
  ],
  [
    'goes on from the run of the evening before',
    { demand: 1200, booked: '9 3 1800 30', plan: '9 1 1800 30, 10 20 1200 20' },
  ],
  ['joins its own run', { demand: 1200, booked: '10 4 1800 30', plan: '10 4 1200 20' }],
  [
    'comes behind other products',
    { demand: 600, booked: '10 20 900 9 fan, 10 3 900 9 cap', plan: '10 4 600 10, 10 4 600 0' },
  ],
  // 21 is the place of a stop before all runs
  [
    'stands behind the run that opens the day',
    { demand: 600, booked: '10 20 900 9 fan', plan: '10 19 600 10, 10 19 600 0' },
  ],
  [
    'shares its place with nobody',
    { demand: 600, booked: '10 4 900 9 fan, 10 3 900 9 cap', plan: '10 2 600 10, 10 2 600 0' },
  ],
  ['leaves a full day out', { demand: 600, booked: '10 20 3600 9 fan', plan: '9 2 600 10, 9 2 600 0' }],
  [
    'waits for the day before where others open and end the day and leave too little',
    {
      demand: 1200,
      booked: '10 20 1800 9 fan, 10 2 300 1 cap, 10 1 900 9 fan',
      plan: '10 3 0 0, 10 3 600 0, 9 1 1200 20, 9 1 600 0',
    },
  ],
])('a product that %s', (_, { demand, booked = '', days = 6, ct = 60, plan }) => {
  // a line that works an hour a day, is set up in ten minutes, and has to be done before 11 March
  const bookings = book(new Map(), rowsOf(booked))
  const { scheduleArr, prdPlanArr } = schedule(creatDayArr(march(11), days), bookings, demand, 3600, 600, 'pump', ct)
  expect(textOf(scheduleArr)).toBe(plan)
  const isRun = ({ id, scheduleAmount }: MpsRow) => id === undefined && !!scheduleAmount
  expect(prdPlanArr.filter(isRun)).toEqual(scheduleArr.filter(isRun))
})

const motor: PartMatch = {
  lineId: 21,
  lineName: '电机装配线',
  materialNb: 'motor',
  materialName: '电机',
  consumerId: 22,
  parentNb: 'pump',
  childAmount: 2,
  volume: 0,
  ct: 30,
  setUpTime: 10,
  shifts: 1,
  shiftDurance: 70,
  breakTimeLength: 10,
  childTheoryStartOfProd: march(1),
  restCapacity: 0,
  demandCapacity: 0,
  notFeasible: false,
}

test.each([
  ['is ready the day before its parent', '10 20 3000 50', '', '9 2 3000 100, 9 2 600 0'],
  // 60 and 60 pumps on one day need 240 motors, 120 of them a day
  ['counts each run', '10 20 0 60, 10 2 0 60', '', '9 2 3600 120, 9 2 600 0, 8 2 3600 120, 8 2 600 0'],
  ['keeps equal runs apart', '10 20 0 10, 10 2 0 10', '', '9 2 600 20, 9 2 600 0, 9 2 600 20'],
  // the set-up of 9 March is not needed once 8 March ends with the same motor
  ['is set up once for days in a row', '10 20 0 10, 9 1 0 10', '', '9 20 600 20, 8 1 600 20, 8 1 600 0'],
  ['takes what others leave free', '10 20 0 10', '9 20 3600 1 fan', '8 2 600 20, 8 2 600 0'],
  ['needs three days after its earliest start', '5 20 0 10', '', '4 2 600 20, 4 2 600 0'],
  ['finds no day between the earliest start and a run soon after', '4 20 0 10', '', ''],
  ['is never planned before its earliest start', '1 20 0 10', '', ''],
])('a part %s', (_, parents, booked, plan) => {
  const { scheduleArr, childPrdPlanArr } = schedulePart(motor, rowsOf(parents), book(new Map(), rowsOf(booked)))
  expect(textOf(scheduleArr)).toBe(plan)
  const runs = scheduleArr.filter(({ scheduleAmount }) => scheduleAmount)
  expect(childPrdPlanArr).toEqual(expect.arrayContaining(runs))
  expect(childPrdPlanArr.length).toBe(runs.length)
})

test('a part belongs to the runs of its own parent, also where their line makes several products', () => {
  const group = (lineId: number, materialNb: string): MpsPlanGroup => ({
    lineId,
    materialNb,
    scheduleArr: [],
    childPrdPlanArr: rowsOf(`10 20 60 1 ${materialNb}`),
  })
  const groups = [group(23, 'pump'), group(22, 'fan'), group(22, 'pump')]
  expect(runsOfParent(motor, groups)).toBe(groups[2].childPrdPlanArr)
  expect(runsOfParent({ ...motor, consumerId: 24 }, groups)).toEqual([])
})

test('bills of materials split into parts to make, once each, and parts to buy', () => {
  const child = (childNb: string, childAmount: number, isChildMake: number, hasChildStock = 0): BomChildRow => ({
    childNb,
    childAmount,
    isChildMake,
    hasChildStock,
  })
  const { prdChildArr, purData } = splitBoms(
    [
      { lineId: 22, materialNb: 'pump', volume: 100 },
      { lineId: 21, materialNb: 'motor', volume: 200 },
    ],
    [
      [child('motor', 1, 1), child('screw', 4, 0), child('motor', 1, 1), child('screw', 2, 0), child('case', 1, 1, 1)],
      [child('shaft', 1, 1), child('motor', 0.5, 1), child('wire', 0.2, 0, 1)],
    ],
  )
  // 2 for each of 100 pumps and half a one for each of 200 motors
  expect(prdChildArr.map(part => [part.materialNb, part.consumerId, part.childAmount * part.volume])).toEqual([
    ['motor', 22, 300],
    ['shaft', 21, 200],
  ])
  expect(purData.map(group => [group.consumerId, ...group.purChildArr.map(part => part.childAmount)])).toEqual([
    [22, 4, 2],
    [21, 0.2],
  ])
})

const shifts = { shifts: 2, shiftDurance: 480, breakTimeLength: 60 }
test.each([
  // 2 × 420 min × 5 days = 70 h; 45 s × 5000 + 30 min = 63 h
  ['enough time', 5, 0, 5000, 70, 63, true],
  ['what others booked', 5, 8, 5000, 62, 63, false],
  ['just enough time', 5, 7, 5000, 63, 63, 'only with exactFits'],
  ['more booked than there is', 1, 15, 0, -1, 0.5, false],
  ['no day at all', 0, 0, 0, 0, 0.5, false],
])('a line with %s', (_, days, booked, quantity, rest, demand, fits) => {
  const product = { ct: 45, setUpTime: 30 }
  const match = (exactFits: boolean) => matchLine(product, shifts, quantity, { days, booked: booked * 3600, exactFits })
  expect([match(true).restCapacity, match(true).demandCapacity]).toEqual([rest * 3600, demand * 3600])
  expect([match(false), match(true)].map(({ notFeasible }) => !notFeasible)).toEqual([fits === true, !!fits])
})

test('a line fits nothing without shifts, days or a cycle time, not even what takes no time', () => {
  const window = { days: 5, booked: 0, exactFits: true }
  expect(matchLine({ ct: 45, setUpTime: 0 }, undefined, 1, window)).toMatchObject({
    restCapacity: 0,
    notFeasible: true,
  })
  expect(matchLine({ ct: 45, setUpTime: 0 }, shifts, 0, { ...window, days: 0 }).notFeasible).toBe(true)
  expect(matchLine({ ct: null, setUpTime: 30 }, shifts, 100, window).notFeasible).toBe(true)
})

test.each([
  ['2027-03-08', '2027-03-12', 5],
  ['2027-03-08', '2027-03-08', 1],
  ['2027-03-08', '2027-03-07', 0],
  ['2026-12-30', '2027-01-02', 4],
])('from %s to %s there are %i days', (start, end, days) => expect(productionDays(start, end)).toBe(days))

test.each([
  ['2027-03-10 14:23:05', 1440, '2027-03-09 14:23:05'],
  ['2027-03-10 07:30:00', 60, '2027-03-09 17:00:00'],
  ['2027-03-10 20:00:00', 60, '2027-03-10 17:00:00'],
  ['2027-03-10 18:00:00', 60, '2027-03-10 17:00:00'],
  ['2027-03-10 09:00:00', 60, '2027-03-10 08:00:00'],
  ['2027-01-01 01:00:00', 90, '2026-12-31 17:00:00'],
])('to arrive at %s after %i minutes on the way, goods leave at %s', (arrival, minutes, leaves) => {
  const window = { minFixedSheepTime: 8 * 3600, maxFixedSheepTime: 17 * 3600 }
  expect(formatDateTime(shipTime(new Date(arrival).getTime(), minutes, window))).toBe(leaves)
})

test.each([
  ['2027-03-10 23:40:00', 19, '2027-03-11'],
  ['2027-03-10 23:40:00', 20, '2027-03-12'],
  ['2026-12-31 00:10:00', null, '2027-01-01'],
])('production planned at %s with a lead time of %s minutes starts on %s', (now, lead, start) =>
  expect(earliestStart(lead, new Date(now).getTime())).toBe(start),
)
