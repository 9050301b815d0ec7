import { createApp, type Options } from '../app.ts'
import type { Seed } from '../db.ts'

export const seed: Seed = db => {
  db.table('/rbac/user').insertAll([
    { id: 1, username: 'leader', password: 'secret', mobile: '13800000001' },
    { id: 2, username: 'locked', password: 'secret', accountNonLocked: false },
  ])
  db.table('/rbac/user/myMenuList').insertAll([
    { id: '1', name: '基础数据' },
    { id: '1001', name: '账户管理', parentId: '1' },
    { id: '1002', name: '权限管理', parentId: '1' },
  ])
  db.table('/rbac/roleMenu').insert({ roleId: 9, menuId: '1' })
  db.table('/rbac/userRole').insert({ userId: 1, roleId: 9 })
  db.table('/orgM/org').insert({ id: 1, orgName: '一厂', plantId: 'plant-1' })
}

export interface Answer {
  code: number
  msg: string
  savedId: number
  rows: number
  dataSource: Record<string, unknown>[]
  page: { records: { id: number }[]; current: number; pages: number }
  [more: string]: unknown
}

/** Of a list without rows only the code comes. */
export const readAnswer = async (response: Response) => {
  const answer = (await response.json()) as Answer
  return answer.code === 404 && !answer.msg ? { ...answer, dataSource: [], list: [] } : answer
}

/** A backend of its own for one test, with somebody signed in. */
export const start = async (plant: Seed = () => {}, options: Partial<Options> = {}) => {
  const printed: string[] = []
  const both: Seed = db => {
    seed(db)
    plant(db)
  }
  const app = createApp({ seeds: { test: both }, seed: 'test', log: text => printed.push(text), ...options })
  const grant = async (fields: Record<string, string>, path = '/oauth/token', client = options.client ?? '') => {
    const headers = { Authorization: `Basic ${btoa(client)}` }
    const response = await app.request(path, { method: 'POST', headers, body: new URLSearchParams(fields) })
    return (await response.json()) as Record<string, unknown>
  }
  const signIn = (username: string, password: string) => grant({ grant_type: 'password', username, password })

  let token = (await signIn('leader', 'secret')).access_token
  const request = (method: string, path: string, body?: unknown) =>
    app.request(path, {
      method,
      headers: { Authorization: `bearer ${token}` },
      body: body === undefined || typeof body === 'string' || body instanceof FormData ? body : JSON.stringify(body),
    })
  return {
    app,
    printed,
    grant,
    signIn,
    request,
    as: (other: unknown) => void (token = other),
    call: async (method: string, path: string, body?: unknown) => readAnswer(await request(method, path, body)),
  }
}
