import type { Answer } from './api'
import { formatDate, formatTime } from './dates'
import { apiRequest, logFailure } from './request'
import { baseUrl, bucket, regionEndpoint } from './settings'
import type { Credentials } from './signature'

const retries = 3
const timeout = 30_000

interface TemporaryCredentials extends Answer, Credentials {
  expiration: string
}

let current: Promise<TemporaryCredentials | undefined> | undefined

/** The credentials at hand, the same for all that ask; when they are of no use the next try gets others. */
const credentials = async () => {
  const asked = (current ??= apiRequest<TemporaryCredentials>(`${baseUrl}/sys/oss/stsToken`))
  const held = await asked
  if (held?.accessKeyId && Date.parse(held.expiration) > Date.now()) return held
  if (current === asked) current = undefined
  throw new Error('no credentials')
}

/** Sends one request; the answer says whether another try may help. */
const attempt = async (method: 'PUT' | 'DELETE', key: string, body?: Blob) => {
  const giveUp = new AbortController()
  const timer = setTimeout(() => giveUp.abort(), timeout)
  try {
    // Its cryptography is of no use to the many screens that only show pictures
    const { signedAddress } = await import('./signature')
    const address = signedAddress(method, regionEndpoint, `/${bucket}/${key}`, await credentials())
    const { ok, status } = await fetch(address, { method, body, signal: giveUp.signal })
    // the credentials were withdrawn before their time
    if (status === 403) current = undefined
    return { ok, again: status === 403 || status >= 500, reason: status }
  } catch (error) {
    return { ok: false, again: true, reason: (error as Error).message }
  } finally {
    clearTimeout(timer)
  }
}

const transfer = async (...request: Parameters<typeof attempt>) => {
  for (let tries = 0; ; tries++) {
    const { ok, again, reason } = await attempt(...request)
    if (ok) return true
    if (!again || tries === retries) {
      logFailure(request[0], request[1], 'object store', reason)
      return false
    }
    await new Promise(resolve => setTimeout(resolve, 500 * (tries + 1)))
  }
}

const newKey = (path: string, plantId: string, folder: string) => {
  const now = new Date()
  const day = formatDate(now).replaceAll('-', '')
  const time = formatTime(now).replaceAll(':', '')
  // wide enough that two phones of a plant never draw the same number in the same second
  const draw = 1 + Math.floor(Math.random() * 1e12)
  const ending = /\.[^.]*$/.exec(path)?.[0].toLowerCase() ?? ''
  return `${plantId.slice(0, 15)}/${folder}/${day}/${time}/${draw}${ending}`
}

/** The content of a picture on this device. iPhones do not tell of what kind a file is. */
const readPicture = async (path: string) => {
  const file = await fetch(path)
  const content = await file.blob()
  return content.type ? content : content.slice(0, content.size, path.endsWith('.png') ? 'image/png' : 'image/jpeg')
}

/** Stores a picture and resolves with its key, or with nothing: then `upload` takes it. */
export const uploadOssFile = async (path: string, plantId: string, folder: string) => {
  const key = newKey(path, plantId, folder)
  const body = await readPicture(path).catch(() => undefined)
  return body && (await transfer('PUT', key, body)) ? { url: key } : undefined
}

/** A picture that cannot be deleted stays: nobody has to know. */
export const deleteOssFile = async (key: string) => {
  await transfer('DELETE', key)
}

interface UploadAnswer extends Answer {
  url?: string
  header?: { msgArray?: { desc?: string }[] }
}

/** Hands a picture to the backend, which stores it itself. */
export const upload = async (file: { path: string; name: string }) => {
  const body = new FormData()
  try {
    body.append('file', await readPicture(file.path), file.name)
  } catch {
    console.warn('Upload: the file cannot be read')
    return undefined
  }
  return apiRequest<UploadAnswer>(`${baseUrl}/sys/oss/upload`, { method: 'POST', body })
}
