import { Platform } from 'react-native'
import { dispatch } from '../../src/models'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { apiRequest } from '../../src/services/request'
import { login, refreshToken, sendSms, smsLogin } from '../../src/services/session'
import { removeTokens, saveToken, storage } from '../../src/services/storage'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent } from '../backend'

jest.spyOn(console, 'warn').mockImplementation()
const navigate = jest.fn()
setTopLevelNavigator({ navigate, goBack: jest.fn() })
setToastDisplay(() => {})

const minute = 60 * 1000
const tokens = (name: string) => ({ access_token: name, refresh_token: `${name}-refresh`, expires_in: 7200 })
const stored = () =>
  Promise.all([storage.read('accessToken').catch(() => 'none'), storage.read('refreshToken').catch(() => 'none')])
const form = (body: unknown) => Object.fromEntries(new URLSearchParams(String(body)))
const grants = () => sent.filter(({ url }) => url === '/oauth/token')

beforeEach(() => {
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] })
  navigate.mockClear()
  removeTokens()
  void dispatch({ type: 'device/save', payload: { deviceId: 'phone' } })
})
afterEach(() => jest.useRealTimers())

describe('signing in', () => {
  test('by password keeps the tokens for their time', async () => {
    backend(() => ({ ...tokens('a'), userId: 3 }))
    expect(await login({ username: 'wang', password: 'p&w', deviceId: 'phone' })).toMatchObject({ userId: 3 })
    expect(sent).toMatchObject([
      {
        method: 'POST',
        url: '/oauth/token',
        headers: { Authorization: expect.stringMatching(/^Basic /), deviceId: 'phone' },
      },
    ])
    expect(form(sent[0].body)).toEqual({ grant_type: 'password', username: 'wang', password: 'p&w', scope: 'all' })
    jest.advanceTimersByTime(116 * minute - 1)
    expect(await stored()).toEqual(['a', 'a-refresh'])
    jest.advanceTimersByTime(1)
    expect(await stored()).toEqual(['none', 'a-refresh'])
    jest.advanceTimersByTime(29 * 24 * 60 * minute)
    expect(await stored()).toEqual(['none', 'a-refresh'])
    jest.advanceTimersByTime(24 * 60 * minute)
    expect(await stored()).toEqual(['none', 'none'])
  })

  test('by SMS code sends the number and the code alone', async () => {
    backend(() => tokens('a'))
    sendSms({ mobile: '139' }, 'phone')
    await smsLogin({ mobile: '139', smsCode: '0451', deviceId: 'phone' })
    const [code, grant] = [...sent].sort((a, b) => a.method.localeCompare(b.method))
    expect(code).toMatchObject({ url: '/code/sms?mobile=139', headers: { deviceId: 'phone' } })
    expect(form(grant.body)).toEqual({ mobile: '139', smsCode: '0451' })
  })

  test.each([
    [{ error: 'invalid_grant' }, 'refused'],
    [Response.json({ error: 'invalid_grant' }, { status: 401 }), 'refused'],
    [new Response('<h1>Welcome to this Wi-Fi</h1>'), 'unheard'],
    [new Response('', { status: 502 }), 'unheard'],
  ])('that meets %j keeps nothing and is told apart: %s', async (answer, outcome) => {
    backend(() => answer)
    expect(await login({ username: 'wang', password: 'x', deviceId: 'phone' })).toBe(outcome)
    expect(await stored()).toEqual(['none', 'none'])
  })
})

describe('the session of the last start', () => {
  test('is taken up with its refresh token', async () => {
    saveToken(tokens('old'))
    backend(() => tokens('new'))
    expect(await refreshToken('phone')).toMatchObject({ access_token: 'new' })
    expect(form(sent[0].body)).toEqual({ grant_type: 'refresh_token', refresh_token: 'old-refresh', scope: 'all' })
    expect(await stored()).toEqual(['new', 'new-refresh'])
    backend(() => ({ access_token: 'newer', expires_in: 7200 }))
    await refreshToken('phone')
    expect(await stored()).toEqual(['newer', 'new-refresh'])
  })

  test('ends with a refusal, and with nothing else', async () => {
    saveToken({ ...tokens('old'), userId: 3 })
    backend(() => ({ code: 500 }))
    expect(await refreshToken('phone')).toBe('unheard')
    expect(await stored()).toEqual(['old', 'old-refresh'])
    backend(() => ({ error: 'invalid_token' }))
    expect(await refreshToken('phone')).toBe('refused')
    expect(await stored()).toEqual(['none', 'none'])
    // a form that is still sent now is his
    expect(await storage.read('userId')).toBe(3)
  })

  test('is not asked for without a device or a token', async () => {
    backend()
    expect(await refreshToken('phone')).toBe('refused')
    saveToken(tokens('old'))
    expect(await refreshToken('')).toBe('refused')
    expect(sent).toEqual([])
  })
})

describe('an expired token', () => {
  /** Requests are answered at once, a refresh when the test says so. */
  let answerRefresh: (answer: unknown) => void
  const refreshed = () => new Promise<void>(resolve => setImmediate(resolve))
  beforeEach(() => {
    saveToken(tokens('old'))
    jest.advanceTimersByTime(117 * minute)
    backend(({ url }) => (url === '/oauth/token' ? new Promise(resolve => (answerRefresh = resolve)) : { code: 200 }))
  })

  test('still serves its request, while exactly one refresh fetches the next', async () => {
    await Promise.all([apiRequest('/a'), apiRequest('/b')])
    await apiRequest('/c')
    expect(grants()).toHaveLength(1)
    answerRefresh(tokens('new'))
    await refreshed()
    await apiRequest('/d')
    expect(grants()).toHaveLength(1)
    const used = sent.filter(({ url }) => url !== '/oauth/token').map(({ url, headers }) => url + headers.Authorization)
    expect(used).toEqual(['/abearer old', '/bbearer old', '/cbearer old', '/dbearer new'])
  })

  test('is refreshed again after a failure', async () => {
    await apiRequest('/a')
    answerRefresh(new Response('', { status: 502 }))
    await refreshed()
    await apiRequest('/b')
    expect(grants()).toHaveLength(2)
    expect(navigate).not.toHaveBeenCalled()
  })

  test('brings nothing back once the user has signed out, or another one in', async () => {
    await apiRequest('/a')
    removeTokens()
    answerRefresh(tokens('late'))
    await refreshed()
    expect(await stored()).toEqual(['none', 'none'])
    saveToken(tokens('old'))
    jest.advanceTimersByTime(117 * minute)
    await apiRequest('/a')
    saveToken(tokens('other'))
    answerRefresh(tokens('late'))
    await refreshed()
    expect(await stored()).toEqual(['other', 'other-refresh'])
  })

  test('of an unknown device leads to the sign-in', async () => {
    void dispatch({ type: 'device/clear' })
    await apiRequest('/a')
    expect(navigate).toHaveBeenCalledWith('Login', undefined)
    expect(grants()).toEqual([])
  })
})

describe('a token that the backend refuses', () => {
  const answerTo = (refresh: () => unknown) =>
    backend(({ url, headers }) =>
      url === '/oauth/token'
        ? refresh()
        : headers.Authorization === 'bearer new'
          ? { code: 200 }
          : Response.json({ code: 401 }, { status: 401 }),
    )
  const user = () => Promise.all(['/a', '/b'].map(path => apiRequest(path, { method: 'POST', body: { path } })))
  beforeEach(() => saveToken(tokens('old')))

  test('is replaced once, and its requests go again', async () => {
    answerTo(() => tokens('new'))
    expect(await user()).toEqual([{ code: 200 }, { code: 200 }])
    expect(grants()).toHaveLength(1)
    expect(sent.at(-1)).toMatchObject({ method: 'POST', body: { path: '/b' } })
  })

  test('ends the session when the backend gives no other', async () => {
    answerTo(() => Response.json({ error: 'invalid_grant' }, { status: 401 }))
    expect(await user()).toEqual([{ code: 401 }, { code: 401 }])
    expect(navigate).toHaveBeenCalledWith('Login', undefined)
    expect(await stored()).toEqual(['none', 'none'])
  })

  test('leaves the session alone while no other can be had', async () => {
    answerTo(() => new Response('', { status: 502 }))
    expect(await user()).toEqual([{ code: 401 }, { code: 401 }])
    expect(navigate).not.toHaveBeenCalled()
    expect(await stored()).toEqual(['old', 'old-refresh'])
  })
})

test('a session that another tab has renewed is taken up with its tokens, also when they arrive a moment later', async () => {
  jest.replaceProperty(Platform, 'OS', 'web')
  saveToken(tokens('old'))
  backend(({ body }) => {
    if (form(body).refresh_token === 'next-refresh') return tokens('new')
    setTimeout(saveToken, 500, tokens('next'))
    return Response.json({ error: 'invalid_grant' }, { status: 400 })
  })
  const renewed = refreshToken('phone')
  await jest.advanceTimersByTimeAsync(1000)
  expect(await renewed).toMatchObject({ access_token: 'new' })
  expect(await stored()).toEqual(['new', 'new-refresh'])
  jest.restoreAllMocks()
})
