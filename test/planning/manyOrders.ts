import { dayCapacity } from '../../src/screens/planning/schedule/capacity'
import { creatDayArr, dayStamp } from '../../src/screens/planning/schedule/days'
import { book, type Bookings, schedule } from '../../src/screens/planning/schedule/mpsScheduler'
import { type PartMatch, schedulePart } from '../../src/screens/planning/schedule/parts'

const start = '2027-03-01'
const shifts = { shifts: 2, shiftDurance: 480, breakTimeLength: 45 }
const part = (materialNb: string): PartMatch => ({
  ...shifts,
  materialNb,
  childAmount: 1,
  childTheoryStartOfProd: start,
  ct: 40,
  setUpTime: 20,
  parentNb: null,
  volume: 0,
  restCapacity: 0,
  demandCapacity: 0,
  notFeasible: false,
})

/** Plans orders one after the other within 60 days, each with its parts and theirs; fifty share three lines. */
const planOrders = (orders: number) => {
  let lines: Bookings[] = []
  for (let order = 0; order < orders; order++) {
    if (order % 50 === 0) lines = [new Map(), new Map(), new Map()]
    const [pumps, motors, rotors] = lines
    const days = creatDayArr(dayStamp(start, 59 - (order % 20)), 60 - (order % 20))
    const pump = schedule(days, pumps, 45 * 900, dayCapacity(shifts), 1800, `pump ${order % 6}`, 45)
    book(pumps, pump.scheduleArr)
    const motor = schedulePart(part(`motor ${order % 3}`), pump.prdPlanArr, motors)
    schedulePart(part(`rotor ${order % 3}`), motor.childPrdPlanArr, rotors)
  }
}

/** How long that takes, in the processor's milliseconds: on a busy machine the clock tells of others. */
export const cost = (orders: number) => {
  const before = process.cpuUsage()
  planOrders(orders)
  const { user, system } = process.cpuUsage(before)
  return (user + system) / 1000
}
