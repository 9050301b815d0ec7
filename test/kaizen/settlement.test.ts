/*
 * Checks how scores become a reward: the mean of the judges and the mean of the public are
 * weighted, added and multiplied by the ratio of the rule.
 */
import type { CentsRule } from '../../src/records/kaizen'
import { settle } from '../../src/screens/kaizen/settlement'

const rule: CentsRule = {
  scoreCentsRatio: 10,
  judgerScoreWeight: 0.7,
  percentOfJudgerScoredToCollect: 0.6,
  amountOfPublicScoredToCollect: 1,
}
const by = (isMajor: number | null, ...all: number[]) => all.map(points => ({ isMajor, points }))
const few = '评委参与人数不足'
const nobody = '评众参与人数不足'

// In the example the judges' mean of 8 gives 5.6 and the public's 7 gives 2.1, together 7.7 and a
// reward of 77. The quorum is 3 × 0.6, so two judges suffice and one does not. If both groups are
// too small, the judges are named first. Without a rule the result is 0 and nothing is missing.
test.each([
  // name, scores, rule, chief judges, overall score, reward, quorum of the judges, what is missing
  ['the example', [...by(1, 9, 7), ...by(0, 7)], rule, 3, 7.7, 77, 1.7999999999999998, undefined],
  ['one judge too few', [...by(1, 8), ...by(0, 7)], rule, 3, 7.7, 77, 1.7999999999999998, few],
  [
    'exactly enough judges',
    [...by(1, 8, 8), ...by(0, 7)],
    { ...rule, percentOfJudgerScoredToCollect: 1 },
    2,
    7.7,
    77,
    2,
    undefined,
  ],
  ['no public', by(1, 8, 8), { ...rule, judgerScoreWeight: 1 }, 2, 8, 80, 1.2, nobody],
  ['neither', [], rule, 2, 0, 0, 1.2, few],
  ['no chief judge in the plant', by(0, 8, 6), { ...rule, judgerScoreWeight: 0.5 }, 0, 3.5, 35, 0, undefined],
  [
    'a scorer of unknown rank is public',
    [...by(1, 8), ...by(null, 6), ...by(0, 8)],
    { ...rule, scoreCentsRatio: 3 },
    1,
    7.7,
    23.1,
    0.6,
    undefined,
  ],
  ['decimals without a tail', [...by(1, 22), ...by(0, 18)], rule, 1, 20.8, 208, 0.6, undefined],
  ['no rule', by(1, 8), undefined, 3, 0, 0, 0, undefined],
] as const)('%s', (_, scores, byRule, chiefJudges, overall, reward, judgeQuorum, missing) => {
  expect(settle(scores, byRule, chiefJudges)).toMatchObject({ overall, reward, judgeQuorum, missing })
})

// 0.57 × 100 is 56.99999999999999 in floating point, so the shares must be rounded, not cut.
test.each([
  [0.7, '70%', '30%'],
  [0.57, '57%', '43%'],
  [0.5, '50%', '50%'],
  [1, '100%', '0%'],
])('a weight of %d is shown as %s beside %s', (judgerScoreWeight, judgeWeight, publicWeight) => {
  expect(settle([], { ...rule, judgerScoreWeight }, 0)).toMatchObject({ judgeWeight, publicWeight })
})
