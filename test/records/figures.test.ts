import { exact, total } from '../../src/records/fields'

test.each([
  [33.3 + 66.6, 99.9],
  [20.3 - 20.1, 0.2],
  [4 - (0.3 + 2.3 + 1.4), 0],
  [0.29 * 100, 29],
  [10 * (22 * 0.7 + 18 * 0.3), 208],
  [12345678 * 1234.56, 15241480231.68],
  // what nobody can write down stays as it is
  [1 / 3, 1 / 3],
  [1e-7, 1e-7],
])('%d is meant to be %d', (figure, meant) => expect(exact(figure)).toBe(meant))

test('a total counts what is a number, typed or stored', () => {
  const rows = [{ amount: '33.3' }, { amount: 66.6 }, { amount: null }, { amount: '' }, { amount: '若干' }]
  expect(total(rows, ({ amount }) => amount)).toBe(99.9)
})
