import { randomBytes } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { serve } from '@hono/node-server'
import { createApp } from './app.ts'
import { accounts, password } from './seeds/accounts.ts'
import { seeds } from './seeds/index.ts'
import { person } from './seeds/plant/staff.ts'

const { PORT = '4000', HOST = '127.0.0.1', WEB = 'dist', SEED = 'plant', TOKEN_SECONDS = '7200' } = process.env
const client = process.env.CLIENT ?? 'orvane:development'

/** Whoever could read up what signs the tokens would be anybody. It is kept, so that sessions outlive a start. */
const secret = () => {
  const file = new URL('.secret', import.meta.url)
  if (!existsSync(file)) writeFileSync(file, randomBytes(32), { mode: 0o600 })
  return readFileSync(file)
}

const quit = (reason: string): never => {
  console.error(reason)
  process.exit(1)
}
if (!/^\d{1,5}$/.test(PORT) || Number(PORT) > 65535) quit(`PORT=${PORT} is no port; choose one up to 65535.`)
if (!(Number(TOKEN_SECONDS) > 0)) quit(`TOKEN_SECONDS=${TOKEN_SECONDS} is no number of seconds.`)
if (!Object.hasOwn(seeds, SEED)) quit(`SEED=${SEED} is not known; there are ${Object.keys(seeds).join(', ')}.`)

const app = createApp({
  seeds,
  seed: SEED,
  development: process.env.NODE_ENV !== 'production',
  web: WEB,
  tokenSeconds: Number(TOKEN_SECONDS),
  client,
  secret: secret(),
})
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit())

const server = serve({ fetch: app.fetch, port: Number(PORT), hostname: HOST }, ({ port }) => {
  console.log(`\nOrvane runs: open ${process.env.APP ?? `http://localhost:${port}`} and sign in as`)
  for (const { account, name, role } of accounts)
    console.log(`  ${account.padEnd(10)}${person(account).mobile}  ${role}  ${name}`)
  console.log(`The password of all is ${password}; codes by SMS appear here. Ctrl-C stops it.\n`)
})
server.on('error', (error: NodeJS.ErrnoException) =>
  quit(
    error.code === 'EADDRINUSE'
      ? `Port ${PORT} is taken. Choose another one: PORT=${Number(PORT) + 1} npm start`
      : `The backend could not start: ${error.message}`,
  ),
)
