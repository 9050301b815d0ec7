/*
 * Holds the store's models against a JSON catalogue: their first states, the operation behind each
 * action, and how paged lists move through their pages. The catalogue's rows drive loops inside
 * the tests, so one test covers many models, and each comparison carries the namespace to tell
 * which model failed. All tests work on the one store behind `getState`, which keeps what earlier
 * tests did to it. The test of first states must therefore run before those that dispatch.
 */
import { dispatch, getState } from '../../src/models'
import { models } from '../../src/models/table'
import { backend, sent, signIn } from '../backend'
import catalogue from '../fixtures/catalogue.json'

interface Row {
  namespace: string
  template: string
  data?: string
  /** The operation behind each action. */
  effects?: Record<string, string | undefined>
  nomoreName?: string
  marksLoading?: boolean
  pagesReplace?: boolean
  busy?: string
  errMsg?: boolean
  absentAtStart?: string[]
  /** The fields beside its rows with which a short list starts. */
  starts?: string
  dropsAnswer?: string[]
  ownShape?: boolean
}

const rows: Row[] = catalogue.models
const operations = new Map(catalogue.operations.map(row => [row.name, row]))
/**
 * An action type put together at run time can't be checked against the types of `dispatch`, hence
 * the cast.
 */
const send = dispatch as unknown as (action: { type: string; payload?: unknown }) => Promise<void>
const slice = (namespace: string) => getState()[namespace as 'org'] as unknown as Record<string, unknown>

const startOf = ({ data = '', template, nomoreName = 'nomore', busy, errMsg, absentAtStart = [], starts }: Row) => {
  const all = { [nomoreName]: true, currentPage: 1, loading: false }
  // The two kinds of row are read in opposite ways: a LookupModel lacks a field unless `starts`
  // names it, the others have it unless `absentAtStart` lists it. Without `starts`, a LookupModel
  // lacks all three.
  const lacks = (name: string) => (template === 'LookupModel' ? !starts?.includes(name) : absentAtStart.includes(name))
  return {
    [data]: [],
    ...Object.fromEntries(Object.entries(all).filter(([name]) => !lacks(name))),
    ...(busy && { [busy]: false }),
    ...(errMsg && { errMsg: '' }),
  }
}

const lists = rows.filter(row => row.template !== 'ValueModel' && !row.ownShape)

beforeAll(signIn)

test('the store holds every model in its order, each with its first state', () => {
  // `toEqual` on objects ignores the order of keys, so the order is compared as an array of names.
  expect(Object.keys(getState())).toEqual(rows.map(({ namespace }) => namespace))
  expect(rows).toHaveLength(131)
  const starts = Object.fromEntries(lists.map(row => [row.namespace, startOf(row)]))
  expect(getState()).toMatchObject(starts)
  expect(getState()).toEqual({
    ...starts,
    login: {},
    token: { isRequestingToken: false },
    device: { deviceId: '' },
    menuPool: { menuPoolData: [] },
    workScan: {},
    lfs: { lfsData: [], loading: false },
    onePurOrder: { onePurOrderData: [] },
  })
})

test('every action calls its operation and keeps what the answer brings', async () => {
  backend(() => ({ code: 200, rows: 4 }))
  const payload = { id: 3, spareId: 3, ID$eq: 3 }
  for (const { namespace, effects = {}, dropsAnswer = [], ownShape } of rows) {
    expect([namespace, ...Object.keys(models[namespace as 'org'].effects)]).toEqual([
      namespace,
      ...Object.keys(effects),
    ])
    for (const [action, operation = ''] of Object.entries(effects)) {
      const before = slice(namespace)
      // Emptied in place, so that the last entry below can only be a request made by this action.
      sent.length = 0
      await send({ type: `${namespace}/${action}`, payload })
      const { path } = operations.get(operation)!
      // whoever changes something looks first
      expect([namespace, action, sent.at(-1)!.url.split('?')[0]]).toEqual([namespace, action, path])
      if (dropsAnswer.includes(action)) expect([namespace, slice(namespace)]).toEqual([namespace, before])
      else if (!ownShape) expect([namespace, slice(namespace).rows]).toEqual([namespace, 4])
    }
  }
})

test('every paged list takes up its pages under its own names', async () => {
  for (const { namespace, data = '', template, effects, ...row } of lists) {
    if (template !== 'ListModel' || !effects?.fetch) continue
    const { nomoreName = 'nomore', marksLoading = true, pagesReplace } = row
    const seen: unknown[] = []
    // Runs once inside the backend's answer, while the request is still open, and once after the
    // dispatch has settled. Each fetch thus leaves two entries in `seen`.
    const look = () => {
      const { [data]: rows, [nomoreName]: nomore, currentPage, loading = false } = slice(namespace)
      seen.push([(rows as { id: number }[]).map(({ id }) => id).join(), nomore, currentPage, loading])
    }
    const fetchPage = async (current: number, code = 200) => {
      backend(() => {
        look()
        return { code, page: { records: [{ id: current }], current, pages: 2 } }
      })
      await send({ type: `${namespace}/fetch`, payload: { size_page: 1, current_page: current } })
      look()
    }
    // The tests before have already changed these lists in the shared store.
    await send({ type: `${namespace}/clear` })
    await fetchPage(1)
    await fetchPage(2)
    // A refused first page empties the list and puts the page and the end mark back to their
    // start.
    await fetchPage(1, 500)
    const both = pagesReplace ? '2' : '1,2'
    expect([namespace, ...seen]).toEqual([
      namespace,
      ['', true, 1, marksLoading],
      ['1', false, 1, false],
      ['1', false, 1, marksLoading],
      [both, true, 2, false],
      [both, true, 2, marksLoading],
      ['', true, 1, false],
    ])
  }
})
