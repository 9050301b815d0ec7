/*
 * Checks the two calculations of the reviews: the weighted score of a person and the progress of a
 * department.
 */
import { countedIn, progressOf } from '../../src/screens/kpi/progress'
import { weightedScore } from '../../src/screens/kpi/score'

// The sum of weight times score is divided by the sum of the weights, and further decimals are
// cut, not rounded. A missing score counts as 0 but keeps its weight: 50 × 8 / 100 = 4. Weights
// that add up to 0 give 0 instead of a division by zero.
test.each([
  // 2.1 + 5.6, of which neither has an exact form
  [[30, 7], [70, 8], 7.7],
  [[50, 7], [50, 8], 7.5],
  [[50, 8], [50, null], 4],
  // 4.8 + 2.8 = 7.6 out of 80
  [[60, 8], [20, 14 / 2], 7.75],
  // 1/3 of 8 and 2/3 of 9: 8.666…
  [[1, 8], [2, 9], 8.66],
  [[40, 10], [60, 10], 10],
  [[0, 9], [null, 9], 0],
  // as a form sends them
  [['30', '7'], ['70', '8'], 7.7],
])('weights and scores %j and %j give %s', (one, other, score) => {
  const targets = [one, other].map(([targetWeight, assScore]) => ({ targetWeight, assScore }) as { assScore: number })
  expect(weightedScore(targets)).toBe(score)
})

test('without targets the score is 0', () => {
  expect(weightedScore([])).toBe(0)
})

// The first stage takes the count as those who are ready, the later ones subtract it: 3 - 1 = 2. A
// department without a count therefore has nobody ready at first, but everybody later.
test.each([
  ['目标预设', 3, 1, 1, '33.3%'],
  ['目标预设', 3, undefined, 0, '0.0%'],
  ['目标预设', 16, 1, 1, '6.3%'],
  ['目标复核', 3, 1, 2, '66.7%'],
  ['绩效自评', 10, 3, 7, '70.0%'],
  ['结果确认', 5, undefined, 5, '100.0%'],
  ['结果确认', 0, undefined, 0, '0.0%'],
])('%s: of %s people %s are counted, so %s are ready: %s', (stage, headCount, totalAmount, finished, percent) => {
  // The row of another department comes first, so counts must be matched by name and not by
  // position.
  const counts = [{ departmentName: '质量部', totalAmount: 9 }]
  if (totalAmount !== undefined) counts.push({ departmentName: '生产部', totalAmount })
  const [department] = progressOf(stage, [{ departmentName: '生产部', headCount }], counts)
  expect(department).toMatchObject({ all: headCount, finished, percent })
})

test('the first stage counts who is ready, the last who is not', () => {
  expect([countedIn('目标预设'), countedIn('结果确认')]).toEqual([{ STATUS$eq: 1 }, { STATUS$lt: 6 }])
})
