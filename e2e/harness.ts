/**
 * Journeys: what a person does with the app, in a real browser against a plant of their own.
 *
 *   journey('a call reaches the one who repairs', async plant => {
 *     const operator = await plant.phone('operator')
 *     const repair = await plant.phone('repair')
 *     await operator.tap('按灯')
 *     await operator.type('描述', '夹具松动')
 *     await operator.tap('提交')
 *     await repair.see('夹具松动')
 *   })
 *
 * Put it into e2e/andon.test.ts and run it with `npm test -- journeys andon`. A journey that fails leaves
 * a picture of every phone in e2e/failures.
 */
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { after, test } from 'node:test'
import { serve, type ServerType } from '@hono/node-server'
import type { Browser, BrowserContextOptions } from 'playwright-core'
import { createApp } from '../demo/app.ts'
import type { Account } from '../demo/seeds/accounts.ts'
import { seeds } from '../demo/seeds/index.ts'
import { launchBrowser } from './harness/browser.ts'
import { film } from './harness/camera.ts'
import { Phone } from './harness/phone.ts'

const folder = mkdtempSync(join(tmpdir(), 'orvane-journey-'))
const video = join(folder, 'camera.y4m')
let browser: Browser | undefined

after(async () => {
  await browser?.close()
  rmSync(folder, { recursive: true })
})

const launch = () => {
  film(video)
  return launchBrowser(process.env.CHROMIUM ?? '/usr/bin/chromium', [
    // as on phones, where a swipe beyond the edge turns to the page before
    '--overscroll-history-navigation=1',
    '--use-fake-ui-for-media-stream',
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-video-capture=${video}`,
    '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost',
  ])
}

interface Options {
  /** The name of the data that the backend starts with. */
  seed?: string
  /** How long an access token lives. The app renews it four minutes before its end: 241 makes that a second. */
  tokenSeconds?: number
}

class Plant {
  readonly phones: Phone[] = []
  readonly #fetch: ReturnType<typeof createApp>['fetch']
  #server: ServerType | undefined
  #port = 0

  constructor(fetch: ReturnType<typeof createApp>['fetch']) {
    this.#fetch = fetch
  }

  get address() {
    return `http://localhost:${this.#port}`
  }

  /** Makes the backend answer, with what it knew before it was stopped. */
  async start() {
    const server = serve({ fetch: this.#fetch, port: this.#port, hostname: '127.0.0.1' })
    await new Promise(resolve => server.once('listening', resolve))
    this.#port = (server.address() as AddressInfo).port
    this.#server = server
  }

  stop() {
    this.#server?.close()
    if (this.#server && 'closeAllConnections' in this.#server) this.#server.closeAllConnections()
  }

  /** A phone of its own, signed in when an account is given; with a place it knows where it is. */
  async phone(account?: Account, place?: BrowserContextOptions['geolocation']) {
    browser ??= await launch()
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      isMobile: true,
      hasTouch: true,
      locale: 'zh-CN',
      permissions: ['camera', ...(place ? ['geolocation'] : [])],
      geolocation: place,
    })
    context.setDefaultTimeout(15_000)
    const phone = new Phone(await context.newPage())
    this.phones.push(phone)
    await phone.page.goto(this.address)
    if (account) await phone.signIn(account)
    return phone
  }

  /** What the camera of every phone sees from now on: a code with this text, a photo, or a grey wall. */
  showToCamera(shown?: string | Buffer) {
    film(video, shown)
  }
}

const report = async (name: string, phones: Phone[]) => {
  mkdirSync('e2e/failures', { recursive: true })
  for (const [index, { page, log }] of phones.entries()) {
    const path = `e2e/failures/${name.replace(/[^\p{L}\p{N}]+/gu, '-')}-${index + 1}.png`
    await page.screenshot({ path }).catch(() => {})
    console.error(`${name}: phone ${index + 1} at ${page.url()}, picture in ${path}\n${log.slice(-20).join('\n')}`)
  }
}

/** A test with a fresh backend and as many phones as it asks for. */
export const journey = (
  name: string,
  steps: (plant: Plant) => Promise<void>,
  { seed = 'plant', tokenSeconds }: Options = {},
) => {
  test(name, { timeout: 120_000 }, async () => {
    const app = createApp({ seeds, seed, tokenSeconds, development: true, web: 'dist', log: () => {} })
    const plant = new Plant(app.fetch)
    await plant.start()
    try {
      await steps(plant)
      const faults = plant.phones.flatMap(phone => phone.faults)
      if (faults.length) throw new Error(faults.join('\n'))
    } catch (error) {
      await report(name, plant.phones)
      throw error
    } finally {
      for (const { page } of plant.phones) await page.context().close()
      plant.stop()
    }
  })
}
