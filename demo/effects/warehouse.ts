import { exact, total, type Id } from '../../src/records/fields.ts'
import type { Answer, Context, Effects } from '../effect.ts'
import { unless } from '../late.ts'
import { Refusal } from '../refusal.ts'
import { nameOf } from './goodsReceipt.ts'
import { fullest, leaveStore } from './station.ts'

type Store = '/lg/lgFpInventory' | '/lg/lgSpInventory' | '/lg/lgRbInventory' | '/lg/lgRmInventory' | '/ma/maSparepart'

const amountIn = (body: Context['body']) => {
  const amount = Number(body.drawAmount ?? body.updateAmount)
  if (!(amount > 0)) throw new Refusal('数量必须大于0')
  return amount
}

/** Brings goods into a place (`updateType` 1) or takes them out of it; the place is named by its id or by what lies there. */
const move =
  (store: Store) =>
  ({ db, body }: Context): Answer => {
    const table = db.table(store)
    const amount = amountIn(body)
    const named = ['materialNb', 'lineId', 'locationNb'].filter(field => body[field] != null && body[field] !== '')
    const byId = body.id && body.id !== 'update'
    if (!byId && !body.materialNb) throw new Refusal('请指明物料')
    const places = table.where(place =>
      byId
        ? String(place.id) === String(body.id)
        : named.every(field => String(place[field as 'materialNb']) === String(body[field])),
    )
    if (!places.length) throw new Refusal('没有找到库位', 404)
    const change = ({ id, currentInventory }: (typeof places)[number], by: number) =>
      table.update({ id }, { currentInventory: (currentInventory ?? 0) + by })
    if (Number(body.updateType) === 1) {
      if (byId && body.materialNb && String(body.materialNb) !== places[0]!.materialNb)
        throw new Refusal('该库位现存放其他物料，请刷新')
      return { code: 200, rows: change(places[0]!, amount) }
    }
    if (total(places, place => place.currentInventory) < amount) throw new Refusal('库存不足')
    // from one place if it holds all of it, otherwise from one after the other
    const enough = places.find(place => (place.currentInventory ?? 0) >= amount)
    let rest = amount
    for (const place of enough ? [enough] : places) {
      const taken = Math.min(rest, place.currentInventory ?? 0)
      change(place, -taken)
      rest = exact(rest - taken)
    }
    return { code: 200, rows: 1 }
  }

/** The same path keeps the places themselves; only what says in or out is a movement. */
const moveOrSave = (store: Store) => (context: Context) =>
  'updateType' in context.body ? move(store)(context) : context.next()

/** Who sets up a place names its material, repairs ask for the model: the material's own, or else its number. */
const saveSpare = (context: Context): Answer => {
  if ('updateType' in context.body) return move('/ma/maSparepart')(context)
  const table = context.db.table('/ma/maSparepart')
  const before = table.find({ id: context.body.id as Id })
  const answer = context.next()
  const saved = before?.id ?? answer.savedId
  const place = saved ? table.find({ id: saved }) : undefined
  if (place?.materialNb && (!place.modelMn || place.materialNb !== before?.materialNb)) {
    const { id, materialNb } = place
    const known = table.find(other => other.id !== id && other.materialNb === materialNb && !!other.modelMn)
    table.update({ id }, { modelMn: known?.modelMn ?? materialNb })
  }
  return answer
}

const spare =
  (sign: 1 | -1) =>
  ({ db, user, body }: Context): Answer => {
    const table = db.table('/ma/maSparepart')
    const amount = amountIn(body)
    const place = table.find({ id: body.spareId as Id })
    const left = (place?.currentInventory ?? 0) + sign * amount
    if (!place || left < 0) return { code: 200, rows: 0 }
    if (sign < 0) {
      const { materialNb, materialName } = place
      db.table('/lg/lgCsFlow').insert({ materialNb, materialName, amount, applicatorId: user.id, status: 9 })
    }
    return { code: 200, rows: table.update({ id: place.id }, { currentInventory: left }) }
  }

export const warehouse: Effects = {
  ...Object.fromEntries(
    (
      ['/lg/lgFpInventory', '/lg/lgSpInventory', '/lg/lgRbInventory', '/lg/lgRmInventory', '/ma/maSparepart'] as const
    ).flatMap(store => [
      [`POST ${store}`, moveOrSave(store)],
      [`PUT ${store}`, moveOrSave(store)],
      [`POST ${store}/updateCurrInv`, move(store)],
      [`PUT ${store}/updateCurrInv`, move(store)],
    ]),
  ),
  /** A tugger train loads whatever its lines need, also what the plant makes itself. */
  'PUT /lg/lgRmInventory': context => {
    const { db, body } = context
    const materialNb = String(body.materialNb)
    if (body.id !== 'update') return moveOrSave('/lg/lgRmInventory')(context)
    const isBought = db.table('/lg/lgRmInventory').find({ materialNb })
    const isLoaded = Number(body.updateType) === 0
    if (isLoaded) body.locationNb ??= fullest(db, materialNb).lpSiteSn
    const answer = moveOrSave(isBought ? '/lg/lgRmInventory' : '/lg/lgSpInventory')(context)
    if (isLoaded) leaveStore(db, { materialNb, amount: Number(body.updateAmount) })
    return answer
  },
  'POST /ma/maSparepart': saveSpare,
  'PUT /ma/maSparepart': saveSpare,
  'PUT /ma/maSparepart/draw': spare(-1),
  'PUT /ma/maSparepart/deposit': spare(1),

  /** Repairs look for spare parts under names of their own. */
  'GET /ma/maSparepart': ({ list }) =>
    list('/ma/maSparepart', {
      show: place => ({
        ...place,
        partName: place.partName ?? place.materialName,
        position: place.locationNb,
        inventory: place.currentInventory,
        safetyStock: place.safeInventory,
      }),
    }),

  /** Lending and taking back knows a tool by its number, not by its place. */
  'PUT /lg/lgTjInventory': ({ db, body, next }) => {
    if (body.id) return next()
    const { materialNb, locaStatus } = body as { materialNb?: string; locaStatus?: number }
    const rows = materialNb ? db.table('/lg/lgTjInventory').update({ materialNb }, { locaStatus }) : 0
    if (!rows) throw new Refusal('没有找到该工装', 404)
    return { code: 200, rows }
  },

  'PUT /lg/lgTjFlow': ({ db, body }) => {
    const loans = db.table('/lg/lgTjFlow')
    const loan = loans.find({ id: body.id as Id })
    if (!loan) throw new Refusal('没有找到借用记录', 404)
    // a repeat must not move the day on which the tool came back
    if (loan.isBorrow === Number(body.isBorrow)) return { code: 200, rows: 1 }
    if (loan.isBorrow !== 1) throw new Refusal('该工装已归还或移交')
    return { code: 200, rows: loans.update({ id: loan.id }, { ...body, gmtUpDate: Date.now() }) }
  },

  /** Applications that wait or were refused have taken nothing from the shelf. */
  'GET /lg/lgCsFlow/map': ({ list }) => list('/lg/lgCsFlow', { where: ({ status }) => status === 9 }),

  /** A report is amended, but never emptied. */
  'PUT /lg/lgInvDeviationRecord': context =>
    unless(
      '/lg/lgInvDeviationRecord',
      ({ status }, moves) =>
        [2, 4].includes(status ?? 0) && moves('reason') && !context.body.reason && '该差异已处理完成',
    )(context),
  'POST /lg/lgInvDeviationRecord': context => ({
    code: 200,
    savedId: context.db.table('/lg/lgInvDeviationRecord').insert({ ...context.body, creator: nameOf(context) }).id,
  }),

  'POST /lg/lgCsFlow/apply': context => {
    const { materialNb, materialName, amount } = context.body
    if (!(Number(amount) > 0)) throw new Refusal('数量必须大于0')
    const application = { materialNb, materialName, amount, applicatorId: context.user.id, status: 6 }
    const creator = nameOf(context)
    return { code: 200, savedId: context.db.table('/lg/lgCsFlow').insert({ ...application, creator } as object).id }
  },

  'GET /lg/lgCsFlow/listInclApplicator': ({ db, query }) => {
    const asked = (query.STATUS_ARR ?? '').split(',')
    const names = new Map(db.table('/hr/employee').rows.map(({ userId, realName }) => [String(userId), realName]))
    return {
      code: 200,
      dataSource: db
        .table('/lg/lgCsFlow')
        .where(({ applicatorId, status }) => applicatorId != null && asked.includes(String(status)))
        .map(application => ({ ...application, realName: names.get(String(application.applicatorId)) ?? null })),
    }
  },

  /** The ten materials that take longest to come, with the share of all that time that they have so far. */
  'GET /lg/lgRmInventory/topRepLt': ({ db }) => {
    const places = db.table('/lg/lgRmInventory').rows
    const all = total(places, ({ replenishLt }) => replenishLt)
    let reached = 0
    const dataSource = places
      .toSorted((a, b) => (b.replenishLt ?? 0) - (a.replenishLt ?? 0))
      .slice(0, 10)
      .map(({ materialName, replenishLt }) => {
        reached += replenishLt ?? 0
        return { xValue: materialName, yBarValue: replenishLt ?? 0, yLineValue: all && reached / all }
      })
    return { code: 200, dataSource }
  },
}
