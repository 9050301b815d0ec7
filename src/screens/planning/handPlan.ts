import { savedBy, step, still } from '../../components/kit'
import { exact, numberOf, type Draft, type Id } from '../../records/fields'
import type { FeedingPlanRow, MpsRow, SalesOrder } from '../../records/planning'
import type { BomChildRow } from '../../records/production'
import type { PurchaseDemand } from '../../records/purchasing'
import { noonOf } from '../../services/dates'
import { putBtLfs, putOrder, saveMps } from '../../services/operations/planning'
import { putBtPurDemand } from '../../services/operations/purchasing'
import { planOnce, replacing } from './openPlan'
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

/** Of an empty list, which is sent as well, there is nothing to be seen. */
const traceless = { called: '', by: 0, seenIn: [], isOwn: true }

/** Both as steps; `at` is the place of the run's own among them. */
export const supplyOf = (item: Run, orderNb: SalesOrder['orderNb'], at: number) => {
  const { demands, feeding } = needsOf(item, orderNb)
  const rows = feeding.map(row => ({ mpsId: savedBy(at), ...row }))
  const buy = step(putBtPurDemand, { purData: JSON.stringify(demands) }, demands.length ? undefined : traceless)
  const feed = step(putBtLfs, { lfsData: JSON.stringify(rows) }, rows.length ? undefined : traceless)
  return {
    buy: { ...buy!, refusal: '采购需求创建失败，请查找补齐缺失数据！' },
    feed: { ...feed!, refusal: '循环配料计划创建失败，请查找补齐缺失数据！' },
  }
}

/** What a plan changes. It takes the place of `old` runs, and ends where a colleague has planned the order meanwhile. */
export const stepsOf = (
  items: readonly PlanItem[],
  { orderId: id, orderNb, status }: HandPrdPlanParams,
  old: readonly MpsRow[],
) => {
  const removals = replacing(orderNb, old)
  const at = removals.length
  const runs = items.map(item => {
    const { lineId, lineName, materialNb, materialName, scheduleDay, scheduleAmount, prdSequence, unit } = item
    return step(saveMps, {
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
    })
  })
  const close = Number(status) === 1 ? [] : [step(putOrder, { id, status: 1 })]
  const supply = items.flatMap((item, place) => Object.values(supplyOf(item, orderNb, at + place)))
  return [...removals, ...planOnce(still('mps', { ORDER_NB$eq: orderNb }, []), at, [...runs, ...close, ...supply])]
}
