import { exact, total, type Id } from '../../src/records/fields.ts'
import type { ConsumptionItem, FeedingTask } from '../../src/records/planning.ts'
import type { Db } from '../db.ts'
import type { Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'
import { span, toTime } from '../values.ts'

const itemsOf = (text: unknown): ConsumptionItem[] => {
  try {
    const items: unknown = JSON.parse(String(text))
    if (Array.isArray(items) && items.every(item => Number.isFinite(item?.updateAmount))) return items
  } catch {
    // refused below
  }
  throw new Refusal('物料清单不正确')
}

interface Place {
  lpSiteSn?: string | null
  stock: number
}

/** Where a train loads a material. */
export const fullest = (db: Db, materialNb: FeedingTask['materialNb']) =>
  (['/lg/lgRmInventory', '/lg/lgSpInventory'] as const)
    .flatMap(store => db.table(store).where({ materialNb }))
    .map(({ locationNb, currentInventory }) => ({ lpSiteSn: locationNb, stock: currentInventory ?? 0 }))
    .reduce<Place>((most, place) => (place.stock > most.stock ? place : most), { stock: 0 })

/**
 * Shares out what a train can bring. It loads each material at one place, so all that it takes of one has to lie there,
 * or has lain: what is `loaded` counts as well.
 */
const loading = (db: Db, loaded: readonly Cargo[] = []) => {
  const places = new Map<unknown, Place>()
  const begin = (materialNb: FeedingTask['materialNb']) => {
    const { lpSiteSn, stock } = fullest(db, materialNb)
    const ofIt = loaded.filter(cargo => cargo.materialNb === materialNb)
    return { lpSiteSn, stock: stock + total(ofIt, ({ amount }) => amount) }
  }
  return (materialNb: FeedingTask['materialNb'], wanted: number) => {
    const { lpSiteSn, stock } = places.get(materialNb) ?? begin(materialNb)
    const amount = Math.max(0, Math.floor(exact(Math.min(wanted, stock))))
    places.set(materialNb, { lpSiteSn, stock: stock - amount })
    return { lpSiteSn, amount }
  }
}
type Load = ReturnType<typeof loading>

/** The runs that a train supplies on this day, as soon as little is left at their sites. */
const runsToFeed = (db: Db, load: Load, trainNb: string, [from, to]: [number, number]): FeedingTask[] =>
  db
    .table('/lg/lgLfs')
    .where(row => row.trainNb === trainNb && toTime(row.scheduleDay) >= from && toTime(row.scheduleDay) < to)
    // a run that is over has had its parts, whoever has brought them
    .filter(({ mpsId }) => !mpsId || !db.table('/lg/lgMps2').find({ id: mpsId })?.status)
    .flatMap(({ id, lfSiteSn, lineName, materialNb, materialName, ...row }) => {
      const supplied = row.suppliedAmount ?? 0
      const atSite = exact(supplied - (row.usedAmount ?? 0))
      if (atSite > (row.safetyStock ?? 0)) return []
      const wanted = Math.min((row.totalDemand ?? 0) - supplied, (row.maxStock || Infinity) - atSite)
      return [{ id, isFrom: 'lfs', lfSiteSn, lineName, materialNb, materialName, ...load(materialNb, wanted) }]
    })

const stocksToFill = (db: Db, load: Load, trainNb: string): FeedingTask[] => {
  const lineNames = new Map(db.table('/orgM/org').rows.map(({ id, orgName }) => [String(id), orgName]))
  return db
    .table('/prd/prdLineRmStock')
    .where(stock => stock.trainNb === trainNb && (stock.currentInv ?? 0) < (stock.safeInv ?? 0))
    .map(({ id, lineId, lfSiteSn, materialNb, materialName, maxInv, currentInv }) => {
      const lineName = lineNames.get(String(lineId))
      const place = load(materialNb, (maxInv ?? 0) - (currentInv ?? 0))
      return { id, isFrom: 'lrs', lfSiteSn, lineName, materialNb, materialName, ...place }
    })
}

type Cargo = Pick<FeedingTask, 'materialNb' | 'amount'>
/** What has left the store on a train and is not at its site yet; after a day nobody waits for it any more. */
const underway = new WeakMap<Db, readonly (Cargo & { since: number })[]>()
const underwayIn = (db: Db) => (underway.get(db) ?? []).filter(({ since }) => Date.now() - since < 24 * 3_600_000)

export const leaveStore = (db: Db, cargo: Cargo) =>
  void underway.set(db, [...underwayIn(db), { ...cargo, since: Date.now() }])

/** Without the one that stands for this cargo: the same amount, or another one of the same material. */
const without = <C extends Cargo>(list: readonly C[], { materialNb, amount }: Cargo) => {
  const alike = list.filter(one => one.materialNb === materialNb)
  const same = alike.find(one => one.amount === amount) ?? alike[0]
  return list.filter(one => one !== same)
}

/** A train has brought something to a site. */
const arrive = (db: Db, { materialNb }: Cargo, updateAmount: unknown) => {
  const amount = Number(updateAmount)
  if (!(amount > 0)) throw new Refusal('数量必须大于0')
  underway.set(db, without(underwayIn(db), { materialNb, amount }))
  return amount
}

export const station: Effects = {
  /** A piece more or less in the plan, and in the store that takes it in. */
  'PUT /lg/lgMps2/finishedAmount': ({ db, body }) => {
    const plans = db.table('/lg/lgMps2')
    const plan = plans.find({ id: body.id as Id })
    if (!plan) throw new Refusal('没有找到生产计划', 404)
    const amount = Number(body.updateAmount)
    // scrapped before the first piece was finished, so it was never counted
    if (amount === -1 && !plan.finishedAmount) return { code: 200, rows: 0 }
    const finishedAmount = (plan.finishedAmount ?? 0) + amount
    if (!amount || finishedAmount < 0) throw new Refusal('完工数量不正确')
    // a plan that is complete makes room for the next; one whose rest was moved elsewhere stays closed
    const status = plan.status === 3 ? 3 : finishedAmount >= (plan.scheduleAmount ?? 0) ? 1 : 0
    const rows = plans.update({ id: plan.id }, { finishedAmount, status })
    // whoever produces has set up the line
    const { lineId, scheduleDay, orderNb, materialNb } = plan
    plans.update({ lineId, scheduleDay, orderNb, materialNb, scheduleAmount: 0, status: 0 }, { status: 1 })
    // only the first station of a line knows the place; for the others it is the same
    const store = db.table(Number(body.isFg ?? plan.isFg) === 1 ? '/lg/lgFpInventory' : '/lg/lgSpInventory')
    const place = store.find(body.invId ? { id: body.invId as Id } : { lineId, materialNb })
    if (place) store.update({ id: place.id }, { currentInventory: (place.currentInventory ?? 0) + amount })
    else if (body.invId) throw new Refusal('没有找到库位', 404)
    return { code: 200, rows }
  },

  // what was used is used, also when nobody has told that it was delivered: stock falls below zero then
  'PUT /lg/lgLfs/consume': ({ db, body }) => {
    const feeding = db.table('/lg/lgLfs')
    const rows = itemsOf(body.jsonString).map(({ materialNb, updateAmount, lfSiteSn }) => {
      const row = feeding.find({ mpsId: body.mpsId as Id, materialNb, ...(lfSiteSn != null && { lfSiteSn }) })
      return row ? feeding.update({ id: row.id }, { usedAmount: (row.usedAmount ?? 0) - updateAmount }) : 0
    })
    return { code: 200, rows: total(rows, count => count) }
  },

  'POST /prd/prdLineRmStock/consume': ({ db, body }) => {
    const stocks = db.table('/prd/prdLineRmStock')
    const rows = itemsOf(body.jsonString).map(({ materialNb, updateAmount, lfSiteSn }) => {
      const ofLine = stocks.where({ lineId: body.lineId as Id, materialNb })
      const stock = ofLine.find(row => row.lfSiteSn === lfSiteSn) ?? ofLine[0]
      return stock ? stocks.update({ id: stock.id }, { currentInv: (stock.currentInv ?? 0) + updateAmount }) : 0
    })
    return { code: 200, rows: total(rows, count => count) }
  },

  'GET /lg/lgLfs/shiftPlan': ({ db, query }) => {
    const day = span(query.scheduleDay)
    if (!day) throw new Refusal('请指明日期')
    const trainNb = query.trainNb ?? ''
    const load = loading(db, underwayIn(db))
    const tasks = [...runsToFeed(db, load, trainNb, day), ...stocksToFill(db, load, trainNb)]
    // a second driver has nothing to load of what the first one brings
    const open = underwayIn(db).reduce(without, tasks)
    const loadNow = loading(db)
    const isAsked = ({ id, isFrom }: FeedingTask) => !query.id || (String(id) === query.id && isFrom === query.isFrom)
    const dataSource = open.map(task => ({ ...task, ...loadNow(task.materialNb, Number(task.amount)) }))
    return { code: 200, dataSource: dataSource.filter(task => task.amount > 0 && isAsked(task)) }
  },

  'PUT /lg/lgLfs/supply': ({ db, body }) => {
    const feeding = db.table('/lg/lgLfs')
    const row = feeding.find({ id: body.id as Id })
    if (!row) {
      // its run was moved or cancelled: the driver takes it back, and loads it for the next one
      const returned = underwayIn(db).find(({ amount }) => amount === Number(body.updateAmount))
      underway.set(
        db,
        underwayIn(db).filter(cargo => cargo !== returned),
      )
      throw new Refusal('没有找到配送计划', 404)
    }
    const suppliedAmount = (row.suppliedAmount ?? 0) + arrive(db, row, body.updateAmount)
    return { code: 200, rows: feeding.update({ id: row.id }, { suppliedAmount }) }
  },

  'POST /prd/prdLineRmStock/supply': ({ db, body }) => {
    const stocks = db.table('/prd/prdLineRmStock')
    const stock = stocks.find({ id: body.id as Id })
    if (!stock) throw new Refusal('没有找到线边库位', 404)
    const currentInv = (stock.currentInv ?? 0) + arrive(db, stock, body.updateAmount)
    return { code: 200, rows: stocks.update({ id: stock.id }, { currentInv }) }
  },

  /** The shifts of one person at one line on one day, in minutes. */
  'GET /prd/prdShiftOperator/personalShiftDurance': ({ db, query }) => {
    const day = span(query.SCHEDULE_DAY)
    if (!day) throw new Refusal('请指明日期')
    const own = new Set(
      db
        .table('/prd/prdShiftOperator')
        .where({ userId: query.USER_ID })
        .map(({ shiftId }) => String(shiftId)),
    )
    const dataSource = db
      .table('/prd/prdShiftArrangement')
      .where(({ id, orgId, scheduleDay }) => {
        const time = toTime(scheduleDay)
        return own.has(String(id)) && String(orgId) === query.ORG_ID && time >= day[0] && time < day[1]
      })
      .map(({ shiftStart, shiftEnd }) => ({ durance: Math.round((toTime(shiftEnd) - toTime(shiftStart)) / 60_000) }))
    return { code: 200, dataSource }
  },

  /** A defect is open until somebody has dealt with it. */
  'POST /qa/qaLdr': ({ db, body }) => {
    const { mpsId, materialNb, defectCat } = body as { mpsId?: Id; materialNb?: string; defectCat?: number }
    const isFed = Number(defectCat) === 1 && db.table('/lg/lgLfs').find({ mpsId, materialNb })
    const { id } = db.table('/qa/qaLdr').insert({ status: 0, isPull: isFed ? 1 : 0, ...body })
    return { code: 200, savedId: id }
  },
}
