import type { Notification, NotificationResponse } from 'expo-notifications'
import { Platform } from 'react-native'
import { plainValues } from '../../src/platform/keyValue'
import { numberKey } from '../../src/platform/ownNumber'
import { getDeviceId, joinPlant, listenToPush } from '../../src/platform/push'

const mockSubscribe = jest.fn()
const mockShow = jest.fn()
const mockPhone = {
  granted: true,
  token: async (): Promise<{ data: string }> => ({ data: 'token-1' }),
  tapped: null as NotificationResponse | null,
  onTap: (_response: NotificationResponse) => {},
  onMessage: (_message: Notification) => {},
}
jest.mock('expo-notifications', () => ({
  DEFAULT_ACTION_IDENTIFIER: 'tap',
  AndroidImportance: {},
  getDevicePushTokenAsync: () => mockPhone.token(),
  setNotificationChannelAsync: async () => null,
  setNotificationHandler: () => {},
  requestPermissionsAsync: async () => ({ granted: mockPhone.granted }),
  subscribeToTopicAsync: (topic: string) => mockSubscribe(topic),
  scheduleNotificationAsync: async (request: object) => mockShow(request),
  addNotificationReceivedListener: (listener: typeof mockPhone.onMessage) => {
    mockPhone.onMessage = listener
    return { remove: () => {} }
  },
  addNotificationResponseReceivedListener: (listener: typeof mockPhone.onTap) => {
    mockPhone.onTap = listener
    return { remove: () => {} }
  },
  getLastNotificationResponse: () => mockPhone.tapped,
  clearLastNotificationResponse: () => {},
}))
jest.spyOn(console, 'warn').mockImplementation()

describe('the device id', () => {
  beforeEach(() => plainValues.remove(numberKey))

  test('is the push token, a new one from the next start on', async () => {
    expect(await getDeviceId()).toBe('token-1')
    mockPhone.token = async () => ({ data: 'token-2' })
    expect(await getDeviceId()).toBe('token-1')
    await new Promise(setImmediate)
    expect(await getDeviceId()).toBe('token-2')
  })

  test.each([
    ['refuses', () => Promise.reject(new Error('SERVICE_NOT_AVAILABLE'))],
    ['never answers', () => new Promise<never>(() => {})],
  ])('is a number that stays where the push service %s', async (_, token) => {
    jest.useFakeTimers()
    mockPhone.token = token
    const afterwards = (id: Promise<string>) => jest.advanceTimersByTimeAsync(6000).then(() => id)
    const id = await afterwards(getDeviceId())
    expect(id).toMatch(/^own-[0-9a-f]{32}$/)
    expect(await afterwards(getDeviceId())).toBe(id)
    jest.useRealTimers()
  })

  test('is a push token that came late from the next start on', async () => {
    jest.useFakeTimers()
    const late = new Promise<{ data: string }>(resolve => setTimeout(resolve, 8000, { data: 'token-3' }))
    mockPhone.token = () => late
    const first = getDeviceId()
    await jest.advanceTimersByTimeAsync(9000)
    expect(await first).toMatch(/^own-/)
    expect(await getDeviceId()).toBe('token-3')
    jest.useRealTimers()
  })

  test('is no push token while the user wants no notifications', async () => {
    Object.assign(mockPhone, { granted: false, token: async () => ({ data: 'token-4' }) })
    expect(await getDeviceId()).toMatch(/^own-/)
    mockPhone.granted = true
    expect(await getDeviceId()).toBe('token-4')
  })
})

test('the tap that started the app is told once', () => {
  const tap = (date: number, content: object) =>
    ({ actionIdentifier: 'tap', notification: { date, request: { identifier: 'andon', content } } }) as never
  mockPhone.tapped = tap(1, { title: '按灯报警', body: '一号线' })
  const heard = jest.fn()
  listenToPush(heard)
  mockPhone.onTap(mockPhone.tapped!)
  mockPhone.onTap(tap(2, { title: '按灯报警', body: '二号线' }))
  expect(heard.mock.calls).toEqual(
    ['一号线', '二号线'].map(body => [{ title: '按灯报警', body, actionIdentifier: 'opened' }]),
  )
})

test('what arrives while the app is open is told once, and shown where the phone does not do that itself', () => {
  const content = { title: '按灯报警', body: '一号线' }
  const message = (trigger: object) => ({ date: 1, request: { identifier: 'andon', content, trigger } }) as never
  const heard = jest.fn()
  mockPhone.tapped = null
  listenToPush(heard)
  mockPhone.onMessage(message({ type: 'push', payload: {} }))
  expect(mockShow).not.toHaveBeenCalled()
  mockPhone.onMessage(message({ type: 'push', remoteMessage: { notification: null } }))
  expect(mockShow.mock.calls).toEqual([[{ content, trigger: { channelId: 'messages' } }]])
  mockPhone.onMessage(message({ channelId: 'messages' }))
  expect(heard).toHaveBeenCalledTimes(2)
})

test('an Android phone receives what is sent to the whole plant', async () => {
  jest.replaceProperty(Platform, 'OS', 'android')
  await joinPlant('plant-1')
  expect(mockSubscribe.mock.calls).toEqual([['plant-1']])
  jest.restoreAllMocks()
})
