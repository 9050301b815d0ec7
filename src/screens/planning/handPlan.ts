import { figure, storing, traceless, type Booking } from '../../components/saving/bookings'
import { exact, type Id } from '../../records/fields'
import type { FeedingPlanRow, SalesOrder } from '../../records/planning'
import type { BomChildRow } from '../../records/production'
import type { PurchaseDemand } from '../../records/purchasing'
import type { Look } from '../../services/decisions'
import { putBtLfs, putOrder, saveMps } from '../../services/operations/planning'
import { putBtPurDemand } from '../../services/operations/purchasing'
import { wholeSeconds } from './schedule/capacity'

type Product = Pick<SalesOrder, 'materialNb' | 'materialName' | 'unit'>

/** The order that is planned. */
export interface HandPrdPlanParams extends Product {
  orderId?: Id | null
  orderNb?: string | null
  volume?: number | string | null
}

/** One run that a planner places by hand. */
export interface PlanItem extends Product {
  /** Pieces for one of the product before it in the list. */
  weight: number
  isFg: boolean
  lineId: Id | null
  lineName: string | null
  /** Seconds for one piece, once the line has said so. */
  ct: number
  pbomdata: readonly BomChildRow[]
  /** Both are on their way. */
  isLoading: boolean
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
  pbomdata: [],
  isLoading: false,
  scheduleDay: Date.now(),
  scheduleAmount: 0,
  prdSequence: null,
})

export const secondsOf = ({ scheduleAmount, ct }: PlanItem) => wholeSeconds((Number(scheduleAmount) || 0) * ct)

const isSet = (flag: unknown) => Number(flag) === 1

/** Parts of a product that are made for it, and not taken from stock. */
export const madeChildren = (item: PlanItem | undefined) =>
  item?.pbomdata.filter(({ isChildMake, hasChildStock }) => isSet(isChildMake) && !isSet(hasChildStock)) ?? []

/** What has to be bought for a run, and what has to be brought to its line. */
export const needsOf = (item: PlanItem, orderNb: SalesOrder['orderNb']) => {
  const { lineName, prdSequence, scheduleAmount } = item
  const scheduleDay = new Date(item.scheduleDay).toISOString()
  const parts = item.pbomdata.filter(({ isDirMt }) => isSet(isDirMt))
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
      sequence: prdSequence === null ? null : Number(prdSequence),
      ...common(part),
      totalDemand: needed(part),
      maxStock: part.siteMaxStock,
      safetyStock: part.siteSafetyStock,
    }))
  return { demands, feeding }
}

export interface Plan {
  /** That of the order. */
  id: Id | null | undefined
  items: readonly PlanItem[]
}

/** What a plan changes, in turn, each with what its failure is called. The first run may rest on something. */
export const bookingsOf = (
  { id, items }: Plan,
  orderNb: SalesOrder['orderNb'],
  ...restsOn: Look[]
): [failure: string, Booking][] => [
  ...items.flatMap((item, place): [string, Booking][] => {
    const { lineId, lineName, materialNb, materialName, scheduleDay, scheduleAmount, prdSequence, unit } = item
    const run = {
      lineName,
      lineId,
      orderNb,
      matetialNb: materialNb,
      materialName,
      scheduleAmount,
      scheduleDay: new Date(scheduleDay).toISOString(),
      prdSequence,
      scheduleLength: secondsOf(item),
      isFg: item.isFg ? 1 : 0,
      unit,
    }
    const { demands, feeding } = needsOf(item, orderNb)
    const purchase = { purData: JSON.stringify(demands) }
    const feed = (mpsId?: Id) => ({ lfsData: JSON.stringify(feeding.map(row => ({ mpsId, ...row }))) })
    return [
      ['主计划保存失败，请检查mps记录！', storing(saveMps, run, { ORDER_NB$eq: orderNb }, ...(place ? [] : restsOn))],
      [
        '采购需求创建失败，请查找补齐缺失数据！',
        { ...(demands.length ? storing(putBtPurDemand, purchase) : traceless), send: () => putBtPurDemand(purchase) },
      ],
      [
        '循环配料计划创建失败，请查找补齐缺失数据！',
        {
          ...(feeding.length ? storing(putBtLfs, feed()) : traceless),
          send: saved => putBtLfs(feed(saved[3 * place])),
        },
      ],
    ]
  }),
  [
    '操作失败，请重新尝试',
    { send: () => putOrder({ id, status: 1 }, { status: 0 }), read: figure('order', { ID$eq: id }, 'status') },
  ],
]
