import type { MpsRow } from '../../src/records/planning'
import { stepsOf } from '../../src/screens/station/consumption'
import {
  correctionOf,
  flip,
  partOf,
  scrapRowsOf,
  stepsFor,
  typeScrap,
  type Report,
} from '../../src/screens/station/defects/correction'
import { boundsOf, captionOf, monthOf } from '../../src/screens/station/defects/months'
import { fitToShift, productionDay } from '../../src/screens/station/shift'
import { stopsOf } from '../../src/screens/station/stops'

test.each([
  ['2027-01-05T07:59:59', '2027-01-04'],
  ['2027-01-05T08:00:00', '2027-01-05'],
  ['2027-03-01T00:30:00', '2027-02-28'],
  ['2027-01-01T03:00:00', '2026-12-31'],
])('at %s the lines work on the plan of %s', (now, day) => expect(productionDay(new Date(now))).toBe(day))

const run = (scheduleLength: number, scheduleAmount = 10, finishedAmount = 0): MpsRow => ({
  scheduleLength,
  scheduleAmount,
  finishedAmount,
})

test.each([
  { minutes: 30, runs: [run(1200), run(900), run(300)], fitted: [0, 1] },
  { minutes: 30, runs: [run(1000), run(500), run(400), run(1)], fitted: [0, 1, 2] },
  // 75 of 100 pieces are left, and 2700 of 3600 seconds
  { minutes: 45, runs: [run(3600, 100, 25), run(60)], fitted: [0] },
  { minutes: 46, runs: [run(3600, 100, 25), run(60)], fitted: [0, 1] },
  // made, and more than planned
  { minutes: 20, runs: [run(3600, 10, 10), run(3600, 10, 12), run(1200), run(60)], fitted: [2] },
  // a set-up takes its time and is nothing to make
  { minutes: 30, runs: [run(1800, 0), run(60)], fitted: [] },
  { minutes: 31, runs: [run(1800, 0), run(60)], fitted: [1] },
  { minutes: 600, runs: [run(60), run(60)], fitted: [0, 1] },
  { minutes: 0, runs: [run(60)], fitted: [] },
])('a shift of $minutes minutes makes the runs $fitted', ({ minutes, runs, fitted }) =>
  expect(fitToShift(runs, minutes)).toEqual(fitted.map(place => runs[place])),
)

test('the train stops once at each site, in ascending order', () => {
  const tasks = [3, 1, 3, 2].map((lfSiteSn, id) => ({ id, lfSiteSn, lineName: `线${id}` }))
  expect(stopsOf(tasks).map(({ site, lineName, tasks: own }) => [site, lineName, own.map(({ id }) => id)])).toEqual([
    [1, '线1', [1]],
    [2, '线3', [3]],
    [3, '线0', [0, 2]],
  ])
})

test('months are named as people say them, and last to their last second', () => {
  const now = new Date('2028-02-10T12:00')
  expect([0, 1, -12, -2].map(months => captionOf(monthOf(now, months), now))).toEqual([
    '今年 当月',
    '今年 3月',
    '2027年 当月',
    '2027年 12月',
  ])
  expect(boundsOf(now)).toEqual({ GMT_CREAT$le: '2028-02-29 23:59:59', GMT_CREAT$ge: '2028-02-01 00:00:00' })
})

test('a piece is counted, and then its parts are taken from where each of them comes from', () => {
  const parts = [
    { childNb: 'A', childAmount: 2, lfSiteSn: 7, hasLrs: 1 },
    { childNb: 'B', childAmount: 1, lfSiteSn: 8, hasLrs: 0 },
    { childNb: 'C', childAmount: 0.5, lfSiteSn: 9 },
  ]
  const items = (...list: [string, number, number][]) =>
    JSON.stringify(list.map(([materialNb, updateAmount, lfSiteSn]) => ({ materialNb, updateAmount, lfSiteSn })))
  expect(stepsOf({ id: 5, isFg: 1, invId: 6 }, 22, parts).map(each => [each?.method, each?.path, each?.body])).toEqual([
    ['PUT', '/lg/lgMps2/finishedAmount', { id: 5, updateAmount: 1, isFg: 1, invId: 6 }],
    ['PUT', '/lg/lgLfs/consume', { mpsId: 5, jsonString: items(['B', -1, 8], ['C', -0.5, 9]) }],
    ['POST', '/prd/prdLineRmStock/consume', { lineId: 22, jsonString: items(['A', -2, 7]) }],
  ])
  expect(stepsOf({ id: 5 }, 22, [])).toHaveLength(1)
})

const bom = [
  { childNb: 'A', childName: '壳体', childAmount: 2, childBomCost: 12.5, lfSiteSn: 1 },
  { childNb: 'B', childName: '螺钉', childAmount: 6, childBomCost: 0.5, lfSiteSn: 2 },
  { childNb: 'M', childName: '电机', childAmount: 1, childBomCost: 60, lfSiteSn: 3, isChildMake: 1 },
]
const report = (dealResult: number | null, change = (parts: Report['parts']) => parts): Report => ({
  dealResult,
  defectDisc: null,
  parts: change(bom.map(partOf)),
})
/** One of two housings is scrap, the screws are all there, and the motor is scrap. */
const takenApart = ([housing, screw, motor]: Report['parts']) => [flip(typeScrap(housing, '1')), screw, flip(motor)]
/** Both are typed and not ticked. */
const counted = ([housing, screw, motor]: Report['parts']) => [typeScrap(housing, '1'), typeScrap(screw, '9'), motor]
const raw = { defectCat: 1, materialNb: 'A', materialName: '壳体', defectAmount: 1, bomCost: 12.5, lfSiteSn: 1 }

test.each([
  { defect: { ...raw, isPull: 1 }, of: report(1), isFed: true, back: { A: 1 }, scrap: {} },
  { defect: raw, of: report(2), isFed: false, back: { A: 1 }, scrap: { A: [1, 1.25] } },
  { defect: raw, of: report(3), isFed: false, back: { A: 1 }, scrap: { A: [1, 1.25] } },
  { defect: raw, of: report(null), isFed: false, back: { A: 1 }, scrap: {} },
  { defect: { defectCat: 2 }, of: report(2), isFed: true, back: {}, scrap: {} },
  {
    defect: { defectCat: 2 },
    of: report(2, takenApart),
    isFed: true,
    back: { A: 1 },
    scrap: { A: [1, 1.25], M: [1, 6] },
  },
  { defect: { defectCat: 3, isPull: 0 }, of: report(1, counted), isFed: true, back: {}, scrap: {} },
  { defect: { defectCat: 2, isPull: 1 }, of: report(2), isFed: false, back: { A: 2, B: 6 }, scrap: {} },
  {
    defect: { defectCat: 2, isPull: 1 },
    of: report(2, takenApart),
    isFed: false,
    back: { B: 6 },
    scrap: { A: [1, 1.25], M: [1, 6] },
  },
  { defect: { defectCat: 2, isPull: 1 }, of: report(2, counted), isFed: false, back: { A: 1 }, scrap: {} },
])('of $defect, reported as $of.dealResult, $back goes back and $scrap is scrap', ({ defect, of, ...expected }) => {
  const { isFed, items } = correctionOf(defect, of)
  expect({
    isFed,
    back: Object.fromEntries(items.map(({ materialNb, updateAmount }) => [materialNb, updateAmount])),
    scrap: Object.fromEntries(
      scrapRowsOf(defect, of).map(({ materialNb, scrapAmount, scrapCash }) => [materialNb, [scrapAmount, scrapCash]]),
    ),
  }).toEqual(expected)
})

test('a scrapped amount is never more than the piece contains, and comes back with the tick', () => {
  const part = partOf(bom[0])
  expect(
    [typeScrap(part, '5'), typeScrap(part, '1'), typeScrap(part, '')].map(({ scrap, remain }) => [scrap, remain]),
  ).toEqual([
    ['2', 0],
    ['1', 1],
    ['', 2],
  ])
  expect(typeScrap(part, '-1')).toBe(part)
  expect(typeScrap(part, '两件')).toBe(part)
  const ticked = flip(typeScrap(part, '1'))
  expect(ticked).toMatchObject({ scrap: '1', remain: 0, isTicked: true })
  expect(flip(ticked)).toEqual(part)
})

test.each([
  ['repaired', false, 1],
  ['taken apart', true, 2],
])('a piece that was %s leaves the plan: %s', (_, leaves, dealResult) => {
  const steps = stepsFor({ id: 9, mpsId: 5, lineId: 22, defectCat: 2, isFg: 1, invId: 6 }, report(dealResult))
  expect(steps.some(step => step?.path === '/lg/lgMps2/finishedAmount')).toBe(leaves)
})
