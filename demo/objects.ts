import { randomBytes, randomUUID } from 'node:crypto'
import { type Context, Hono } from 'hono'
import type { Bucket } from './bucket.ts'
import { formBody } from './body.ts'
import { Refusal } from './refusal.ts'
import { type Credentials, isSigned } from './signature.ts'

const hour = 60 * 60 * 1000

/** The object store that pictures go to, and the backend's own addresses for it. */
export const objects = (bucket: () => Bucket, signedIn: (c: Context) => unknown) => {
  const app = new Hono()
  const issued = new Map<string, Credentials & { until: number }>()

  app.get('/sys/oss/stsToken', c => {
    signedIn(c)
    for (const [id, { until }] of issued) if (until < Date.now()) issued.delete(id)
    const secret = () => randomBytes(20).toString('hex')
    const credentials = { accessKeyId: secret(), secretAccessKey: secret(), sessionToken: secret(), region: 'demo' }
    const until = Date.now() + hour
    issued.set(credentials.accessKeyId, { ...credentials, until })
    return c.json({ code: 200, ...credentials, expiration: new Date(until).toISOString() })
  })

  app.post('/sys/oss/upload', async c => {
    signedIn(c)
    const { file } = await formBody(c)
    if (!(file instanceof File)) throw new Refusal('没有收到文件')
    const ending = /\.\w{1,5}$/.exec(file.name)?.[0].toLowerCase() ?? ''
    const url = `upload/${randomUUID()}${ending}`
    bucket().put(url, new Uint8Array(await file.arrayBuffer()))
    return c.json({ code: 200, url })
  })

  const keyOf = (c: Context) => {
    try {
      return decodeURIComponent(new URL(c.req.url).pathname.slice('/bucket/'.length))
    } catch {
      throw new Refusal('地址不正确')
    }
  }
  const signed = (c: Context) => {
    const url = new URL(c.req.url)
    const credentials = issued.get(url.searchParams.get('X-Amz-Credential')?.split('/')[0] ?? '')
    if (!credentials || credentials.until < Date.now() || !isSigned(c.req.method, url, credentials))
      throw new Refusal('签名不正确或已过期', 403)
    return keyOf(c)
  }

  app.put('/bucket/*', async c => {
    bucket().put(signed(c), new Uint8Array(await c.req.arrayBuffer()))
    return c.body(null, 200)
  })
  app.delete('/bucket/*', c => {
    bucket().delete(signed(c))
    return c.body(null, 204)
  })
  app.get('/bucket/*', c => {
    const found = bucket().get(keyOf(c))
    if (!found) throw new Refusal('没有这个文件', 404)
    // only pictures may open in the browser: anything else could bring a script to this address
    return c.body(found.bytes, 200, {
      'Content-Type': found.type ?? 'application/octet-stream',
      'X-Content-Type-Options': 'nosniff',
      ...(!found.type && { 'Content-Disposition': 'attachment' }),
    })
  })
  return app
}
