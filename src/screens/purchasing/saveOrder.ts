import { bookInTurn, readUnfinished, storing, type Booking } from '../../components/saving/bookings'
import { unchanged } from '../../models'
import { numberOf, type Draft, type Id } from '../../records/fields'
import type { PurchaseOrder, SupplyOffer } from '../../records/purchasing'
import { newest, succeeded } from '../../services/api'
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

interface Begun {
  /** The order and its demands as text. */
  id: string
  ids: readonly Id[]
  order: Order
}

const queue = 'purDemand'

const book = (begun: Begun, send: Booking['send']) => {
  const { ids, order } = begun
  return bookInTurn(queue, begun, [
    { ...storing(putPurOrder, order), send },
    {
      send: () => putPurDemand({ ids: JSON.stringify(ids.map(id => ({ id, status: 1 }))) }),
      read: () => newest('/pur/purDemand', { ID$in: ids, STATUS$eq: 0 }),
    },
  ])
}

const neverStored = { code: 404 }

/** Saves one order for these demands, and closes them. */
export const orderDemands = async (ids: readonly Id[], order: Order, restsOn: readonly Look[] = []) => {
  const id = JSON.stringify([ids, order])
  // an order may have been saved although one of these demands is still open
  for (const begun of await readUnfinished<Begun>(queue)) {
    if (!begun.ids.some(one => ids.includes(one))) continue
    const answer = await book(begun, async () => neverStored)
    if (succeeded(answer) && begun.id !== id) return { code: 409, msg: '所选需求上次已经下单，请核对订单' }
    if (answer !== neverStored) return answer
  }
  const shown = ids.map(one => ({ id: one, status: 0 }))
  const areOpen = unchanged(queryPurDemand, { ID$in: ids, STATUS$eq: 0 }, shown, 'status')
  return book({ id, ids, order }, () => putPurOrder(order, areOpen, ...restsOn))
}
