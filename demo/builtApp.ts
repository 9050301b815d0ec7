import { existsSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { serveStatic } from '@hono/node-server/serve-static'
import { type Context, Hono } from 'hono'

const once = <T>(make: () => T) => {
  let made: T | undefined
  return () => (made ??= make())
}

/** The browser app from the folder of its build, which may be built only later. */
export const builtApp = (folder: string) => {
  const app = new Hono()
  const root = resolve(folder)
  const onFound = (path: string, c: Context) =>
    // the names of these change with their content
    c.header('Cache-Control', path.includes('_expo/static') ? 'public, max-age=31536000, immutable' : 'no-cache')
  const isBuilt = () => existsSync(join(root, 'index.html'))
  const file = once(() => serveStatic({ root, onFound }))
  const page = once(() => serveStatic({ root, path: 'index.html', onFound }))
  app.get('*', (c, next) => (isBuilt() ? file()(c, next) : next()))
  app.get('*', async (c, next) => {
    if (/\.\w+$/.test(c.req.path)) return next()
    return isBuilt() ? page()(c, next) : c.text('应用还没有构建，请先运行 npm start', 404)
  })
  return app
}
