import { serve } from '@hono/node-server'
import { createApp } from './app.ts'
import { seeds } from './seeds/index.ts'

const { PORT = '4000', HOST = '127.0.0.1', WEB = 'dist', SEED = 'plant', TOKEN_SECONDS = '7200' } = process.env
const client = process.env.CLIENT ?? 'orvane:development'

const app = createApp({
  seeds,
  seed: SEED,
  development: process.env.NODE_ENV !== 'production',
  web: WEB,
  tokenSeconds: Number(TOKEN_SECONDS),
  client,
})

const server = serve({ fetch: app.fetch, port: Number(PORT), hostname: HOST }, ({ port }) => {
  console.log(`演示后台已启动：http://${HOST === '0.0.0.0' ? 'localhost' : HOST}:${port}`)
})
server.on('error', (error: NodeJS.ErrnoException) => {
  console.error(
    error.code === 'EADDRINUSE'
      ? `端口 ${PORT} 已被占用，请关闭占用它的程序，或换一个端口，例如：PORT=${Number(PORT) + 1} npm start`
      : `演示后台无法启动：${error.message}`,
  )
  process.exit(1)
})
