/*
 * Fills the purchasing tables step by step: suppliers and their offers, then orders with receipts
 * and inspections, then what the workshops drew from the store and what is demanded now. `order`
 * does most of the work: one call writes the order and, if goods came, a receipt that carries its
 * number and the inspection rows. Receipts of consumables and withdrawals share one flow table and
 * differ by status. The demands take their order numbers from the last three sales orders, so at
 * least three must already be there.
 */
import type { Db, Seed } from '../../db.ts'
import { backwards, clock, compact, day, dice } from '../time.ts'
import { materials, suppliers } from './goods.ts'
import type { Material } from './goods.ts'
import { photo } from './pictures.ts'
import { person, staff } from './staff.ts'
import { consumables } from './stores.ts'

/** What is inspected on each kind of part, and what can be wrong with it. */
const inspections: Record<Material['supplier'], [type: string, item: string, spec: string, wrong: string][]> = {
  castings: [
    ['外观', '砂眼与磕碰', '密封面无砂眼，其他面直径不大于0.5mm', '密封面有砂眼'],
    ['尺寸', '安装孔间距', '62±0.1mm', '孔距偏大0.15mm'],
  ],
  magnets: [
    ['外观', '表面镀层', '无起泡、脱落', '镀层局部脱落'],
    ['性能', '表面磁通', '不小于320mT', '磁通偏低'],
  ],
  electronics: [
    ['外观', '焊点', '饱满光亮，无虚焊', '引脚虚焊'],
    ['性能', '静态电流', '不大于15mA', '静态电流超标'],
  ],
  standard: [
    ['外观', '锈蚀与毛刺', '无锈蚀、无毛刺', '表面有锈点'],
    ['尺寸', '公差', '符合图纸要求', '外径超差'],
  ],
  rubber: [
    ['外观', '飞边与缺料', '飞边不大于0.1mm，无缺料', '飞边过大'],
    ['尺寸', '线径', '2.4±0.08mm', '线径偏小'],
  ],
  packaging: [['外观', '印刷与折痕', '字迹清晰，折痕整齐', '字迹模糊']],
  tools: [
    ['外观', '包装', '完好无破损', '包装破损'],
    ['规格', '型号', '与订单一致', '型号不符'],
  ],
}

const flaws = {
  castings: 'pinholes',
  magnets: 'blisters',
  electronics: 'dent',
  standard: 'scratch',
  rubber: 'dent',
  packaging: 'skewedLabel',
  tools: 'skewedLabel',
} as const

const hour = 3_600_000
/** What codes for the store desk are made of. */
const signs = [...'0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz']

/**
 * Common shape of materials and store consumables, so that `order` can take both. Whatever is
 * supplied by `tools` must have `max`, because its order amount is a share of it; without a
 * `model` it is also exempt from inspection.
 */
type Bought = Pick<Material, 'nb' | 'name' | 'unit' | 'cost' | 'supplier' | 'supplierName'> & {
  model?: string
  max?: number
}

/** What the maintenance store orders. */
const supplies: Bought[] = consumables.map((article, place) => ({
  ...article,
  cost: 6 + 9 * (place % 7),
  supplier: 'tools',
  supplierName: suppliers.tools,
}))

/** Who supplies what on which terms, and what is inspected when it comes. */
const contract = (db: Db, gmtCreat: number) => {
  // Both lists are matched to `suppliers` by position. After-sales contacts come from the same
  // names shifted by three: supplier 0 reads `at(-3)`, index 4 of seven, so nobody holds both
  // roles for one supplier.
  const cities = ['宁波市', '赣州市', '深圳市', '温州市', '杭州市', '嘉兴市', '嘉兴市']
  const names = ['吕先生', '施女士', '方先生', '任女士', '卫先生', '夏女士', '钱先生']
  db.table('/pur/purSupplierInfo').insertAll(
    Object.values(suppliers).map((supplierName, place) => ({
      id: place + 1,
      gmtCreat,
      supplierName,
      supplierAddress: `${cities[place]}工业园区兴业路${place * 6 + 8}号`,
      salesman: names[place],
      saleMobile: `138000002${String(place).padStart(2, '0')}`,
      saleEmail: `sales${place + 1}@example.com`,
      afterSaleMan: names.at(place - 3),
      afterSaleMobile: `138000003${String(place).padStart(2, '0')}`,
      afterSaleEmail: `service${place + 1}@example.com`,
      banker: '工业园区支行',
      bankAccount: `62220000000000${String(place).padStart(2, '0')}`,
      orgCode: `9133000000000000${place + 10}`,
    })),
  )
  db.table('/qa/qaInspectType').insertAll(['外观', '尺寸', '性能', '功能'].map(insType => ({ insType })))
  // One day in milliseconds, the same tolerance that `order` applies when it sorts receipts into
  // early, punctual and late.
  db.table('/kpi/kpiRule').insert({ ruleName: 'tolerance_otd', ruleValue: day })
  materials.forEach((part, kind) => {
    const article = { materialNb: part.nb, materialName: part.name }
    const offer = {
      gmtCreat,
      supplierId: part.supplierId,
      ...article,
      supplyClass: ['A', 'B', 'C'][kind % 3],
      unitPrice: part.cost,
      unit: part.unit,
      leadTime: 24 * (3 + (kind % 10)),
      capacityPerMonth: 20000,
      insExempted: exempted(part),
      imgUrl: part.line === 'motor' && part.power ? photo(db, 'motor') : null,
    }
    // who cannot wait pays more
    const urgent = { supplierId: supplierIds.tools, supplyClass: 'C', leadTime: 24, capacityPerMonth: 3000 }
    // 15% on top, rounded to two decimals: 12.5 × 115 = 1437.5 becomes 1438, which gives 14.38.
    const unitPrice = Math.round(part.cost * 115) / 100
    // `urgent` must be spread after `offer` to replace supplier, class, lead time and capacity;
    // the exemption stays that of the part itself.
    db.table('/pur/purQcccd').insertAll([offer, { ...offer, ...urgent, unitPrice, imgUrl: null }])
    db.table('/qa/qaInspectInfo').insertAll(
      inspections[part.supplier].map(([insType, insName, insSpec]) => ({ ...article, insType, insName, insSpec })),
    )
  })
}
/**
 * Ids are position plus one, as `contract` assigns them, so both must follow the key order of
 * `suppliers`. The constant may stand below `contract` because that runs only once `purchasing` is
 * called.
 */
const supplierIds = { tools: Object.keys(suppliers).indexOf('tools') + 1 }
/** Of what the maintenance store buys only parts of machines are looked at. */
const exempted = ({ supplier, model }: Bought) => (supplier === 'packaging' || (supplier === 'tools' && !model) ? 1 : 0)

/** Suppliers with their terms, the orders of a year, what came on them and what the workshops fetched. */
export const purchasing: Seed = db => {
  const { at, past, midnight } = clock(Date.now())
  const { whole, chance } = dice(23)
  const { one } = dice(29)
  contract(db, at(400, 9))

  // Without `came` the order is still open and nothing else is written. `partly` means that 60%
  // arrived, `stored` that the goods are already put away, and `found` that the inspection turned
  // something up.
  const order = (
    part: Bought,
    ordered: number,
    due: number,
    came?: { at: number; partly: boolean; stored: boolean; found?: 'undecided' | 'refused' },
  ) => {
    const article = { materialNb: part.nb, materialName: part.name }
    const isSupply = part.supplier === 'tools'
    // Consumables: 10 to 60% of `max`, rounded up, so a `max` of 25 and a draw of 30 give 8. Other
    // parts come in multiples of 50, or of 500 when the unit is 颗.
    const purAmount = isSupply
      ? Math.ceil((part.max! * whole(10, 60)) / 100)
      : whole(10, 60) * (part.unit === '颗' ? 500 : 50)
    // Goods are expected at 9:30 on the due day while `due` is midnight, hence the 9.5 hours.
    // Three days early gives punctuality 1 and three days late 3; exactly one day either way still
    // counts as punctual, 2.
    const late = came ? came.at - due - 9.5 * hour : 0
    const punctuality = late < -day ? 1 : late > day ? 3 : 2
    const recievedAmount = came?.partly ? Math.round(purAmount * 0.6) : purAmount
    // The serial number counts the whole table, not the day, so it has to be taken before the
    // insert below.
    const purOrderNb = `CG${compact(ordered)}${String(db.table('/pur/purOrder').rows.length + 1).padStart(3, '0')}`
    db.table('/pur/purOrder').insert({
      gmtCreat: ordered,
      purOrderNb,
      supplierName: part.supplierName,
      ...article,
      purAmount,
      unit: part.unit,
      unitPrice: part.cost,
      arriveDate: due,
      insExempted: exempted(part),
      paymentStatus: ordered < at(90, 0) ? 1 : 0,
      // as a receipt leaves it: what begins on time and stays incomplete counts as late
      status: !came ? 0 : !came.partly ? punctuality + 3 : punctuality === 1 ? 1 : 3,
      depositAmount: came?.stored ? recievedAmount : 0,
      returnAmount: 0,
    })
    if (!came) return
    const inspected = came.stored || !!came.found || chance(0.5)
    const released = exempted(part) || (inspected && !came.found)
    // The status is tested from the furthest step down: stored 2, released 1, refused 4, and 0 for
    // goods not yet inspected or undecided.
    const delivery = db.table(isSupply ? '/lg/lgCsFlow' : '/lg/lgRmFlow').insert({
      gmtCreat: came.at,
      supplier: part.supplierName,
      ...article,
      orderNb: purOrderNb,
      recievedAmount,
      isOntime: punctuality === 2 ? 1 : 0,
      status: came.stored ? 2 : released ? 1 : came.found === 'refused' ? 4 : 0,
      creator: person('store').name,
    })
    if (exempted(part)) return
    inspections[part.supplier].forEach(([insType, insName, insSpec, wrong], place) => {
      const bad = came.found ? place === 0 : chance(0.25)
      // Spreading `false` adds nothing, so a row that awaits its inspection has no result fields
      // at all.
      db.table('/qa/qaIir').insert({
        gmtCreat: came.at,
        rmFlowId: isSupply ? null : delivery.id,
        supplier: part.supplierName,
        ...article,
        insType,
        insName,
        insSpec,
        ...(inspected && {
          insResult: bad ? '0' : '1',
          ncDisc: bad ? wrong : null,
          ncNb: bad ? whole(1, 4) : 0,
          sampleSize: 32,
          insImg: JSON.stringify(came.found && bad ? [{ url: photo(db, flaws[part.supplier]) }] : []),
        }),
      })
    })
  }

  // Three past orders per article and a current one. `kind` restarts at 0 for the supplies;
  // subtracting it keeps the past orders of one list from all falling on the same day.
  const plans = [materials, supplies].flatMap((articles: Bought[]) =>
    articles.flatMap((part, kind) => [
      ...[280, 160, 60].map((days, turn) => ({ part, kind, days: days - kind, turn })),
      { part, kind, days: kind % 5 ? 6 : 0, turn: 3 },
    ]),
  )
  // Oldest first, so that order numbers rise with the date. In every group of five articles, the
  // current order of the first came today with a finding, the next two arrived this morning
  // without one, and the last two are still expected.
  for (const { part, kind, days, turn } of plans.toSorted((a, b) => b.days - a.days)) {
    const due = midnight(days - 7)
    if (turn < 3) {
      // Article 1 in turn 2 reads index 3: ordered 59 days ago and due 52 days ago, it came 49
      // days ago.
      const delay = [0, 0, -3, 3][(kind + turn) % 4]!
      order(part, at(days, 10), due, {
        at: due + delay * day + 9.5 * hour,
        partly: (kind + turn) % 6 === 0,
        stored: true,
      })
    } else if (days === 0)
      // wanted urgently this morning and already here
      order(part, past(0, 7), due, {
        at: past(0, 9.5),
        partly: kind % 2 === 0,
        stored: false,
        found: kind % 2 ? 'refused' : 'undecided',
      })
    else if (kind % 5 < 3) order(part, at(days, 10), midnight(0), { at: past(0, 9), partly: false, stored: false })
    else order(part, at(days, 10), midnight(-1 - (kind % 4)))
  }

  // what the workshops fetch from the store each month, and this morning
  const fetchers = staff.filter(({ title }) => title === '班组长' || title === '维修技师')
  const articles = [...consumables, ...materials]
  articles.forEach(({ nb, name }, kind) => {
    for (const days of backwards(12, 330)) {
      const applicant = fetchers[(kind + days) % fetchers.length]!
      db.table('/lg/lgCsFlow').insert({
        gmtCreat: past(days, 8 + (kind % 4) / 4),
        materialNb: nb,
        materialName: name,
        amount: whole(1, 12),
        applicatorId: applicant.userId,
        creator: applicant.name,
        status: 9,
        randomCode: Array.from({ length: 6 }, () => one(signs)).join(''),
      })
    }
  })
  // Three requests of this morning, each by another person, so there must be at least three
  // fetchers.
  db.table('/lg/lgCsFlow').insertAll(
    consumables.slice(0, 3).map(({ nb, name }, place) => ({
      gmtCreat: past(0, 9),
      materialNb: nb,
      materialName: name,
      amount: place + 1,
      applicatorId: fetchers[place]!.userId,
      creator: fetchers[place]!.name,
      status: place ? 6 : 7,
    })),
  )
  // one, two or three demands of a material; what fills up the stock belongs to no sales order
  db.table('/pur/purDemand').insertAll(
    materials.slice(4, 11).flatMap((part, place) =>
      Array.from({ length: 1 + (place % 3) }, (_, turn) => ({
        gmtCreat: past(1, 15),
        customerOrderNb: turn < 2 ? db.table('/sale/saleOrder').rows.at(-1 - ((place + turn) % 3))!.orderNb : null,
        materialNb: part.nb,
        materialName: part.name,
        volume: (place + turn + 2) * 100,
        deadline: midnight(-6 - place - turn),
        unit: part.unit,
        status: 0,
      })),
    ),
  )
}
