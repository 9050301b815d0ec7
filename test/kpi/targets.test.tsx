/*
 * Takes the yearly review through its screens and operations: targets are set and deleted, results
 * are scored, concluded and agreed to. Most of it concerns records that depend on each other, such
 * as a person's target and that of the organisation, or a score and the result computed from it.
 * Some tests script single answers with `backend` and read the requests through `changes`. Those
 * that need several statuses to move together run against the tables of `startPlant` and check the
 * rows themselves.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { useHeaderOf } from '../../src/components/Header'
import { OverlayHost } from '../../src/components/OverlayHost'
import { KpiStage } from '../../src/screens/kpi/KpiStage'
import { EditSelfAss, KpiAssConfirm } from '../../src/screens/kpi/ownResults'
import { KsDetail } from '../../src/screens/kpi/schedule'
import { EditKpiRevise, SubKpiAssList } from '../../src/screens/kpi/staffResults'
import { EditSubKpiTarget, NewSubKpiTarget } from '../../src/screens/kpi/staffTargets'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { putKpiAssRes, putKpiAssSub, updateKpiStatus } from '../../src/services/operations/kpi'
import { backend, sent, signIn, writes } from '../backend'
import { me, startPlant } from '../plant'

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation()
  signIn()
})

const press = (text: string) => fireEvent.press(screen.getByText(text))
/**
 * Shortens each request that is not a GET to its method and the last part of its path, in the
 * order of sending. That order matters: the organisation's target is written before the person's.
 */
const changes = () =>
  sent.flatMap(({ method, url }) => (method === 'GET' ? [] : [`${method} ${url.replace(/.*\/|\?.*/g, '')}`]))
const person = { userId: 7, realName: '何建平', orgId: 11, positionTitle: '主管' }
/**
 * Results name the year `kpiYear`, targets name it `year`, so both forms of the same period are
 * needed.
 */
const review = { kpiYear: 2027, kpiType: '年度' }
const sheet = { year: 2027, kpiType: '年度' }

// The organisation's target is stored at the first press while the person's is refused. The second
// press must find the stored one and send only what is still lacking.
test('what is sent again after half a success makes no second target', async () => {
  const organisation: unknown[] = []
  let accepts = false
  backend(({ method, url, body }) => {
    const isShared = url.includes('kpiTargetOrg')
    if (method === 'GET') return { code: 200, dataSource: isShared ? organisation : [] }
    // What was posted is found by the next GET. Without this the screen could not know that the
    // first half had succeeded.
    if (isShared && method === 'POST') organisation.push(body)
    return { code: isShared || accepts ? 200 : 500 }
  })
  await render(<NewSubKpiTarget params={{ ...person, ...review }} />)
  await press('同时设为组织目标')
  await fireEvent.changeText(screen.getByLabelText('指标名称'), '销售额')
  await fireEvent.changeText(screen.getByLabelText('预设目标'), '100')
  await press('确定')
  await press('确定')
  // The value is still 100 at the second press, so the organisation's target needs neither a POST
  // nor a PUT.
  expect(changes()).toEqual(['POST kpiTargetOrg', 'POST subKpi', 'POST subKpi'])
  expect(organisation).toEqual([{ orgId: 11, year: 2027, kpiType: '年度', targetName: '销售额', targetValue: '100' }])

  // another value belongs to the same target
  accepts = true
  await fireEvent.changeText(screen.getByLabelText('预设目标'), '120')
  await press('确定')
  expect(changes().slice(3)).toEqual(['PUT kpiTargetOrg', 'POST subKpi'])
  expect(sent.at(-1)?.body).toMatchObject({ userId: 7, year: 2027, targetValue: '120', isSetOrgKpi: true })
})

test('a share that an organisation aims at is none of 100', async () => {
  backend(({ method }) => (method === 'GET' ? { code: 200, dataSource: [] } : { code: 200 }))
  await render(<NewSubKpiTarget params={{ ...person, ...review }} />)
  await press('同时设为组织目标')
  await fireEvent.changeText(screen.getByLabelText('指标名称'), '设备综合效率')
  await fireEvent.changeText(screen.getByLabelText('预设目标'), '85')
  await press('确定')
  // 85 is refused before anything is sent, because this target is a share and the organisation
  // holds it as a part of 1. With 0.85 both records are written.
  expect(changes()).toEqual([])
  await fireEvent.changeText(screen.getByLabelText('预设目标'), '0.85')
  await press('确定')
  expect(changes()).toEqual(['POST kpiTargetOrg', 'POST subKpi'])
})

test("a subordinate's own target leaves the organisation alone", async () => {
  const target = { id: 3, userId: 7, year: 2027, targetName: '出勤率', isSetOrgKpi: false }
  backend(() => ({ code: 200, dataSource: [target] }))
  await render(<EditSubKpiTarget params={{ ...target, orgId: 11 }} />)
  await fireEvent.changeText(screen.getByLabelText('指标权重'), '40')
  await press('确定')
  // `isSetOrgKpi` is false, so no request may go to `kpiTargetOrg`, even though the name of the
  // target could match one there.
  expect(changes()).toEqual(['PUT subKpi'])
})

// Several targets of a person can stand behind one target of the organisation. While another one
// remains, here id 4, the shared target is only updated; it goes with the last of them.
test.each([
  ['one of two targets that were set as the same one of the organisation', [4], ['PUT kpiTargetOrg', 'DELETE subKpi']],
  ['the only one', [], ['DELETE kpiTargetOrg', 'DELETE subKpi']],
])('who deletes %s', async (_, others, changed) => {
  const target = { userId: 7, ...sheet, targetName: '出勤率', isSetOrgKpi: true, targetValue: '0.98' }
  const shared = [3, ...others].map(id => ({ ...target, id }))
  backend(({ url }) => {
    if (url.includes('/employee?')) return { code: 200, dataSource: [{ userId: 7 }] }
    // The query for id 3 gets that record alone, and the other queries see whatever still shares
    // the target.
    const isOne = url.includes('ID$eq=3')
    return { code: 200, dataSource: isOne ? shared.slice(0, 1) : shared }
  })
  await render(
    <>
      <EditSubKpiTarget params={{ ...target, id: 3, orgId: 11 }} />
      <OverlayHost />
    </>,
  )
  await press('删除')
  // The form has a button of the same text. The host is rendered after the form, so the last match
  // is the one in the dialog.
  await fireEvent.press((await screen.findAllByText('确定')).at(-1)!)
  await waitFor(() => expect(changes()).toEqual(changed))
})

// The form was opened at 0.98, but 0.95 is stored by now. Sending 0.99 would overwrite a change
// that the user has not seen, so neither record is touched.
test('an organisation keeps its target when that of its head has changed elsewhere', async () => {
  const target = { id: 3, userId: 7, ...sheet, targetName: '出勤率', isSetOrgKpi: true, targetValue: '0.98' }
  backend(() => ({ code: 200, dataSource: [{ ...target, targetValue: '0.95' }] }))
  await render(<EditSubKpiTarget params={{ ...target, orgId: 11 }} />)
  await fireEvent.changeText(screen.getByLabelText('预设目标'), '0.99')
  await press('确定')
  expect(changes()).toEqual([])
})

test('a result that was concluded before follows a score that is corrected', async () => {
  const [other, target] = [
    { id: 1, userId: 7, ...sheet, targetWeight: 50, assScore: 6 },
    { id: 2, userId: 7, ...sheet, targetWeight: 50, assScore: 6 },
  ]
  backend(({ method, url, body }) => {
    // The new score is kept, so that the following GET returns 9 and the result is computed from
    // it.
    if (method === 'PUT' && url.includes('subAss')) Object.assign(target, body)
    if (url.includes('kpiAssRes')) return { code: 200, dataSource: [{ id: 5, assScore: 6 }] }
    return { code: 200, dataSource: url.includes('/page?ID$eq=2') ? [target] : [other, target] }
  })
  await render(<EditKpiRevise params={{ ...target }} />)
  await fireEvent.changeText(screen.getByLabelText('结果评分'), '9')
  await press('确定')
  // (50 × 6 + 50 × 9) / 100 = 7.5 goes to the existing result 5, which held 6 until then.
  await waitFor(() => expect(sent.at(-1)).toMatchObject({ method: 'PUT', body: { id: 5, assScore: 7.5 } }))
})

// The score is saved, but the request for the result fails. Before another attempt the stored
// result has to be read again: it is 8 by now and no longer the 6 from which the correction
// started.
test('a correction that was held up leaves alone what a further score has made of the result', async () => {
  const target = { id: 2, userId: 7, ...sheet, targetWeight: 100, assScore: 6 }
  const result = { id: 5, assScore: 6 }
  backend(({ method, url, body }) => {
    if (url.includes('subAss')) Object.assign(target, body)
    if (method === 'PUT' && url.includes('kpiAssRes')) {
      // Changes the result in the same moment as the failure, as a further score from elsewhere
      // would.
      result.assScore = 8
      throw new TypeError('Network request failed')
    }
    return { code: 200, dataSource: [url.includes('kpiAssRes') ? result : target] }
  })
  const goBack = jest.fn()
  setTopLevelNavigator({ navigate: jest.fn(), goBack })
  await render(<EditKpiRevise params={{ ...target }} />)
  await fireEvent.changeText(screen.getByLabelText('结果评分'), '9')
  // The timers are replaced just before the press, so that `waitFor` can pass through the pause
  // before a new attempt without real waiting. They must be real again before the next test.
  jest.useFakeTimers()
  await press('确定')
  await waitFor(() => expect(goBack).toHaveBeenCalled(), { timeout: 9000 })
  jest.useRealTimers()
  setTopLevelNavigator(undefined)
  // A second 'PUT kpiAssRes' would have replaced the 8 with an outdated value.
  expect(changes()).toEqual(['PUT subAss', 'PUT kpiAssRes'])
})

// Two targets of one person begin at statuses 3 and 1. The steps build on each other, since they
// change the same rows, so their order cannot be altered.
test('a review ends in whatever order its people work', async () => {
  const { db } = await startPlant(fresh => {
    fresh.table('/rbac/user').insert({ id: 8, username: 'her', password: 'x' })
    fresh.table('/hr/employee').insert({ userId: 8, managerId: me })
    const target = { ...sheet, userId: 8, targetWeight: 50 }
    fresh.table('/kpi/kpiEmployee').insertAll([
      { ...target, status: 3 },
      { ...target, status: 1 },
    ])
  })
  const targets = db.table('/kpi/kpiEmployee')
  const statuses = () => targets.rows.map(({ status }) => status)
  // a target that was added late goes out, and takes nothing back
  const submission = { USER_ID: 8, YEAR: 2027, KPI_TYPE: '年度', STATUS: 2 }
  expect(await updateKpiStatus(submission)).toMatchObject({ code: 200 })
  // Only the target at 1 moves up to 2. The one at 3 is already further and keeps its status.
  expect(statuses()).toEqual([3, 2])

  // she has agreed before there is a result
  targets.update({ userId: 8 }, { status: 6 })
  const result = { employeeId: 8, ...review, assRes: '满足期望' }
  expect(await putKpiAssSub({ id: targets.rows[0]!.id, employeeId: 8, assScore: 8 })).toMatchObject({ code: 200 })
  // Both targets had been set to 6, yet storing the result brings them to 5, also the one that got
  // no score here.
  expect(await putKpiAssRes(result)).toMatchObject({ code: 200 })
  // so she has to read it first, and till then it can be corrected
  expect(statuses()).toEqual([5, 5])
  const { id } = db.table('/kpi/kpiAssRes').rows[0]!
  expect(await putKpiAssRes({ id, assRes: '超出期望' })).toMatchObject({ code: 200 })
  targets.update({ userId: 8 }, { status: 6 })
  // The same correction that succeeded at 5 is refused at 6, because the person has agreed to the
  // text as it was.
  expect(await putKpiAssRes({ id, assRes: '不能胜任' })).toMatchObject({ msg: expect.stringContaining('已确认') })
})

// The text is altered in the table after it was shown. The first press must only show the new
// text, and only the second may store the agreement.
test.each([
  ['assSummary', '/kpi/kpiAssRes'],
  ['targetDiscription', '/kpi/kpiEmployee'],
] as const)('nobody agrees to what he has not read: %s', async (field, path) => {
  const { db, writes: changed } = await startPlant(fresh => {
    fresh.table('/kpi/kpiEmployee').insert({ ...sheet, userId: me, targetName: '出勤率', status: 5 })
    fresh.table('/kpi/kpiAssRes').insert({ employeeId: me, ...review, assSummary: '稳定' })
  })
  // The screen puts its button into the header, which is not part of the screen, so this component
  // renders the right side of it.
  const Bar = () => useHeaderOf('').right
  await render(
    <>
      <Bar />
      <KpiAssConfirm params={review} />
    </>,
  )
  await screen.findByText('稳定')
  // Writes straight to the table, so the screen learns of it only by reading again.
  db.table(path).update(() => true, { [field]: '改过' })
  await press('确定')
  await screen.findByText('改过')
  // An agreement stored by the first press would have covered the old text.
  expect(changed).toEqual([])
  await press('确定')
  await waitFor(() => expect(db.table('/kpi/kpiEmployee').rows[0]).toMatchObject({ status: 6 }))
})

// A person's own value is a number out of 100 and gets a percent sign, while the organisation's is
// a part of 1 and stands as it is.
test.each([
  ["somebody's own result", { assValue: '95', isSetOrgKpi: false }, '95%'],
  ['the result of an organisation', { assValue: '0.95', isSetOrgKpi: true }, '0.95'],
])('%s has its unit', async (_, result, text) => {
  await render(<EditSelfAss params={{ id: 3, ...sheet, ...result }} />)
  expect(screen.getByText(text)).toBeOnTheScreen()
})

test('a summary starts from what is stored, and goes to the result that is there by now', async () => {
  // The stored score of 6 is out of date: the only target has 8 points at a weight of 100. The
  // request must carry the 8 and keep the summary, which was not typed again.
  const results = [{ id: 5, assScore: 6, assRes: '满足期望', assSummary: '质量意识强' }]
  backend(({ url }) => ({
    code: 200,
    dataSource: url.includes('kpiAssRes') ? results : [{ id: 1, targetWeight: 100, assScore: 8 }],
  }))
  await render(
    <>
      <SubKpiAssList params={{ ...person, ...review }} />
      <OverlayHost />
    </>,
  )
  await press('满足期望')
  await press('确定')
  const stored = () => writes().at(-1)
  expect(stored()).toMatchObject({
    method: 'PUT',
    body: { id: 5, employeeId: 7, assScore: 8, assRes: '满足期望', assSummary: '质量意识强' },
  })
})

// A refusal is treated like a review without an open stage, but a stage of unknown name leads
// nowhere, which is why `lastCall` may be undefined.
test.each([
  ['an open stage', { code: 200, dataSource: [{ ...review, kpiStage: '绩效复评' }] }, 'KpiAssRevise'],
  ['no open stage', { code: 200, dataSource: [] }, 'MonitorKpiTarget'],
  ['a refusal', { code: 500 }, 'MonitorKpiTarget'],
  ['an unknown stage', { code: 200, dataSource: [{ ...review, kpiStage: '面谈' }] }, undefined],
])('%s leads on', async (_, answer, route) => {
  const navigate = jest.fn()
  setTopLevelNavigator({ navigate, goBack: jest.fn() })
  backend(() => answer)
  await render(<KpiStage />)
  expect(navigate.mock.lastCall?.[0]).toBe(route)
  setTopLevelNavigator(undefined)
})

test('without a network the stage can be looked for again', async () => {
  const navigate = jest.fn()
  setTopLevelNavigator({ navigate, goBack: jest.fn() })
  backend(() => {
    throw new TypeError('Network request failed')
  })
  await render(<KpiStage />)
  expect(navigate).not.toHaveBeenCalled()
  // Replaces the failing answer, so that the retry gets through and the screen can navigate.
  backend(() => ({ code: 200, dataSource: [] }))
  await press('点此重试')
  expect(navigate).toHaveBeenCalled()
  setTopLevelNavigator(undefined)
})

test('stages without dates stand where they will come', async () => {
  const [open, later] = ['目标预设', '目标复核'].map((kpiStage, id) => ({ id, kpiStage, startDate: id ? null : 1 }))
  // a database puts what has no date first
  backend(() => ({ code: 200, dataSource: [later, open] }))
  await render(<KsDetail params={review} />)
  expect(screen.getAllByText(/^目标/).map(({ children }) => children[0])).toEqual(['目标预设', '目标复核'])
})
