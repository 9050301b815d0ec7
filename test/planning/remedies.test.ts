import { planAnew, readLineDay, workLonger } from '../../src/screens/planning/board/remedy'
import { noonOf } from '../../src/services/dates'
import { backend, signIn, writes } from '../backend'

beforeAll(signIn)

const day = new Date(2027, 2, 5).getTime()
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
}

/** A line of one shift with a free day, and one open run, for which the train brings two parts. */
const line = (refuses: { code: number }) => {
  const stored = { ...run, finishedAmount: 40, status: 0 }
  const rows = { overtime: 0, planned: 0 }
  let fed = [8, 9].map(id => ({ id, mpsId: 7 }))
  backend(({ method, url, body }) => {
    if (url.includes('lgLfs')) {
      if (method === 'GET') return { code: 200, dataSource: fed.filter(({ mpsId }) => url.endsWith(`=${mpsId}`)) }
      if (method === 'PUT')
        fed = fed.map(row => (row.id === (body as typeof row).id ? { ...row, ...(body as object) } : row))
      if (method === 'DELETE') fed = []
      return { code: 200 }
    }
    if (method === 'GET') {
      if (url.includes('prdShiftArrangement')) return { code: 200, dataSource: Array(rows.overtime).fill({}) }
      if (url.includes('prdProductLineInfo'))
        return { code: 200, dataSource: [{ lineId: 22, lineName: '水泵总装线', ct: 60, setUpTime: 30 }] }
      if (url.includes('prdWrt'))
        return { code: 200, dataSource: [{ shifts: 1, shiftDurance: 120, breakTimeLength: 0 }] }
      if (/mpsLength|purDemand|prdBom/.test(url)) return { code: 200, dataSource: [] }
      if (url.includes('ORDER_NB')) return { code: 200, dataSource: Array(rows.planned).fill({}) }
      if (url.includes('MATERIAL_NB')) return { code: 200, dataSource: [] }
      const isAsked = !url.includes('STATUS') || stored.status === 3
      return { code: 200, dataSource: isAsked ? [stored] : [] }
    }
    if (url.includes('prdShiftArrangement')) {
      if (refuses.code !== 200) return refuses
      rows.overtime++
    } else if (url.endsWith('/save')) return { code: 200, savedId: 100 + ++rows.planned }
    else if (url.endsWith('lgMps2')) stored.status = (body as { status: number }).status
    return { code: 200 }
  })
  return stored
}

test('a run leaves the plan only when its rest has hours, a run of the same day, and its material', async () => {
  const answer = { code: 500 }
  const stored = line(answer)
  expect(await workLonger(7)).toEqual({ code: 500 })
  expect(stored.status).toBe(0)
  answer.code = 200
  expect(await workLonger(7)).toEqual({ code: 200 })
  expect(stored.status).toBe(3)
  const { id: _, materialNb: matetialNb, ...same } = run
  expect(writes().map(({ body }) => body)).toEqual([
    ...Array(2).fill({ shiftNb: 'e', scheduleDay: day, shiftDurance: 36, lineId: 22, lineName: '水泵总装线' }),
    { ...same, matetialNb, scheduleAmount: 60, scheduleLength: 2160 },
    ...[8, 9].map(id => ({ id, mpsId: 101, scheduleDay: noonOf(day), sequence: 3 })),
    { id: 7, status: 3 },
  ])
  // somebody else's phone still shows it as open
  expect(await workLonger(7)).toBe('该计划已完成或已转移，请返回刷新')
  expect(writes().length).toBe(6)
})

const remedy = { orderNb: 'XS-1', materialNb: '10001', lineId: 22, demand: 100, scheduleDay: '2027-03-06' }
const calls = () => writes().map(({ method, url }) => `${method} ${url}`)

test('what is planned anew gets the hours that the line lacks, one run, and closes the old one', async () => {
  line({ code: 200 }).finishedAmount = 0
  const moved = { ...remedy, run: { id: 7, lineId: 22 } }
  const found = await readLineDay(moved)
  // 100 minutes and 30 of set-up on a line that works 120
  expect(await planAnew(moved, found!, true)).toEqual({ code: 200 })
  const [hours, planned, fed, , closed] = writes().map(({ body }) => body)
  expect(hours).toMatchObject({ shiftNb: 'e', shiftDurance: 10 })
  expect(planned).toMatchObject({ orderNb: 'XS-1', matetialNb: '10001', scheduleAmount: 100, scheduleLength: 7800 })
  expect(fed).toMatchObject({ id: 8, mpsId: 101, scheduleDay: noonOf('2027-03-06') })
  expect(closed).toEqual({ id: 7, status: 3 })

  // the line has made 40 of them while the planner decided
  line({ code: 200 })
  expect(await planAnew(moved, found!, true)).toEqual({ code: 200 })
  expect(writes()[1]!.body).toMatchObject({ orderNb: 'XS-1', scheduleAmount: 60, scheduleLength: 5400 })
  // a colleague has moved it already
  expect(await planAnew(moved, found!, true)).toBe('该计划已完成或已转移，请返回刷新')
})

test.each([
  // at the other line the parts have other sites
  ['on another line', { id: 7, lineId: 21 }, ['DELETE /lg/lgLfs?MPS_ID$eq=7']],
  ["on somebody's own account", undefined, ['POST /pur/purDemand/batch']],
])('what is made %s gets its parts from the list of the line', async (_, old, first) => {
  line({ code: 200 })
  const asked = { ...remedy, run: old }
  expect(await planAnew(asked, (await readLineDay(asked))!, false)).toEqual({ code: 200 })
  expect(calls()).toEqual([
    'POST /lg/lgMps2/save',
    ...first,
    'POST /lg/lgLfs/batch',
    ...(old ? ['PUT /lg/lgMps2'] : []),
  ])
})
