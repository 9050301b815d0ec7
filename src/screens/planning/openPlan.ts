import { onlyIf, savedBy, step, still, type Step } from '../../components/kit'
import { readRows, type Sight } from '../../models'
import { sameId } from '../../records/fields'
import type { MpsRow, SalesOrder } from '../../records/planning'
import { removeLfs, removeMps } from '../../services/operations/planning'
import { splitBoms } from './schedule/bom'

/** Those with this number: a cancelled order leaves it to the next one. */
export const readOrders = async (orderNb: SalesOrder['orderNb']) =>
  (await readRows('order', { ORDER_NB$eq: orderNb }))?.filter(({ status }) => Number(status) !== 3)

/** As long as nothing is made of an order, another plan may take the place of its runs. */
export const isBegun = (runs: readonly MpsRow[]) => runs.some(({ finishedAmount }) => Number(finishedAmount) > 0)
export const isMade = '该订单已开始生产，不能重新排产'

/** A run that was moved before its first piece has left its day. */
export const hasLeft = ({ status, finishedAmount }: MpsRow) => Number(status) === 3 && !Number(finishedAmount)

/** The direct materials of some products, in their order; nothing when one of the answers did not come. */
export const readBoms = async (products: readonly Pick<MpsRow, 'lineId' | 'materialNb'>[]) => {
  const boms = await Promise.all(
    products.map(({ lineId, materialNb }) =>
      readRows('pbom', { LINE_ID$eq: lineId, PARENT_NB$eq: materialNb, IS_DIR_MT$eq: 1 }),
    ),
  )
  const known = boms.filter(bom => bom !== undefined)
  return known.length === products.length ? known : undefined
}

/** Makes room for another plan of an order, as long as there is the one that was seen. */
export const replacing = (orderNb: SalesOrder['orderNb'], runs: readonly MpsRow[]) => {
  const key = { ORDER_NB$eq: orderNb }
  return runs.length
    ? onlyIf(still('mps', { ID$eq: runs[0].id }, [runs[0]]), step(removeLfs, key), step(removeMps, key))
    : []
}

/** Plans the first run, at this place among all steps, and what goes with it, unless a colleague has done so meanwhile. */
export const planOnce = (isOpen: Sight, at: number, [run, ...others]: readonly (Step | undefined)[]) => [
  ...onlyIf(isOpen, run),
  ...onlyIf(still('mps', { ID$eq: savedBy(at) }, [{ id: savedBy(at) }]), ...others),
]

/** Takes back the plan of an order that is gone, unless its number is that of the next one by now. */
export const withdrawing = (orderNb: SalesOrder['orderNb']) => {
  const key = { ORDER_NB$eq: orderNb }
  return orderNb ? onlyIf(still('order', { ...key, STATUS$ne: 3 }, []), step(removeMps, key), step(removeLfs, key)) : []
}

/**
 * Whether somebody has let an order be planned automatically, and stopped before the end: none makes it, or none the parts
 * that are made for it. Nothing when no answer came.
 */
export const isPlanOpen = async ({ materialNb, salesManId }: SalesOrder, runs: readonly MpsRow[]) => {
  if (!runs.length) return true
  // who plans by hand decides about the parts himself
  if (!salesManId || isBegun(runs)) return false
  let parts: Pick<MpsRow, 'materialNb'>[] = [{ materialNb }]
  for (let level = 0; ; level++) {
    const made = parts.flatMap(
      part => runs.find(run => sameId(run.materialNb, part.materialNb) && Number(run.scheduleAmount) > 0) ?? [],
    )
    if (made.length < parts.length) return true
    // three levels are planned, and no deeper one
    if (!parts.length || level === 2) return false
    const boms = await readBoms(made)
    if (!boms) return undefined
    const children = splitBoms(
      made.map(run => ({ ...run, volume: 0 })),
      boms,
    ).prdChildArr
    const lines = await Promise.all(
      children.map(({ consumerId, materialNb: nb }) =>
        readRows('productLineInfo', { CONSUMER_ID$eq: consumerId, MATERIAL_NB$in: [nb ?? ''] }),
      ),
    )
    if (lines.includes(undefined)) return undefined
    parts = children.filter((_, place) => lines[place]!.length > 0)
  }
}

/** The runs of an order that is planned only in part; null when nothing is missing. */
export const readOpenRuns = async (order: SalesOrder) => {
  const runs = await readRows('mps', { ORDER_NB$eq: order.orderNb })
  const isOpen = runs && (await isPlanOpen(order, runs))
  return isOpen ? runs : isOpen === false ? null : undefined
}
