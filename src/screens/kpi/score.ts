import { numberOf } from '../../records/fields'
import type { EmployeeTarget } from '../../records/kpi'

type Scored = Pick<EmployeeTarget, 'targetWeight' | 'assScore'>

/** The mean of all scores by their weights, cut to hundredths. What has no score counts 0. */
export const weightedScore = (targets: readonly Scored[]) => {
  let [weight, points] = [0, 0]
  for (const target of targets) {
    const own = numberOf(target.targetWeight) ?? 0
    weight += own
    points += own * (numberOf(target.assScore) ?? 0)
  }
  // divided once, at the end: the shares of single targets add up to 7.6999… where 7.7 is right
  return weight ? Math.floor((100 * points) / weight) / 100 : 0
}
