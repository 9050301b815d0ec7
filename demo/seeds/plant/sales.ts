/*
 * Adds five customers, a series of orders for each pump and three complaints that point at orders
 * just inserted. Orders go in oldest first, so that their serial numbers and their position in the
 * table follow the date; the purchasing seed later reads the last three rows for its demands.
 */
import type { Seed } from '../../db.ts'
import { backwards, clock, compact, day, dice } from '../time.ts'
import { pumps } from './goods.ts'
import { person } from './staff.ts'

/**
 * `truck` is also the base of two other values: 540 gives 1080 for the train and 3240 for the sea,
 * while air is a flat 360.
 */
const customers = [
  { name: '星驰新能源汽车有限公司', short: '星驰汽车', english: 'Xingchi EV', city: '合肥市', truck: 540 },
  { name: '远帆客车股份有限公司', short: '远帆客车', english: 'Yuanfan Bus', city: '郑州市', truck: 840 },
  { name: '北川储能技术有限公司', short: '北川储能', english: 'Beichuan Energy', city: '宁波市', truck: 180 },
  { name: '蓝湾热管理系统有限公司', short: '蓝湾热管理', english: 'Lanwan Thermal', city: '苏州市', truck: 120 },
  { name: '凌峰商用车有限公司', short: '凌峰商用车', english: 'Lingfeng Trucks', city: '武汉市', truck: 780 },
]

/** Customers, their orders of a year and what they complained about. */
export const sales: Seed = db => {
  const { at, past, midnight, now } = clock(Date.now())
  const { whole, one } = dice(11)
  db.table('/sale/saleCustomer').insertAll(
    customers.map(({ name, short, english, city, truck }, place) => ({
      customerName: name,
      customerSname: short,
      customerEname: english,
      customerAddress: `${city}经济开发区创新路${18 + place * 20}号`,
      purchasor: ['王经理', '张经理', '李经理', '陈经理', '刘经理'][place]!,
      customerPhoneNb: `138000001${String(place).padStart(2, '0')}`,
      customerEmail: `purchase${place + 1}@example.com`,
      truckSlt: truck,
      trainSlt: truck * 2,
      airSlt: 360,
      seaSlt: truck * 6,
      minFixedSheepTime: 8 * 3600,
      maxFixedSheepTime: 18 * 3600,
      currency: '人民币',
      payAgreement: place % 2 ? '月结60天' : '月结30天',
    })),
  )
  // A 28 becomes 27, 28, 29 or 30 depending on the pump, while a 0 stays 0.
  const orders = pumps.flatMap((pump, kind) =>
    // not all on the same days, but each today
    backwards(40, 364).map(days => ({ pump, days: days && days - 1 + (kind % 4) })),
  )
  orders
    .toSorted((a, b) => b.days - a.days)
    .forEach(({ pump, days }, place) => {
      const ordered = past(days, 9 + (place % 7))
      const shipDate = midnight(days) + whole(10, 25) * day
      const shipped = shipDate < now
      // Shipping takes at least 10 days, so an order from the last three days cannot have shipped
      // and gets 0. One from 5 days ago gets 1, and one from 30 days ago 2, since 25 days is the
      // longest.
      const status = shipped ? 2 : days > 3 ? 1 : 0
      const customer = one(customers)
      db.table('/sale/saleOrder').insert({
        gmtCreat: ordered,
        orderNb: `XS${compact(ordered)}${String(place + 1).padStart(3, '0')}`,
        customerName: customer.name,
        materialNb: pump.nb,
        materialName: pump.name,
        orderVolume: whole(4, 30) * 20,
        unit: pump.unit,
        unitPrice: Math.round(pump.price * 1000),
        shipDate,
        arriveDate: shipDate + day,
        status,
        // who let it be planned automatically
        salesManId: status ? person('planner').userId : null,
        paymentStatus: days > 75 ? 1 : 0,
      })
    })
  db.table('/sale/saleCustomerComplaint').insertAll(
    [
      { ccType: 2, ccTitle: '水泵异响', ccDics: '装车后怠速时有“嗡嗡”声，共3台', ccClaim: 1200, status: 2 },
      {
        ccType: 4,
        ccTitle: '到货延迟一天',
        ccDics: '约定周一到货，实际周二到货，影响装车计划',
        ccClaim: 5000,
        status: 1,
      },
      { ccType: 2, ccTitle: '接插件松动', ccDics: '来料检验发现2台接插件卡扣未到位', ccClaim: 0, status: 0 },
    ].map((complaint, place) => {
      // Reads rows 150, 175 and 200, so there must be at least 201 orders; otherwise the
      // destructuring below throws.
      const order = db.table('/sale/saleOrder').rows[150 + place * 25]!
      const { name, userId } = person(complaint.ccType === 2 ? 'quality' : 'planner')
      const { customerName, orderNb } = order
      // 60, 32 and 4 days ago, so the complaint with the lowest status is also the latest.
      const gmtCreat = at(60 - place * 28, 14)
      return { ...complaint, gmtCreat, customerName, orderNb, responder: name, responderId: userId }
    }),
  )
}
