// npm run bench: the app beside an empty one made with the same tools. It reports and judges nothing.
import { mkdirSync, writeFileSync } from 'node:fs'
import { registerHooks } from 'node:module'
import type { AddressInfo } from 'node:net'
import { gzipSync } from 'node:zlib'
import { serve } from '@hono/node-server'
import type { Browser, BrowserContextOptions } from 'playwright-core'
import { createApp } from '../demo/app.ts'
import type { Seed } from '../demo/db.ts'
import { seeds } from '../demo/seeds/index.ts'
import { launchBrowser } from '../e2e/harness/browser.ts'
import { Phone } from '../e2e/harness/phone.ts'
import { build, chromium as findChromium, main, run } from './tools.js'

const starts = 9
const screens = 100
const records = 5000
/** Chinese too: the first text in it costs any app more than one in Latin letters. */
const emptyText = '空白'

/** The sample plant with a store as large as the largest. */
const largePlant: Seed = db => {
  seeds.plant!(db)
  const store = db.table('/lg/lgFpInventory')
  const missing = records - store.rows.length
  for (let i = 0; i < missing; i++)
    store.insert({
      locationNb: `L-${String(i).padStart(4, '0')}`,
      materialName: '电子水泵',
      materialNb: `${10000 + i}`,
    })
}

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
registerRootComponent(() => createElement(View, null, createElement(Text, null, '${emptyText}')))`,
  )
  if (await run('expo', ['export', '-p', 'web', '--output-dir', 'web', folder], { log: `${folder}/build.log` }))
    throw new Error(`The empty app could not be built, see ${folder}/build.log`)
  return `${folder}/web`
}

const listen = async (web: string) => {
  const app = createApp({ seeds: { largePlant }, seed: 'largePlant', web, log: () => {} })
  const server = serve({ fetch: app.fetch, port: 0, hostname: '127.0.0.1' })
  await new Promise(resolve => server.once('listening', resolve))
  return `http://localhost:${(server.address() as AddressInfo).port}`
}

type Kept = BrowserContextOptions['storageState']

/** `kept` is what the app has stored on the phone before. */
const openPhone = async (browser: Browser, kept?: Kept) => {
  const context = await browser.newContext({
    storageState: kept,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
  })
  const page = await context.newPage()
  return { page, devtools: await context.newCDPSession(page) }
}

const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

type Device = Awaited<ReturnType<typeof openPhone>>

interface Start {
  kept?: Kept
  address: string
  /** What a person waits for. */
  text: string
}

/**
 * Milliseconds from the start of loading until the text is on screen, and how many of them the page itself was at
 * work: on a busy machine only these tell something. Each reading has a browser of its own: one that has shown the
 * page before keeps its compiled code, even with an empty cache.
 */
const startTime = async (chromium: string, { kept, address, text }: Start, slower: number) => {
  const browser = await launchBrowser(chromium)
  const { page, devtools } = await openPhone(browser, kept)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  // The page reports by itself: to answer a question it would first have to run the tester's own code
  await page.addInitScript(wanted => {
    const look = () =>
      document.body?.textContent.includes(wanted)
        ? requestAnimationFrame(() => console.debug(performance.now()))
        : requestAnimationFrame(look)
    look()
  }, text)
  const shown = page.waitForEvent('console', message => message.type() === 'debug')
  await page.goto(address, { waitUntil: 'commit' })
  const time = Number((await shown).text())
  const { metrics } = await devtools.send('Performance.getMetrics')
  await browser.close()
  return { time, work: 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value }
}

/** The medians of several starts, taken in turns so that a busy moment of the machine meets them all. */
const compareStarts = async (chromium: string, all: Start[], slower: number) => {
  const readings = all.map((): Awaited<ReturnType<typeof startTime>>[] => [])
  for (let i = 0; i < starts; i++)
    for (const [index, start] of all.entries()) readings[index]!.push(await startTime(chromium, start, slower))
  return {
    times: readings.map(each => median(each.map(({ time }) => time))),
    work: readings.map(each => median(each.map(({ work }) => work))),
  }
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

/** What opening and closing screens leaves in memory, after a first round has loaded their code. */
const leftBehind = async ({ page, devtools }: Device) => {
  const phone = new Phone(page)
  await phone.tap('知识引擎')
  const entries = [
    '组织结构',
    '人事档案',
    '按灯类别',
    '作业指导',
    '产线工位',
    '产线能力',
    '生产BOM',
    '原材料库',
    '制成品库',
    '线边超市',
  ]
  const open = async (count: number) => {
    for (let i = 0; i < count; i++) {
      await phone.tap(entries[i % entries.length]!)
      await phone.unsee('人事数据')
      await page.evaluate(() => new Promise(resolve => requestIdleCallback(resolve)))
      await phone.tap('返回')
      await phone.see('人事数据')
    }
  }
  const measure = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters')
    return { heap: usedSize, nodes, listeners: jsEventListeners }
  }
  await open(2 * entries.length)
  const before = await measure()
  await open(screens)
  const after = await measure()
  return {
    heap: after.heap - before.heap,
    nodes: after.nodes - before.nodes,
    listeners: after.listeners - before.listeners,
  }
}

/** How soon a list shows what came, and how long its frames are while a thumb flicks through all records. */
const longList = async ({ page }: Device) => {
  const phone = new Phone(page)
  const shown = page.evaluate(
    () =>
      new Promise<number>(resolve => {
        const look = () =>
          document.body.textContent.includes('库位编号')
            ? requestAnimationFrame(() => resolve(performance.now()))
            : requestAnimationFrame(look)
        look()
      }),
  )
  await phone.tap('制成品库')
  const shownAt = await shown
  const answeredAt = await page.evaluate(
    () =>
      (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).findLast(({ name }) =>
        name.includes('/lgFpInventory/page'),
      )!.responseEnd,
  )
  const frames = await page.evaluate(async () => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    const list = [...document.querySelectorAll('div')].findLast(
      div => div.clientHeight > 0 && div.scrollHeight > div.clientHeight && getComputedStyle(div).overflowY === 'auto',
    )!
    // to the very end first, so that all records are there
    while (!list.textContent.includes('我是有底线的')) {
      list.scrollTop = list.scrollHeight
      await frame()
    }
    const times: number[] = []
    let last = await frame()
    for (let i = 0; i < 600; i++) {
      list.scrollTop -= 150
      const now = await frame()
      times.push(now - last)
      last = now
    }
    return times
  })
  return { first: shownAt - answeredAt, frames }
}

/** The app's own files leave out the endings that Node.js asks for. */
const loadFromApp = <T>(path: string): Promise<T> => {
  const hooks = registerHooks({
    resolve: (name, context, next) => next(/^\..*\/[^.]+$/.test(name) ? `${name}.ts` : name, context),
  })
  return import(path).finally(() => hooks.deregister())
}

/** Milliseconds for a thousand orders with three levels of parts; a phone takes five to ten times as long. */
const planning = async () => {
  const { cost } = await loadFromApp<{ cost: (orders: number) => number }>('../test/planning/manyOrders.ts')
  return median(Array.from({ length: starts }, () => cost(1000)))
}

const print = (name: string, ...cells: string[]) =>
  console.log(name.padEnd(36) + cells.map(cell => cell.padStart(14)).join(''))
const timesFirst = ([first, ...others]: number[]) => ['', ...others.map(value => (value / first!).toFixed(2))]
const ms = (value: number) => `${Math.round(value)} ms`
const kb = (value: number) => `${Math.round(value / 1000)} KB`

main(async () => {
  const chromium = await findChromium()
  await build()
  const empty = await listen(await buildEmptyApp())
  const app = await listen('dist')
  const browser = await launchBrowser(chromium)
  const signedIn = await openPhone(browser)
  await signedIn.page.goto(app)
  await new Phone(signedIn.page).signIn('admin')
  const kept = await signedIn.page.context().storageState()

  console.log()
  print('', 'empty app', 'sign-in', 'tab bar')
  for (const slower of [1, 4]) {
    const { times, work } = await compareStarts(
      chromium,
      [
        { address: empty, text: emptyText },
        { address: app, text: '账户登陆' },
        { kept, address: app, text: '运营监控' },
      ],
      slower,
    )
    print(slower === 1 ? 'Cold start' : `Cold start, ${slower} times slower CPU`, ...times.map(ms))
    print('  times the empty app', ...timesFirst(times))
    print('  at work', ...work.map(ms))
    print('  times the empty app', ...timesFirst(work))
  }
  const sizes = [await firstBundle(empty), await firstBundle(app)]
  print('First bundle', ...sizes.map(({ raw }) => kb(raw)))
  print('  gzip', ...sizes.map(({ gzip }) => kb(gzip)))

  await signedIn.page.goto(app)
  const rest = await leftBehind(signedIn)
  print(`Left behind by ${screens} screens`, '', kb(rest.heap), `${rest.nodes} nodes`, `${rest.listeners} listeners`)
  const { first, frames } = await longList(signedIn)
  print('List, from answer to screen', '', ms(first))
  print(
    `  longest frame in ${records} records`,
    '',
    ms(Math.max(...frames)),
    `${frames.filter(time => time > 50).length} over 50 ms`,
  )
  print('A thousand orders planned', '', ms(await planning()))

  await browser.close()
  return 0
})
