import { act, onlyIf, step, still } from '../../components/kit'
import { isBegun, readActs } from '../../components/saving/journal'
import { isStill, unchanged } from '../../models'
import { numberOf, type Draft, type Id } from '../../records/fields'
import type { PurchaseOrder, SupplyOffer } from '../../records/purchasing'
import type { Look } from '../../services/decisions'
import { putPurDemand, putPurOrder, queryPurDemand, queryQcccd } from '../../services/operations/purchasing'

type Order = Draft<PurchaseOrder>

const isWrong = (figure: unknown) => !!figure && (numberOf(figure) ?? -1) < 0

/** Why an order cannot be saved as it was typed. */
export const faultOf = ({ unitPrice, purAmount }: Order) => {
  if (isWrong(unitPrice)) return '请输入正确的单价'
  if (isWrong(purAmount)) return '请输入正确的数量'
  return numberOf(purAmount) === 0 ? '订购数量不能为零' : undefined
}

/** Who orders at the price of an offer does so only while that is its price. */
export const atPrice = ({ id, unitPrice }: SupplyOffer, price: Order['unitPrice']) =>
  id && price === unitPrice ? [unchanged(queryQcccd, { ID$eq: id }, [{ id, unitPrice }], 'unitPrice')] : []

/** Saves one order for these demands, and closes them. */
export const orderDemands = async (ids: readonly Id[], order: Order, restsOn: readonly Look[] = []) => {
  const { materialName, purAmount, unit } = order
  const shown = ids.map(id => ({ id, status: 0 }))
  const open = still(queryPurDemand, { ID$in: ids, STATUS$eq: 0 }, shown, 'status')
  const closing = step(putPurDemand, { ids: JSON.stringify(ids.map(id => ({ id, status: 1 }))) })
  const steps = [step(putPurOrder, order), ...onlyIf(open, closing)]
  // what another order of this phone is about to close is ordered already
  const areFree = async () => {
    const others = (await readActs()).filter(one => isBegun(one) && JSON.stringify(one.steps) !== JSON.stringify(steps))
    const closings = others.flatMap(one => one.steps.filter(({ path }) => path === closing?.path))
    return !closings.some(({ of }) => [of?.ID$in].flat().some(id => ids.includes(id as Id)))
  }
  return act(`${materialName} ${purAmount}${unit ?? ''} 采购`, steps, () => isStill(open), areFree, ...restsOn)
}
