/*
 * Checks the arithmetic behind the charts without rendering: how numbers are written, how labels
 * are fitted into their room, how far axes reach and where points and names land. The early tests
 * take the steps one by one, and the last one runs layOut() as a whole and checks that nothing
 * leaves the drawing. Many cases are the edges where a scale would otherwise divide by zero or a
 * text would be cut off.
 */
import { captions, curve, fit, range, ticks, type Point } from '../../src/components/charts/geometry'
import { textWidth } from '../../src/components/textWidth'
import { layOut } from '../../src/components/charts/layout'
import { bubblesOf, columnsOf } from '../../src/components/charts/furtherCharts'
import { brief, digits, fine, money, percent, round, short, shortest, whole } from '../../src/components/charts/numbers'
import { slicesOf } from '../../src/components/charts/PercentPieChart'

// A negative amount that rounds to nothing loses its sign: -0.001 is 0.00. The short forms count
// in 万 (10,000) and 亿 (100,000,000), so 123456 is 12.3万, while 8600 stays as it is.
test.each([
  [money, 98.5, '98.50'],
  [money, 1234567.005, '1,234,567.01'],
  [money, -1234.5, '-1,234.50'],
  [money, -0.001, '0.00'],
  [whole, 345.6, '346'],
  [percent, 0.853, '85%'],
  [percent, -0.05, '-5%'],
  [digits, 12345.4, '12345'],
  [brief, 33.333, '33.3'],
  [brief, 75, '75'],
  [brief, 0.0042, '0.004'],
  [digits, 0, '0'],
  [fine, 84.46, '84.5'],
  [fine, 0.424, '0.42'],
  [short, 8600, '8600'],
  [short, 123456, '12.3万'],
  [short, 250000000, '2.5亿'],
  [shortest, 123456, '12万'],
])('%p writes %p as %p', (form, value, text) => {
  expect(form(value)).toBe(text)
})

// The forms are given from long to short. At 43 the long texts still fit in size 11, at 30 only
// the short ones do. At 15 every second text is left, which gives each the 30 that was enough
// before.
test('figures get smaller, then shorter, then fewer', () => {
  const forms = [
    ['123456', '1'],
    ['12万', '1'],
  ]
  expect(fit(forms, 60)).toMatchObject({ texts: forms[0], size: 13, every: 1 })
  expect(fit(forms, 43)).toMatchObject({ texts: forms[0], size: 11, every: 1 })
  expect(fit(forms, 30)).toMatchObject({ texts: forms[1], every: 1 })
  expect(fit(forms, 15)).toMatchObject({ texts: forms[1], every: 2 })
})

// At 16 every second date is shown, with a room of 32. A bare year such as 2026 is not a date and
// stays whole. A name gets three lines here, and the last ends in an ellipsis if characters are
// left over.
test('dates lose their year and thin out, names break into lines', () => {
  const dates = ['2027-01-09', '2027-01-10']
  expect(captions(dates, 80).lines).toEqual([['2027-01-09'], ['2027-01-10']])
  expect(captions(dates, 34)).toMatchObject({ lines: [['01-09'], ['01-10']], every: 1 })
  expect(captions(dates, 16)).toMatchObject({ lines: [['01-09'], ['01-10']], every: 2 })
  expect(captions(['2026', '01'], 30).lines).toEqual([['2026'], ['01']])
  expect(captions(['左前门内板总成件', '横梁'], 24).lines).toEqual([['左前', '门内', '板…'], ['横梁']])
})

// A range never has zero length, since positions are divided by it: no values and only zeros both
// give 0 to 1. Without zero, 80 to 90 starts at 79, a tenth of the span lower. Equal values have
// no span and fall back to zero, and 0.5 to 90 stops at 0 instead of going below it.
test.each([
  { values: [], range: [0, 1] },
  { values: [0, 0], range: [0, 1] },
  { values: [40, 80], range: [0, 80] },
  { values: [-20, 30], range: [-20, 30] },
  { values: [80, 90], withZero: false, range: [79, 90] },
  { values: [85, 85], withZero: false, range: [0, 85] },
  { values: [0.5, 90], withZero: false, range: [0, 90] },
])('a chart of $values reaches over $range', ({ values, withZero, range: expected }) => {
  expect(range(values, withZero)).toEqual(expected)
})

// most limits the steps and not the labels, so 0 to 0.3 with 6 steps has 7 labels. For 52 and at
// most 5, a step of 10 would give 5.2 steps, so it becomes 20. least is the smallest step allowed:
// with 10, an axis up to 3 keeps only its 0.
test.each<{ heights: Point; most: number; least?: number; texts: string[] }>([
  { heights: [0, 52], most: 5, texts: ['0', '20', '40'] },
  { heights: [0, 3], most: 9, least: 10, texts: ['0'] },
  { heights: [-12, 5], most: 4, texts: ['-10', '-5', '0', '5'] },
  { heights: [0, 0.16], most: 3, texts: ['0', '0.1'] },
  { heights: [0, 0.3], most: 6, texts: ['0', '0.05', '0.1', '0.15', '0.2', '0.25', '0.3'] },
  { heights: [0, 1234567], most: 3, texts: ['0', '50万', '100万'] },
])('an axis over $heights is labelled $texts', ({ heights, most, least, texts }) => {
  expect(ticks(heights, most, least).map(round)).toEqual(texts)
})

// The handles lie a third of the way between two points. On the first stretch that is x = 10 and y
// = 10 - 10/3, written as 6.7.
test('a curve stays between its points', () => {
  // all handles of a peak and of a flat stretch lie on the height of their points
  expect(
    curve([
      [0, 10],
      [30, 0],
      [60, 10],
      [90, 10],
    ]),
  ).toBe('M0,10C10,6.7,20,0,30,0C40,0,50,10,60,10C70,10,80,10,90,10')
})

// The sum is 4, so 3 gives 0.75 and 1 gives 0.25; a null value counts as 0.
test('slices share the whole, the largest first; what has no name or no value stays in the list', () => {
  const slices = slicesOf([
    { value: null, label: '电气' },
    { value: 1, label: null },
    { value: 3, label: '夹具' },
  ])
  expect(slices.map(({ name, share }) => [name, share])).toEqual([
    ['夹具', 0.75],
    ['未分类', 0.25],
    ['电气', 0],
  ])
  // With a sum of 0 the share is 0 and not the NaN of 0/0.
  expect(slicesOf([{ value: 0, label: '夹具' }])[0].share).toBe(0)
})

// Sorted as texts, 10 comes before 2. Both years use the same positions, and a category that a
// year lacks leaves a gap there.
test('bubbles of both years meet in categories in the order of their texts', () => {
  const city = (x: number) => ({ x, y: 1, z: 1, c: '武汉' })
  const { labels, years } = bubblesOf({ tyData: [city(2), city(10)], lyData: [city(9), city(2)] })
  expect(labels).toEqual(['10', '2', '9'])
  expect(years.map(year => year.map(found => !!found))).toEqual([
    [true, true, false],
    [false, true, true],
  ])
})

// The place is counted in labels from the first one: 25 on steps of 10 is 2.5, and -5 on steps of
// 2 from -6 is 0.5.
test.each([
  { points: [25, 50], labels: ['0', '10', '20'], at: 2.5 },
  { points: [-5, 3], labels: ['-6', '-4', '-2'], at: 0.5 },
  { points: [300000, 120000], labels: ['0', '5万', '10万'], at: 6 },
  { points: [0], labels: ['0', '0.2', '0.4'], at: 0 },
])('$points find their place among round numbers', ({ points, labels, at }) => {
  const columns = columnsOf(points.map(x => ({ x })))
  expect(columns.labels.slice(0, 3)).toEqual(labels)
  expect(columns.labels.length).toBeLessThan(10)
  expect(columns.place(points[0])).toBeCloseTo(at)
})

test.each([
  { name: 'one point', labels: ['12-01'], values: [85], also: [90], withZero: false },
  { name: 'a month of days', labels: Array.from({ length: 31 }, (_, day) => `2026-12-${day + 10}`), values: [80, 91] },
  { name: 'long names', labels: ['左前门内板总成焊接件', '电子水泵EWP-120控制器外壳'], values: [-3, 4] },
  { name: 'a limit far above', labels: ['1月', '2月'], values: [5, 7], also: [500] },
  { name: 'nothing but zeros', labels: ['2026', '2027'], values: [0, 0], also: [0], withZero: false },
])('$name and all texts have room', ({ labels, values, also = [], withZero }) => {
  const { area, names, full } = layOut(
    { labels, reach: [values], inView: 10, latest: true, also, withZero },
    306,
    180,
    0,
  )
  // Drawn heights grow downwards. The 20 at the top are kept free, even for a limit of 500 far
  // above values of 5 and 7.
  for (const value of [...values, ...also]) {
    expect(area.y(value)).toBeGreaterThanOrEqual(20)
    expect(area.y(value)).toBeLessThanOrEqual(area.floor)
  }
  // Without any names the loop below would check nothing and pass.
  expect(names.length).toBeGreaterThan(0)
  for (const { text, size, x, y } of names) {
    expect(size).toBeGreaterThanOrEqual(10)
    // Names are centred on x, so half their width must fit on both sides. The right border is full
    // and not the 306 passed in.
    expect(x - textWidth(text, size) / 2).toBeGreaterThanOrEqual(0)
    expect(x + textWidth(text, size) / 2).toBeLessThanOrEqual(full)
    expect(y).toBeLessThan(180)
  }
})
