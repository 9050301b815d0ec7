/*
 * Follows answers of the backend into the lists of the store and on to the screens that read them.
 * The first block hands answers straight to the reducers of a small list. The other tests send
 * requests through dispatch, fetchList or readRecord to a fake backend, which is replaced between
 * steps to change its answer, and then read the store, the hooks or the requests sent. One sign-in
 * serves them all.
 */
import { act, renderHook } from '@testing-library/react-native'
import { dispatch, fetchList, getState, readRecord, useList, useSlice } from '../../src/models'
import { list } from '../../src/models/templates'
import { backend, sent, signIn } from '../backend'

beforeAll(signIn)

/**
 * An answer with one page out of three, so there is more to come after page 1 or 2.
 */
const page = (current: number, ...ids: number[]) => ({
  code: 200,
  page: { records: ids.map(id => ({ id })), current, pages: 3 },
})

describe('an answer', () => {
  // Only the state and the reducers are used here, so the request given to the list is never made
  // by these cases.
  const { state, reducers } = list('data', async () => ({ dataSource: [{ id: 0 }] }))
  // Every field here has a value that a finished or empty list would not have, so that a forgotten
  // change is noticed.
  const before = {
    ...state,
    data: [{ id: 1 }],
    loading: true,
    busy: true,
    failed: false,
    nomore: false,
    currentPage: 2,
    id: 5,
  }
  const idle = { loading: false, busy: false }
  // toEqual treats a field that is undefined like one that is missing, so it does not matter which
  // of the two the reducer leaves for id and rows.
  const reset = { data: [], nomore: true, currentPage: 1, id: undefined, rows: undefined, ...idle }

  test.each([
    ['with rows replaces them', { code: 200, dataSource: [{ id: 9 }] }, { data: [{ id: 9 }], ...idle }],
    ['may spell its code as text', { code: '200', dataSource: [{ id: 9 }] }, { data: [{ id: 9 }], ...idle }],
    [
      'with an empty page adds nothing',
      { code: 200, page: { records: [], current: 3, pages: 3 } },
      { nomore: true, currentPage: 3, ...idle },
    ],
    [
      'that found nothing ends the list',
      { code: 200, page: { records: [], current: 1, pages: 0 } },
      { data: [], nomore: true, currentPage: 1, ...idle },
    ],
    ['to a new record gives its id', { code: 200, savedId: 7, rows: 1 }, { id: 7 }],
    ['to an update gives its count', { code: 200, rows: 0 }, { rows: 0 }],
    [
      'whose rows mention other fields is still told by its own',
      { code: 200, rows: 1, msg: 'dataSource page' },
      { rows: 1 },
    ],
    ['of no known kind only ends the request', { code: 200 }, idle],
    ['that refuses empties the list', { code: 500, dataSource: [{ id: 9 }] }, reset],
    ['that never came does so too, and says so', undefined, { ...reset, failed: true }],
  ])('%s', (_, answer, changes) => {
    // Fields that are not named in the changes must stay as they were. The answer to a new record
    // sets id to 7, for example, while loading and busy stay true and the count of rows in the
    // same answer is not taken up.
    expect(reducers.save(before, answer)).toEqual({ ...before, ...changes })
  })

  test('and whatever came before it is forgotten by clear', () => {
    // Clearing ends the request as well: busy and failed are false afterwards, whatever they were.
    expect(reducers.clear(before)).toEqual({ ...state, busy: false, failed: false })
  })
})

test('rows of an earlier search never join those of a newer one', async () => {
  // Holds the resolver of each request in the order in which they arrive, so the test can answer
  // them in any order.
  const answers: ((answer: unknown) => void)[] = []
  backend(() => new Promise(resolve => answers.push(resolve)))
  const first = fetchList('order', { current_page: 1, size_page: 2 })
  const next = fetchList('order', { current_page: 2, size_page: 2 })
  const search = fetchList('order', { current_page: 1, size_page: 2, ORDER_NB$eq: 'x' })
  // The requests reach the backend some microtasks after fetchList was called. Answering before
  // all three are there would call a resolver that does not exist yet.
  while (answers.length < 3) await Promise.resolve()
  answers[2](page(1, 8))
  await search
  // Both answers belong to the list before the search. They come after its answer and must be
  // dropped, or orders 1 to 4 would stand beside or in place of 8.
  answers[0](page(1, 1, 2))
  answers[1](page(2, 3, 4))
  await Promise.all([first, next])
  expect(getState().order).toMatchObject({ orderData: [{ id: 8 }], currentPage: 1, loading: false })
})

test('a screen sees each list under the same names and is drawn again for its own list only', async () => {
  let draws = 0
  // The third value is read from the slice under its own name, to compare it with the `nomore`
  // that useList gives.
  const { result } = await renderHook(() => {
    draws++
    return [useList('purOrder'), useList('line'), useSlice('purOrder').nomrePurOrder] as const
  })
  expect(result.current[0]).toEqual({ rows: [], busy: false, failed: false, nomore: true, currentPage: 1 })
  backend(() => page(1, 4))
  await act(() => fetchList('purOrder', { size_page: 1, current_page: 1 }))
  expect(result.current[0]).toEqual({ rows: [{ id: 4 }], busy: false, failed: false, nomore: false, currentPage: 1 })
  expect(result.current[2]).toBe(false)
  // Counted after the list's own changes. The hook does not read the suppliers, so fetching them
  // must not add a draw.
  const drawn = draws
  await act(() => fetchList('supplier'))
  expect(draws).toBe(drawn)
  backend(() => ({ code: 200, dataSource: [{ lineId: 1 }] }))
  await act(() => fetchList('line'))
  // A slice that knows no pages has no next one
  expect(result.current[1]).toMatchObject({ rows: [{ lineId: 1 }], nomore: true, currentPage: 1 })
})

test('the whole rating sheet is kept by question, a page of it as it comes', async () => {
  const row = (subject: string, options: string, weight: number) => ({ id: weight, subject, options, weight })
  const rows = [row('A', 'x', 1), row('B', 'y', 2), row('A', 'z', 3)]
  // What is kept of a row under its question: the subject moves up to the group, and the id is
  // dropped.
  const answer = ({ options, weight }: (typeof rows)[0]) => ({ options, weight })
  // Both ways of asking get the same rows, so any difference in the result comes from how the
  // store keeps them.
  backend(({ url }) =>
    url.includes('/page')
      ? { code: 200, page: { records: rows, current: 1, pages: 1 } }
      : { code: 200, dataSource: rows },
  )
  await fetchList('kaizenRatingSheet')
  // The third row joins the first although another question lies between them, and the questions
  // keep the order in which they first appear.
  expect(getState().kaizenRatingSheet.kaizenRatingSheetData).toEqual([
    { subject: 'A', data: [answer(rows[0]), answer(rows[2])] },
    { subject: 'B', data: [answer(rows[1])] },
  ])
  await fetchList('kaizenRatingSheet', { size_page: 3, current_page: 1 })
  // A page is kept as plain rows and not grouped by question.
  expect(getState().kaizenRatingSheet.kaizenRatingSheetData).toEqual(rows)
})

test('a meeting keeps the id and the refusal under names of its own', async () => {
  backend(() => ({ code: 200, savedId: 9 }))
  await dispatch({ type: 'kaizenMeeting/put', payload: {} })
  expect(getState().kaizenMeeting).toMatchObject({ meetingId: 9, errMsg: '' })
  backend(() => ({ code: 500, msg: '会议室已被预订' }))
  await dispatch({ type: 'kaizenMeeting/put', payload: {} })
  // The refusal has to remove the 9 of the meeting before, or it would pass for the id of a new
  // one. In turn, a success leaves errMsg empty.
  expect(getState().kaizenMeeting).toMatchObject({ meetingId: undefined, errMsg: '会议室已被预订' })
})

test('a booking leaves the order on the screen, a failed one takes it away', async () => {
  const booking = { PUR_ORDER_NB$eq: 'P1', updateType: 'deposit', depositAmount: 2 } as const
  backend(() => ({ code: 200, dataSource: [{ id: 1 }] }))
  await dispatch({ type: 'onePurOrder/fetch', payload: { PUR_ORDER_NB$eq: 'P1' } })
  backend(() => ({ code: 200, rows: 1 }))
  await dispatch({ type: 'onePurOrder/rod', payload: booking })
  // The answer has a count but no records, so the order that was fetched before must stay.
  expect(getState().onePurOrder).toMatchObject({ onePurOrderData: [{ id: 1 }], rows: 1 })
  backend(() => ({ code: 500 }))
  await dispatch({ type: 'onePurOrder/rod', payload: booking })
  // The count is still that of the booking before. Here the emptied data tells of the failure, not
  // `rows`.
  expect(getState().onePurOrder).toMatchObject({ onePurOrderData: [], rows: 1 })
})

test('a consumables deposit raises the stock of its location', async () => {
  backend()
  await dispatch({ type: 'spare/put', payload: { id: 3, updateAmount: 12 } })
  // The amount goes out as drawAmount even though it is a deposit; the path gives the direction.
  // Comparing with an array of one also proves that no second request was sent.
  expect(sent).toMatchObject([{ method: 'PUT', url: '/ma/maSparepart/deposit', body: { spareId: 3, drawAmount: 12 } }])
})

test('plain values take up their own fields only, and unknown actions change nothing', () => {
  const scan = { lineId: 5, opStation: 'OP10', qrcodeType: 1 }
  void dispatch({ type: 'workScan/save', payload: { isHead: 1, workFlag: 2 } })
  void dispatch({ type: 'workScan/save', payload: scan })
  // Nothing of isHead and workFlag from the first save remains, and qrcodeType from the second is
  // not taken up.
  expect(getState().workScan).toEqual({ lineId: 5, opStation: 'OP10' })
  // The copy keeps the slices as they are now, so a slice replaced by one of the actions below
  // would show.
  const before = { ...getState() }
  // toString and constructor exist on every plain object, so a lookup by name that did not look
  // for own keys would find a function there and call it.
  for (const type of ['parts/saveState', 'parts/toString', 'constructor/save', 'nowhere/fetch', ''])
    void dispatch({ type } as never)
  expect(getState()).toEqual(before)
  void dispatch({ type: 'workScan/clear' })
  expect(getState().workScan).toEqual({})
})

test.each([
  ['as it is stored', () => ({ code: 200, dataSource: [{ id: 1, title: '新' }] }), { id: 1, title: '新' }],
  ['as it is shown, where the backend does not take the question', () => ({ code: 400 }), { id: 1, title: '旧' }],
  ['unknown without an answer', () => new Response(''), undefined],
])('a record is %s', async (_, reply, record) => {
  jest.spyOn(console, 'warn').mockImplementation()
  backend(reply)
  // The record that is passed in serves only when the backend answers with a refusal. An empty
  // body is no answer, and undefined keeps the caller from taking the old record for the stored
  // one.
  expect(await readRecord('discovery', { id: 1, title: '旧' })).toEqual(record)
})
