import { createParser } from 'eventsource-parser'
import type { PushMessage } from '../platform/pushMessage'
import { queryText } from './api'
import { pause, within } from './insist'
import { openStream } from './request'
import { baseUrl } from './settings'

/** The backend gives a sign of life every 20 seconds. Who hears none has lost it, as after a nap in a pocket. */
const patience = 50_000

/** Tells what the backend sends to this user, without any push service, over a connection that stays open. */
export const listenToBackend = (listener: (message: PushMessage) => void) => {
  const { timeZone } = Intl.DateTimeFormat().resolvedOptions()
  let connection = new AbortController()
  let isOver = false
  /** What was sent after it, while there was no connection, comes with the next. */
  let lastEventId = ''
  const soon = 2000
  // a backend that has no such stream is not asked all day long
  let later = 60_000

  /** Listens until the connection ends, and resolves to the pause before the next. */
  const listen = async () => {
    connection = new AbortController()
    try {
      const address = `${baseUrl}/push/stream?${queryText({ timeZone, lastEventId })}`
      // it answers at once, unless the request went out on a connection that has died
      const answer = await within(10_000, openStream(address, connection.signal))
      if (!answer) return soon
      if (!answer.headers.get('Content-Type')?.includes('event-stream')) return later
      later = soon
      const parser = createParser({
        onId: id => {
          lastEventId = id
        },
        onEvent: ({ data }) => listener(JSON.parse(data)),
      })
      const decoder = new TextDecoder()
      const reader = answer.body!.getReader()
      for (;;) {
        const piece = await within(patience, reader.read())
        if (!piece?.value) return soon
        parser.feed(decoder.decode(piece.value, { stream: true }))
      }
    } catch {
      return soon
    } finally {
      connection.abort()
    }
  }
  const goOn = async () => {
    while (!isOver) await pause(await listen())
  }
  void goOn()
  const leave = () => connection.abort()
  // a page that waits for the way back to it would keep one of the browser's few connections; shown again, it goes on
  globalThis.addEventListener?.('pagehide', leave)
  return () => {
    isOver = true
    leave()
    globalThis.removeEventListener?.('pagehide', leave)
  }
}
