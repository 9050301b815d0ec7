import { amountText, orderFor } from '../../src/screens/purchasing/amounts'

test.each([
  [4, 2.5, 1, '¥ 10'],
  [10, 2500, 1000, '¥ 25'],
  [3, 0.1, 1, '¥ 0.3'],
  [3, 100, 1000, '¥ 0.3'],
  [100, 1.005, 1, '¥ 100.5'],
  [1200, 0.35, 1, '¥ 420'],
  [19.9, 100, 1, '¥ 1990'],
  [12345678, 1234.56, 1, '¥ 15241480231.68'],
  // some services send numbers as text
  ['3', '0.07', 1, '¥ 0.21'],
  // what screws cost
  [3, 0.0625, 1, '¥ 0.1875'],
  [0, 9, 1, '¥ 0'],
  [5, null, 1, ''],
  [undefined, 5, 1, ''],
])('%s pieces for %s (of %s to the yuan) cost "%s"', (volume, price, units, text) => {
  expect(amountText(volume, price, units)).toBe(text)
})

test('one order sums up its demands and is due with the first of them', () => {
  const day = (date: number) => Date.parse(`2027-03-${date}T08:00:00+08:00`)
  const demand = { materialNb: '30001', materialName: '定子铁芯-60', unit: '件' }
  const three = [
    { ...demand, volume: 10, deadline: day(12) },
    { ...demand, volume: 20, deadline: String(day(10)), unit: '箱' },
    { ...demand, volume: 5, deadline: day(15) },
  ]
  expect(orderFor(three)).toEqual({ ...demand, purAmount: 35, deadline: day(10) })
  expect(orderFor([{ volume: 0.1 }, { volume: 0.2 }, {}])).toMatchObject({ purAmount: 0.3, deadline: null })
})
