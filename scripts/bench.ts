// npm run bench: the app beside an empty one made with the same tools. It reports and judges nothing.
import { mkdirSync, writeFileSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { gzipSync } from 'node:zlib'
import { serve } from '@hono/node-server'
import { type Browser, chromium, type Page } from 'playwright-core'
import { createApp } from '../demo/app.ts'
import { password } from '../demo/seeds/accounts.ts'
import { seeds } from '../demo/seeds/index.ts'
import { build, chromium as findChromium, main, run } from './tools.js'

const starts = 9

const buildEmptyApp = async () => {
  const folder = 'dist-bench'
  mkdirSync(folder, { recursive: true })
  writeFileSync(`${folder}/package.json`, '{ "name": "empty", "main": "index.ts" }')
  writeFileSync(`${folder}/app.json`, '{ "expo": { "name": "Empty", "slug": "empty", "platforms": ["web"] } }')
  writeFileSync(
    `${folder}/index.ts`,
    `import { registerRootComponent } from 'expo'
import { createElement } from 'react'
import { Text, View } from 'react-native'
registerRootComponent(() => createElement(View, null, createElement(Text, null, 'Empty')))`,
  )
  if (await run('expo', ['export', '-p', 'web', '--output-dir', 'web', folder], { log: `${folder}/build.log` }))
    throw new Error(`The empty app could not be built, see ${folder}/build.log`)
  return `${folder}/web`
}

const listen = async (web: string) => {
  const app = createApp({ seeds, seed: 'plant', web, log: () => {} })
  const server = serve({ fetch: app.fetch, port: 0, hostname: '127.0.0.1' })
  await new Promise(resolve => server.once('listening', resolve))
  return `http://localhost:${(server.address() as AddressInfo).port}`
}

const openPhone = async (browser: Browser) => {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
  })
  const page = await context.newPage()
  return { page, devtools: await context.newCDPSession(page) }
}

const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

interface Start {
  phone: Awaited<ReturnType<typeof openPhone>>
  address: string
  /** What a person waits for. */
  text: string
}

/** Milliseconds from the start of loading until the text is on screen, with an empty cache. */
const startTime = async ({ phone: { page, devtools }, address, text }: Start, slower: number) => {
  await devtools.send('Network.setCacheDisabled', { cacheDisabled: true })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  await page.goto('about:blank')
  await page.goto(address, { waitUntil: 'commit' })
  return page.evaluate(
    wanted =>
      new Promise<number>(resolve => {
        const look = () =>
          document.body?.textContent.includes(wanted)
            ? requestAnimationFrame(() => resolve(performance.now()))
            : requestAnimationFrame(look)
        look()
      }),
    text,
  )
}

/** The medians of several starts, taken in turns so that a busy moment of the machine meets them all. */
const compareStarts = async (all: Start[], slower: number) => {
  const times = all.map((): number[] => [])
  for (let i = 0; i < starts; i++)
    for (const [index, start] of all.entries()) times[index]!.push(await startTime(start, slower))
  return times.map(median)
}

/** Size of the scripts that the page names itself, before any that is loaded later. */
const firstBundle = async (address: string) => {
  const page = await (await fetch(address)).text()
  const scripts = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => address + path)
  const contents = await Promise.all(scripts.map(async url => Buffer.from(await (await fetch(url)).arrayBuffer())))
  const sum = (sizes: number[]) => sizes.reduce((total, size) => total + size, 0)
  return {
    raw: sum(contents.map(content => content.length)),
    gzip: sum(contents.map(content => gzipSync(content).length)),
  }
}

const signIn = async (page: Page, address: string) => {
  await page.goto(address)
  await page.getByLabel('账号').fill('admin')
  await page.getByLabel('密码').fill(password)
  await page.getByText('提交').tap()
  await page.getByText('运营监控').waitFor()
}

const print = (name: string, ...cells: string[]) =>
  console.log(name.padEnd(34) + cells.map(cell => cell.padStart(12)).join(''))
const ms = (value: number) => `${Math.round(value)} ms`
const kb = (value: number) => `${Math.round(value / 1000)} KB`

main(async () => {
  const executablePath = await findChromium()
  await build()
  const empty = await listen(await buildEmptyApp())
  const app = await listen('dist')
  const browser = await chromium.launch({ executablePath })
  const [plain, signedIn] = [await openPhone(browser), await openPhone(browser)]
  await signIn(signedIn.page, app)

  console.log()
  print('', 'empty app', 'sign-in', 'tab bar')
  for (const slower of [1, 4]) {
    const times = await compareStarts(
      [
        { phone: plain, address: empty, text: 'Empty' },
        { phone: plain, address: app, text: '账户登陆' },
        { phone: signedIn, address: app, text: '运营监控' },
      ],
      slower,
    )
    print(slower === 1 ? 'Cold start' : `Cold start, ${slower} times slower CPU`, ...times.map(ms))
    print('  times the empty app', '', ...times.slice(1).map(time => (time / times[0]!).toFixed(2)))
  }
  const sizes = [await firstBundle(empty), await firstBundle(app)]
  print('First bundle', ...sizes.map(({ raw }) => kb(raw)))
  print('  gzip', ...sizes.map(({ gzip }) => kb(gzip)))

  await browser.close()
  return 0
})
