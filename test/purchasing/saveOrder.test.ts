import { leaveLayers } from '../../src/components/overlays'
import { orderDemands } from '../../src/screens/purchasing/saveOrder'
import { storage } from '../../src/services/storage'
import { backend, signIn } from '../backend'

// who is asked goes on with what is half done
jest.mock('../../src/components/ask', () => ({ ask: async () => 1 }))

type Fault = 'refused' | 'unheard' | 'answer lost' | 'overtaken'

const order = { purOrderNb: 'CG-1', materialName: '磁钢', materialNb: '30001', purAmount: 35, unit: '件', status: 0 }

beforeEach(() => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] })
  jest.spyOn(console, 'warn').mockImplementation()
  storage.save('acts', [])
  signIn()
})

/** A backend with some open demands, and an order just like the next one. Each of these faults meets one save, in turn. */
const open = (faults: (Fault | undefined)[], ...ids: number[]) => {
  const orders: Record<string, unknown>[] = [{ id: 1, ...order }]
  const demands = ids.map(id => ({ id, status: 0 }))
  backend(({ method, url, body }) => {
    const isOrder = url.includes('/purOrder')
    const asked = new URL(url, 'http://plant').searchParams.get('ID$in')?.split(',')
    const isAsked = ({ id, status }: (typeof demands)[0]) => status === 0 && asked!.includes(String(id))
    if (method === 'GET') return { code: 200, dataSource: isOrder ? orders : demands.filter(isAsked) }
    const fault = faults.shift()
    if (fault === 'refused') return { code: 500 }
    if (fault === 'unheard') throw new TypeError('Network request failed')
    if (isOrder) orders.unshift({ ...(body as object), id: orders.length + 1 })
    else
      for (const { id, status } of JSON.parse((body as { ids: string }).ids) as typeof demands)
        demands.find(demand => demand.id === id)!.status = status
    // a colleague has ordered the same until this phone has a network again
    if (fault === 'overtaken') for (const demand of demands) demand.status = 1
    if (fault) throw new TypeError('Network request failed')
    return { code: 200, savedId: orders.length }
  })
  return { orders, demands }
}

/** What an order has come to half a minute later. */
const press = async (...wanted: Parameters<typeof orderDemands>) => {
  const answer = orderDemands(...wanted)
  await jest.advanceTimersByTimeAsync(30_000)
  return answer
}

test.each<[string, (Fault | undefined)[], number]>([
  ['the order is refused', ['refused'], 1],
  ['the order does not arrive', ['unheard'], 1],
  ['the answer to the order gets lost', ['answer lost'], 0],
  ['the demands are refused', [undefined, 'refused'], 1],
  ['the answer to the demands gets lost', [undefined, 'answer lost'], 0],
  ['everything goes wrong', ['unheard', 'refused', 'answer lost', 'unheard', 'answer lost'], 2],
])('demands are ordered once and closed when %s', async (_, faults, failures) => {
  const { orders, demands } = open(faults, 7, 8)
  for (let i = 0; i < failures; i++) expect((await press([7, 8], order))?.code).not.toBe(200)
  expect(await press([7, 8], order)).toMatchObject({ code: 200 })
  expect(orders).toHaveLength(2)
  expect(demands).toEqual([7, 8].map(id => ({ id, status: 1 })))
})

const late = { msg: '已由他人处理，请核对后重新提交' }

test('demands that somebody else has ordered meanwhile are not ordered again', async () => {
  const { orders } = open([], 7)
  expect(await press([7, 8], order)).toMatchObject(late)
  expect(orders).toHaveLength(1)
})

test('who has ordered what a colleague orders before the demand is closed is told so', async () => {
  open(['overtaken'], 7)
  expect(await press([7], order)).toMatchObject({ code: 200, isPartly: true, msg: '部分内容已由他人处理，请核对' })
})

test('two demands of one material without a number get an order each, also when the answer to the first is lost', async () => {
  const { orders, demands } = open(['answer lost'], 7, 8)
  const same = { ...order, purOrderNb: null }
  for (const id of [7, 8]) expect(await press([id], same)).toMatchObject({ code: 200 })
  expect(orders).toHaveLength(3)
  expect(demands).toEqual([7, 8].map(id => ({ id, status: 1 })))
})

test('demands whose order was saved are not ordered again in another selection, or on other terms', async () => {
  const { orders, demands } = open([undefined, 'refused'], 7, 8)
  expect(await press([7, 8], order)).toMatchObject({ code: 500 })
  leaveLayers()
  expect(await press([8], order)).toMatchObject(late)
  expect(await press([7, 8], { ...order, unitPrice: '2.4' })).toMatchObject(late)
  expect(await press([7, 8], order)).toMatchObject({ code: 200 })
  expect(orders).toHaveLength(2)
  expect(demands).toEqual([7, 8].map(id => ({ id, status: 1 })))
})

test('what is changed after an order that never arrived is ordered as it stands then', async () => {
  const { orders } = open(['unheard'], 7)
  expect((await press([7], order))?.code).toBeUndefined()
  expect(await press([7], { ...order, unitPrice: '2.4' })).toMatchObject({ code: 200 })
  expect(orders).toMatchObject([{ unitPrice: '2.4' }, { id: 1 }])
})

test('demands are ordered once by who leaves the form while it is sent, and orders again', async () => {
  const { orders } = open([], 7, 8)
  const first = orderDemands([7, 8], order)
  await jest.advanceTimersByTimeAsync(0)
  const answers = await Promise.all([first, press([8], order)])
  expect(answers.map(answer => answer?.code)).toEqual([200, 409])
  expect(orders).toHaveLength(2)
})
