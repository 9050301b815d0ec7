/*
 * Drives the project screens against a scripted backend and checks the requests that come out.
 * Each test sets its answers with `backend`, renders one screen, fills and presses it, and then
 * reads `writes()` for changes or `sent` for requests of either sort. Where a screen takes the
 * user's id or name into account, `login/save` has to be dispatched before it is rendered.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { OverlayHost } from '../../src/components/OverlayHost'
import { dispatch } from '../../src/models'
import { CollectCents } from '../../src/screens/kaizen/CollectCents'
import { EditBasic } from '../../src/screens/kaizen/EditBasic'
import { NewCI } from '../../src/screens/kaizen/NewCI'
import { nothing, queryOf } from '../../src/screens/kaizen/ProjectFilter'
import { ProjectList } from '../../src/screens/kaizen/ProjectList'
import { EditMeasure } from '../../src/screens/kaizen/stageEditors'
import { Score } from '../../src/screens/kaizen/Score'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { backend, sent, signIn, writes } from '../backend'

beforeAll(signIn)

test('a text of a project can be rewritten, but not cleared', async () => {
  backend()
  const stages = { id: 7, investByCash: 1200, msDefine: '第1周', msControl: '第5周' }
  await render(<EditBasic params={{ id: 3, stages }} />)
  await fireEvent.changeText(screen.getByLabelText('定义'), '')
  await fireEvent.changeText(screen.getByLabelText('控制'), '第6周')
  await fireEvent.press(screen.getByText('保存'))
  // The emptied '定义' is left out rather than sent as an empty text, so its stored value survives.
  expect(writes().map(({ body }) => body)).toEqual([{ id: 7, msControl: '第6周' }])
})

test('who comes back from the invitations changes his regular meeting', async () => {
  backend(({ method }) => ({ code: 200, savedId: method === 'POST' ? 5 : undefined, dataSource: [{ id: 7 }] }))
  setTopLevelNavigator({ navigate: jest.fn(), goBack: jest.fn() })
  await dispatch({ type: 'login/save', payload: { userId: 7 } })
  await render(<NewCI params={undefined} />)
  // The first three presses meet an unfinished form and send nothing. The fourth completes it and
  // creates the meeting, and the fifth repeats the last field with another text, because the
  // number of writes is part of it.
  for (const label of ['例会标题:', '例会简介', '目标:', '范围:', '范围:']) {
    await fireEvent.changeText(screen.getByLabelText(label), `${label} ${writes().length}`)
    await fireEvent.press(screen.getByText('提交'))
  }
  // The PUT carries the 5 that the POST returned as `savedId`. A second POST would mean a
  // duplicate meeting.
  await waitFor(() => expect(writes()).toMatchObject([{ method: 'POST' }, { method: 'PUT', body: { id: 5 } }]))
})

test('a regular meeting is settled for the department of its leader', async () => {
  const rows: Record<string, object> = {
    '/kaizen/kaizenScore': { id: 1, points: 20, isMajor: 0 },
    '/kaizen/kaizenCentsRule': { id: 1, scoreCentsRatio: 10, judgerScoreWeight: 0.7, amountOfPublicScoredToCollect: 1 },
    '/kaizen/kaizen': { id: 3, status: 2 },
    '/hr/employee': { userId: 7, departmentName: '工艺部' },
  }
  backend(({ method, url }) => {
    // Paths are looked up without their '/page', so that lists and single records share one row. A
    // path that is not in `rows` gets an empty list.
    const row = rows[new URL(url, 'http://plant').pathname.replace('/page', '')]
    return method === 'GET' ? { code: 200, dataSource: row ? [row] : [] } : { code: 200, savedId: 9 }
  })
  await dispatch({ type: 'login/save', payload: { userId: 7 } })
  await render(<CollectCents params={{ id: 3, title: '周例会', pmId: 7, pmName: '吴浩然', isRegularMeeting: 1 }} />)
  await fireEvent.press(await screen.findByText('确认结算'))
  // The one score is not a judge's, so it counts with 1 - 0.7: 20 × 0.3 = 6 points, times 10 gives
  // 60 cents.
  await waitFor(() => expect(sent.at(-1)).toMatchObject({ method: 'POST', body: { cents: 60, department: '工艺部' } }))
})

test.each([
  ['who reviews for the first time without a choice gives nothing', [], [], { points: 0 }],
  ['who adds a sentence to his review leaves his score as it was', [{ id: 4, points: 30 }], [], { id: 4 }],
  ['who answers all questions again gives a new score', [{ id: 4, points: 30 }], ['好', '快'], { id: 4, points: 15 }],
  ['who has answered a sheet that was changed meanwhile reads it again', [], ['好', '快'], undefined],
])('%s', async (_, scores, answers, sent) => {
  // `backend` returns this same array at each request, so replacing an element later changes what
  // the screen reads next.
  const sheet = [
    { subject: '方法', options: '好', weight: 10 },
    { subject: '进度', options: '快', weight: 5 },
  ]
  const rows = { kaizenScore: scores, kaizenRatingSheet: sheet, kaizen: [{ id: 3, status: 2 }] }
  backend(({ method, url }) => {
    // Takes the last part of the path, without '/page', as the key. A key that is not in `rows`
    // gets the employee, from whom the name of the judge comes.
    const of = /\/(\w+)(\/page)?(\?|$)/.exec(url)![1] as keyof typeof rows
    return method === 'GET' ? { code: 200, dataSource: rows[of] ?? [{ userId: 7, realName: '周国栋' }] } : { code: 200 }
  })
  await dispatch({ type: 'login/save', payload: { userId: 7 } })
  await render(<Score params={{ id: 3, title: '周转箱' }} />)
  await screen.findByText('1. 方法')
  for (const answer of answers) await fireEvent.press(screen.getByText(answer))
  await fireEvent.changeText(screen.getByLabelText('改善建议（不足之处）'), '补充照片')
  // A colleague changes the second question after it was answered but before the press. The
  // answers then belong to a sheet that no longer exists.
  if (!sent) sheet[1] = { subject: '进度', options: '提前', weight: 50 }
  await fireEvent.press(screen.getByText('提交'))
  // Seeing '提前' proves that the sheet was read again. Without this wait the check for no writes
  // could pass too early.
  await screen.findByText(sent ? '快' : '提前')
  const score = { ...sent, kaizenId: 3, advice: '补充照片', judger: '周国栋', judgerId: 7 }
  // Both answers give 10 + 5 = 15 points. A review with an added sentence carries no points, so
  // the stored 30 are not overwritten.
  await waitFor(() => expect(writes().map(({ body }) => body)).toEqual(sent ? [score] : []))
})

test('the same search asks again', async () => {
  backend()
  await render(
    <>
      <ProjectList />
      <OverlayHost />
    </>,
  )
  // Both rounds choose the same filter. A list that asked only when its query changed would send
  // one request instead of two.
  for (const _ of ['once', 'again']) {
    await fireEvent.press(screen.getByText('快筛˚'))
    await fireEvent.press(await screen.findByText('待评审'))
    await fireEvent.press(screen.getByText('确定'))
  }
  await waitFor(() => expect(sent.filter(({ url }) => url.includes('STATUS$eq=2'))).toHaveLength(2))
})

const cents = ['quick', 'CENTS$ge', 'CENTS$le'] as const
const kinds = ['CATEGORY$like', 'STATUS$eq'] as const

// Each case is laid over `nothing`, so that the fields it does not name hold their unchosen
// values. `names` limits the query to the fields of one filter.
test.each([
  ['nothing chosen', {}, kinds, undefined],
  ['the first status', { STATUS$eq: 0 }, kinds, { STATUS$eq: 0 }],
  ['points without a kind', { CENTS$le: '500' }, cents, undefined],
  ['points of another kind', { quick: '待评审', CENTS$le: '500' }, cents, { STATUS$eq: 2 }],
  ['points of projects', { quick: '持续改善', CENTS$le: '500' }, cents, { IS_REGULAR_MEETING$eq: 0, CENTS$le: '500' }],
])('%s: projects are searched by what counts', (_, chosen, names, query) => {
  expect(queryOf({ ...nothing, ...chosen }, names)).toEqual(query)
})

// The stored stage decides, not the 2 in the params: a project at 2 moves to 3, while one at 3 or
// 5 must not be set back.
test.each([
  [2, [{ id: 3, currentStage: 3 }]],
  [3, []],
  [5, []],
])('the pictures of the second stage bring a project in stage %s on: %j', async (currentStage, changes) => {
  backend(() => ({ code: 200, dataSource: [{ id: 3, currentStage }] }))
  await render(<EditMeasure params={{ id: 7, kaizenId: 3, measure: 'a.jpg', currentStage: 2 }} />)
  await fireEvent.press(screen.getByText('提交'))
  // Waits until the project has been asked for, since an empty list of writes would otherwise
  // prove nothing.
  await waitFor(() => expect(sent.some(({ url }) => url.includes('kaizen/kaizen'))).toBe(true))
  expect(writes().map(({ body }) => body)).toEqual(changes)
})
