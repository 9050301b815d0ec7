import { figure, traceless, type Booking } from '../../components/saving/bookings'
import { numberOf, type Id } from '../../records/fields'
import type { ConsumptionItem } from '../../records/planning'
import type { BomChildRow } from '../../records/production'
import type { Look } from '../../services/decisions'
import { queryLfs, updateLfsConsume, updateShiftPrdPlan } from '../../services/operations/planning'
import { updateLrsConsume } from '../../services/operations/warehouse'

/** Where the finished pieces of a run are counted. */
export interface Target {
  id?: Id | null
  isFg?: number | null
  /** The place in the store that takes them in. */
  invId?: Id | null
}

/** A piece more, or one less, in the plan and in the store. */
export const countPiece = ({ id, isFg, invId }: Target, updateAmount: number, ...restsOn: Look[]): Booking => ({
  send: () => updateShiftPrdPlan({ id, updateAmount, isFg, invId }, ...restsOn),
  read: figure('shiftPrdPlan', { ID$eq: id }, 'finishedAmount'),
  by: updateAmount,
  isOwn: true,
})

/** Material that the train brings for one run. */
export const bookFed = (
  mpsId: Id | null | undefined,
  items: readonly ConsumptionItem[],
  ...restsOn: Look[]
): Booking => ({
  send: () => updateLfsConsume({ mpsId, jsonString: JSON.stringify(items) }, ...restsOn),
  ...(items.length
    ? {
        read: figure(queryLfs, { MPS_ID$eq: mpsId, MATERIAL_NB$eq: items[0].materialNb }, 'usedAmount'),
        by: -items[0].updateAmount,
        isOwn: true,
      }
    : traceless),
})

/** Material that lies beside the line for all runs. */
export const bookStocked = (
  lineId: Id | null | undefined,
  items: readonly ConsumptionItem[],
  ...restsOn: Look[]
): Booking => ({
  send: () => updateLrsConsume({ lineId, jsonString: JSON.stringify(items) }, ...restsOn),
  ...(items.length
    ? {
        read: figure('lrs', { LINE_ID$eq: lineId, MATERIAL_NB$eq: items[0].materialNb }, 'currentInv'),
        by: items[0].updateAmount,
        isOwn: true,
      }
    : traceless),
})

/** What has to be booked for one piece: the piece itself, and then what all stations of the line put into it. */
export const bookingsOf = (
  target: Target,
  lineId: Id | null | undefined,
  parts: readonly BomChildRow[],
  ...restsOn: Look[]
) => {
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
    countPiece(target, 1, ...restsOn),
    ...(fed.length ? [bookFed(target.id, fed)] : []),
    ...(stocked.length ? [bookStocked(lineId, stocked)] : []),
  ]
}
