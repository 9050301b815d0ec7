import { accounts, password, type Account } from '../../demo/seeds/accounts.ts'

type Row = Record<string, string | number>

/** Reads and writes behind the back of the phones. */
export const office = async (address: string, username: Account = accounts[0].account) => {
  const form = new URLSearchParams({ grant_type: 'password', username, password })
  const signedIn = await (await fetch(`${address}/oauth/token`, { method: 'POST', body: form })).json()
  const headers = { Authorization: `bearer ${signedIn.access_token}`, 'Content-Type': 'application/json' }
  return {
    read: async (path: string): Promise<Row> =>
      (await (await fetch(address + path, { headers })).json()).dataSource.at(-1),
    add: (path: string, record: object) =>
      fetch(address + path, { method: 'POST', headers, body: JSON.stringify(record) }),
  }
}
