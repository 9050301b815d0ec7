/*
 * Works out whether production lines have the time for a given volume between two days.
 * `matchLines` reads the booked time and the shift settings of all lines at once and lets
 * `matchLine` judge each. `matchParts` finds the lines for a set of parts, derives volume and
 * start day, and passes them through `matchLines`. In both, undefined means that a read failed,
 * while an empty list means that there is no line.
 */
import { readRows } from '../../../models'
import { exact, sameId, total } from '../../../records/fields'
import { bookedSeconds, type SalesOrder } from '../../../records/planning'
import type { ProductLineRecord } from '../../../records/production'
import { queryMpsLength } from '../../../services/operations/planning'
import type { MadeChild } from '../schedule/bom'
import { matchLine, productionDays } from '../schedule/capacity'
import { earliestStart } from '../schedule/orderDates'
import type { LineMatch, PartMatch } from '../schedule/parts'

interface Window {
  start: string
  end: string
  exactFits: boolean
  /** An order whose plan is about to make room for a new one. */
  replaces?: SalesOrder['orderNb']
}

/** Compares each line with what its product needs of it from one day to another; nothing when a figure is missing. */
export const matchLines = async (
  products: readonly ProductLineRecord[],
  volumeOf: (product: ProductLineRecord) => number,
  { start, end, exactFits, replaces }: Window,
): Promise<LineMatch[] | undefined> => {
  if (!products.length) return []
  const lineIds = products.map(({ lineId }) => lineId ?? '')
  const lengths = await readRows(queryMpsLength, { lineIds, start, end })
  const settings = lengths && (await readRows('wrt', { LINE_ID$in: lineIds }))
  // Without an order to replace, an empty list stands in, so that undefined still means a failed
  // read.
  const own = replaces
    ? await readRows('mps', { ORDER_NB$eq: replaces, SCHEDULE_DAY$ge: start, SCHEDULE_DAY$le: end })
    : []
  // Time that the replaced order itself has booked on a line within these days.
  const freed = (lineId: ProductLineRecord['lineId']) =>
    total(
      own!.filter(row => sameId(row.lineId, lineId)),
      bookedSeconds,
    )
  return !settings || !own
    ? undefined
    : products.map(product => {
        const { lineId, lineName, materialNb, materialName, ct, setUpTime } = product
        const { shifts, shiftDurance, breakTimeLength } = settings.find(line => sameId(line.lineId, lineId)) ?? {}
        // A line without a row has nothing booked. With 7200 booked, 3600 of it by the replaced
        // order, 3600 remain.
        const booked = Number(lengths!.find(line => sameId(line.lineId, lineId))?.mpsLength ?? 0) - freed(lineId)
        const volume = volumeOf(product)
        const times = { shifts, shiftDurance, breakTimeLength }
        const match = matchLine(product, times, volume, { days: productionDays(start, end), booked, exactFits })
        // `match` is spread last, so its fields win over those of the same name.
        return { lineId, lineName, materialNb, materialName, ct, setUpTime, ...times, volume, ...match }
      })
}

/** The lines that make some parts for the line that uses them: all of them, or the first. */
export const matchParts = async (
  parts: readonly MadeChild[],
  end: string,
  { onlyFirst }: { onlyFirst: boolean },
): Promise<PartMatch[] | undefined> => {
  const MATERIAL_NB$in = parts.map(({ materialNb }) => materialNb ?? '')
  const all = await readRows('productLineInfo', { CONSUMER_ID$eq: parts[0]?.consumerId, MATERIAL_NB$in })
  if (!all) return undefined
  // The `!` hides that nothing may be found; the filter below drops such rows, and the later calls
  // depend on that.
  const partOf = (nb: MadeChild['materialNb']) => parts.find(({ materialNb }) => sameId(materialNb, nb))!
  const asked = all.filter(({ materialNb }) => partOf(materialNb))
  const products = onlyFirst ? asked.slice(0, 1) : asked
  // The first line sets the start for all parts of the call.
  const start = earliestStart(products[0]?.fglt)
  // A part needed twice in each of 50 pieces has to be made 100 times.
  const matches = await matchLines(
    products,
    ({ materialNb }) => exact(partOf(materialNb).childAmount * partOf(materialNb).volume),
    { start, end, exactFits: true },
  )
  // Puts back what the next steps need to know of the part, which `matchLines` does not carry.
  return matches?.map(match => {
    const { consumerId, parentNb, childAmount } = partOf(match.materialNb)
    return { ...match, consumerId, parentNb, childAmount, childTheoryStartOfProd: start }
  })
}
