import { orderDemands } from '../../src/screens/purchasing/saveOrder'
import { backend, signIn } from '../backend'

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation()
  signIn()
})

type Fault = 'refused' | 'unheard' | 'answer lost'

const order = { purOrderNb: 'CG-1', materialNb: '30001', purAmount: 35, unitPrice: '2.5', status: 0 }

/** A backend with some open demands, and an order just like the next one. Each of these faults meets one save, in turn. */
const open = (faults: (Fault | undefined)[], ...ids: number[]) => {
  const orders: Record<string, unknown>[] = [{ id: 1, ...order }]
  const demands = ids.map(id => ({ id, status: 0 }))
  const isStillOpen = ({ status }: { status: number }) => status === 0
  backend(({ method, url, body }) => {
    const isOrder = url.includes('/purOrder')
    if (method === 'GET') return { code: 200, dataSource: isOrder ? orders : demands.filter(isStillOpen) }
    const fault = faults.shift()
    if (fault === 'refused') return { code: 500 }
    if (fault === 'unheard') throw new TypeError('Network request failed')
    if (isOrder) orders.unshift({ ...(body as object), id: orders.length + 1 })
    else
      for (const { id, status } of JSON.parse((body as { ids: string }).ids) as typeof demands)
        demands.find(demand => demand.id === id)!.status = status
    if (fault) throw new TypeError('Network request failed')
    return { code: 200, savedId: orders.length }
  })
  return { orders, demands }
}

test.each<[string, (Fault | undefined)[], number]>([
  ['the order is refused', ['refused'], 1],
  ['the order does not arrive', ['unheard'], 1],
  ['the answer to the order gets lost', ['answer lost'], 0],
  ['the demands are refused', [undefined, 'refused'], 1],
  ['everything goes wrong', ['unheard', 'refused', 'answer lost', 'unheard', 'answer lost'], 3],
])('demands are ordered once and closed when %s', async (_, faults, failures) => {
  const { orders, demands } = open(faults, 7, 8)
  for (let i = 0; i < failures; i++) expect((await orderDemands([7, 8], order))?.code).not.toBe(200)
  expect(await orderDemands([7, 8], order)).toMatchObject({ code: 200 })
  expect(orders).toHaveLength(2)
  expect(demands).toEqual([7, 8].map(id => ({ id, status: 1 })))
})

test('demands that somebody else has ordered meanwhile are not ordered again', async () => {
  const { orders } = open([], 7)
  expect(await orderDemands([7, 8], order)).toMatchObject({ msg: '已由他人处理，请刷新' })
  expect(orders).toHaveLength(1)
})

test('demands whose order was saved are not ordered again in another selection, or on other terms', async () => {
  const { orders, demands } = open([undefined, 'refused', 'refused'], 7, 8)
  expect(await orderDemands([7, 8], order)).toMatchObject({ code: 500 })
  expect(await orderDemands([8], order)).toMatchObject({ code: 500 })
  expect(await orderDemands([7, 8], { ...order, unitPrice: '2.4' })).toMatchObject({
    msg: expect.stringMatching('已经下单'),
  })
  expect(orders).toHaveLength(2)
  expect(demands).toEqual([7, 8].map(id => ({ id, status: 1 })))
})

test('what is changed after an order that never arrived is ordered as it stands then', async () => {
  const { orders } = open(['unheard'], 7)
  expect(await orderDemands([7], order)).toBeUndefined()
  expect(await orderDemands([7], { ...order, unitPrice: '2.4' })).toMatchObject({ code: 200 })
  expect(orders).toMatchObject([{ unitPrice: '2.4' }, { unitPrice: '2.5', id: 1 }])
})

test('demands are ordered once by who leaves the form while it is sent, and orders again', async () => {
  const { orders } = open([], 7, 8)
  const first = orderDemands([7, 8], order)
  await new Promise(resolve => setTimeout(resolve))
  const answers = await Promise.all([first, orderDemands([8], order)])
  expect(answers.map(answer => answer?.code)).toEqual([200, 409])
  expect(orders).toHaveLength(2)
})
