import { saveToken } from '../src/services/storage'

interface Sent {
  method: string
  url: string
  headers: Record<string, string>
  /** Parsed, where it was JSON. */
  body?: unknown
  credentials?: string
}

/** The requests that reached the backend, in their order. */
export const sent: Sent[] = []
/** Those of them that change something. */
export const writes = () => sent.filter(({ method }) => method !== 'GET')

const parsed = (body: unknown) => (typeof body === 'string' && body.startsWith('{') ? JSON.parse(body) : body)

/** Puts a backend of one function in the place of the network: its value is the answer, as JSON. */
export const backend = (reply: (request: Sent) => unknown = () => ({ code: 200 })) => {
  sent.length = 0
  globalThis.fetch = (async (url: string, { method = 'GET', headers = {}, body, credentials }: RequestInit = {}) => {
    const request = { method, url, headers: headers as Record<string, string>, body: parsed(body), credentials }
    sent.push(request)
    const answer = await reply(request)
    return answer instanceof Response ? answer : Response.json(answer)
  }) as typeof fetch
}

/** Without a token no request would leave the phone, and what was begun belongs to its user. */
export const signIn = (userId = 1) => saveToken({ access_token: 'a', refresh_token: 'r', expires_in: 7200, userId })
