import { plainValues } from './keyValue'
import type { PushMessage } from './pushMessage'

const key = 'deviceId'

/** A browser has no push device of its own: it gets a number that it keeps. */
export const getDeviceId = async (): Promise<string> => {
  const known = await plainValues.get(key)
  if (known) return known
  const id = [...crypto.getRandomValues(new Uint8Array(16))].map(byte => byte.toString(16).padStart(2, '0')).join('')
  await plainValues.set(key, id)
  return id
}

/** Messages come over a stream that the backend keeps open at `address`. */
export const listenToPush = (listener: (message: PushMessage) => void, address: string) => {
  const { timeZone } = Intl.DateTimeFormat().resolvedOptions()
  let stream: EventSource
  let timer: ReturnType<typeof setTimeout>
  // a backend that has no such stream is not asked all day long
  let pause = 60_000
  const open = () => {
    // it can carry no token: the cookies tell who listens
    stream = new EventSource(`${address}?${new URLSearchParams({ timeZone })}`, { withCredentials: true })
    stream.onopen = () => {
      pause = 3000
    }
    stream.onmessage = ({ data }) => listener(JSON.parse(data))
    // a browser tries again by itself, but not once a proxy has answered in place of a backend that restarts
    stream.onerror = () => {
      if (stream.readyState === EventSource.CLOSED) timer = setTimeout(open, pause)
    }
  }
  const close = () => {
    clearTimeout(timer)
    stream.close()
  }
  // a page that waits for the way back to it would keep one of the browser's few connections
  const comeBack = ({ persisted }: PageTransitionEvent) => persisted && open()
  open()
  addEventListener('pagehide', close)
  addEventListener('pageshow', comeBack)
  return () => {
    removeEventListener('pagehide', close)
    removeEventListener('pageshow', comeBack)
    close()
  }
}

export const joinPlant = async (_plantId: string) => {}

export const needsBanner = true
