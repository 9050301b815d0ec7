import type { MeetingRatingItem } from '../../records/meetings'

/** What is left of a full score of 1 after these deductions, in tenths; half a tenth of deduction counts whole. */
export const scoreAfter = (ticked: readonly MeetingRatingItem[]) => {
  // whole thousandths: sums of fractions fall just short of a half
  const deducted = ticked.reduce((sum, { deductCents }) => sum + (Math.round(1000 * Number(deductCents ?? 0)) || 0), 0)
  return Math.min(10, Math.max(0, 10 - Math.round(deducted / 100))) / 10
}
