import { cost } from './manyOrders'

test('the work of planning grows with the number of orders, and not faster', () => {
  const best = (orders: number) => Math.min(...Array.from({ length: 6 }, () => cost(orders)))
  const [some, many] = [best(250), best(1000)]
  expect(many / some).toBeLessThan(8)
})
