import { createApp } from '../../demo/app'
import { seeds } from '../../demo/seeds'
import { dispatch, fetchList, getState } from '../../src/models'
import { succeeded } from '../../src/services/api'
import { putFgInventory, removeFgInventory } from '../../src/services/operations/warehouse'
import { login } from '../../src/services/session'

/** The stand-in backend without a port in between; `paths` keeps what it was asked. */
const paths: string[] = []
const plant = createApp({ seeds, seed: 'plant', tokenSeconds: 241, log: () => {} })
globalThis.fetch = (async (url: string, init?: RequestInit) => {
  paths.push(url.split('?')[0])
  return plant.request(url, init)
}) as typeof fetch

const page = (current_page: number) =>
  fetchList('fgInventory', { LOCATION_NB$orderBy: 'ASC', size_page: 2, current_page })
const locations = () => getState().fgInventory.fgInventoryData

beforeAll(async () => {
  void dispatch({ type: 'device/save', payload: { deviceId: 'phone' } })
  expect(await login({ username: 'store', password: '123456', deviceId: 'phone' })).toMatchObject({
    userId: expect.anything(),
  })
})

test('pages a list, saves, deletes and renews its token once', async () => {
  await page(1)
  await page(2)
  expect(new Set(locations().map(({ id }) => id)).size).toBe(4)

  const saved = await putFgInventory({ locationNb: '0-测试', materialName: "法兰 (左) 50% & 'A'" })
  await page(1)
  expect(locations()[0]).toMatchObject({ id: saved?.savedId, materialName: "法兰 (左) 50% & 'A'" })
  await fetchList('fgInventory', { MATERIAL_NAME$eq: "法兰 (左) 50% & 'A'" })
  expect(locations()).toHaveLength(1)
  expect(succeeded(await removeFgInventory({ ID$eq: saved?.savedId }))).toBe(true)

  const now = Date.now()
  jest.spyOn(Date, 'now').mockImplementation(() => now + 2000)
  paths.length = 0
  await Promise.all([page(1), fetchList('line')])
  while (getState().token.isRequestingToken) await new Promise(setImmediate)
  await page(2)
  expect(paths.filter(path => path === '/oauth/token')).toHaveLength(1)
  expect(locations()).toHaveLength(4)
})

test('a deposit raises the stock of a consumables location', async () => {
  const first = async () => {
    await fetchList('spare', { LOCATION_NB$orderBy: 'ASC' })
    return getState().spare.spareData[0]
  }
  const before = await first()
  await dispatch({ type: 'spare/put', payload: { id: before.id, updateAmount: 12 } })
  expect((await first()).currentInventory).toBe(Number(before.currentInventory) + 12)
})
