import * as SecureStore from 'expo-secure-store'
import { plainValues, protectedValues } from '../../src/platform/keyValue'
import { plainValues as browserValues } from '../../src/platform/keyValue.web'
import { saveDashboardSettings, saveToken, storage } from '../../src/services/storage'

test('a value is read back as it was saved, and reading a missing one fails', async () => {
  await expect(storage.read('dashboardSettings')).rejects.toThrow('missing')
  const panels = [{ orgId: '0', orgName: '工厂', part1: ['报废率'] }]
  saveDashboardSettings(panels)
  await expect(storage.read('dashboardSettings')).resolves.toEqual(panels)
})

test('a phone keeps tokens in its protected store alone', async () => {
  saveToken({ access_token: 'secret', refresh_token: 'secret', expires_in: 7200 })
  for (const key of ['accessToken', 'refreshToken']) {
    expect(await protectedValues.get(key)).toContain('secret')
    expect(await plainValues.get(key)).toBeNull()
  }
})

test('a slow phone neither hides the last write nor changes the order of writes', async () => {
  const read = jest.spyOn(SecureStore, 'getItemAsync').mockResolvedValue('old')
  const written: string[] = []
  jest.spyOn(SecureStore, 'deleteItemAsync').mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve, 5))
    written.push('removed')
  })
  jest.spyOn(SecureStore, 'setItemAsync').mockImplementation(async () => void written.push('set'))
  const early = protectedValues.get('key')
  const removed = protectedValues.remove('key')
  const set = protectedValues.set('key', 'new')
  expect(await early).toBe('new')
  expect(await protectedValues.get('key')).toBe('new')
  expect(read).toHaveBeenCalledTimes(1)
  await Promise.all([removed, set])
  expect(written).toEqual(['removed', 'set'])
})

test.each([
  ['is full', { getItem: () => 'old' }],
  ['may keep nothing', {}],
])('a browser that %s holds a value as long as its page', async (_, storage) => {
  jest.spyOn(console, 'warn').mockImplementation()
  const refuse = () => {
    throw new DOMException('', 'QuotaExceededError')
  }
  const removeItem = jest.fn()
  Object.assign(globalThis, { localStorage: { getItem: refuse, setItem: refuse, removeItem, ...storage } })
  await browserValues.set('key', 'new')
  expect(await browserValues.get('key')).toBe('new')
  await browserValues.remove('key')
  expect(removeItem).toHaveBeenCalledWith('key')
  expect(await browserValues.get('key')).not.toBe('new')
})
