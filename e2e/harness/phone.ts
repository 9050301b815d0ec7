import { fileURLToPath } from 'node:url'
import { type BrowserContext, errors, type Page } from 'playwright-core'
import { type Account, password } from '../../demo/seeds/accounts.ts'

/** Where a person can tap or type just now: the dialog on top or, while none is open, the page. */
const top = '[aria-modal="true"], body:not(:has([aria-modal="true"]))'
/** Not on a page beside the one that is shown. */
const present = ':not([aria-hidden="true"] *)'
const pressable = `[tabindex="0"]${present}`
const files = /^\/(_expo|assets)\//
const toBackend = (url: URL) => !files.test(url.pathname)
const picture = fileURLToPath(new URL('../../assets/icon.png', import.meta.url))

/** A step that fails says what it was after, not how it looked for it. */
const orSay = async (failure: string, step: Promise<void>) => {
  try {
    await step
  } catch (error) {
    throw error instanceof errors.TimeoutError ? new Error(failure) : error
  }
}

/** One phone-sized window. Every step waits until it can be done, and fails when that takes too long. */
export class Phone {
  readonly page: Page
  /** What the journey fails for in any case: uncaught errors and requests to the outside. */
  readonly faults: string[] = []
  /** What the page wrote to its console. */
  readonly log: string[] = []
  /** Every request to the backend so far, as "POST /oauth/token". */
  readonly requests: string[] = []
  readonly #context: BrowserContext

  constructor(page: Page) {
    this.page = page
    this.#context = page.context()
    page.on('pageerror', error => this.faults.push(`uncaught ${error.stack ?? error.message}`))
    page.on('console', message => this.log.push(`${message.type()}: ${message.text()}`))
    this.#context.on('request', request => {
      const { protocol, hostname, pathname } = new URL(request.url())
      if (!protocol.startsWith('http')) return
      if (hostname !== 'localhost') this.faults.push(`request to the outside: ${request.url()}`)
      else if (!files.test(pathname)) this.requests.push(`${request.method()} ${pathname}`)
    })
  }

  async signIn(account: Account) {
    await this.type('账号', account)
    await this.type('密码', password)
    await this.tap('提交')
    await this.see('运营监控')
  }

  /** Taps the first button, row, tab or the like that shows this text or is called so. */
  async tap(text: string | RegExp) {
    const area = this.page.locator(top).last()
    const controls = area.locator(pressable)
    const target = controls
      .getByText(text, { exact: true })
      .or(area.getByText(text, { exact: true }).and(this.page.locator(pressable)))
      .or(controls.and(this.page.getByLabel(text, { exact: true })))
      .filter({ visible: true })
      .first()
    await orSay(`"${text}" cannot be tapped`, target.tap())
  }

  /** Fills the field with this label or placeholder. */
  async type(field: string, text: string) {
    await orSay(`There is no field "${field}" to fill`, this.#field(field).fill(text))
  }

  /** Waits until the field holds this text. */
  async holds(field: string, text: string) {
    const input = await this.#field(field).elementHandle()
    await this.page.waitForFunction(([element, wanted]) => (element as HTMLInputElement).value === wanted, [
      input,
      text,
    ] as const)
  }

  #field(name: string) {
    const area = this.page.locator(top).last()
    return area
      .getByLabel(name, { exact: true })
      .or(area.getByPlaceholder(name, { exact: true }))
      .filter({ visible: true })
      .first()
  }

  /** Waits until the text, or an icon or picture called so, is on the screen. */
  async see(text: string | RegExp) {
    await orSay(`"${text}" does not appear`, this.#shown(text).waitFor())
  }

  /** Waits until it is gone. */
  async unsee(text: string | RegExp) {
    await orSay(`"${text}" does not go away`, this.#shown(text).waitFor({ state: 'hidden' }))
  }

  #shown(text: string | RegExp) {
    return this.page
      .getByText(text, { exact: true })
      .or(this.page.getByLabel(text, { exact: true }))
      .and(this.page.locator(present))
      .filter({ visible: true })
      .first()
  }

  /** Scrolls the list in the middle of the window down until the text comes. */
  async scrollTo(text: string | RegExp) {
    const { width, height } = this.page.viewportSize()!
    await this.page.mouse.move(width / 2, height / 2)
    const end = Date.now() + 15_000
    while (!(await this.#shown(text).isVisible())) {
      if (Date.now() > end) throw new Error(`Scrolling does not lead to the text "${text}"`)
      await this.page.mouse.wheel(0, height)
      // lists draw further rows only while the browser is idle
      await this.page.evaluate(() => new Promise(resolve => requestIdleCallback(resolve)))
    }
  }

  /** Draws a finger over the screen, from one point to another. */
  async swipe(from: readonly [x: number, y: number], to: readonly [x: number, y: number]) {
    const touch = await this.#context.newCDPSession(this.page)
    const steps = 10
    for (let step = 0; step <= steps; step++) {
      const [x, y] = from.map((start, axis) => start + ((to[axis]! - start) * step) / steps) as [number, number]
      await touch.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints: [{ x, y }] })
    }
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await touch.detach()
  }

  /** Taps what asks for a picture, and gives it this file. */
  async pickPicture(text: string, file = picture) {
    const [chooser] = await Promise.all([this.page.waitForEvent('filechooser'), this.tap(text)])
    await chooser.setFiles(file)
  }

  /** Without network the backend cannot be reached; the app's own files can, as on a phone. */
  async setNetwork(on: boolean) {
    if (on) await this.#context.unroute(toBackend)
    else await this.#context.route(toBackend, route => route.abort('connectionrefused'))
  }
}

/** Taps a button on the card that shows this text. */
export const tapOn = (phone: Phone, card: string, button: string) =>
  phone.page
    .getByText(card, { exact: true })
    .locator('xpath=ancestor::*[.//*[@role="button"]][1]')
    .getByRole('button', { name: button })
    .tap()
