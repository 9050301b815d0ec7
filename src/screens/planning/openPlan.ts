import { readRows } from '../../models'
import { sameId } from '../../records/fields'
import type { MpsRow, SalesOrder } from '../../records/planning'
import { splitBoms } from './schedule/bom'
import { readBoms } from './wizard/plans'

/** Those with this number: a cancelled order leaves it to the next one. */
export const readOrders = async (orderNb: SalesOrder['orderNb']) =>
  (await readRows('order', { ORDER_NB$eq: orderNb }))?.filter(({ status }) => Number(status) !== 3)

/** As long as nothing is made of an order, another plan may take the place of its runs. */
export const isBegun = (runs: readonly MpsRow[]) => runs.some(({ finishedAmount }) => Number(finishedAmount) > 0)
export const isMade = '该订单已开始生产，不能重新排产'

/**
 * Whether somebody has stopped planning an order before its end: no line makes it, or none the parts that are made for
 * it. Nothing when no answer came.
 */
export const isPlanOpen = async ({ materialNb }: SalesOrder, runs: readonly MpsRow[]) => {
  if (isBegun(runs)) return false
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
