import assert from 'node:assert/strict'
import { accounts, password, type Account } from '../../demo/seeds/accounts.ts'

type Row = Record<string, string | number>

/** A time, however its writer sends it. */
export const moment = /^(\d{13}|\d{4}-\d\d-\d\dT.*)$/

/** Reads and writes behind the back of the phones. */
export const office = async (address: string, username: Account = accounts[0].account) => {
  const form = new URLSearchParams({ grant_type: 'password', username, password })
  const signedIn = await (await fetch(`${address}/oauth/token`, { method: 'POST', body: form })).json()
  const headers = { Authorization: `bearer ${signedIn.access_token}`, 'Content-Type': 'application/json' }
  const read = async (path: string): Promise<Row> =>
    (await (await fetch(address + path, { headers })).json()).dataSource.at(-1)
  return {
    read,
    /** Compares a whole record; a pattern stands for what is different each time, and empty fields are left out. */
    holds: async (path: string, wanted: Record<string, unknown>) => {
      const { id: _id, gmtCreat: _creat, gmtModified: _modified, ...record } = await read(path)
      const found = Object.entries(record).flatMap(([field, value]) => {
        const pattern = wanted[field]
        const isMeant = pattern instanceof RegExp && pattern.test(String(value))
        return value === null || value === '' ? [] : [[field, isMeant ? pattern : value]]
      })
      assert.deepEqual(Object.fromEntries(found), wanted)
    },
    add: (path: string, record: object) =>
      fetch(address + path, { method: 'POST', headers, body: JSON.stringify(record) }),
  }
}
