/*
 * Turns scores from 0 to 1 into five stars, and deductions into the score they leave. Stars go to
 * the nearest half: 0.73 is 3.65 stars and shows as 3.5. What is left of 1 is given in tenths and
 * stays between 0 and 1.
 */
import { starsOf } from '../../src/components/cards/ScoreStars'
import { scoreAfter } from '../../src/screens/meetings/score'

test.each([
  [1, 5, false],
  [0.9, 4, true],
  [0.7, 3, true],
  [0.2, 1, false],
  [0.1, 0, true],
  [0, 0, false],
  // between two halves: the better one
  [0.95, 5, false],
  // means of some tenths
  [0.73, 3, true],
  [(0.5 + 0.6 + 0.7) / 3, 3, false],
])('a score of %s is shown as %s stars, and a half: %s', (score, full, half) => {
  expect(starsOf(score)).toEqual({ full, half })
})

test.each([
  [[], 1],
  [[0.2, 0.3], 0.5],
  [[0.15], 0.8],
  [[0.25], 0.7],
  // 0.45, which comes out as 0.44999999999999996
  [[0.1, 0.35], 0.5],
  [[0.6, 0.5], 0],
  [['0.2', null, undefined], 0.8],
  [[-0.3], 1],
])('deductions of %j leave %s', (deductions, score) => {
  // The cast lets text and missing values through, which the type excludes: '0.2' counts as a
  // number, null and undefined as nothing.
  expect(scoreAfter(deductions.map(deductCents => ({ deductCents: deductCents as number })))).toBe(score)
})
