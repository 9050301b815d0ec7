import {
  bookedSeconds,
  type BookedLength,
  type MpsPlanGroup,
  type MpsRow,
  orderStatuses,
  type PurchaseChildGroup,
} from '../../src/records/planning.ts'
import { total, type Id } from '../../src/records/fields.ts'
import type { Db } from '../db.ts'
import type { Context, Effects } from '../effect.ts'
import { unless } from '../late.ts'
import { Refusal } from '../refusal.ts'
import { span, toFlag, toTime } from '../values.ts'

/** A row keeps its day, whatever the hour at which it was planned. */
const dayOf = (time: unknown) => new Date(toTime(time)).setHours(0, 0, 0, 0)

const addRow = (db: Db, row: MpsRow) => {
  const { lineId, materialNb } = row
  const made = materialNb && db.table('/prd/prdProductLineInfo').find({ lineId, materialNb })
  return db.table('/lg/lgMps2').insert({
    ...(made && { materialName: made.materialName, unit: made.unit, isFg: made.consumerId ? 0 : 1 }),
    scheduleType: 0,
    status: 0,
    finishedAmount: 0,
    ...row,
    scheduleDay: dayOf(row.scheduleDay),
  })
}

/** Orders what a product's runs need of parts that lie in no stock. */
const buy = (db: Db, runs: readonly MpsRow[], parts: PurchaseChildGroup['purChildArr']) => {
  const first = runs.toSorted((a, b) => Number(a.scheduleDay) - Number(b.scheduleDay))[0]
  if (!first) return
  const pieces = total(runs, ({ scheduleAmount }) => scheduleAmount)
  db.table('/pur/purDemand').insertAll(
    parts
      .filter(({ hasChildStock }) => !toFlag(hasChildStock))
      .map(({ materialNb, materialName, unit, childAmount }) => ({
        materialNb,
        materialName,
        unit,
        customerOrderNb: first.orderNb,
        volume: pieces * Number(childAmount),
        deadline: first.scheduleDay,
        status: 0,
      })),
  )
}

/** The train brings a run what does not lie at its line, bought or made. */
const feed = (
  db: Db,
  { id, lineId, materialNb, orderNb, lineName, scheduleDay, prdSequence, scheduleAmount }: MpsRow,
) =>
  db.table('/lg/lgLfs').insertAll(
    db
      .table('/prd/prdBom')
      .where({ lineId, parentNb: materialNb, isDirMt: 1 })
      .filter(({ hasLrs }) => !hasLrs)
      .map(part => ({
        mpsId: id,
        orderNb,
        lineName,
        scheduleDay,
        sequence: prdSequence,
        materialNb: part.childNb,
        materialName: part.childName,
        unit: part.childUnit,
        totalDemand: (scheduleAmount ?? 0) * (part.childAmount ?? 0),
        lfSiteSn: part.lfSiteSn,
        trainNb: part.trainNb,
        safetyStock: part.siteSafetyStock,
        maxStock: part.siteMaxStock,
      })),
  )

/** Seconds in which a line works on one day. */
const workingTime = (db: Db, lineId: unknown) => {
  const { shifts, shiftDurance, breakTimeLength } = db.table('/prd/prdWrt').find({ lineId: lineId as number }) ?? {}
  return (shifts ?? 0) * ((shiftDurance ?? 0) - (breakTimeLength ?? 0)) * 60
}

/** Two planners who confirm at the same moment have seen the same free hours. */
const refuseOverfull = (db: Db, { lineId, scheduleDay }: MpsRow) => {
  const ofDay = db.table('/lg/lgMps2').where({ lineId, scheduleDay })
  const made = ofDay.filter(({ scheduleAmount }) => scheduleAmount)
  // set-ups come on top, and the last piece of a day is finished
  if (total(made, bookedSeconds) > workingTime(db, lineId) + 60) throw new Refusal('产线时间已被占用，请重新排产')
}

const saveSchedule = ({ db, body }: Context) => {
  const { scheduleData, purData = [] } = body as { scheduleData: MpsPlanGroup[]; purData?: PurchaseChildGroup[] }
  if (!Array.isArray(scheduleData) || !Array.isArray(purData)) throw new Refusal('排产数据不正确')
  for (const { orderNb } of scheduleData) refuseEnded(db, orderNb)
  const planned = scheduleData.map(({ lineId, lineName, materialNb, materialName, orderNb, scheduleArr }) =>
    scheduleArr.flatMap(({ id, ...row }) => {
      if (!id) return [addRow(db, { ...row, lineId, lineName, materialNb, materialName, orderNb })]
      // the rest of the row may have changed since it was read
      const { prdSequence, scheduleLength } = row
      if (!db.table('/lg/lgMps2').update({ id }, { prdSequence, scheduleLength }))
        throw new Refusal('要修改的排产记录不存在', 404)
      return []
    }),
  )
  const runs = planned.map(rows => rows.filter(row => row.scheduleAmount))
  for (const run of runs.flat()) {
    refuseOverfull(db, run)
    feed(db, run)
  }
  purData.forEach(({ consumerId, purChildArr }, place) => {
    // a line can make several of the products: the groups stand in the same order then
    const isOf = (group: MpsPlanGroup | undefined) => String(group?.lineId) === String(consumerId)
    const group = isOf(scheduleData[place]) ? place : scheduleData.findIndex(isOf)
    buy(db, runs[group] ?? [], purChildArr)
  })
  return { code: 200, rows: planned.flat().length }
}

/** What has become of an order that nobody makes or changes any more. */
const ended = (status: unknown) => (Number(status) > 1 ? `该订单${orderStatuses[Number(status)]}` : undefined)

const refuseEnded = (db: Db, orderNb: MpsRow['orderNb']) => {
  // a cancelled order leaves its number to the next one
  const reason = orderNb && ended(db.table('/sale/saleOrder').where({ orderNb }).at(-1)?.status)
  if (reason) throw new Refusal(`${reason}，请刷新`)
}

export const planning: Effects = {
  /** Plan and purchases hang on the number: of two planners who enter an order at the same moment only one may. */
  'POST /sale/saleOrder': ({ db, body, next }) => {
    const { orderNb } = body as MpsRow
    if (orderNb && db.table('/sale/saleOrder').find(order => order.orderNb === orderNb && order.status !== 3))
      throw new Refusal('订单编号已存在')
    return next()
  },
  'PUT /sale/saleOrder': unless(
    '/sale/saleOrder',
    ({ status, paymentStatus }, moves) =>
      (moves('status') && ended(status)) || (moves('unitPrice') && paymentStatus === 1 && '该订单已付款'),
  ),

  // of two planners who move a run at the same moment only one may go on to plan its rest
  'PUT /lg/lgMps2': ({ db, body, next }) => {
    const { status } = db.table('/lg/lgMps2').find({ id: body.id as Id }) ?? {}
    if (status && 'status' in body) throw new Refusal('该计划已完成或已转移，请刷新')
    return next()
  },

  'POST /lg/lgMps2': context => ('scheduleData' in context.body ? saveSchedule(context) : context.next()),

  'POST /lg/lgMps2/save': ({ db, body }) => {
    const { matetialNb, ...row } = body as MpsRow & { matetialNb?: string }
    refuseEnded(db, row.orderNb)
    return { code: 200, savedId: addRow(db, { materialNb: matetialNb, ...row }).id }
  },

  /** What is planned beyond the working time of a day lies outside it. */
  'GET /lg/lgMps2/mpsLength': ({ db, query }) => {
    const [from, to] = [span(query.start)?.[0], span(query.end)?.[1]]
    if (from === undefined || to === undefined) throw new Refusal('请指明日期')
    const inside = toFlag(query.useWorktime ?? query.userWorktime)
    const lineIds = (query.lineIds ?? '').split(',')
    const rows = db
      .table('/lg/lgMps2')
      .where(
        row => lineIds.includes(String(row.lineId)) && toTime(row.scheduleDay) >= from && toTime(row.scheduleDay) < to,
      )
    const dataSource = [...Map.groupBy(rows, ({ lineId }) => lineId)].map(([lineId, ofLine]): BookedLength => {
      const limit = workingTime(db, lineId)
      const days = [...Map.groupBy(ofLine, row => dayOf(row.scheduleDay)).values()].map(ofDay => {
        const length = total(ofDay, bookedSeconds)
        const within = Math.min(length, limit)
        return inside === undefined ? length : inside ? within : length - within
      })
      return { lineId, mpsLength: total(days, length => length) }
    })
    return { code: 200, dataSource }
  },

  /** Nobody buys for an order that is not made any more, whether it is deleted, cancelled or planned anew. */
  'DELETE /lg/lgMps2': ({ db, next }) => {
    const numbers = () => new Set(db.table('/lg/lgMps2').rows.map(({ orderNb }) => orderNb))
    const before = numbers()
    const answer = next()
    const gone = before.difference(numbers())
    db.table('/pur/purDemand').remove(
      ({ customerOrderNb, status }) => !!customerOrderNb && !status && gone.has(customerOrderNb),
    )
    return answer
  },
}
