import { exact } from '../../../records/fields'
import type { PurchaseChildGroup } from '../../../records/planning'
import type { BomChildRow, ProductLineRecord } from '../../../records/production'

/** What will be made: a product, its line and how many pieces. */
export type Product = Pick<ProductLineRecord, 'lineId' | 'materialNb'> & { volume: number }

/** A part that the plant makes for one of its products. */
export interface MadeChild extends Pick<ProductLineRecord, 'consumerId' | 'materialNb' | 'materialName' | 'unit'> {
  /** For one piece of the parent. */
  childAmount: number
  parentNb: ProductLineRecord['materialNb']
  /** Pieces of the parent. */
  volume: number
}

const isSet = (flag: unknown) => Number(flag) === 1

/**
 * Splits the direct materials of some products, `boms` in the same order: parts to be made for them, each
 * once, and what is bought, by product. Parts that are made and taken from stock need neither.
 */
export const splitBoms = (products: readonly Product[], boms: readonly (readonly BomChildRow[])[]) => {
  const made = new Map<unknown, MadeChild>()
  const purData = products.map((product, place): PurchaseChildGroup => {
    const { lineId, materialNb: parentNb, volume } = product
    for (const row of boms[place]) {
      if (!isSet(row.isChildMake) || isSet(row.hasChildStock)) continue
      const childAmount = Number(row.childAmount)
      const known = made.get(row.childNb)
      // the amount counts for the first parent's pieces, of which there may be more or fewer
      if (known)
        known.childAmount = exact(
          known.childAmount + (known.volume ? (childAmount * volume) / known.volume : childAmount),
        )
      else
        made.set(row.childNb, {
          consumerId: lineId,
          parentNb,
          volume,
          materialNb: row.childNb,
          materialName: row.childName,
          childAmount,
          unit: row.childUnit,
        })
    }
    const purChildArr = boms[place]
      .filter(row => !isSet(row.isChildMake))
      .map(row => ({
        materialNb: row.childNb,
        materialName: row.childName,
        childAmount: row.childAmount,
        unit: row.childUnit,
        lfSiteSn: row.lfSiteSn,
        hasChildStock: row.hasChildStock,
        hasLrs: row.hasLrs,
        trainNb: row.trainNb,
        safetyStock: row.siteSafetyStock,
        maxStock: row.siteMaxStock,
      }))
    return { consumerId: lineId, purChildArr }
  })
  return { prdChildArr: [...made.values()], purData }
}
