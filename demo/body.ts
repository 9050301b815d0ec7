import type { Context } from 'hono'
import { Refusal } from './refusal.ts'

/** Blanks around a text belong to no name and no number, only to a password. */
export const readJson = (text: string): unknown =>
  JSON.parse(text, (name, value: unknown) =>
    typeof value === 'string' && !/password/i.test(name) ? value.trim() : value,
  )

export const jsonBody = async (c: Context): Promise<Record<string, unknown>> => {
  const text = await c.req.text()
  if (!text) return {}
  let body: unknown
  try {
    body = readJson(text)
  } catch {
    throw new Refusal('请求内容不是 JSON')
  }
  if (typeof body !== 'object' || body === null || Array.isArray(body)) throw new Refusal('请求内容不是一条记录')
  // the moments of a record are the backend's own business
  const { gmtCreat: _, gmtModified: __, ...record } = body as Record<string, unknown>
  return record
}

export const formBody = (c: Context) =>
  c.req.parseBody().catch((error: unknown) => {
    throw error instanceof TypeError ? new Refusal('请求内容不是表单') : error
  })
