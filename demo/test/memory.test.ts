import assert from 'node:assert/strict'
import test from 'node:test'
import { deserialize, serialize } from 'node:v8'
import type { Kept } from '../memory.ts'
import { start } from './backend.ts'

test('records, sessions and phones outlive a stop of the backend', async () => {
  let stop = (): Kept => assert.fail()
  const before = await start(undefined, { memory: { read: () => undefined, keep: now => void (stop = now) } })
  const { access_token } = await before.signIn('leader', 'secret')
  await before.call('PUT', '/rbac/user/deviceId', { deviceId: 'phone-1' })
  const { savedId } = await before.call('POST', '/andon/andon', { discription: '电批不转' })

  const kept = deserialize(serialize(stop()))
  const after = await start(undefined, { memory: { read: () => kept, keep: () => {} } })
  after.as(access_token)
  assert.equal((await after.call('GET', `/andon/andon?ID$eq=${savedId}`)).dataSource[0]?.discription, '电批不转')
  assert.equal((await after.call('GET', '/rbac/user?USERNAME$eq=leader')).dataSource[0]?.deviceId, 'phone-1')
  assert.equal((await after.call('POST', '/andon/andon', {})).savedId, savedId + 1)

  const other = await start(undefined, { memory: { read: () => ({ ...kept, seed: 'other' }), keep: () => {} } })
  assert.deepEqual((await other.call('GET', '/andon/andon')).dataSource, [])
})
