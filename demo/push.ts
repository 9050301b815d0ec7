import type { Context } from 'hono'
import { streamSSE } from 'hono/streaming'

export interface Message {
  title: string
  body: string
}

interface Sent {
  /** The time at which it was sent; no two have the same. */
  id: number
  userId: string
  message: Message
}

/** Somebody who has the app open. */
interface Listener {
  userId: string
  tell: (sent: Pick<Sent, 'id' | 'message'>) => void
}

/**
 * Milliseconds for which a message waits for whoever has lost the connection. Linux takes a quarter of an hour to see
 * that it is lost, and until then he counts as listening.
 */
const patience = 20 * 60 * 1000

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

/** Hands messages to those who have the app open. */
export class Push {
  readonly #listeners = new Set<Listener>()
  #sent: Sent[] = []
  #lastId = 0

  #nextId() {
    return (this.#lastId = Math.max(this.#lastId + 1, Date.now()))
  }

  /**
   * Keeps the connection open for as long as the account is, and sends what comes for its user: from now on, or since
   * the id that he has heard last.
   */
  stream(c: Context, userId: string, isOpen: () => boolean) {
    const { timeZone, lastEventId } = c.req.query()
    // or nginx may collect what is sent
    c.header('X-Accel-Buffering', 'no')
    return streamSSE(c, async stream => {
      const tell: Listener['tell'] = ({ id, message }) =>
        void stream.write(`id: ${id}\ndata: ${JSON.stringify({ ...message, time: id })}\n\n`)
      const listener = { userId, tell }
      const leave = () => void this.#listeners.delete(listener)
      this.#listeners.add(listener)
      stream.onAbort(leave)
      const warning = timeZone && zoneWarning(timeZone)
      const since = Math.max(Number(lastEventId), Date.now() - patience)
      if (lastEventId) this.#sent.filter(one => one.userId === userId && one.id > since).forEach(tell)
      else if (warning) tell({ id: this.#nextId(), message: warning })
      while (isOpen() && !stream.aborted) {
        // also the sign of life
        void stream.write(`id: ${this.#nextId()}\n\n`)
        await stream.sleep(20_000)
      }
      leave()
    })
  }

  #listenersOf(userId: string) {
    return [...this.#listeners].filter(one => one.userId === userId)
  }

  hears(userId: string) {
    return this.#listenersOf(userId).length > 0
  }

  /** Answers how many windows or phones got the message at once. */
  send(userId: string, message: Message) {
    const sent = { id: this.#nextId(), userId, message }
    this.#sent = [...this.#sent.filter(({ id }) => id > Date.now() - patience), sent]
    const present = this.#listenersOf(userId)
    present.forEach(({ tell }) => tell(sent))
    return present.length
  }
}
