/*
 * Plans a few line stops, then turns up to three orders into today's shipments. Inventory, orders
 * and customers must already be there, since orders are picked by comparing them with the stock
 * and addresses are copied from the customers.
 */
import type { Seed } from '../../db.ts'
import { clock, day as oneDay } from '../time.ts'
import { lines } from './organisation.ts'

/** What stops the lines these days, and what the store loads today. */
export const board: Seed = db => {
  const { at, midnight } = clock(Date.now())
  // Days count backwards, so -3 lies three days ahead. Lengths are stored in seconds: 30 minutes
  // become 1800.
  db.table('/lg/lgMps2').insertAll(
    [
      { line: lines.pump, day: 0, scheduleType: 4, minutes: 30, prdSequence: 21 },
      { line: lines.motor, day: -3, scheduleType: 2, minutes: 90, prdSequence: 0 },
      { line: lines.pump, day: -5, scheduleType: 3, minutes: 120, prdSequence: 21 },
    ].map(({ line, day, minutes, ...stop }) => ({
      lineId: line.id,
      lineName: line.orgName,
      scheduleDay: midnight(day),
      scheduleLength: 60 * minutes,
      status: 0,
      ...stop,
    })),
  )

  // A material may lie in several places, so their stock is added up; a place without a figure
  // counts as zero.
  const stockOf = (materialNb: unknown) =>
    db
      .table('/lg/lgFpInventory')
      .rows.filter(place => place.materialNb === materialNb)
      .reduce((sum, { currentInventory }) => sum + (currentInventory ?? 0), 0)
  db.table('/sale/saleOrder')
    .where(({ status, materialNb, orderVolume }) => status === 2 && (orderVolume ?? 0) <= stockOf(materialNb))
    .toSorted((a, b) => Number(b.shipDate) - Number(a.shipDate))
    .slice(0, 3)
    .forEach(({ id, customerName }, place) => {
      // the first truck has left, the others are waited for
      const status = place ? 1 : 2
      // The picking is complete before the first update, so the new dates and statuses cannot
      // change which orders are chosen.
      db.table('/sale/saleOrder').update({ id }, { shipDate: midnight(0), arriveDate: midnight(0) + oneDay, status })
      // nobody has ordered the last one yet
      if (place === 2) return
      const customer = db.table('/sale/saleCustomer').find({ customerName })
      // Loading starts at 8 for the first truck and at 14 for the second.
      db.table('/lg/lgFreight').insert({
        orderId: id,
        destination: customer?.customerAddress,
        freightSupplier: '顺达物流有限公司',
        freightCharge: '2600元',
        driverName: ['贾师傅', '汤师傅'][place],
        driverPhoneNb: `1380000020${place}`,
        loadingStart: at(0, 8 + 6 * place),
        others: place ? '' : '随车带回空周转箱',
      })
    })
}
