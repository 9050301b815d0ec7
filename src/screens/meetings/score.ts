import { exact, total } from '../../records/fields'
import type { MeetingRatingItem } from '../../records/meetings'

/** What is left of a full score of 1 after these deductions, in tenths; half a tenth of deduction counts whole. */
export const scoreAfter = (ticked: readonly MeetingRatingItem[]) => {
  const deducted = exact(10 * total(ticked, ({ deductCents }) => deductCents))
  return Math.min(10, Math.max(0, 10 - Math.round(deducted))) / 10
}
