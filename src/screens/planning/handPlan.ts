import { failureText } from '../../components/kit'
import { saveOnce, type Store } from '../../components/saving/bookings'
import { exact, type Id } from '../../records/fields'
import type { FeedingPlanRow, SalesOrder } from '../../records/planning'
import type { BomChildRow } from '../../records/production'
import type { PurchaseDemand } from '../../records/purchasing'
import { succeeded, type Answer } from '../../services/api'
import { outdated, type Look } from '../../services/decisions'
import { putBtLfs, saveMps } from '../../services/operations/planning'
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
  save: ReturnType<typeof newRunSaver>
  /** It is on the schedule: only what it needs may still be missing. */
  isPlanned: boolean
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
  save: newRunSaver(),
  isPlanned: false,
})

export const secondsOf = ({ scheduleAmount, ct }: PlanItem) => wholeSeconds((Number(scheduleAmount) || 0) * ct)

const isSet = (flag: unknown) => Number(flag) === 1

/** Parts of a product that are made for it, and not taken from stock. */
export const madeChildren = (item: PlanItem | undefined) =>
  item?.pbomdata.filter(({ isChildMake, hasChildStock }) => isSet(isChildMake) && !isSet(hasChildStock)) ?? []

/** What has to be bought for a run, and what has to be brought to its line. */
export const needsOf = (item: PlanItem, orderNb: SalesOrder['orderNb'], mpsId: Id | undefined) => {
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
      mpsId,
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

/** An empty list is sent as well, and does no harm when it is sent again. */
const storeAll = <B extends object>(operation: Store<B>, body: B, [first]: readonly object[]) =>
  first ? saveOnce(operation, body, first) : operation(body)

/**
 * Saves one run, then what it needs. Called again after a failure it sends only what is missing. Resolves to why it
 * failed, if it did; `onPlanned` hears that the run itself can't be changed any more. The run may rest on something.
 */
export const newRunSaver = () => {
  const done: Answer[] = []
  return async (item: PlanItem, orderNb: SalesOrder['orderNb'], onPlanned: () => void, ...restsOn: Look[]) => {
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
    const steps = [
      ['主计划保存失败，请检查mps记录！', () => saveOnce(saveMps, run, { lineId, orderNb, materialNb }, ...restsOn)],
      [
        '采购需求创建失败，请查找补齐缺失数据！',
        () => {
          const { demands } = needsOf(item, orderNb, done[0].savedId)
          return storeAll(putBtPurDemand, { purData: JSON.stringify(demands) }, demands)
        },
      ],
      [
        '循环配料计划创建失败，请查找补齐缺失数据！',
        () => {
          const { feeding } = needsOf(item, orderNb, done[0].savedId)
          return storeAll(putBtLfs, { lfsData: JSON.stringify(feeding) }, feeding)
        },
      ],
    ] as const
    for (const [failure, send] of steps.slice(done.length)) {
      const answer = await send()
      if (answer === outdated) return answer
      if (!succeeded(answer)) return failureText(answer, failure)
      if (done.push(answer) === 1) onPlanned()
    }
  }
}
