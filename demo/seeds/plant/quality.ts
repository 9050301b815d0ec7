/*
 * For each recipe, writes what is inspected on its product, defects from the line with a scrap row
 * where the result is 2, and samples; then come a defect on a bought part, a catalogue of surface
 * flaws, deviations from stock counts and tool loans. Much of it refers to rows that must exist
 * beforehand: production runs, the stores, the line stock and the tool inventory. A missing run
 * merely leaves a defect without one, whereas a material without line stock stops the seeding with
 * an error.
 */
import type { Seed } from '../../db.ts'
import { backwards, clock, dice } from '../time.ts'
import { materials, recipes } from './goods.ts'
import { lines } from './organisation.ts'
import type { Line } from './organisation.ts'
import { photo } from './pictures.ts'
import { person, staff } from './staff.ts'

/** What is inspected on finished pieces, where a fault shows and what it is called. */
const faults: Record<Line, [type: string, name: string, spec: string, station: string][]> = {
  pump: [
    ['外观', '壳体划伤', '密封面及外露面无划伤', '包装下线'],
    ['性能', '流量不足', '额定流量±5%', '性能测试'],
    ['性能', '噪声超标', '不大于45dB(A)', '性能测试'],
    ['尺寸', '叶轮压装深度超差', '12.0±0.1mm', '叶轮装配'],
    ['功能', '通讯无应答', 'LIN通讯正常', '控制板装配'],
  ],
  motor: [
    ['外观', '端盖磕碰', '无影响装配的磕碰', '电机下线'],
    ['性能', '耐压不合格', '1500V/3s漏电流不大于1mA', '耐压测试'],
    ['性能', '动平衡超差', '不大于0.5g·mm', '转子动平衡'],
    ['功能', '绕组断路', '三相电阻偏差不大于2%', '绕组焊接'],
  ],
}

/** Defects found at the stations, samples taken from the lines, scrap, and what stock counts brought to light. */
export const quality: Seed = db => {
  const { past } = clock(Date.now())
  const { whole, one, chance } = dice(31)

  recipes.forEach(({ product, line, make, children }, kind) => {
    // A recipe with `make` is treated as a pump, one without as a motor; fault list, store table,
    // `isFg` and the sample picture all follow from that.
    const list = make ? faults.pump : faults.motor
    const article = { materialNb: product.nb, materialName: product.name }
    const place = { lineId: line.id, lineName: line.orgName }
    db.table('/qa/qaInspectInfo').insertAll(
      list.map(([insType, insName, insSpec]) => ({ ...article, insType, insName, insSpec })),
    )
    const store = make ? '/lg/lgFpInventory' : '/lg/lgSpInventory'
    for (const days of backwards(12, 240 - 5 * kind)) {
      const [defectType, name, , stationName] = one(list)
      const gmtCreat = past(days, 8.5 + whole(0, 50) / 6)
      const open = days < 2 && kind % 3 === 0
      // Even kinds always get result 2 today, but an open defect drops its result and writes no
      // scrap, so kind 0 has no scrap today while kind 2 does. Otherwise 1 is twice as likely as 2
      // or 3.
      const dealResult = kind % 2 === 0 && days === 0 ? 2 : one([1, 1, 2, 3])
      // Children at cost times amount, plus the cost of `make` if there is one, to one decimal: 2
      // × 1.25 + 4 × 0.52 + 3 = 7.58 becomes 7.6.
      const bomCost =
        Math.round(children.reduce((sum, part) => sum + part.cost * part.amount, make?.cost ?? 0) * 10) / 10
      // the run that it was made in, of those that are still known
      const runs = db.table('/lg/lgMps2').where(run => run.materialNb === product.nb && !!run.finishedAmount)
      // Only defects of today and yesterday are tied to a run, the last one of the product with a
      // finished amount.
      db.table('/qa/qaLdr').insert({
        gmtCreat,
        mpsId: days < 2 ? runs.at(-1)?.id : undefined,
        reporter: staff.find(member => member.line === line && member.station === stationName)?.name,
        ...place,
        stationName,
        materialNb: product.nb,
        materialName: `${product.name}半成品`,
        defectCat: 2,
        defectAmount: 1,
        defectType,
        isFg: make ? 1 : 0,
        invId: db.table(store).find({ materialNb: product.nb })?.id,
        bomCost,
        status: open ? 0 : 1,
        ...(!open && { dealResult, defectDisc: name }),
      })
      if (!open && dealResult === 2)
        db.table('/qa/qaScrap').insert({
          gmtCreat,
          lineId: line.id,
          ...article,
          scrapAmount: 1,
          scrapCash: bomCost / 10,
          defectType,
        })
    }
    for (const days of backwards(8, 200 - 3 * kind)) {
      // Today every third recipe is sure to have a bad sample; on earlier days it is one in five
      // on average.
      const bad = days === 0 ? kind % 3 === 0 : chance(0.2)
      db.table('/qa/qaRcr').insert({
        gmtCreat: past(days, 10 + kind / 2),
        ...place,
        ...article,
        insResult: bad ? '0' : '1',
        ncDisc: bad ? one(list)[1] : null,
        ncNb: bad ? whole(1, 2) : 0,
        sampleSize: 20,
        ncImg: bad ? JSON.stringify([{ url: photo(db, make ? 'pump' : 'motor') }]) : '[]',
        inspector: one(staff.filter(({ title }) => title === '检验员')).name,
      })
    }
  })

  // Found by its exact name: if that material is renamed, reading `housing.station` below throws.
  const housing = materials.find(({ name }) => name === '水泵壳体-60')!
  db.table('/qa/qaLdr').insert({
    gmtCreat: past(0, 9),
    mpsId: db.table('/lg/lgMps2').find(run => run.materialNb === recipes.at(-1)!.product.nb)?.id,
    reporter: person('operator').name,
    lineId: lines.pump.id,
    lineName: lines.pump.orgName,
    stationName: housing.station,
    materialNb: housing.nb,
    materialName: housing.name,
    defectCat: 1,
    defectAmount: 1,
    defectType: '外观',
    isFg: 1,
    lfSiteSn: housing.site,
    bomCost: housing.cost,
    status: 0,
  })

  const flaws: [name: string, description: string, ...pictures: Parameters<typeof photo>[1][]][] = [
    ['划伤', '表面线状伤痕，指甲划过有手感', 'scratch', 'pump'],
    ['磕碰', '边角凹陷或缺损，常见于周转过程', 'dent', 'motor'],
    ['砂眼', '压铸件表面针孔，密封面不允许存在', 'pinholes', 'largePump'],
    ['漆面起泡', '涂层局部鼓起，按压可破裂', 'blisters'],
    ['标签歪斜', '标签与基准线偏差大于1mm', 'skewedLabel'],
  ]
  db.table('/qa/qaSurfaceFlaw').insertAll(
    flaws.map(([flawName, flawDisc, ...pictures], place) => ({
      gmtCreat: past(20 * (place + 1), 10),
      flawName,
      flawDisc,
      flawPic: JSON.stringify(pictures.map(picture => ({ url: photo(db, picture) }))),
    })),
  )

  // each store is counted by turns; every third place did not hold what the books say
  const deviations = db.table('/lg/lgInvDeviationRecord')
  const reasons = ['漏扫出库码', '上架时放错库位', '发料时多拿一包']
  // Only turns divisible by three are recorded. Even turns are short and odd ones in surplus; the
  // status is 1 or 3, plus 1 when solved. Turn 6 lacks 2 pieces, dates from 30 days ago and is
  // unsolved, so it gets 1; turn 9 has 5 too many, dates from today and is solved, so it gets 4.
  const count = (locationNb: string, materialNb: string, materialName: string, systemAmount: number, turn: number) => {
    if (turn % 3) return
    const short = turn % 2 === 0
    const solved = turn % 4 < 2
    deviations.insert({
      gmtCreat: past(turn % 2 ? 0 : (turn * 5) % 40, 14),
      locationNb,
      materialNb,
      materialName,
      systemAmount,
      checkedAmount: systemAmount + (short ? -1 : 1) * (1 + (turn % 5)),
      status: (short ? 1 : 3) + (solved ? 1 : 0),
      creator: person('store').name,
      ...(solved && {
        reason: reasons[turn % reasons.length],
        action: '核对出入库记录后调整账面数量',
        preventMeasure: '出入库必须扫码，班后抽盘两个库位',
      }),
    })
  }
  const counted = [
    '/lg/lgFpInventory',
    '/lg/lgSpInventory',
    '/lg/lgRmInventory',
    '/lg/lgRbInventory',
    '/ma/maSparepart',
  ] as const
  // `turn` restarts for each store, so the first place in every one of them has a deviation.
  for (const store of counted)
    db.table(store).rows.forEach((place, turn) =>
      count(place.locationNb!, place.materialNb!, place.materialName!, place.currentInventory!, turn),
    )
  materials.forEach((part, turn) => {
    const { currentInv } = db.table('/prd/prdLineRmStock').find({ lfSiteSn: part.site })!
    count(String(part.site), part.nb, part.name, currentInv!, turn)
  })

  // a tool is fetched for a line, and some are still out
  const borrowers = (['leader', 'repair', 'operator', 'store', 'engineer'] as const).map(person)
  db.table('/lg/lgTjInventory').rows.forEach(({ materialNb, materialName, locaStatus }, turn) => {
    const loan = (borrower = borrowers[turn % borrowers.length]!) => ({
      materialNb,
      materialName,
      orgName: (borrower.line ?? lines.pump).orgName,
      operator: borrower.name,
      operatorId: borrower.userId,
    })
    const loans = db.table('/lg/lgTjFlow')
    // Every tool has one finished loan of four days, a day further back for each tool.
    loans.insert({ ...loan(), gmtCreat: past(25 + turn, 8), isBorrow: 0, gmtUpDate: past(21 + turn, 16) })
    // These tools get a second loan, open since yesterday. Its borrower is chosen by the number of
    // open loans so far rather than by `turn`, so that open loans go round all five people.
    if (locaStatus === 2)
      loans.insert({
        ...loan(borrowers[loans.where({ isBorrow: 1 }).length % borrowers.length]),
        gmtCreat: past(1, 8),
        isBorrow: 1,
      })
  })
}
