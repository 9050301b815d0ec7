import { orderDemands } from '../../src/screens/purchasing/saveOrder'
import { saveToken } from '../../src/services/storage'
import { backend } from '../backend'

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation()
  saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200 })
})

type Fault = 'refused' | 'unheard' | 'answer lost'

/** A backend with two open demands; each of these faults meets one save, in turn. */
const open = (faults: (Fault | undefined)[], openDemands = 2) => {
  const orders: Record<string, unknown>[] = [{ id: 1, purOrderNb: 'CG-0', materialNb: '30001', purAmount: 35 }]
  const state = { orders, closed: '' }
  backend(({ method, url, body }) => {
    if (method === 'GET')
      return {
        code: 200,
        dataSource: url.includes('/purOrder') ? orders : Array(state.closed ? 0 : openDemands).fill({ id: 7 }),
      }
    const fault = faults.shift()
    if (fault === 'refused') return { code: 500 }
    if (fault === 'unheard') throw new TypeError('Network request failed')
    const { id, ids, ...order } = body as Record<string, unknown>
    if (ids) state.closed = String(ids)
    else if (id)
      Object.assign(
        orders.find(row => row.id === id)!,
        order,
      )
    else orders.push({ ...order, id: orders.length + 1 })
    if (fault) throw new TypeError('Network request failed')
    return { code: 200, savedId: orders.length }
  })
  return state
}

const order = { purOrderNb: 'CG-1', materialNb: '30001', purAmount: 35, unitPrice: '2.5', status: 0 }

test.each<[string, (Fault | undefined)[]]>([
  ['the order is refused', ['refused']],
  ['the order does not arrive', ['unheard']],
  ['the answer to the order gets lost', ['answer lost']],
  ['the demands are refused', [undefined, 'refused']],
  ['everything goes wrong once', ['unheard', 'answer lost', 'answer lost']],
])('demands are ordered once and closed when %s', async (_, faults) => {
  for (const unitPrice of ['2.5', '2.4']) {
    const state = open([...faults])
    const ids = [7, unitPrice]
    let tries = 0
    while ((await orderDemands(ids, tries ? { ...order, unitPrice } : order))?.code !== 200) tries++
    expect(tries).toBeGreaterThan(0)
    expect(state.orders).toHaveLength(2)
    expect(state.orders[1]).toMatchObject({ id: 2, purOrderNb: 'CG-1', unitPrice })
    expect(JSON.parse(state.closed)).toEqual(ids.map(id => ({ id, status: 1 })))
  }
})

test('demands that somebody else has ordered meanwhile are not ordered again', async () => {
  const state = open([], 1)
  expect(await orderDemands([7, 8], order)).toMatchObject({ msg: '部分需求已处理，请返回刷新' })
  expect(state.orders).toHaveLength(1)
})

test('demands whose order was saved are not ordered again in another selection', async () => {
  const state = open([undefined, 'refused', 'answer lost'])
  expect((await orderDemands([7, 8], order))?.code).toBe(500)
  // the other way round it is the same order
  expect(await orderDemands([8, 7], { ...order, unitPrice: '2.4' })).toBeUndefined()
  expect(await orderDemands([8], order)).toMatchObject({ msg: '部分需求已处理，请返回刷新' })
  expect(state.orders).toHaveLength(2)
  expect(JSON.parse(state.closed)).toEqual([7, 8].map(id => ({ id, status: 1 })))
})

test('demands are ordered once by who leaves the form while it is sent, and orders again', async () => {
  const state = open([])
  const answers = await Promise.all([orderDemands([7, 8], order), orderDemands([8, 7], order)])
  expect(answers.map(answer => answer?.code)).toEqual([200, 409])
  expect(state.orders).toHaveLength(2)
})
