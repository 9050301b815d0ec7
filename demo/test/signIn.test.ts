import assert from 'node:assert/strict'
import test from 'node:test'
import { start } from './backend.ts'

test('signing in', async () => {
  const client = 'app:key'
  const backend = await start(undefined, { client })
  const good = { grant_type: 'password', username: 'leader', password: 'secret' }
  const token = await backend.grant(good)
  assert.equal(token.userId, 1)
  assert.equal(token.plantId, 'plant-1')
  assert.equal(token.expires_in, 7200)
  assert.equal((await backend.grant({ ...good, username: '13800000001' })).userId, 1)

  const refused: [fields: Record<string, string>, client?: string][] = [
    [{ ...good, password: 'wrong' }],
    [{ ...good, username: 'nobody' }],
    [{ ...good, username: 'locked' }],
    [{ ...good, grant_type: 'guess' }],
    [{ grant_type: 'refresh_token', refresh_token: 'made up' }],
    [good, 'other:key'],
  ]
  for (const [fields, other] of refused) {
    const answer = await backend.grant(fields, undefined, other)
    assert.ok(answer.error, JSON.stringify(fields))
    assert.equal(answer.access_token, undefined)
  }
})

test('an expired token is refused until it is renewed', async t => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.now() })
  const backend = await start(undefined, { tokenSeconds: 300 })
  const token = await backend.signIn('leader', 'secret')
  backend.as(token.access_token)
  t.mock.timers.tick(299_000)
  assert.equal((await backend.call('GET', '/orgM/org')).code, 200)
  t.mock.timers.tick(1000)
  assert.equal((await backend.request('GET', '/orgM/org')).status, 401)

  const renewed = await backend.grant({ grant_type: 'refresh_token', refresh_token: String(token.refresh_token) })
  backend.as(renewed.access_token)
  assert.equal((await backend.call('GET', '/orgM/org')).code, 200)
})

test('every address of the backend asks for a token', async () => {
  const backend = await start()
  backend.as('made up')
  for (const path of ['/orgM/org', '/andon/andon/page?size_page=1', '/rbac/user/deviceId', '/sys/oss/stsToken'])
    assert.equal((await backend.call(path.endsWith('deviceId') ? 'PUT' : 'GET', path)).code, 401, path)
})

test('a code by SMS signs in once', async () => {
  const backend = await start()
  await backend.call('GET', '/code/sms?mobile=13800000001')
  await backend.call('GET', '/code/sms?mobile=13999999999')
  assert.equal(backend.printed.length, 1)
  const smsCode = /\d{6}$/.exec(backend.printed[0] ?? '')?.[0] ?? ''
  const enter = (code: string) => backend.grant({ mobile: '13800000001', smsCode: code }, '/authentication/mobile')
  assert.equal((await enter(smsCode === '111111' ? '222222' : '111111')).access_token, undefined)
  assert.equal((await enter(smsCode)).userId, 1)
  assert.equal((await enter(smsCode)).access_token, undefined)

  await backend.call('GET', '/code/sms?mobile=13800000001')
  for (let guess = 0; guess < 5; guess++) await enter(`00000${guess}`)
  const unspent = /\d{6}$/.exec(backend.printed[1] ?? '')?.[0] ?? ''
  assert.equal((await enter(unspent)).access_token, undefined, 'nobody finds it out by trying')
})

test('a password is changed with the current one and never answered', async () => {
  const backend = await start()
  const change = (password: string) => backend.call('POST', '/rbac/user/password', { password, newPassword: 'better' })
  assert.equal((await change('wrong')).code, 400)
  assert.ok((await backend.signIn('leader', 'secret')).access_token)
  assert.equal((await change('secret')).code, 200)
  assert.ok((await backend.signIn('leader', 'better')).access_token)
  assert.equal((await backend.signIn('leader', 'secret')).access_token, undefined)

  assert.equal((await backend.call('PUT', '/rbac/user', { id: 1, realName: '陈志强', password: '' })).code, 200)
  assert.ok((await backend.signIn('leader', 'better')).access_token)
  const { dataSource } = await backend.call('GET', '/rbac/user?USER_NAME$eq=leader')
  assert.equal(dataSource[0]?.realName, '陈志强')
  assert.ok(!('password' in dataSource[0]!))
  assert.equal((await backend.call('GET', '/rbac/user?PASSWORD$like=a')).code, 400)
})

test('a device belongs to the last one who signed in on it', async () => {
  const backend = await start(db => db.table('/rbac/user').insert({ id: 3, username: 'repair', password: 'secret' }))
  await backend.call('PUT', '/rbac/user/deviceId', { deviceId: 'phone-1' })
  backend.as((await backend.signIn('repair', 'secret')).access_token)
  await backend.call('PUT', '/rbac/user/deviceId', { deviceId: 'phone-1' })
  const { dataSource } = await backend.call('GET', '/rbac/user?DEVICE_ID$eq=phone-1')
  assert.deepEqual(
    dataSource.map(user => user.username),
    ['repair'],
  )
})

test('who signs out on one phone keeps his messages on the other', async () => {
  const backend = await start()
  const enter = async (deviceId: string) => {
    const body = new URLSearchParams({ grant_type: 'password', username: 'leader', password: 'secret' })
    const headers = { Authorization: `Basic ${btoa('')}`, deviceId }
    const answer = await backend.app.request('/oauth/token', { method: 'POST', headers, body })
    return ((await answer.json()) as { access_token: string }).access_token
  }
  const bind = (deviceId: string) => backend.call('PUT', '/rbac/user/deviceId', { deviceId })
  const bound = async () => (await backend.call('GET', '/rbac/user?ID$eq=1')).dataSource[0]?.deviceId
  const [first, second] = [await enter('phone-1'), await enter('phone-2')]
  backend.as(first)
  await bind('phone-1')
  backend.as(second)
  await bind('phone-2')
  backend.as(first)
  assert.equal((await bind('')).code, 200)
  assert.equal(await bound(), 'phone-2')
  backend.as(second)
  await bind('')
  assert.equal(await bound(), '')
})
