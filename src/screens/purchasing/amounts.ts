import { exact, numberOf, total } from '../../records/fields'
import type { PurchaseDemand } from '../../records/purchasing'
import { toDate } from '../../services/dates'

/** What an order costs in yuan; a sales order has its price in thousandths of one. */
export const amountText = (volume: unknown, price: unknown, priceUnits = 1) => {
  const [count, each] = [numberOf(volume), numberOf(price)]
  return count === undefined || each === undefined ? '' : `¥ ${exact((count * each) / priceUnits)}`
}

/** What one order for all of these demands is about. They are of one material; the first to be due sets the date. */
export const orderFor = (demands: readonly PurchaseDemand[]) => {
  const { materialName, materialNb, unit } = demands[0] ?? {}
  const deadlines = demands.flatMap(({ deadline }) => (deadline ? [toDate(deadline).getTime()] : []))
  return {
    materialName,
    materialNb,
    unit,
    purAmount: total(demands, ({ volume }) => volume),
    deadline: deadlines.length ? Math.min(...deadlines) : null,
  }
}
