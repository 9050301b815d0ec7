import { isTold, paged, queryText, readAll, save } from '../../src/services/api'
import { backend } from '../backend'

test.each([
  ['keeps the order of the keys', { B$eq: 1, A$orderBy: 'ASC' }, 'B$eq=1&A$orderBy=ASC'],
  ['joins a list by commas', { A$in: ['x', 2] }, 'A$in=x%2C2'],
  [
    'writes what is not set as null, and an empty text as it is',
    { A: null, B: undefined, C: '', D: [], E: 0, F: false },
    'A=null&B=null&C=&D=null&E=0&F=false',
  ],
  ['writes a date in local time', { A$ge: new Date(2026, 4, 31, 9, 7, 3) }, 'A$ge=2026-05-31%2009%3A07%3A03'],
  ['never lets a value add a key', { A$like: '王&B=1' }, 'A$like=%E7%8E%8B%26B%3D1'],
  [
    'encodes all but letters, digits and -._~',
    { A: "SUM(IFNULL(X,0))*'!a-._~" },
    'A=SUM%28IFNULL%28X%2C0%29%29%2A%27%21a-._~',
  ],
  ['survives half an emoji', { A: '好\ud83d', B: '😀' }, 'A=%E5%A5%BD%EF%BF%BD&B=%F0%9F%98%80'],
])('a query %s', (_, filter, text) => expect(queryText(filter)).toBe(text))

test.each([
  [{ dataSource: [{ id: 1 }] }, { dataSource: [{ id: 1 }] }],
  [{ dataSource: { id: 1 } }, { dataSource: [{ id: 1 }] }],
  [{ dataSource: null }, { dataSource: [] }],
  [{ dataSource: ['none', null, { id: 1 }] }, { dataSource: [{ id: 1 }] }],
  [{ page: { records: null, current: 1, pages: 0 } }, { page: { records: [], current: 1, pages: 0 } }],
  [{ page: null }, { page: null }],
  [[], []],
  ['none', 'none'],
  [null, null],
])('a list is asked for, %j comes, and callers see %j', async (answer, seen) => {
  backend(() => answer)
  expect(await paged('/a')()).toEqual(seen)
})

test.each([
  [1, [{ id: 1 }]],
  [2, null],
])('of %s pages the first one tells %j about an amount in all of them', async (pages, told) => {
  backend(() => ({ code: 200, page: { records: [{ id: 1 }], current: 1, pages } }))
  expect(await readAll({ path: '/a', isPaged: true }, {})).toEqual(told)
})

test('who may not look may save all the same, and is told what the backend refuses', async () => {
  backend(() => Response.json({ error: 'access_denied' }, { status: 403 }))
  expect(await readAll({ path: '/a', isPaged: true }, {})).toBe(null)
  expect(await save('/a')({})).toEqual({ code: 403, msg: '没有权限' })
})

test.each([
  ['no rows', { code: 404 }, 200, 'told'],
  ['a path or key that the framework of the backend does not know', { status: 400, error: 'Bad Request' }, 400, 'told'],
  ['a session that has ended', { status: 401, error: 'Unauthorized' }, 401, 'not told'],
  ['a gateway that waited in vain', { status: 504, error: 'Gateway Timeout' }, 504, 'not told'],
  ['no backend at all', 'Welcome to our network', 200, 'not told'],
])('%s', async (_, answer, status, outcome) => {
  jest.spyOn(console, 'warn').mockImplementation()
  backend(() => (typeof answer === 'string' ? new Response(answer) : Response.json(answer, { status })))
  for (const request of [paged('/a'), save('/a')]) expect(isTold(await request({}))).toBe(outcome === 'told')
})
