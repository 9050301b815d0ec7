import { starsOf } from '../../src/components/cards/ScoreStars'

test.each([
  [1, 5, false],
  [0.9, 4, true],
  [0.7, 3, true],
  [0.2, 1, false],
  [0.1, 0, true],
  [0, 0, false],
  // the mean of three tenths
  [(0.5 + 0.6 + 0.7) / 3, 3, false],
])('a score of %s is shown as %s stars, and a half: %s', (score, full, half) => {
  expect(starsOf(score)).toEqual({ full, half })
})
