/*
 * Checks two pure functions of the project screens: `changesOf` reduces a form to what differs
 * from the stored project, and `queryOf` turns chosen filters into a query.
 */
import { changesOf } from '../../src/screens/kaizen/EditBasic'
import { nothing, queryOf } from '../../src/screens/kaizen/ProjectFilter'

// The typed '1200' equals the stored 1200, so numbers must be compared across types.
test.each([
  ['nothing new', { investByCash: 1200, msDefine: '第1周' }, {}],
  ['the stored number, typed again', { investByCash: '1200' }, {}],
  [
    'another number and another text',
    { investByCash: '1300', msDefine: '第2周' },
    { investByCash: '1300', msDefine: '第2周' },
  ],
  ['an emptied text, which stays as it was', { msDefine: '' }, {}],
  ['a text where there was none', { revenueOthers: '士气提升' }, { revenueOthers: '士气提升' }],
])('a project keeps everything but %s', (_, typed, sent) => {
  expect(changesOf(typed, { investByCash: 1200, msDefine: '第1周' })).toEqual(sent)
})

const cents = ['quick', 'CENTS$ge', 'CENTS$le'] as const
const kinds = ['CATEGORY$like', 'STATUS$eq'] as const

// The status 0 is a choice and must not be dropped as empty. Points count only beside the kind
// '持续改善'; with '待评审' the limit of 500 is left out.
test.each([
  ['nothing chosen', {}, kinds, undefined],
  ['the first status', { STATUS$eq: 0 }, kinds, { STATUS$eq: 0 }],
  ['points without a kind', { CENTS$le: '500' }, cents, undefined],
  ['points of another kind', { quick: '待评审', CENTS$le: '500' }, cents, { STATUS$eq: 2 }],
  ['points of projects', { quick: '持续改善', CENTS$le: '500' }, cents, { IS_REGULAR_MEETING$eq: 0, CENTS$le: '500' }],
])('%s: projects are searched by what counts', (_, chosen, names, query) => {
  expect(queryOf({ ...nothing, ...chosen }, names)).toEqual(query)
})
