/*
 * Tries the two remedies for a run that lacks pieces, overtime on its own day and a move to
 * another day or line, on a plant whose tables are in memory. `open` fills a fresh plant, `meet`
 * may then change the fate of one request, and the test reads the tables to see what was stored.
 * That order matters, as `meet` wraps the fetch it finds in place. Most cases turn on one rule:
 * however the requests end, the missing pieces are planned once, and the parts follow the run that
 * makes them.
 */
import type { Db } from '../../demo/db'
import { type LineDay, planAnew, readLineDay, workLonger } from '../../src/screens/planning/board/remedy'
import { noonOf } from '../../src/services/dates'
import { outdated } from '../../src/services/decisions'
import { storage } from '../../src/services/storage'
import { startPlant } from '../plant'

/**
 * Months count from 0 in this constructor, so this is 5 March at local midnight.
 */
const day = new Date(2027, 2, 5).getTime()
const next = new Date(2027, 2, 6).getTime()
const run = {
  id: 7,
  lineId: 22,
  lineName: '水泵总装线',
  orderNb: 'XS-1',
  materialNb: '10001',
  prdSequence: 3,
  scheduleDay: day,
  scheduleAmount: 100,
  scheduleLength: 3600,
  finishedAmount: 0,
  status: 0,
}
/**
 * Set-up is a row of its own, with time but no pieces, and goes before the run on the same line
 * and day.
 */
const setUp = { ...run, id: 6, scheduleAmount: 0, scheduleLength: 1800 }

let db: Db
let writes: string[]
/**
 * Functions rather than values, because `open` replaces `db`, sometimes twice in one test.
 */
const runs = () => db.table('/lg/lgMps2').rows
const fed = () => db.table('/lg/lgLfs').rows

/** A line of one shift, which makes 40 an hour: one open run with its set-up, for which the train brings two parts. */
const open = async (finishedAmount = 0) => {
  // What is stored here outlasts a plant. The runs have the same ids in each test, so leftovers
  // could pass for progress on this one.
  storage.remove('acts')
  ;({ db, writes } = await startPlant(fresh => {
    fresh.table('/lg/lgMps2').insertAll([setUp, { ...run, finishedAmount }])
    fresh.table('/lg/lgLfs').insertAll([8, 9].map(id => ({ id, mpsId: 7, orderNb: 'XS-1', totalDemand: 100 })))
    const product = { materialNb: '10001', ct: 60, setUpTime: 30 }
    // Both lines make the product at 60 s a piece, whereas the run is booked at 36 s. The results
    // below therefore tell whether a time came from the run or from the line.
    fresh
      .table('/prd/prdProductLineInfo')
      .insertAll([21, 22].map(lineId => ({ ...product, lineId, lineName: '总装线' })))
    fresh
      .table('/prd/prdWrt')
      .insertAll([21, 22].map(lineId => ({ lineId, shifts: 1, shiftDurance: 120, breakTimeLength: 0 })))
    const part = { lineId: 21, parentNb: '10001', childNb: '30001', childAmount: 2, isDirMt: 1, hasLrs: 0 }
    fresh.table('/prd/prdBom').insert(part)
  }))
}

/** What becomes of the next request of this kind. */
const meet = (call: string, weather: (send: () => Promise<Response>) => Promise<Response>) => {
  const plant = globalThis.fetch
  globalThis.fetch = (async (url: string, init?: RequestInit) => {
    const send = () => plant(url, init)
    if (!`${init?.method} ${url}`.startsWith(call)) return send()
    // Put back before `weather` runs, so only the first matching request is touched, and its
    // `send` and later requests reach the plant as usual.
    globalThis.fetch = plant
    return weather(send)
  }) as typeof fetch
}
const lost = () => Promise.reject(new Error('The network is gone'))

test('what a run lacks is made after the last shift of its day, with its material, and once', async () => {
  await open(40)
  expect(await workLonger(7)).toMatchObject({ code: 200 })
  const [, old, rest, ...others] = runs()
  expect([old!.status, others]).toEqual([3, []])
  // 60 of 100 pieces are missing, and at the run's own pace they take 60% of 3600 s, which is 2160
  // s. That is also the 36 minutes of the extra shift.
  expect(rest).toMatchObject({ ...run, id: rest!.id, scheduleAmount: 60, scheduleLength: 2160 })
  // The same two rows, ids 8 and 9, now point to the new run. Nothing is ordered a second time.
  expect(fed()).toMatchObject([8, 9].map(id => ({ id, mpsId: rest!.id, scheduleDay: noonOf(day), sequence: 3 })))
  expect(db.table('/prd/prdShiftArrangement').rows).toMatchObject([{ shiftNb: 'e', lineId: 22, shiftDurance: 36 }])
  // somebody else's phone still shows it as open
  expect(await workLonger(7)).toMatchObject(outdated)
})

const remedy = { orderNb: 'XS-1', materialNb: '10001', lineId: 22, demand: 100, scheduleDay: '2027-03-06' }
const moved = { ...remedy, run: { id: 7, lineId: 22 } }

test('a run that moves to another day takes its set-up along, and gets the hours that the line lacks', async () => {
  await open()
  const line = await readLineDay(moved)
  // 100 minutes and 30 of set-up on a line that works 120
  expect(await planAnew(moved, line!, true)).toMatchObject({ code: 200 })
  // The separate set-up row has gone, and its 1800 s are part of the new run: 100 × 60 + 1800 =
  // 7800 s. The old run stays, with status 3.
  expect(runs()).toMatchObject([
    { id: 7, status: 3 },
    { scheduleDay: next, scheduleAmount: 100, scheduleLength: 7800, status: 0 },
  ])
  expect(db.table('/prd/prdShiftArrangement').rows).toMatchObject([{ shiftNb: 'e', shiftDurance: 10 }])
  expect(fed()).toMatchObject([8, 9].map(id => ({ id, mpsId: runs()[1]!.id })))

  // the line has made 40 of them while the planner decided
  await open(40)
  // `line` was read before the 40 pieces were made, so the amount has to be looked up again when
  // the run is moved. 60 × 60 + 1800 = 5400 s, and the old set-up row stays this time.
  expect(await planAnew(moved, line!, true)).toMatchObject({ code: 200 })
  expect(runs()).toMatchObject([{ id: 6 }, { id: 7 }, { scheduleAmount: 60, scheduleLength: 5400 }])
})

test('of two planners who move a run at the same moment, one does', async () => {
  await open()
  meet('PUT', send => {
    // The colleague's change lands after this phone has checked the run but before its own change
    // arrives. The second one has to be turned down and no new run stored.
    db.table('/lg/lgMps2').update({ id: 7 }, { status: 3 })
    return send()
  })
  expect(await workLonger(7)).toMatchObject({ msg: '该计划已完成或已转移，请刷新' })
  expect(runs()).toMatchObject([{ id: 6 }, { id: 7 }])
})

test('a run that was moved without an answer is moved once', async () => {
  await open()
  const line = await readLineDay(moved)
  // The change is stored although the phone sees an error, so the plan has to go on from there
  // instead of giving up or starting again.
  meet('PUT', send => send().then(lost))
  expect(await planAnew(moved, line!, true)).toMatchObject({ code: 200 })
  // his board may still show it as open
  expect(await planAnew({ ...moved, scheduleDay: '2027-03-07' }, line!, true)).toMatchObject(outdated)
  expect(runs().length).toBe(2)
})

test('a run whose rest is refused can be moved to another day', async () => {
  await open()
  const line = await readLineDay(moved)
  // Refused after the old run was already marked as moved. The pieces are then in no open run, so
  // a second attempt with another day must be let through, unlike one after a completed move.
  meet('POST /lg/lgMps2/save', async () => Response.json({ code: 400, msg: '当日不生产' }))
  expect(await planAnew(moved, line!, true)).toMatchObject({
    msg: expect.stringMatching(/^生产计划.*尚未记入：当日不生产$/),
  })
  expect(await planAnew({ ...moved, scheduleDay: '2027-03-07' }, line!, true)).toMatchObject({ code: 200 })
  expect(runs()).toMatchObject([
    { id: 7, status: 3 },
    { scheduleDay: new Date(2027, 2, 7).getTime(), scheduleAmount: 100 },
  ])
  expect(fed()).toMatchObject([8, 9].map(id => ({ id, mpsId: runs()[1]!.id })))
})

test.each([
  ['to another day', async (line: LineDay) => planAnew(moved, line, true)],
  ['to overtime', () => workLonger(7)],
])('a run that a colleague has moved while this phone had no network is not moved %s as well', async (_, move) => {
  await open()
  const line = await readLineDay(moved)
  // The phone's change never arrives, yet run 7 ends up with the very status it would have set.
  // That status alone doesn't prove the move was its own; run 8 and the parts that point to it
  // tell otherwise.
  meet('PUT', () => {
    db.table('/lg/lgMps2').update({ id: 7 }, { status: 3 })
    db.table('/lg/lgMps2').insert({ ...run, id: 8, scheduleDay: new Date(2027, 2, 7).getTime() })
    db.table('/lg/lgLfs').update({ mpsId: 7 }, { mpsId: 8 })
    return lost()
  })
  expect(await move(line!)).toMatchObject({ code: 200, isPartly: true })
  expect(runs()).toMatchObject([{ id: 6 }, { id: 7 }, { id: 8 }])
  expect(fed()).toMatchObject([{ mpsId: 8 }, { mpsId: 8 }])
  // Extra hours belong to a run that was added here, so none may be booked when the colleague's
  // run stands.
  expect(db.table('/prd/prdShiftArrangement').rows).toEqual([])
})

test('nothing more is made for an order that has left', async () => {
  await open(40)
  db.table('/sale/saleOrder').insert({ orderNb: 'XS-1', status: 2 })
  expect(await workLonger(7)).toBe('该订单已发货，不能排产')
  // The refusal comes before the first write, so the run keeps its status and its parts.
  expect(writes).toEqual([])
})

// The third column lists what is written between saving the run and storing its parts. A moved run
// drops the old rows for its parts, a run without a predecessor has its parts demanded for
// purchase.
test.each([
  // at the other line the parts have other sites
  ['on another line', { id: 7, lineId: 22 }, ['DELETE /lg/lgLfs?MPS_ID$eq=7']],
  ["on somebody's own account", undefined, ['POST /pur/purDemand/batch']],
])('what is made %s gets its parts from the list of the line', async (_, old, first) => {
  await open(10)
  const asked = { ...remedy, run: old, lineId: 21 }
  expect(await planAnew(asked, (await readLineDay(asked))!, false)).toMatchObject({ code: 200 })
  expect(writes).toEqual([...(old ? ['PUT /lg/lgMps2'] : []), 'POST /lg/lgMps2/save', ...first, 'POST /lg/lgLfs/batch'])
  // 90 of the 100 pieces are missing from the old run, and two parts for each make 180. Without an
  // old run the whole demand of 100 counts, which makes 200.
  expect(fed().at(-1)).toMatchObject({ mpsId: runs().at(-1)!.id, materialNb: '30001', totalDemand: old ? 180 : 200 })
})
