import {
  calculateLineDistance,
  creatArrByLength,
  gcj02ToBd09,
  generateChildNodeArr,
  generateNonChildNodeArr,
  generateParentNodeArr,
  getCode,
  newtoFixed,
  objectArraySort,
} from '../../src/services/common'
import { generateAT, generateE, generateNPS, generatePET, generatePST, generateS } from '../../src/services/intervals'

test.each([
  [12.3, 2, 12.3],
  [12.345678, 2, 12.35],
  [1.005, 2, 1],
  [-2.5, 0, -2],
  [2.5, 0, 3],
])('%p to %p digits is %p', (value, digits, result) => expect(newtoFixed(value, digits)).toBe(result))

test('codes have six letters or digits, of every kind', () => {
  const codes = Array.from({ length: 200 }, getCode)
  codes.forEach(code => expect(code).toMatch(/^[0-9A-Za-z]{6}$/))
  for (const kind of [/\d/, /[A-Z]/, /[a-z]/]) expect(codes.join('')).toMatch(kind)
})

test('lists of numbers end below their bound', () => {
  expect([-1, 0, 2, 2.5].map(creatArrByLength)).toEqual([[], [], [0, 1], [0, 1, 2]])
})

test('positions', () => {
  expect(calculateLineDistance(0, 0, 1, 0)).toBeCloseTo(111194.94, 1)
  expect(calculateLineDistance(120, 30, 120, 30)).toBe(0)
  const { latitude, longitude } = gcj02ToBd09(30, 120)
  expect([latitude, longitude].map(degrees => degrees.toFixed(7))).toEqual(['30.0063600', '120.0064100'])
  expect(gcj02ToBd09(0, 0)).toEqual({ latitude: 0.006, longitude: expect.closeTo(0.0065, 4) })
})

test('records sort by one field', () => {
  const records = [{ site: 'B2' }, { site: 'A1', n: 1 }, { site: 'C' }, { site: 'A1', n: 2 }]
  expect(records.sort(objectArraySort('site')).map(({ site, n }) => site + (n ?? ''))).toEqual([
    'A11',
    'A12',
    'B2',
    'C',
  ])
  expect(objectArraySort('site')({}, { site: 'A' })).toBe(0)
})

test('nodes', () => {
  const records = [
    { childNodeId: 5, parentNodeId: 1 },
    { childNodeId: '5', parentNodeId: '1' },
    { childNodeId: 0, parentNodeId: 1 },
    { childNodeId: '' },
  ]
  expect(generateChildNodeArr(records)).toEqual([records[0]])
  expect(generateNonChildNodeArr(records)).toEqual(records.slice(2))
  expect(generateParentNodeArr(records)).toEqual([1, '1', undefined])
})

describe('working time', () => {
  // wherever the tests run, the day starts at its local midnight
  const day = new Date(2026, 4, 11).getTime() / 1000
  const hour = (hours: number, minutes = 0, seconds = 0) => day + hours * 3600 + minutes * 60 + seconds
  const interval = (from: number, to: number) => ({ startTime: day + from, endTime: day + to })
  const pairs = (list: { startTime: number; endTime: number }[]) =>
    list.map(({ startTime, endTime }) => [startTime - day, endTime - day])

  const lunch = { startTime: 43200, endTime: 46800 }
  const busy = [interval(36000, 39600)]
  const shift = 28800
  const free = generateAT([lunch], hour(8), hour(16), busy, 1, shift)

  test('leaves out rests, tasks and the shifts that nobody works', () => {
    expect(pairs(free)).toEqual([
      [28800, 36000],
      [39600, 43200],
      [46800, 57600],
    ])
    expect(pairs(generateAT([], hour(8), hour(48), [], 2, shift))).toEqual([
      [28800, 57600],
      [57600, 86400],
      [115200, 144000],
      [144000, 172800],
    ])
    expect(pairs(generateAT([], hour(8), hour(48), [], 3, shift))).toHaveLength(5)
    expect(pairs(generateAT([], hour(8), hour(48), [], 1, shift))).toEqual([
      [28800, 57600],
      [115200, 144000],
    ])
    // tasks that overlap or end with the shift
    const tasks = [interval(50000, 57600), interval(30000, 40000), interval(32000, 35000)]
    expect(pairs(generateAT([], hour(8), hour(16), tasks, 1, shift))).toEqual([
      [28800, 30000],
      [40000, 50000],
      [57600, 57600],
    ])
  })

  test('is filled from its end', () => {
    const rows = (lead: number) =>
      generateNPS(free, 13000, 100, lead).map(row => [row.startTime - day, row.endTime - day, row.plan])
    expect(rows(0)).toEqual([
      [46800, 57600, 108],
      [41000, 43200, 22],
    ])
    expect(rows(1800)[1]).toEqual([35600, 43200, 22])
    expect(rows(90000)[1]).toEqual([28800, 43200, 22])
    expect(generateNPS(free, 99999, 100, 0).map(row => row.plan)).toEqual([108, 36, 72])
  })

  test('gives the moment to start at', () => {
    expect(generatePST(free, 13000, null, 1800)).toEqual({
      pst: hour(0) + 41000,
      bst: hour(0) + 39200,
      at: 14400,
      fpst: null,
      fbst: null,
    })
    const tomorrow = new Date().setHours(28, 0, 0, 0) / 1000
    expect(generatePST(free, 99999, null, 600)).toEqual({
      pst: null,
      bst: null,
      at: 21600,
      fpst: tomorrow + 600,
      fbst: tomorrow,
    })
    const back = (need: number) => [generateE, generateS].map(count => (count(free, need, 1, day + 42000) ?? NaN) - day)
    expect(back(5000)).toEqual([33400, 33400])
    expect(back(2400)).toEqual([36000, 39600])
    expect(back(99999)).toEqual([NaN, NaN])
  })

  test.each([
    ['in a rest', hour(12, 30), hour(11, 59, 55)],
    ['before work', hour(7), hour(-8, 0, -5)],
    ['at midnight', hour(0), hour(-8, 0, -5)],
    ['after work', hour(17), hour(15, 59, 55)],
    ['in a task', hour(10, 16, 40), hour(9, 59, 55)],
    ['at work', hour(9), hour(9)],
  ])('ends latest: %s', (_, time, latest) =>
    expect(generatePET(time, busy, [lunch], 1, shift, shift) - day).toBe(latest - day),
  )

  test('never ends with three shifts, and late with long ones', () => {
    expect(generatePET(hour(3), [], [lunch], 3, shift, shift)).toBe(hour(3))
    expect(generatePET(hour(3), [], [], 2, 43200, shift)).toBe(hour(3))
  })
})
