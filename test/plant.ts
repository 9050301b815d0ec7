import { createApp } from '../demo/app'
import type { Db, Seed } from '../demo/db'
import { dispatch } from '../src/models'
import { login } from '../src/services/session'

/** The user id of whoever is signed in. */
export const me = 7

/** Puts the stand-in backend in the place of the network. `writes` are the requests that change something. */
export const startPlant = async (seed: Seed) => {
  let db: Db | undefined
  const people: Seed = fresh => {
    db = fresh
    db.table('/rbac/user').insert({ id: me, username: 'me', password: 'x' })
    seed(db)
  }
  const plant = createApp({ seeds: { people }, seed: 'people', log: () => {} })
  const writes: string[] = []
  globalThis.fetch = (async (url: string, init: RequestInit = {}) => {
    if (init.method && init.method !== 'GET') writes.push(`${init.method} ${url}`)
    return plant.request(url, init)
  }) as typeof fetch
  expect(await login({ username: 'me', password: 'x', deviceId: 'phone' })).toHaveProperty('access_token')
  await dispatch({ type: 'login/save', payload: { userId: me } })
  writes.length = 0
  return { db: db!, writes }
}
