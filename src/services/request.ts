import { emit } from './events'
import { navigate } from './navigation'
import { baseUrl } from './settings'
import { readAccessToken } from './storage'
import { showToast } from './toast'

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'

type Headers = Record<string, string>

export interface ApiOptions extends Omit<RequestInit, 'method' | 'headers' | 'body'> {
  method?: Method
  headers?: Headers
  /** Sent as JSON, unless it is a multipart form. */
  body?: unknown
}

export interface FormOptions {
  method?: Method
  headers?: Headers
  data?: Record<string, string>
}

const accept = { Accept: 'application/json' }
const json = { ...accept, 'Content-Type': 'application/json; charset=utf-8' }

const isWrite = (method?: Method) => method !== undefined && method !== 'GET'

const names = (headers: Headers, name: string) => Object.keys(headers).some(key => key.toLowerCase() === name)

/** Never logs a query, a header or a body: they hold passwords, tokens and personal data. */
const log = (method: Method = 'GET', url: string, status: number | string, message: unknown) => {
  const path = url.replace(baseUrl, '').split('?')[0]
  // Some error texts quote the whole address
  console.warn(method, path, status, String(message).replace(/\?\S*/g, ''))
}

/** The headers with the user's token, unless they name an authorization of their own. */
const authorize = async (headers: Headers = {}): Promise<Headers> => {
  if (names(headers, 'authorization')) return headers
  const token = await readAccessToken().catch(error => console.warn('No token:', error.message))
  if (token) return { Authorization: `bearer ${token}`, ...headers }
  navigate('Login')
  return headers
}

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
    log(init.method, url, 'no answer', error)
  } finally {
    clearTimeout(timer)
    emit('loading', false)
  }
}

type Received = Awaited<ReturnType<typeof send>>

const parse = <A>(url: string, method: Method | undefined, answer: Received): A | undefined => {
  if (!answer) return undefined
  try {
    return JSON.parse(answer.text)
  } catch {
    // The parser's own message would quote the answer
    log(method, url, answer.status, 'The answer is not JSON')
  }
}

/** The parsed answer, whatever its status, or nothing when none came. */
export const apiRequest = async <A>(url: string, options: ApiOptions = {}): Promise<A | undefined> => {
  const { method, body } = options
  const init = {
    credentials: 'include',
    mode: 'cors',
    ...options,
    headers: await authorize(options.headers),
    body: body as BodyInit,
  } satisfies RequestInit
  if (isWrite(method)) {
    const isForm = body instanceof FormData
    if (isForm) showToast('entered formdata request!')
    init.headers = { ...(isForm ? accept : json), ...init.headers }
    if (!isForm) init.body = JSON.stringify(body)
  }
  return parse(url, method, await send(url, init))
}

const formText = (data: Record<string, string>) =>
  Object.entries(data)
    .map(pair => pair.map(encodeURIComponent).join('='))
    .join('&')

/**
 * As `apiRequest`, for the token endpoints: `data` travels as a form when the headers name a content
 * type and as JSON otherwise, and an error status counts as no answer.
 */
export const formRequest = async <A>(url: string, options: FormOptions = {}): Promise<A | undefined> => {
  const { method, headers = {}, data = {} } = options
  const init: RequestInit & { method?: Method } = { method, headers: await authorize(headers) }
  if (isWrite(method)) {
    const isForm = names(headers, 'content-type')
    init.headers = { ...(isForm ? accept : json), ...init.headers }
    init.body = isForm ? formText(data) : JSON.stringify(data)
  }
  const answer = await send(url, init)
  if (!answer || answer.ok) return parse(url, method, answer)
  log(method, url, answer.status, answer.statusText)
}
