import type { Context } from 'hono'
import { streamSSE } from 'hono/streaming'

export interface Message {
  title: string
  body: string
}

type Listener = (message: Message) => void

/** Whoever counts his days from another midnight than the plant plans for the day before. */
const zoneWarning = (timeZone: string): Message | undefined => {
  const now = new Date()
  try {
    if (now.toLocaleString('zh', { timeZone }) === now.toLocaleString('zh')) return undefined
  } catch {
    // a zone that this computer does not know
    return undefined
  }
  const { timeZone: ofPlant } = Intl.DateTimeFormat().resolvedOptions()
  const body = `工厂的时区是${ofPlant}，请用 TZ=${timeZone} 启动后台`
  return { title: '手机与工厂的时区不同', body }
}

/** Hands messages to the devices that listen at this moment. */
export class Push {
  readonly #listeners = new Map<string, Set<Listener>>()

  #listen(deviceId: string, listener: Listener) {
    const all = this.#listeners.get(deviceId) ?? new Set()
    this.#listeners.set(deviceId, all.add(listener))
    return () => {
      all.delete(listener)
      if (!all.size && this.#listeners.get(deviceId) === all) this.#listeners.delete(deviceId)
    }
  }

  /** Keeps the connection of a browser open and sends it what comes for its device, if that is known. */
  stream(c: Context, deviceId: string | undefined, timeZone: string | undefined) {
    return streamSSE(c, async stream => {
      // a browser that loses the connection tries again after a second
      const stayOpen = () => stream.write('retry: 1000\n\n')
      await stayOpen()
      if (!deviceId) return
      const tell = (message: Message) => void stream.writeSSE({ data: JSON.stringify(message) })
      const stop = this.#listen(deviceId, tell)
      const warning = timeZone && zoneWarning(timeZone)
      if (warning) tell(warning)
      const beat = setInterval(stayOpen, 20_000)
      await new Promise<void>(resolve => stream.onAbort(resolve))
      clearInterval(beat)
      stop()
    })
  }

  /** Answers how many windows or phones got the message. */
  send(deviceId: string | null | undefined, message: Message) {
    // many accounts have no device, which must not make them share one
    const all = deviceId ? this.#listeners.get(deviceId) : undefined
    all?.forEach(listener => listener(message))
    return all?.size ?? 0
  }
}
