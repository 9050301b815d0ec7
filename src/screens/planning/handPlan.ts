import { figure, storing, traceless, type Booking } from '../../components/saving/bookings'
import { exact, numberOf, type Draft, type Id } from '../../records/fields'
import type { FeedingPlanRow, MpsRow, SalesOrder } from '../../records/planning'
import type { BomChildRow } from '../../records/production'
import type { PurchaseDemand } from '../../records/purchasing'
import { noonOf } from '../../services/dates'
import type { Look } from '../../services/decisions'
import { putBtLfs, putOrder, queryLfs, removeLfs, removeMps, saveMps } from '../../services/operations/planning'
import { putBtPurDemand } from '../../services/operations/purchasing'
import { wholeSeconds } from './schedule/capacity'

type Product = Pick<SalesOrder, 'materialNb' | 'materialName' | 'unit'>

/** The order that is planned. */
export interface HandPrdPlanParams extends Product, Pick<Draft<SalesOrder>, 'orderNb' | 'status'> {
  orderId?: Id | null
  volume?: number | string | null
}

/** One run that a planner places by hand. */
export interface PlanItem extends Product {
  /** Pieces for one of the product before it in the list. */
  weight: number
  isFg: boolean
  lineId: Id | null
  lineName: string | null
  /** Seconds for one piece, and what it is made of: nothing as long as the line has not said so. */
  ct: number
  pbomdata?: readonly BomChildRow[]
  scheduleDay: number
  scheduleAmount: string | number
  prdSequence: string | null
}

export const newItem = ({ materialNb, materialName, unit }: Product): PlanItem => ({
  materialNb,
  materialName,
  unit,
  weight: 1,
  isFg: true,
  lineId: null,
  lineName: null,
  ct: 0,
  scheduleDay: Date.now(),
  scheduleAmount: 0,
  prdSequence: null,
})

export const secondsOf = ({ scheduleAmount, ct }: PlanItem) => wholeSeconds((Number(scheduleAmount) || 0) * ct)

/** The line has said what it needs for the product. */
export const isKnown = ({ ct, pbomdata }: PlanItem) => ct > 0 && !!pbomdata

const isSet = (flag: unknown) => Number(flag) === 1

/** Parts of a product that are made for it, and not taken from stock. */
export const madeChildren = (item: PlanItem | undefined) =>
  item?.pbomdata?.filter(({ isChildMake, hasChildStock }) => isSet(isChildMake) && !isSet(hasChildStock)) ?? []

type Run = Pick<Draft<MpsRow>, 'lineName' | 'prdSequence' | 'scheduleAmount'> &
  Pick<PlanItem, 'scheduleDay' | 'pbomdata'>

/** What has to be bought for a run, and what has to be brought to its line. */
export const needsOf = (item: Run, orderNb: SalesOrder['orderNb']) => {
  const { lineName, prdSequence, scheduleAmount } = item
  const scheduleDay = noonOf(item.scheduleDay)
  const parts = item.pbomdata?.filter(({ isDirMt }) => isSet(isDirMt)) ?? []
  const common = (part: BomChildRow) => ({
    materialNb: part.childNb,
    materialName: part.childName,
    unit: part.childUnit,
  })
  const needed = (part: BomChildRow) => exact(Number(scheduleAmount) * Number(part.childAmount))
  const demands = parts
    .filter(({ isChildMake, hasChildStock }) => !isSet(isChildMake) && !isSet(hasChildStock))
    .map((part): PurchaseDemand => ({
      customerOrderNb: orderNb,
      ...common(part),
      volume: needed(part),
      deadline: scheduleDay,
    }))
  const feeding = parts
    .filter(({ hasLrs }) => !isSet(hasLrs))
    .map((part): FeedingPlanRow => ({
      orderNb,
      lineName,
      lfSiteSn: part.lfSiteSn,
      lpSiteSn: part.lpSiteSn,
      trainNb: part.trainNb,
      scheduleDay,
      sequence: numberOf(prdSequence) ?? null,
      ...common(part),
      totalDemand: needed(part),
      maxStock: part.siteMaxStock,
      safetyStock: part.siteSafetyStock,
    }))
  return { demands, feeding }
}

/** Both as bookings; `at` is the place of the run's own among them. */
export const supplyOf = (item: Run, orderNb: SalesOrder['orderNb'], at: number): Record<'buy' | 'feed', Booking> => {
  const { demands, feeding } = needsOf(item, orderNb)
  const purchase = { purData: JSON.stringify(demands) }
  const rowsOf = (mpsId?: Id) => ({ lfsData: JSON.stringify(feeding.map(row => ({ mpsId, ...row }))) })
  return {
    buy: { ...(demands.length ? storing(putBtPurDemand, purchase) : traceless), send: () => putBtPurDemand(purchase) },
    feed: { ...(feeding.length ? storing(putBtLfs, rowsOf()) : traceless), send: saved => putBtLfs(rowsOf(saved[at])) },
  }
}

export interface Plan {
  /** That of the order. */
  id: Id | null | undefined
  items: readonly PlanItem[]
  /** It takes the place of other runs. */
  isAnew?: boolean
}

const failure = '操作失败，请重新尝试'
type Step = [failure: string, Booking]

/** What a plan changes, in turn, each with what its failure is called. The first change may rest on something. */
export const bookingsOf = (
  { id, items, isAnew }: Plan,
  { orderNb, status }: HandPrdPlanParams,
  ...restsOn: Look[]
): Step[] => {
  const key = { ORDER_NB$eq: orderNb }
  const removals: Step[] = [
    [failure, { send: () => removeMps(key, ...restsOn), read: figure('mps', key, 'scheduleAmount') }],
    [failure, { send: () => removeLfs(key), read: figure(queryLfs, key, 'totalDemand') }],
  ]
  const before = isAnew ? removals : []
  const runs = items.flatMap((item, place): Step[] => {
    const { lineId, lineName, materialNb, materialName, scheduleDay, scheduleAmount, prdSequence, unit } = item
    const run = {
      lineName,
      lineId,
      orderNb,
      matetialNb: materialNb,
      materialName,
      scheduleAmount,
      scheduleDay: noonOf(scheduleDay),
      prdSequence,
      scheduleLength: secondsOf(item),
      isFg: item.isFg ? 1 : 0,
      unit,
    }
    const { buy, feed } = supplyOf(item, orderNb, before.length + 3 * place)
    const isFirst = !place && !isAnew
    return [
      ['主计划保存失败，请检查mps记录！', storing(saveMps, run, key, ...(isFirst ? restsOn : []))],
      ['采购需求创建失败，请查找补齐缺失数据！', buy],
      ['循环配料计划创建失败，请查找补齐缺失数据！', feed],
    ]
  })
  const close: Step = [
    failure,
    { send: () => putOrder({ id, status: 1 }, { status: 0 }), read: figure('order', { ID$eq: id }, 'status') },
  ]
  // an order that counts as planned already stays so
  return [...before, ...runs, ...(Number(status) === 1 ? [] : [close])]
}
