/*
 * Checks how decisions about competencies and promotions are stored when they take two writes and
 * either may fail. The rows are live: a successful save changes them, so a later call in the same
 * test meets what an earlier one left behind. The expectations compare both the answer and the
 * exact sequence of saves, refused ones included.
 */
import { judge, promote, rejectPromotion } from '../../src/screens/talent/decisions'
import { backend, signIn, writes } from '../backend'

type Rows = Record<string, object[]>

/** One row at each of these paths; a save changes it, unless its path is refused. */
const plant = (rows: Rows, refused: string[] = []) =>
  backend(({ method, url, body }) => {
    // Takes the last segment of the path, leaving out a trailing /page and the query:
    // /hr/employee/page?x gives employee.
    const name = /\/(\w+)(\/page)?(\?|$)/.exec(url)![1]!
    if (method === 'GET') return { code: 200, dataSource: rows[name] ?? [] }
    if (refused.includes(name)) return { code: 500 }
    // Changes the object that the test passed in, so planting the same rows again keeps what was
    // saved before.
    Object.assign(rows[name]![0]!, body)
    return { code: 200 }
  })
const saves = () => writes().map(({ url, body }) => [/\w+$/.exec(url)![0], body])

beforeAll(signIn)

const competency = { id: 5, competencyDemandId: 9 }
const demandMet = ['hrCompetencyDemand', { id: 9, status: 3 }]
const demandMissed = ['hrCompetencyDemand', { id: 9, status: 4 }]
const passed = ['hrEmployeeCompetency', { id: 5, status: 3 }]
const failed = ['hrEmployeeCompetency', { id: 5, status: 0 }]

// The demand is saved before the competency. If it is refused, the competency stays open and can
// be judged again. A stored status of 3 already equals the wanted result and counts as success
// without a write, whereas 0 against a pass is somebody else's verdict and gives 409.
test.each([
  ['passes with its demand', { now: 2, isPassed: true, saved: [demandMet, passed], code: 200 }],
  ['fails with its demand', { now: 2, isPassed: false, saved: [demandMissed, failed], code: 200 }],
  ['of the employee has no demand', { now: 1, demand: null, isPassed: true, saved: [passed], code: 200 }],
  ['stays open without its demand', { now: 2, isPassed: true, refused: true, saved: [demandMet], code: 500 }],
  ['that somebody else has judged stays so', { now: 0, isPassed: true, saved: [], code: 409 }],
  ['is judged although the first answer got lost', { now: 3, isPassed: true, saved: [], code: 200 }],
])('a competency %s', async (_, { now, demand = 9, isPassed, refused, saved, code }: Judged) => {
  plant({ hrEmployeeCompetency: [{ id: 5, status: now }], hrCompetencyDemand: [{ id: 9 }] }, [
    refused ? 'hrCompetencyDemand' : '',
  ])
  expect(await judge({ ...competency, competencyDemandId: demand }, isPassed)).toMatchObject({ code })
  expect(saves()).toEqual(saved)
})
interface Judged {
  now: number
  /**
   * Left out it means demand 9; null means that there is none, as a default applies only to
   * undefined.
   */
  demand?: number | null
  isPassed: boolean
  refused?: boolean
  saved: unknown[]
  code: number
}

/**
 * A function, because saves change the row and the tests must not share one.
 */
const file = () => ({ id: 3, userId: 7, positionCat: '生产岗', positionLevel: 2 })
const wanted = { employeeId: 7, targetPositionCat: '生产岗', targetLevel: 3 }
const approval = (id: number) => ['hrPromotionApplication', { id, status: 1 }]
const promotion = ['employee', { id: 3, positionCat: '生产岗', positionLevel: 3, positionTitle: '高级操作工' }]
const requirement = { positionTitle: '高级操作工' }

test('a promotion changes the application, and then the file', async () => {
  const rows = {
    employee: [file()],
    hrPositionCompetencyMap: [requirement],
    hrPromotionApplication: [{ id: 11, status: 0 }],
  }
  const application = { ...wanted, id: 11 }
  // With the application refused, the file must not be touched: the approval is the only save
  // tried.
  plant(rows, ['hrPromotionApplication'])
  expect(await promote(application)).toEqual({ code: 500 })
  expect(saves()).toEqual([approval(11)])

  // Now the approval goes through and stays in rows, while the file is refused. This leaves the
  // promotion half done.
  plant(rows, ['employee'])
  expect(await promote(application)).toEqual({ code: 500 })
  expect(saves()).toEqual([approval(11), promotion])
  // half done it can no longer be rejected, only finished
  expect(await rejectPromotion(application)).toMatchObject({ code: 409 })

  // The application already has status 1, so only the file is left to save.
  plant(rows)
  expect(await promote(application)).toEqual({ code: 200 })
  expect(saves()).toEqual([promotion])
})

// A stored approval with an old file looks like a half-done promotion. The times tell the
// difference: the file was modified at 2000, after the approval at 1000, so finishing it would
// undo a later change. The caller's stale status 0 makes no difference.
test('what HR has changed since somebody approved it stays, also for who still sees it open', async () => {
  plant({
    employee: [{ ...file(), gmtModified: 2000 }],
    hrPositionCompetencyMap: [requirement],
    hrPromotionApplication: [{ id: 13, status: 1, gmtModified: 1000 }],
  })
  expect(await promote({ ...wanted, id: 13, status: 0 })).toMatchObject({ code: 409 })
  expect(saves()).toEqual([])
})

// Here promote returns a message instead of an answer with a code, and not even the approval is
// saved.
test.each([
  ['the file of the applicant', { employee: [], hrPositionCompetencyMap: [requirement] }],
  ['anything that the position asks for', { employee: [file()], hrPositionCompetencyMap: [] }],
])('nobody is promoted without %s', async (_, rows: Rows) => {
  plant({ ...rows, hrPromotionApplication: [{ id: 12, status: 0 }] })
  expect(await promote({ ...wanted, id: 12 })).toMatch(/不能通过$/)
  expect(saves()).toEqual([])
})
