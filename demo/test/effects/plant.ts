import assert from 'node:assert/strict'
import { createApp } from '../../app.ts'
import { accounts, password } from '../../seeds/accounts.ts'
import type { Account } from '../../seeds/accounts.ts'
import { seeds } from '../../seeds/index.ts'
import { readAnswer } from '../backend.ts'

// answers are read as their tests expect them
// oxlint-disable-next-line typescript/no-explicit-any
type Answer = any

/** A fresh plant; `plant.as('operator')` answers a function that sends requests as that account. */
export const openPlant = (seed = 'plant') => {
  const app = createApp({ seeds, seed, log: text => assert.fail(text) })
  const as = async (account: Account, deviceId = '') => {
    assert(accounts.some(known => known.account === account))
    const form = new URLSearchParams({ grant_type: 'password', username: account, password })
    const signedIn = await app.request('/oauth/token', { method: 'POST', headers: { deviceId }, body: form })
    const { access_token: token, userId } = (await signedIn.json()) as Answer
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' }
    const send = async (method: string, path: string, body?: object): Promise<Answer> =>
      readAnswer(await app.request(path, { method, headers, body: body && JSON.stringify(body) }))
    /** Reads what is sent to this account. */
    const listen = async () => {
      const stream = await app.request('/push/stream', { headers })
      const reader = stream.body!.pipeThrough(new TextDecoderStream()).getReader()
      await reader.read()
      return reader
    }
    return { userId, send, get: (path: string) => send('GET', path), listen }
  }
  return { app, as }
}
