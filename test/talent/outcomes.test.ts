/*
 * Checks the two-step decisions on competencies and promotions, comparing each answer with the
 * saves that led to it. The stored rows decide, not the copy that the caller holds: a row changed
 * by somebody else ends the matter with 409 before anything is written. The two kinds of decision
 * treat a refused first step differently, as a competency is still judged while a promotion stops.
 */
import { assess, promote } from '../../src/screens/talent/outcomes'
import { backend, signIn, writes } from '../backend'

type Rows = Record<string, object[]>

/** One row at each of these paths; a save changes it, unless its path is refused. */
const plant = (rows: Rows, refused?: string) =>
  backend(({ method, url, body }) => {
    const name = /\/(\w+)(\/page)?(\?|$)/.exec(url)![1]!
    if (method === 'GET') return { code: 200, dataSource: rows[name] ?? [] }
    // A refusal leaves the row as it was. Its msg has to reach the caller of promote unchanged.
    if (name === refused) return { code: 400, msg: '已锁定' }
    Object.assign(rows[name]![0]!, body)
    return { code: 200 }
  })
const saves = () => writes().map(({ url, body }) => [/\w+$/.exec(url)![0], body])

beforeAll(signIn)

const competency = { id: 5, status: 2, competencyDemandId: 9 }
const demandMet = ['hrCompetencyDemand', { id: 9, status: 3 }]
const demandMissed = ['hrCompetencyDemand', { id: 9, status: 4 }]
const passed = ['hrEmployeeCompetency', { id: 5, status: 3 }]
const failed = ['hrEmployeeCompetency', { id: 5, status: 0 }]

// The demand is written first, but its refusal does not hold up the competency: both saves are
// tried and the result is still 200. In the last case the stored status is 0 instead of 2, so
// neither of the two rows is written.
test.each([
  ['passes after its demand', { isPassed: true, saved: [demandMet, passed] }],
  ['fails after its demand', { isPassed: false, saved: [demandMissed, failed] }],
  ['does not wait for a demand that is refused', { isPassed: false, refused: true, saved: [demandMissed, failed] }],
  ['of the employee has no demand', { isPassed: true, demand: null, saved: [passed] }],
  ['that somebody else has judged stays so, as its demand', { isPassed: true, now: 0, saved: [], code: 409 }],
])('a competency %s', async (_, { isPassed, saved, now = 2, demand = 9, refused, code = 200 }: Judged) => {
  const rows = { hrEmployeeCompetency: [{ id: 5, status: now }], hrCompetencyDemand: [{ id: 9, status: 1 }] }
  plant(rows, refused ? 'hrCompetencyDemand' : undefined)
  expect(await assess({ ...competency, competencyDemandId: demand }, isPassed)).toMatchObject({ code })
  expect(saves()).toEqual(saved)
})
interface Judged {
  isPassed: boolean
  saved: unknown[]
  now?: number
  /**
   * Null means a competency without a demand; leaving it out means demand 9.
   */
  demand?: number | null
  refused?: boolean
  code?: number
}

/**
 * The file as the approver saw it, at level 2. It is also handed to promote for comparison with
 * the stored one.
 */
const file = { id: 3, userId: 7, positionCat: '生产岗', positionLevel: 2 }
const wanted = { status: 0, employeeId: 7, targetPositionCat: '生产岗', targetLevel: 3 }
const approval = (id: number) => ['hrPromotionApplication', { id, status: 1 }]
const promotion = ['employee', { id: 3, positionCat: '生产岗', positionLevel: 3, positionTitle: '高级操作工' }]
const requirement = { positionTitle: '高级操作工' }

// Each case uses its own application id. In the second, the refused approval is the only save, so
// the file is never reached. In the third, the stored level is 4 while the approver saw 2, so
// nothing is saved, not even the approval.
test.each([
  ['nobody changes', 11, {}, undefined, [approval(11), promotion], { code: 200 }],
  ['whose application is refused stays', 12, {}, 'hrPromotionApplication', [approval(12)], { msg: '已锁定' }],
  // HR has done it, or something else
  ['that says another position by now stays', 13, { positionLevel: 4 }, undefined, [], { code: 409 }],
])('a promotion and a file %s', async (_, id, changes, refused, saved, answer) => {
  plant(
    {
      employee: [{ ...file, ...changes }],
      hrPositionCompetencyMap: [requirement],
      hrPromotionApplication: [{ id, status: 0 }],
    },
    refused,
  )
  expect(await promote({ ...wanted, id }, file)).toMatchObject(answer)
  expect(saves()).toEqual(saved)
})

// Without the file or the requirement there is no level or title to work from. The result is a
// message, not an answer with a code, and it comes before the first write.
test.each([
  ['the file of the applicant', { employee: [], hrPositionCompetencyMap: [requirement] }],
  ['anything that the position asks for', { employee: [file], hrPositionCompetencyMap: [] }],
])('nobody is promoted without %s', async (_, rows: Rows) => {
  plant({ ...rows, hrPromotionApplication: [{ id: 14, status: 0 }] })
  expect(await promote({ ...wanted, id: 14 })).toMatch(/不能通过$/)
  expect(saves()).toEqual([])
})
