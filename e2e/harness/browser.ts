import { chromium } from 'playwright-core'

/**
 * Every phone is a browser window of its own, whose address bar would spend three quarters of the phone's
 * processor time on its suggestions. The other two are what Playwright itself turns off: only the last such
 * switch counts.
 */
const unwanted = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'PaintHolding', 'MediaRouter']

export const launchBrowser = (executablePath: string, args: string[] = []) =>
  chromium.launch({ executablePath, args: [`--disable-features=${unwanted.join()}`, ...args] })
