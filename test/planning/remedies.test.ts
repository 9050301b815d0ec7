import { planAnew, readLineDay, workLonger } from '../../src/screens/planning/board/remedy'
import { outdated } from '../../src/services/decisions'
import { saveToken } from '../../src/services/storage'
import { backend, sent } from '../backend'

beforeAll(() => saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200 }))

const day = new Date(2027, 2, 5).getTime()
const run = { id: 7, lineId: 22, lineName: '水泵总装线', scheduleDay: day, scheduleAmount: 100, scheduleLength: 3600 }
const writes = () => sent.filter(({ method }) => method !== 'GET')

/** A line of one shift with a free day, and one open run. */
const line = (refuses: { code: number }) => {
  const stored = { ...run, finishedAmount: 40, status: 0 }
  const rows = { overtime: 0, planned: 0 }
  backend(({ method, url, body }) => {
    if (method === 'GET') {
      if (url.includes('prdShiftArrangement')) return { code: 200, dataSource: Array(rows.overtime).fill({}) }
      if (url.includes('prdProductLineInfo'))
        return { code: 200, dataSource: [{ lineId: 22, lineName: '水泵总装线', ct: 60, setUpTime: 30 }] }
      if (url.includes('prdWrt'))
        return { code: 200, dataSource: [{ shifts: 1, shiftDurance: 120, breakTimeLength: 0 }] }
      if (url.includes('mpsLength')) return { code: 200, dataSource: [] }
      if (url.includes('ORDER_NB')) return { code: 200, dataSource: Array(rows.planned).fill({}) }
      if (url.includes('MATERIAL_NB')) return { code: 200, dataSource: [] }
      const isAsked = !url.includes('STATUS') || stored.status === 3
      return { code: 200, dataSource: isAsked ? [stored] : [] }
    }
    if (url.includes('prdShiftArrangement')) {
      if (refuses.code !== 200) return refuses
      rows.overtime++
    } else if (url.endsWith('/save')) rows.planned++
    else stored.status = (body as { status: number }).status
    return { code: 200 }
  })
  return stored
}

test('a run leaves the plan only when the hours for its rest are stored', async () => {
  const answer = { code: 500 }
  const stored = line(answer)
  expect(await workLonger(7)).toEqual({ code: 500 })
  expect(stored.status).toBe(0)
  answer.code = 200
  expect(await workLonger(7)).toEqual({ code: 200 })
  expect(stored.status).toBe(3)
  expect(writes().map(({ body }) => body)).toEqual([
    ...Array(2).fill({ shiftNb: 'e', scheduleDay: day, shiftDurance: 36, lineId: 22, lineName: '水泵总装线' }),
    { id: 7, status: 3 },
  ])
  // somebody else's phone still shows it as open
  expect(await workLonger(7)).toBe('该计划已完成或已转移，请返回刷新')
  expect(writes().length).toBe(3)
})

test('what is planned anew gets the hours that the line lacks, one run, and closes the old one', async () => {
  line({ code: 200 })
  const run = { id: 7, status: 0, finishedAmount: 40 }
  const remedy = { run, orderNb: 'XS-1', materialNb: '10001', lineId: 22, demand: 100, scheduleDay: '2027-03-06' }
  const found = await readLineDay(remedy)
  // 100 minutes and 30 of set-up on a line that works 120
  expect(await planAnew(remedy, found!, true)).toEqual({ code: 200 })
  const [hours, planned, old] = writes().map(({ body }) => body)
  expect(hours).toMatchObject({ shiftNb: 'e', shiftDurance: 10 })
  expect(planned).toMatchObject({ orderNb: 'XS-1', matetialNb: '10001', scheduleAmount: 100, scheduleLength: 7800 })
  expect(old).toEqual({ id: 7, status: 3 })

  const stored = line({ code: 200 })
  stored.finishedAmount++
  for (const longer of [true, false]) expect(await planAnew(remedy, found!, longer)).toBe(outdated)
  expect(writes()).toEqual([])
})
