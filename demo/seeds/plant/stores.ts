/*
 * Fills the inventory tables with a state that comes out the same at every start. Each list of
 * goods is mapped to rows, and the place of an article in its list usually decides where it lies
 * and how much of it there is, so reordering a list changes the rows. A few helpers give the
 * columns that several tables share. Only the tools draw on dice, with a fixed seed.
 */
import type { Seed } from '../../db.ts'
import { dice } from '../time.ts'
import { materials, motors, pumps, suppliers } from './goods.ts'
import { wearParts } from './machines.ts'
import { lines } from './organisation.ts'
import { photo } from './pictures.ts'

/** What the maintenance store holds besides the parts of machines. */
const supplies = [
  { name: '防静电手套', unit: '双', stock: 320, safe: 100, max: 500 },
  { name: '无尘布', unit: '包', stock: 46, safe: 20, max: 80 },
  { name: '导热硅脂', unit: '支', stock: 8, safe: 10, max: 40 },
  { name: '螺纹紧固胶', unit: '瓶', stock: 15, safe: 6, max: 20 },
  { name: '润滑脂', unit: '桶', stock: 4, safe: 2, max: 6 },
  { name: '无水乙醇', unit: '瓶', stock: 22, safe: 8, max: 24 },
  { name: '封箱胶带', unit: '卷', stock: 132, safe: 40, max: 120 },
  { name: '标签碳带', unit: '卷', stock: 18, safe: 10, max: 30 },
]

/**
 * Wear parts come first and the numbers follow the place, so one more wear part moves the number
 * of every supply. An undefined model later leaves out the part columns.
 */
export const consumables = [
  ...Object.entries(wearParts).map(([name, { model, stock, safe, max }]) => ({
    name,
    unit: '件',
    model,
    stock,
    safe,
    max,
  })),
  ...supplies.map(supply => ({ ...supply, model: undefined })),
].map((article, place) => ({ ...article, nb: `${40001 + place}` }))

const tools = ['壳体定位工装', '叶轮热压头', '电机合装治具', '轴承压头', '定子压装底座', '耐压测试夹具', '水嘴密封堵头']

/** Most places hold a fair amount; a few are too full and a few nearly empty. */
const filled = (place: number, max: number, safe: number) => {
  // Asked first, so place 31, which fits both rules, is too full rather than nearly empty.
  if (place % 7 === 3) return Math.round(max * 1.12)
  if (place % 5 === 1) return Math.round(safe * 0.6)
  // The share above the safety stock runs from 0.25 to 0.84. Place 2 with a maximum of 300 and a
  // safety stock of 60: 74 % 60 is 14, so 60 + 240 * 0.39 gives 154.
  return Math.round(safe + (max - safe) * (0.25 + ((place * 37) % 60) / 100))
}

/**
 * Places count from zero, six to a section: place 7 in row A is A-02-02.
 */
const shelf = (row: string, place: number) =>
  `${row}-${String(Math.floor(place / 6) + 1).padStart(2, '0')}-${String((place % 6) + 1).padStart(2, '0')}`

/** The places of all seven stores. */
export const stores: Seed = db => {
  const limits = (place: number, maxInventory: number, safeInventory: number) => ({
    maxInventory,
    safeInventory,
    currentInventory: filled(place, maxInventory, safeInventory),
  })
  const article = ({ nb, name, unit }: { nb: string; name: string; unit: string }) => ({
    materialNb: nb,
    materialName: name,
    unit,
  })

  db.table('/lg/lgFpInventory').insertAll(
    [...pumps, ...pumps].map((pump, place) => ({
      locationNb: shelf('C', place),
      lineId: lines.pump.id,
      lineName: lines.pump.orgName,
      ...article(pump),
      ...limits(place, 300, 60),
      replenishStrategy: place % 2,
      replenishLt: 480,
    })),
  )
  // Each motor has two places, as each pump has above. The shift by one gives this store another
  // pattern of full and empty places.
  db.table('/lg/lgSpInventory').insertAll(
    [...motors, ...motors].map((motor, place) => ({
      locationNb: shelf('B', place),
      lineId: lines.motor.id,
      lineName: lines.motor.orgName,
      ...article(motor),
      ...limits(place + 1, 400, 80),
      bbbCount: 40,
      replenishStrategy: 1,
      replenishLt: 120,
    })),
  )
  // Spreading false adds no column, so only castings get a photo. The lead time is 1440 times 1 to
  // 14: place 3 gives 1 + 15 % 14, so 2880.
  db.table('/lg/lgRmInventory').insertAll(
    materials.map((part, place) => ({
      locationNb: shelf('A', place),
      supplierId: part.supplierId,
      supplierName: suppliers[part.supplier],
      ...article(part),
      ...(part.supplier === 'castings' && { materialUrl: photo(db, part.line === 'pump' ? 'smallPump' : 'motor') }),
      ...limits(place, part.unit === '件' ? 3000 : part.unit === '颗' ? 20000 : 600, part.unit === '颗' ? 4000 : 150),
      replenishStrategy: part.sizes ? 0 : 1,
      replenishLt: 1440 * (1 + ((place * 5) % 14)),
    })),
  )
  db.table('/lg/lgRbInventory').insertAll(
    pumps.map((pump, place) => ({
      locationNb: shelf('R', place),
      lineName: lines.pump.orgName,
      ...article(pump),
      ...limits(place, 50, 20),
    })),
  )
  db.table('/prd/prdLineRmStock').insertAll(
    materials.map((part, place) => {
      const line = lines[part.line]
      // An amount below 1 counts as 1: 0.5 gives 200 with a safety stock of 40, 4 gives 800 with
      // 160.
      const maxInv = Math.ceil(200 * Math.max(1, part.amount))
      const safeInv = maxInv / 5
      return {
        lineId: line.id,
        ...article(part),
        maxInv,
        safeInv,
        currentInv: filled(place + 2, maxInv, safeInv),
        lfSiteSn: part.site,
        lpSiteSn: place + 1,
        trainNb: part.line === 'pump' ? '2' : '1',
      }
    }),
  )
  db.table('/ma/maSparepart').insertAll(
    consumables.map(({ stock, safe, max, model, ...rest }, place) => ({
      locationNb: shelf('E', place),
      ...article(rest),
      maxInventory: max,
      safeInventory: safe,
      currentInventory: stock,
      replenishStrategy: 1,
      replenishLt: 2880,
      ...(model && { partName: rest.name, modelMn: model }),
    })),
  )
  // Drawn only for the second of each tool; capped at 2, whole(1, 3) gives 1 in about a third of
  // the cases and 2 otherwise.
  const { whole } = dice(3)
  db.table('/lg/lgTjInventory').insertAll(
    tools.flatMap((name, kind) =>
      [1, 2].map(turn => ({
        locationNb: shelf('T', kind * 2 + turn - 1),
        materialNb: `${50000 + kind * 10 + turn}`,
        materialName: `${name}${turn}号`,
        funcStatus: kind === 3 && turn === 1 ? 2 : kind === 5 && turn === 2 ? 3 : 1,
        locaStatus: turn === 1 ? 1 : Math.min(2, whole(1, 3)),
      })),
    ),
  )
}
