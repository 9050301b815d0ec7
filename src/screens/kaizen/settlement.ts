import { exact, total } from '../../records/fields'
import type { CentsRule, JudgeScore } from '../../records/kaizen'

const isMajor = (score: JudgeScore) => Number(score.isMajor) === 1

const mean = (scores: readonly JudgeScore[]) =>
  scores.length ? total(scores, ({ points }) => points) / scores.length : 0

/** In hundredths, which have no tail of nines. */
const percent = (share: number) => Math.round(share * 10_000) / 100

/** What the scores of a project are worth under the rule, and whether enough people gave one. Nothing is rounded. */
export const settle = (scores: readonly JudgeScore[], rule: CentsRule | undefined, chiefJudges: number) => {
  const judges = scores.filter(isMajor)
  const others = scores.filter(score => !isMajor(score))
  const judgeScore = mean(judges)
  const publicScore = mean(others)
  const weight = Number(rule?.judgerScoreWeight) || 0
  const overall = rule ? exact(judgeScore * weight + publicScore * (1 - weight)) : 0
  const judgeQuorum = chiefJudges * (Number(rule?.percentOfJudgerScoredToCollect) || 0)
  const publicQuorum = Number(rule?.amountOfPublicScoredToCollect) || 0
  return {
    judges,
    others,
    judgeScore,
    publicScore,
    overall,
    reward: exact((Number(rule?.scoreCentsRatio) || 0) * overall),
    judgeQuorum,
    publicQuorum,
    judgeWeight: rule && `${percent(weight)}%`,
    publicWeight: rule && `${Math.ceil(100 - percent(weight))}%`,
    missing:
      judges.length < judgeQuorum ? '评委参与人数不足' : others.length < publicQuorum ? '评众参与人数不足' : undefined,
  }
}
