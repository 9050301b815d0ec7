import { listen } from '../../src/services/events'
import { setTopLevelNavigator } from '../../src/services/navigation'
import { apiRequest, formRequest } from '../../src/services/request'
import { removeTokens, saveToken } from '../../src/services/storage'
import { backend, sent } from '../backend'

const log = jest.spyOn(console, 'warn').mockImplementation()
const navigate = jest.fn()
setTopLevelNavigator({ navigate, goBack: jest.fn() })

beforeEach(() => {
  jest.clearAllMocks()
  saveToken({ access_token: 'secret-token', refresh_token: 'r', expires_in: 7200 })
})

const json = { Accept: 'application/json', 'Content-Type': 'application/json; charset=utf-8' }
const bearer = { Authorization: 'bearer secret-token' }

test('a request carries the token of the user, unless its headers name another authorization', async () => {
  backend()
  await apiRequest('/a')
  await apiRequest('/a', { method: 'POST', body: { note: 'Authorization', gone: undefined, empty: null } })
  await apiRequest('/a', { method: 'DELETE', headers: { 'Content-Type': 'text/plain' } })
  await apiRequest('/a', { headers: { authorization: 'Basic x' } })
  expect(sent).toEqual([
    { method: 'GET', url: '/a', headers: bearer, credentials: 'include' },
    {
      method: 'POST',
      url: '/a',
      headers: { ...json, ...bearer },
      body: { note: 'Authorization', empty: null },
      credentials: 'include',
    },
    {
      method: 'DELETE',
      url: '/a',
      headers: { ...json, ...bearer, 'Content-Type': 'text/plain' },
      credentials: 'include',
    },
    { method: 'GET', url: '/a', headers: { authorization: 'Basic x' }, credentials: 'include' },
  ])
})

test('a multipart form names its own content type', async () => {
  backend()
  const body = new FormData()
  await apiRequest('/a', { method: 'POST', body })
  expect(sent[0].headers).toEqual({ Accept: 'application/json', ...bearer })
  expect(sent[0].body).toBe(body)
})

test('a form request is encoded only when it names a content type', async () => {
  backend()
  const data = { name: '王 & 李', password: '' }
  await formRequest('/a', { method: 'POST', data })
  await formRequest('/a', { method: 'POST', data, headers: { 'content-type': 'application/x-www-form-urlencoded' } })
  expect(sent.map(({ body }) => body)).toEqual([data, 'name=%E7%8E%8B%20%26%20%E6%9D%8E&password='])
})

test('without tokens the user is asked to sign in, and the request goes without them', async () => {
  removeTokens()
  backend()
  await expect(apiRequest('/a')).resolves.toEqual({ code: 200 })
  expect(navigate).toHaveBeenCalledWith('Login', undefined)
  expect(sent[0].headers).toEqual({})
})

describe('a failure', () => {
  const offline = () => {
    throw new TypeError('Cannot reach /a?mobile=13900000000')
  }
  test.each([
    ['no connection', offline, undefined, 0],
    ['an empty answer', () => new Response(''), undefined, 200],
    ['an answer that is not JSON', () => new Response('secret page'), undefined, 200],
    ['an error status', () => Response.json({ code: 500 }, { status: 500 }), { code: 500 }, 500],
  ])('%s', async (_, reply, fromApi, status) => {
    const loading: boolean[] = []
    const stop = listen('loading', value => loading.push(value))
    backend(reply)
    const secrets = { method: 'POST', headers: { 'Content-Type': 'secret' } } as const
    expect(await apiRequest('/a?mobile=13900000000', { ...secrets, body: { password: 'secret' } })).toEqual(fromApi)
    expect(await formRequest('/a?mobile=13900000000', { ...secrets, data: { password: 'secret' } })).toEqual({ status })
    stop()
    expect(loading).toEqual([true, false, true, false])
    const logged = log.mock.calls.map(parts => parts.join(' '))
    expect(logged.at(-1)).toMatch(/^POST \/a /)
    expect(logged.join()).not.toMatch(/secret|139/)
  })
})

test('a token that is refused says why, to whoever set up the app', async () => {
  backend(() => Response.json({ error: 'invalid_client', msg: 'secret' }, { status: 401 }))
  await formRequest('/oauth/token', { method: 'POST', headers: { Authorization: 'Basic x' } })
  expect(log.mock.calls).toEqual([['POST', '/oauth/token', 401, 'invalid_client']])
})

test('a backend that never answers is given up after a minute', async () => {
  jest.useFakeTimers({ advanceTimers: true })
  globalThis.fetch = jest.fn(
    (_, init) =>
      new Promise((_, reject) => init?.signal?.addEventListener('abort', () => reject(new Error('aborted')))),
  )
  const answer = apiRequest('/a')
  await jest.advanceTimersByTimeAsync(61_000)
  await expect(answer).resolves.toBeUndefined()
  jest.useRealTimers()
})
