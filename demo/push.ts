import type { Context } from 'hono'
import { streamSSE } from 'hono/streaming'

export interface Message {
  title: string
  body: string
}

type Listener = (message: Message) => void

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

  /** Keeps the connection of a browser open and sends it what comes for its device. */
  stream(c: Context, deviceId = '') {
    return streamSSE(c, async stream => {
      const stop = this.#listen(deviceId, message => void stream.writeSSE({ data: JSON.stringify(message) }))
      // a browser that loses the connection tries again after a second
      const stayOpen = () => stream.write('retry: 1000\n\n')
      await stayOpen()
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
