import { type Context, Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { cors } from 'hono/cors'
import { Accounts } from './accounts.ts'
import { storeBatch } from './batches.ts'
import { jsonBody } from './body.ts'
import { largestObject } from './bucket.ts'
import { builtApp } from './builtApp.ts'
import { Db, type Seed } from './db.ts'
import type { Answer, Context as EffectContext } from './effect.ts'
import { effects } from './effects/index.ts'
import { objects } from './objects.ts'
import { Push } from './push.ts'
import { Refusal } from './refusal.ts'
import { signIn } from './signIn.ts'
import { list, type Request, standard } from './store.ts'
import { tables } from './tables.ts'

export interface Options {
  seeds: Record<string, Seed>
  /** The name of the one to start with. */
  seed: string
  /** Adds what only developers and tests may do: start afresh, send a push by hand. */
  development?: boolean
  /** The folder of the built app. */
  web?: string
  tokenSeconds?: number
  /** Id and secret by which the app itself signs in, joined by ":". */
  client?: string
  /** Signs the tokens. With another one at the next start everybody has to sign in again. */
  secret?: Buffer
  log?: (text: string) => void
}

/** The first words of all paths. */
const services = new Set(Object.keys(tables).map(path => path.split('/')[1]))

/** A whole list without rows is told by its code alone, as some backends do: the journeys prove the app against them. */
const orNone = (answer: Answer): Answer => {
  const rows = answer.dataSource ?? answer.list
  return answer.code === 200 && Array.isArray(rows) && !rows.length ? { code: 404 } : answer
}

export const createApp = ({
  seeds,
  seed,
  development,
  web,
  tokenSeconds = 7200,
  client,
  secret,
  log = console.log,
}: Options) => {
  const planted = (name: string) => {
    if (!Object.hasOwn(seeds, name))
      throw new Refusal(`没有名为 ${name} 的数据，可用：${Object.keys(seeds).join('、')}`)
    const fresh = new Db()
    seeds[name]!(fresh)
    return fresh
  }
  let db = planted(seed)
  const accounts = new Accounts(() => db, tokenSeconds, secret)
  const push = new Push()
  const app = new Hono()

  app.onError((error, c) => {
    if (error instanceof Refusal) return c.json({ code: error.status, msg: error.message }, error.status)
    if (!c.req.raw.signal.aborted) log(`${c.req.method} ${c.req.path}: ${error.stack}`)
    return c.json({ code: 500, msg: '演示后台出错' }, 500)
  })
  app.use(cors({ origin: origin => origin, credentials: true }))
  const limit = (maxSize: number) =>
    bodyLimit({ maxSize, onError: c => c.json({ code: 413, msg: '请求内容过大' }, 413) })
  const [limitRecord, limitPicture] = [limit(1024 * 1024), limit(largestObject)]
  app.use((c, next) => (/^\/(bucket|sys\/oss)\//.test(c.req.path) ? limitPicture : limitRecord)(c, next))

  const signedIn = (c: Context) => {
    const session = accounts.of(c.req.header('Authorization'))
    if (!session) throw new Refusal('请先登录', 401)
    return session
  }

  app.route('/', signIn(accounts, client, log))
  app.route(
    '/',
    objects(() => db.bucket, signedIn),
  )

  app.get('/push/stream', c => {
    const { id } = signedIn(c).user
    return push.stream(c, String(id), () => accounts.isOpen(id))
  })

  if (development) {
    app.use('/demo/*', (c, next) => {
      // a browser names the page that asks: none but the app's own may empty the plant
      const origin = c.req.header('Origin')
      if (origin && !origin.endsWith(`//${c.req.header('Host')}`)) throw new Refusal('只接受本应用的请求', 403)
      return next()
    })
    app.post('/demo/reset', async c => {
      const { seed: name = seed } = await jsonBody(c)
      db = planted(String(name))
      return c.json({ code: 200 })
    })
    app.post('/demo/push', async c => {
      const { userId, title, body } = await jsonBody(c)
      return c.json({ code: 200, rows: push.send(String(userId), { title: String(title), body: String(body) }) })
    })
  }

  const answer = (request: Request, session: Pick<EffectContext, 'user' | 'phone'>): Answer => {
    const operation = `${request.method} ${request.path.replace(/\/page$/, '')}`
    const next = () => storeBatch(db, operation, request.body) ?? standard(db, request)
    const effect = Object.hasOwn(effects, operation) ? effects[operation] : undefined
    if (effect)
      return effect({
        db,
        ...session,
        body: request.body,
        query: Object.fromEntries(request.params),
        push: (userId, message) => void push.send(String(userId), message),
        hears: userId => push.hears(String(userId)),
        next,
        list: (path, options) => list(db, request, path, options),
      })
    return next()
  }
  for (const service of services)
    app.all(`/${service}/*`, async c => {
      const session = signedIn(c)
      const url = new URL(c.req.url)
      const body = await jsonBody(c)
      const params = new URLSearchParams([...url.searchParams].map(([name, value]) => [name, value.trim()]))
      const request = { method: c.req.method, path: url.pathname, params, body }
      return c.json(
        request.method === 'GET' ? orNone(answer(request, session)) : db.change(() => answer(request, session)),
      )
    })

  if (web) app.route('/', builtApp(web))
  app.notFound(c => c.json({ code: 404, msg: '没有这个地址' }, 404))
  return app
}
