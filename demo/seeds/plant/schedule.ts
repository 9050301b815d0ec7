/*
 * Fills the line schedule from the sales orders in the database, so orders and the times per line
 * and product have to be seeded before. Orders are first dealt out to day numbers: 0 is today,
 * negative numbers count working days back, positive ones calendar days ahead. The days are then
 * turned into rows in ascending order, two for each run: the setup and the production itself. Pump
 * runs from today on also get a row for their motors from the train.
 */
import type { MpsRow } from '../../../src/records/planning.ts'
import type { Db, Seed } from '../../db.ts'
import { clock, day as oneDay, isWeekend } from '../time.ts'
import { motors, pumps } from './goods.ts'
import { lines } from './organisation.ts'

const oneHour = oneDay / 24

interface Run {
  line: (typeof lines)[keyof typeof lines]
  product: { nb: string; name: string; unit: string }
  orderNb: string
  pieces: number
  isFg: 0 | 1
}

/** The motors of a run come with the train, as many as its site holds. */
const feed = (db: Db, { id, orderNb, lineName, scheduleDay, prdSequence, ...plan }: MpsRow) => {
  const product = pumps.find(({ nb }) => nb === plan.materialNb)
  if (!product) return
  const { motor } = product
  const usedAmount = plan.finishedAmount ?? 0
  const totalDemand = plan.scheduleAmount ?? 0
  // The supplied amount stays 0 until something is used, then runs 30 ahead but never above the
  // demand: 40 used of 100 gives 70, 80 used gives 100.
  db.table('/lg/lgLfs').insert({
    mpsId: id,
    orderNb,
    lineName,
    scheduleDay,
    sequence: prdSequence,
    lfSiteSn: lines.pump.id * 100 + 90,
    lpSiteSn: 90 + motors.indexOf(motor),
    trainNb: '2',
    materialNb: motor.nb,
    materialName: motor.name,
    unit: motor.unit,
    totalDemand,
    suppliedAmount: usedAmount && Math.min(totalDemand, usedAmount + 30),
    usedAmount,
    maxStock: 200,
    safetyStock: 40,
  })
}

/** What the lines make: pumps for the orders in the sequence in which they leave, and their motors the day before. */
export const schedule: Seed = db => {
  const now = Date.now()
  // at the line a day begins with its first shift, at eight
  const { midnight } = clock(now - 8 * oneHour)
  // The latest comes first, so day -1 is workdays[0]. dayOf is the way back, and puts a past
  // weekend on the working day before it.
  const workdays = Array.from({ length: 120 }, (_, back) => midnight(back + 1)).filter(day => !isWeekend(day))
  const dateOf = (day: number) => (day < 0 ? workdays[-day - 1]! : midnight(-day))
  const dayOf = (time: number) =>
    time < midnight(0) ? -1 - workdays.findIndex(day => day <= time) : Math.floor((time - midnight(0)) / oneDay)
  const timesOf = ({ line, product }: Run) =>
    db.table('/prd/prdProductLineInfo').find({ lineId: line.id, materialNb: product.nb })!

  const days = new Map<number, Run[]>()
  const add = (day: number, run: Run) => days.set(day, [...(days.get(day) ?? []), run])
  const orders = db
    .table('/sale/saleOrder')
    .rows.filter(({ status }) => status === 1 || status === 2)
    .toSorted((a, b) => Number(a.shipDate) - Number(b.shipDate))
  /** Counts the working days from today on, with so many pumps on each. */
  const spread = (some: typeof orders, step: 1 | -1) => {
    let day = step > 0 ? 0 : -1
    let pieces = 0
    for (const { materialNb, orderNb, orderVolume, shipDate } of some) {
      const product = pumps.find(({ nb }) => nb === materialNb)!
      const volume = orderVolume ?? 0
      const eve = dayOf(Number(shipDate) - oneDay)
      // An order is never split: with 300, 200 and 200 pieces the third would make 700, so it
      // moves on to another day. Asking for pieces first lets a single order above 600 have a day
      // to itself.
      if (pieces && pieces + volume > 600) {
        day += step
        pieces = 0
      }
      // nothing was made after it had left
      if (step < 0 && eve < day) {
        day = eve
        pieces = 0
      }
      pieces += volume
      const order = { orderNb: orderNb!, pieces: volume }
      // Ahead, an order that ships early is pulled forward to the eve of its departure, but not
      // before today.
      const made = step > 0 ? Math.max(0, Math.min(day, eve)) : day
      add(made, { line: lines.pump, product, isFg: 1, ...order })
      add(made - 1, { line: lines.motor, product: product.motor, isFg: 0, ...order })
    }
  }
  // the next to leave are ready
  const next = orders.findIndex(({ status }) => status === 1) + 5
  spread(orders.slice(next), 1)
  spread(orders.slice(next - 70, next).toReversed(), -1)

  // whatever the hour, something is left to do
  const share = Math.min(0.7, ((now - midnight(0)) / oneHour - 8) / 16)
  for (const [day, runs] of [...days].toSorted(([a], [b]) => a - b))
    for (const line of Object.values(lines)) {
      const ofLine = runs.filter(run => run.line === line)
      // The pieces finished so far, spent on the runs in order: with 250 done, runs of 200 and 300
      // get 200 and 50. Infinity completes every past run.
      let done = day < 0 ? Infinity : day > 0 ? 0 : share * ofLine.reduce((sum, { pieces }) => sum + pieces, 0)
      ofLine.forEach((run, place) => {
        const { ct, setUpTime } = timesOf(run)
        const finishedAmount = Math.floor(Math.min(run.pieces, done))
        done -= finishedAmount
        const row = {
          lineId: line.id,
          lineName: line.orgName,
          orderNb: run.orderNb,
          materialNb: run.product.nb,
          materialName: run.product.name,
          unit: run.product.unit,
          isFg: run.isFg,
          scheduleDay: dateOf(day),
          prdSequence: place === 0 ? 20 : ofLine.length - place,
          scheduleType: 0,
          status: finishedAmount === run.pieces ? 1 : 0,
        }
        const plans = db.table('/lg/lgMps2')
        const setUp = { scheduleAmount: 0, finishedAmount: 0, scheduleLength: 60 * setUpTime! }
        // The setup counts as finished once its run has a first piece.
        plans.insert({ ...row, ...setUp, status: finishedAmount ? 1 : 0 })
        const plan = plans.insert({
          ...row,
          scheduleAmount: run.pieces,
          finishedAmount,
          scheduleLength: run.pieces * ct!,
        })
        if (day >= 0 && run.isFg) feed(db, plan)
      })
    }
}
