import { encode } from './encode'
import { emit } from './events'
import { navigate } from './navigation'
import { baseUrl } from './settings'
import { readAccessToken, replaceAccessToken } from './storage'

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'

type Headers = Record<string, string>

interface ApiOptions extends Omit<RequestInit, 'method' | 'headers' | 'body'> {
  method?: Method
  headers?: Headers
  /** Sent as JSON, unless it is a multipart form. */
  body?: unknown
}

interface FormOptions {
  method?: Method
  headers?: Headers
  data?: Record<string, string>
}

const accept = { Accept: 'application/json' }
const json = { ...accept, 'Content-Type': 'application/json; charset=utf-8' }

const isWrite = (method?: Method) => method !== undefined && method !== 'GET'

const names = (headers: Headers, name: string) => Object.keys(headers).some(key => key.toLowerCase() === name)

/** Never logs a query, a header or a body: they hold passwords, tokens and personal data. */
export const logFailure = (method: Method = 'GET', url: string, status: number | string, message: unknown) => {
  const path = url.replace(baseUrl, '').split('?')[0]
  // Some error texts quote the whole address
  console.warn(method, path, status, String(message).replace(/\?\S*/g, ''))
}

/** The user's token, unless the headers name an authorization of their own. Who has none must sign in. */
const tokenFor = async (headers: Headers) => {
  if (names(headers, 'authorization')) return undefined
  const token = await readAccessToken().catch(error => console.warn('No token:', error.message))
  if (!token) navigate('Login')
  return token || undefined
}

const bearer = (token?: string): Headers => (token ? { Authorization: `bearer ${token}` } : {})

/** Where the network has gone away, a phone by itself would wait for ever. */
const patience = 60_000

const send = async (url: string, init: RequestInit & { method?: Method }) => {
  const giveUp = new AbortController()
  const timer = setTimeout(() => giveUp.abort(), patience)
  emit('loading', true)
  try {
    const response = await fetch(url, { ...init, signal: giveUp.signal })
    const { ok, status, statusText } = response
    return { ok, status, statusText, text: await response.text() }
  } catch (error) {
    logFailure(init.method, url, 'no answer', error)
  } finally {
    clearTimeout(timer)
    emit('loading', false)
  }
}

/** Asks with the user's token, and with the next one when that is refused. */
const asUser = async <A extends { status: number } | undefined>(
  headers: Headers,
  ask: (authorization: Headers) => Promise<A>,
) => {
  const token = await tokenFor(headers)
  const answer = await ask(bearer(token))
  if (answer?.status !== 401 || !token) return answer
  // Its time was up: after a night in a pocket, or unnoticed because the phone's clock is wrong
  const next = await replaceAccessToken(token).catch(() => navigate('Login'))
  return next ? ask(bearer(next)) : answer
}

type Received = Awaited<ReturnType<typeof send>>

const parse = <A>(url: string, method: Method | undefined, answer: Received): A | undefined => {
  if (!answer) return undefined
  try {
    return JSON.parse(answer.text)
  } catch {
    // The parser's own message would quote the answer
    logFailure(method, url, answer.status, 'The answer is not JSON')
  }
}

/** The parsed answer, whatever its status, or nothing when none came. */
export const apiRequest = async <A>(url: string, options: ApiOptions = {}): Promise<A | undefined> => {
  const { method, body, headers = {} } = options
  const isForm = body instanceof FormData
  const answer = await asUser(headers, authorization =>
    send(url, {
      credentials: 'include',
      mode: 'cors',
      ...options,
      headers: { ...(isWrite(method) && (isForm ? accept : json)), ...authorization, ...headers },
      body: isWrite(method) && !isForm ? JSON.stringify(body) : (body as BodyInit),
    }),
  )
  return parse(url, method, answer)
}

/** An answer that goes on for as long as the backend has something to say. In Firefox, a cache would let it into one tab only. */
export const openStream = (url: string, signal: AbortSignal) =>
  asUser({}, headers => fetch(url, { headers, signal, cache: 'no-store' }))

const formText = (data: Record<string, string>) =>
  Object.entries(data)
    .map(pair => pair.map(encode).join('='))
    .join('&')

/** "invalid_client" tells whoever set up the app that it is not the user's password that is wrong. */
const errorCode = (text: string) => /"error" *: *"(\w+)"/.exec(text)?.[1]

/**
 * As `apiRequest`, for the token endpoints: `data` travels as a form when the headers name a content type
 * and as JSON otherwise. Answers the status, 0 when nothing came, and what was said unless that is an error.
 */
export const formRequest = async <A>(url: string, options: FormOptions = {}): Promise<{ status: number; data?: A }> => {
  const { method, headers = {}, data = {} } = options
  const isForm = names(headers, 'content-type')
  const init: RequestInit & { method?: Method } = {
    method,
    headers: { ...(isWrite(method) && (isForm ? accept : json)), ...bearer(await tokenFor(headers)), ...headers },
    body: isWrite(method) ? (isForm ? formText(data) : JSON.stringify(data)) : undefined,
  }
  const answer = await send(url, init)
  if (answer && !answer.ok) logFailure(method, url, answer.status, errorCode(answer.text) ?? answer.statusText)
  return { status: answer?.status ?? 0, data: answer?.ok ? parse<A>(url, method, answer) : undefined }
}
