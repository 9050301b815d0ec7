import { bottom, close, open } from '../../src/app/stack'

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
  const again = open(open(first, 'AndonReport'), 'AndonDeal', { id: 2 })
  expect(again[2]).toEqual({ ...first[2], params: { id: 2, lineName: '一线' } })
  expect(open(again, 'AndonDeal')[2]).toBe(again[2])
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
