import { bottom, close, finish, open } from '../../src/app/stack'

/** Opens the names one after the other and tells what lies on what. */
const after = (...names: string[]) => names.reduce((stack, name) => open(stack, name), bottom)
const names = (stack: typeof bottom) => stack.map(({ name }) => name)

test.each([
  ['a route is opened on top', ['AndonM', 'AndonDeal'], ['HomeNavigator', 'AndonM', 'AndonDeal']],
  [
    'one that is open already is returned to',
    ['AndonM', 'AndonDeal', 'AndonReport', 'AndonM'],
    ['HomeNavigator', 'AndonM'],
  ],
  ['a tab closes what lies above it', ['AndonM', 'AndonDeal', 'Work'], ['HomeNavigator']],
  ['an unknown name does nothing', ['AndonM', 'andonM', 'toString', ''], ['HomeNavigator', 'AndonM']],
])('%s', (_, opened, expected) => expect(names(after(...opened))).toEqual(expected))

test('a route that is returned to keeps its state and merges the parameters', () => {
  const first = open(after('AndonM'), 'AndonDeal', { id: 1, lineName: '一线' })
  const again = open(open(first, 'AndonReport'), 'AndonDeal', { id: 1, stationName: '装配' })
  expect(again[2]).toEqual({ ...first[2], params: { id: 1, lineName: '一线', stationName: '装配' } })
  expect(open(again, 'AndonDeal')[2]).toBe(again[2])
})

test('a route that is returned to with another record starts anew', () => {
  const first = open(after('AndonM'), 'AndonDeal', { lineName: '一线' })
  const next = open(first, 'AndonDeal', { id: 2 })
  expect(next[2]).toMatchObject({ name: 'AndonDeal', params: { id: 2 } })
  expect(next[2].key).not.toBe(first[2].key)
})

type Road = [name: string, params?: object, end?: 'saved'][]
test.each<[string, Road, string[]]>([
  [
    'closes below its list, not what it was opened from',
    [['SupplierDetail', { id: 3 }], ['PutQcccd', { supplierId: 3 }, 'saved'], ['Qcccd']],
    ['SupplierDetail', 'Qcccd'],
  ],
  [
    'takes the detail with the old values along',
    [
      ['InstructorPlatform'],
      ['CurriculumDetail', { id: 5 }],
      ['EditCurriculum', { id: 5 }, 'saved'],
      ['CurriculumMgn'],
    ],
    ['InstructorPlatform', 'CurriculumMgn'],
  ],
  [
    'can be returned to until the last step leads to the list',
    [['CustomerMgn'], ['CreatOrder', { id: 1 }, 'saved'], ['HandPrdPlan', { orderId: 2 }, 'saved'], ['OrderMgn']],
    ['CustomerMgn', 'OrderMgn'],
  ],
  [
    'stays below a step that is not saved yet',
    [
      ['CreatOrder', { id: 1 }, 'saved'],
      ['HandPrdPlan', { orderId: 2 }],
    ],
    ['CreatOrder', 'HandPrdPlan'],
  ],
])('what is saved %s', (_, road, expected) => {
  const stack = road.reduce((below, [name, params], at) => {
    const next = open(below, name, params)
    return road[at - 1]?.[2] ? finish(next, below.at(-1)!.key) : next
  }, bottom)
  expect(names(stack).slice(1)).toEqual(expected)
})

test('a form that stays has no old detail of its record below it', () => {
  const detail = open(after('RmWh'), 'RmWhDetail', { id: 4 })
  const form = open(detail, 'PutRmWh', { id: 4 })
  expect(names(finish(form, form.at(-1)!.key))).toEqual(['HomeNavigator', 'RmWh', 'PutRmWh'])
})

test('the tab that was named is selected, and stays so when others only return to the tabs', () => {
  const work = after('AndonM', 'Work')
  expect(work[0].params).toEqual({ tab: 'Work' })
  expect(open(open(work, 'AndonM'), 'HomeNavigator')).toEqual(work)
})

test('going back closes the top screen, and never the tabs', () => {
  const stack = after('AndonM', 'AndonDeal')
  expect(names(close(stack))).toEqual(['HomeNavigator', 'AndonM'])
  expect(names(close(stack, stack[1].key))).toEqual(['HomeNavigator', 'AndonDeal'])
  expect(close(bottom)).toBe(bottom)
})
