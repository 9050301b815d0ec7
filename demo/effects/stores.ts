import type { Id } from '../../src/records/fields.ts'
import type { Answer, Context, Effects } from '../effect.ts'
import { Refusal } from '../refusal.ts'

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
    const into = Number(body.updateType) === 1
    const place = into ? places[0] : places.find(({ currentInventory }) => (currentInventory ?? 0) >= amount)
    if (!place) throw new Refusal('库存不足')
    const currentInventory = (place.currentInventory ?? 0) + (into ? amount : -amount)
    return { code: 200, rows: table.update({ id: place.id }, { currentInventory }) }
  }

/** The same path keeps the places themselves; only what says in or out is a movement. */
const moveOrSave = (store: Store) => (context: Context) =>
  'updateType' in context.body ? move(store)(context) : context.next()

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

export const stores: Effects = {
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
}
