import type { Seed } from '../../db.ts'
import { instructions, setUpStations } from './engineering.ts'
import { materials } from './goods.ts'
import { lines } from './organisation.ts'
import { pricesOf } from './payroll.ts'

const bought = (name: string) => materials.find(part => part.name === name)!

export const pump = { nb: '10007', name: '电子水泵EWP-300（定制）', unit: '台', price: 420 }
const motor = { nb: '20004', name: '无刷电机BM-300', unit: '台', cost: 84 }
const rotor = { nb: '20014', name: '转子总成RT-300', unit: '件', cost: 22.5 }

/** Rotors pass the other stations of their line untouched. */
const rotorWork: typeof instructions = {
  ...Object.fromEntries(lines.motor.stations.map(station => [station, [5, '转子总成在本工位无需作业，直接下传']])),
  定子压装: [20, '1. 将转子铁芯放入压装治具\n2. 插入转轴，双手按启动\n3. 检查轴伸长度32±0.1mm'],
  转子动平衡: [20, '1. 将磁钢压入转子铁芯\n2. 装入测量夹头，按提示位置去重\n3. 剩余不平衡量不大于0.5g·mm为合格'],
}

const made = [
  { product: pump, line: lines.pump, consumer: null, ct: 60, fglt: 30, setUpTime: 30 },
  { product: motor, line: lines.motor, consumer: lines.pump, ct: 50, fglt: 25, setUpTime: 20 },
  { product: rotor, line: lines.motor, consumer: lines.motor, ct: 20, fglt: 10, setUpTime: 10 },
]

const needs = [
  { parent: pump, line: lines.pump, opName: '电机装入', child: motor, isMade: 1 },
  { parent: pump, line: lines.pump, opName: '壳体上线', child: bought('水泵壳体-200') },
  { parent: pump, line: lines.pump, opName: '控制板装配', child: bought('控制板-200'), inStock: 0 },
  { parent: motor, line: lines.motor, opName: '电机合装', child: rotor, isMade: 1 },
  { parent: motor, line: lines.motor, opName: '定子压装', child: bought('定子铁芯-200') },
  { parent: rotor, line: lines.motor, opName: '转子动平衡', child: bought('转子磁钢-200') },
]

/**
 * The product that shows how orders are planned through three levels of parts. Nothing of it lies in stock: each order
 * has its motors and their rotors made for it.
 */
export const madeToOrder: Seed = db => {
  made.forEach(({ product, line, consumer, ...times }, place) => {
    const ofLine = { lineId: line.id, lineName: line.orgName }
    const article = { materialNb: product.nb, materialName: product.name, unit: product.unit }
    db.table('/prd/prdProductLineInfo').insert({
      ...ofLine,
      ...article,
      consumerId: consumer?.id ?? null,
      mpsOrder: 20 + place,
      status: 1,
      fstWipRatio: 1,
      ...times,
    })
    db.table(consumer ? '/lg/lgSpInventory' : '/lg/lgFpInventory').insert({
      ...ofLine,
      ...article,
      locationNb: `${consumer ? 'B' : 'C'}-09-0${place + 1}`,
      maxInventory: 200,
      safeInventory: 0,
      currentInventory: 0,
      replenishStrategy: 0,
    })
    setUpStations(db, product, line, consumer ? 'motor' : 'largePump', product === rotor ? rotorWork : undefined)
    db.table('/hr/hrWageUnitPrice').insertAll(pricesOf(product, line))
  })
  db.table('/prd/prdBom').insertAll(
    needs.map(({ parent, line, opName, child, isMade = 0, inStock = 1 - isMade }, place) => ({
      lineId: line.id,
      parentNb: parent.nb,
      parentName: parent.name,
      opName,
      isFirstOp: opName === line.stations[0] ? 1 : 0,
      childNb: child.nb,
      childName: child.name,
      childAmount: 1,
      childUnit: child.unit,
      childBomCost: child.cost,
      isDirMt: 1,
      isChildMake: isMade,
      hasChildStock: inStock,
      hasLrs: inStock,
      childDeliveryLt: 30,
      trainNb: line === lines.pump ? '2' : '1',
      lfSiteSn: line.id * 100 + 91 + place,
      siteMaxStock: 200,
      siteSafetyStock: 40,
    })),
  )
}
