import { step } from '../../components/saving/acts'
import { amountIn } from '../../components/saving/truth'
import { numberOf, type Id } from '../../records/fields'
import type { ConsumptionItem } from '../../records/planning'
import type { BomChildRow } from '../../records/production'
import { queryLfs, updateLfsConsume, updateShiftPrdPlan } from '../../services/operations/planning'
import { updateLrsConsume } from '../../services/operations/warehouse'

/** Where the finished pieces of a run are counted. */
export interface Target {
  id?: Id | null
  isFg?: number | null
  /** The place in the store that takes them in. */
  invId?: Id | null
}

// one station counts the pieces of a run and what they use; their defects are reported by many

/** A piece more, or one less, in the plan and in the store. */
export const countPiece = ({ id, isFg, invId }: Target, by: 1 | -1) =>
  step(
    updateShiftPrdPlan,
    { id, updateAmount: by, isFg, invId },
    amountIn('shiftPrdPlan', { ID$eq: id }, 'finishedAmount', { called: '完成数量', by, isOwn: by > 0 }),
  )

/** An empty list travels as well, and changes nothing. */
const nothing: ConsumptionItem = { updateAmount: 0 }

/** Material that the train brings for one run. */
export const bookFed = (mpsId: Id | null | undefined, items: readonly ConsumptionItem[]) => {
  const [{ materialNb, updateAmount: by } = nothing] = items
  return step(
    updateLfsConsume,
    { mpsId, jsonString: JSON.stringify(items) },
    amountIn(queryLfs, { MPS_ID$eq: mpsId, MATERIAL_NB$eq: materialNb }, 'usedAmount', {
      called: '已用数量',
      by: -by,
      isOwn: by <= 0,
    }),
  )
}

/** Material that lies beside the line for all runs. */
export const bookStocked = (lineId: Id | null | undefined, items: readonly ConsumptionItem[]) => {
  const [{ materialNb, updateAmount: by } = nothing] = items
  return step(
    updateLrsConsume,
    { lineId, jsonString: JSON.stringify(items) },
    amountIn('lrs', { LINE_ID$eq: lineId, MATERIAL_NB$eq: materialNb }, 'currentInv', {
      called: '线边库存',
      by,
      isOwn: by <= 0,
    }),
  )
}

/** What has to be booked for one piece: the piece itself, and then what all stations of the line put into it. */
export const stepsOf = (target: Target, lineId: Id | null | undefined, parts: readonly BomChildRow[]) => {
  const used = (isStocked: boolean) =>
    parts
      .filter(({ hasLrs }) => (Number(hasLrs) === 1) === isStocked)
      .map(({ childNb, childAmount, lfSiteSn }) => ({
        materialNb: childNb,
        updateAmount: -(numberOf(childAmount) ?? 0),
        lfSiteSn,
      }))
  const [fed, stocked] = [used(false), used(true)]
  return [
    countPiece(target, 1),
    ...(fed.length ? [bookFed(target.id, fed)] : []),
    ...(stocked.length ? [bookStocked(lineId, stocked)] : []),
  ]
}
