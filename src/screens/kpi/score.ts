import { exact, numberOf, total, type Draft } from '../../records/fields'
import type { EmployeeTarget } from '../../records/kpi'

type Scored = Pick<Draft<EmployeeTarget>, 'targetWeight' | 'assScore'>

/** The mean of all scores by their weights, cut to hundredths. What has no score counts 0. */
export const weightedScore = (targets: readonly Scored[]) => {
  const weight = total(targets, ({ targetWeight }) => targetWeight)
  const points = total(
    targets,
    ({ targetWeight, assScore }) => (numberOf(targetWeight) ?? 0) * (numberOf(assScore) ?? 0),
  )
  return weight ? Math.floor(exact((100 * points) / weight)) / 100 : 0
}
