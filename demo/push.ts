export interface Message {
  title: string
  body: string
}

type Listener = (message: Message) => void

/** Hands messages to the devices that listen at this moment. */
export class Push {
  readonly #listeners = new Map<string, Set<Listener>>()

  listen(deviceId: string, listener: Listener) {
    const all = this.#listeners.get(deviceId) ?? new Set()
    this.#listeners.set(deviceId, all.add(listener))
    return () => {
      all.delete(listener)
      if (!all.size && this.#listeners.get(deviceId) === all) this.#listeners.delete(deviceId)
    }
  }

  /** Answers how many windows or phones got the message. */
  send(deviceId: string | null | undefined, message: Message) {
    // many accounts have no device, which must not make them share one
    const all = deviceId ? this.#listeners.get(deviceId) : undefined
    all?.forEach(listener => listener(message))
    return all?.size ?? 0
  }
}
