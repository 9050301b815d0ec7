import assert from 'node:assert/strict'
import test from 'node:test'
import { password } from '../seeds/accounts.ts'
import { seeds } from '../seeds/index.ts'
import { start } from './backend.ts'

test('people stay signed in when the backend starts again', async () => {
  const client = 'app:key'
  const options = { client, secret: Buffer.from('kept between starts'), seeds, seed: 'plant' }
  const before = await start(undefined, options)
  const signedIn = await before.app.request('/oauth/token', {
    method: 'POST',
    headers: { Authorization: `Basic ${btoa(client)}`, deviceId: 'phone-1' },
    body: new URLSearchParams({ grant_type: 'password', username: 'leader', password }),
  })
  const { access_token, refresh_token } = (await signedIn.json()) as Record<string, string>

  const after = await start(undefined, options)
  after.as(access_token)
  assert.equal((await after.call('GET', '/rbac/user?USERNAME$eq=leader')).dataSource.length, 1)
  assert.ok((await after.grant({ grant_type: 'refresh_token', refresh_token: refresh_token! })).access_token)

  after.as(refresh_token)
  assert.equal((await after.call('GET', '/andon/andon')).code, 401, 'a refresh token opens nothing')
  after.as(access_token!.replace(/^./, first => (first === 'e' ? 'f' : 'e')))
  assert.equal((await after.call('GET', '/andon/andon')).code, 401, 'nor does a changed one')
  const other = await start(undefined, { client })
  other.as(access_token)
  assert.equal((await other.call('GET', '/andon/andon')).code, 401, 'nor one of another backend')
})
