/*
 * Calls the planning functions directly, without a screen, and checks their arithmetic and their
 * refusals. The backend stubs choose rows by url, so a case differs from the next in what is
 * booked or stored, not in how it is called. The numbers run from the capacity of a line, through
 * the demand of its parts, to the pieces for which no time is found. The last test depends on the
 * order of its calls, since confirming a level builds on what the level before it has left.
 */
import { matchLines, matchParts } from '../../src/screens/planning/wizard/matches'
import { confirmLevel, startPlan } from '../../src/screens/planning/wizard/planRun'
import { planGood } from '../../src/screens/planning/wizard/plans'
import { shaken } from '../../src/services/decisions'
import { backend, signIn } from '../backend'

beforeAll(signIn)

/** A full day of another product. */
const fan = (status: number) => ({
  lineId: 22,
  materialNb: 'fan',
  scheduleDay: new Date(2031, 2, 10).getTime(),
  prdSequence: 20,
  status,
  finishedAmount: 0,
  scheduleAmount: 10,
  scheduleLength: 3600,
})

// Columns are the outcome, the days available, the pieces left over and the rows booked. Three
// days give two working ones, 2 × 60 = 120 pieces, so 100 fit; two days give 60 and leave 40. The
// other run fills one hour, which again leaves 40, but with status 3 it takes no time.
test.each([
  ['all', 3, 0, []],
  // nothing is made on the first day, and an hour holds 60 pieces
  ['a part', 2, 40, []],
  ['none', 1, 100, []],
  ['a part, beside another run,', 3, 40, [fan(0)]],
  ['all, since another run was moved,', 3, 0, [fan(3)]],
])('a good that finds time for %s of its pieces in %i days', async (_, theoryPrdDays, missing, booked) => {
  backend(({ url }) => ({ code: 200, dataSource: url.includes('lgMps2') ? booked : [] }))
  const plan = await planGood({
    lineId: 22,
    materialNb: 'pump',
    orderNb: 'XS-1',
    ct: 60,
    setUpTime: 0,
    shifts: 1,
    shiftDurance: 70,
    breakTimeLength: 10,
    volume: 100,
    demandCapacity: 6000,
    restCapacity: 0,
    notFeasible: false,
    shipDate: new Date(2031, 2, 11, 12).getTime() / 1000,
    theoryEndOfProd: '2031-03-10',
    theoryPrdDays,
  })
  expect(plan?.missing).toEqual([missing])
})

test.each([
  ['a new order', undefined, 1],
  ['an order that is planned anew, whose own rows make room', 'XS-1', 3],
])('what is booked on a line counts for %s', async (_, replaces, hours) => {
  backend(({ url }) => {
    const rows = url.includes('mpsLength')
      ? [{ lineId: 22, mpsLength: 3 * 3600 }]
      : url.includes('prdWrt')
        ? [{ lineId: 22, shifts: 1, shiftDurance: 120, breakTimeLength: 0 }]
        : [
            { lineId: 22, scheduleLength: 7200 },
            { lineId: 21, scheduleLength: 60 },
          ]
    return { code: 200, dataSource: rows }
  })
  const window = { start: '2031-03-10', end: '2031-03-11', exactFits: false, replaces }
  // 90 pieces of 60 s take 1.5 hours, too much for the 1 hour left but not for 3.
  const lines = await matchLines([{ lineId: 22, ct: 60, setUpTime: 0 }], () => 90, window)
  expect(lines).toMatchObject([{ restCapacity: hours * 3600, notFeasible: hours === 1 }])
})

test('a part is known by its number, be it sent as text or not', async () => {
  backend(({ url }) => ({
    code: 200,
    dataSource: url.includes('prdProductLineInfo')
      ? [
          { lineId: 21, materialNb: 20004, ct: 50, setUpTime: 20 },
          { lineId: 21, materialNb: 'another' },
        ]
      : [],
  }))
  const part = { materialNb: '20004', childAmount: 2, volume: 100, parentNb: '10007', consumerId: 22 }
  // The backend sends the number 20004, the part has the text '20004'. Two for each of 100 make
  // 200 pieces; 200 × 50 s and 20 minutes of set-up are 11,200 s.
  expect(await matchParts([part], '2031-03-10', { onlyFirst: false })).toMatchObject([
    { parentNb: '10007', volume: 200, demandCapacity: 11_200 },
  ])
})

test('nothing is planned when a list could not be read', async () => {
  // Of the lists only this one is unreadable. The result has to be undefined, since a plan without
  // parts would look like a product that needs none.
  backend(({ url }) => (url.includes('prdBom') ? new Response('') : { code: 200, dataSource: [] }))
  const line = { lineId: 22, materialNb: 'pump', ct: 60, setUpTime: 0, volume: 1, demandCapacity: 60 }
  const order = { orderNb: 'XS-1', shipDate: 1_900_000_000, theoryEndOfProd: '2030-03-10', theoryPrdDays: 5 }
  expect(await planGood({ ...line, ...order, restCapacity: 0, notFeasible: false })).toBeUndefined()
})

test('the parts of an order are planned for the plan that was made here, and for no other', async () => {
  // The amount that the backend reports as stored, which the test sets between the confirmations.
  let pieces = 0
  backend(({ method, url }) => {
    const rows = url.includes('saleOrder') ? [{ status: 1 }] : url.includes('/page') ? [] : [{ scheduleAmount: pieces }]
    return { code: 200, savedId: 1, ...(method === 'GET' && { dataSource: rows }) }
  })
  const plan = (materialNb: string) => ({
    scheduleData: [{ lineId: 22, materialNb, scheduleArr: [], childPrdPlanArr: [{ scheduleAmount: 100 }] }],
    missing: [],
    purData: [],
    prdChildArr: [],
  })
  const isFree = async () => true
  startPlan('XS-1')
  expect(await confirmLevel('XS-1', 0, plan('pump'), isFree)).toMatchObject({ code: 200 })
  // The plan just confirmed makes 100 pieces. With 80 stored, its parts would be planned for
  // another plan, so the level is refused; at 100 the same call succeeds.
  pieces = 80
  expect(await confirmLevel('XS-1', 1, plan('motor'), isFree)).toMatchObject(shaken)
  pieces = 100
  expect(await confirmLevel('XS-1', 1, plan('motor'), isFree)).toMatchObject({ code: 200 })
})
