import { createHash, createHmac, timingSafeEqual } from 'node:crypto'

export interface Credentials {
  accessKeyId: string
  secretAccessKey: string
  sessionToken: string
  region: string
}

const hmac = (key: string | Buffer, text: string) => createHmac('sha256', key).update(text).digest()

const encode = (text: string) =>
  encodeURIComponent(text).replace(/[!'()*]/g, c => `%${c.charCodeAt(0).toString(16).toUpperCase()}`)

const startOf = (stamp: string) =>
  Date.parse(stamp.replace(/^(\d{4})(\d\d)(\d\d)T(\d\d)(\d\d)(\d\d)Z$/, '$1-$2-$3T$4:$5:$6Z'))

/** Checks a presigned address (AWS signature, version 4) the way an object store does. */
export const isSigned = (method: string, url: URL, credentials: Credentials, now = Date.now()) => {
  const get = (name: string) => url.searchParams.get(`X-Amz-${name}`) ?? ''
  const [id, day = '', region, service, end] = get('Credential').split('/')
  const start = startOf(get('Date'))
  const inTime = now >= start - 15 * 60_000 && now < start + Math.min(Number(get('Expires')), 604_800) * 1000
  if (!inTime || !get('Date').startsWith(day)) return false
  if (id !== credentials.accessKeyId || get('Security-Token') !== credentials.sessionToken) return false
  if (region !== credentials.region || service !== 's3' || end !== 'aws4_request') return false
  if (get('Algorithm') !== 'AWS4-HMAC-SHA256' || get('SignedHeaders') !== 'host') return false

  const query = [...url.searchParams]
    .filter(([name]) => name !== 'X-Amz-Signature')
    .map(([name, value]) => `${encode(name)}=${encode(value)}`)
    .sort()
    .join('&')
  const request = [method, url.pathname, query, `host:${url.host}`, '', 'host', 'UNSIGNED-PAYLOAD'].join('\n')
  const scope = `${day}/${region}/${service}/${end}`
  const digest = createHash('sha256').update(request).digest('hex')
  const key = [day, region, service, end].reduce<string | Buffer>(hmac, `AWS4${credentials.secretAccessKey}`)
  const expected = hmac(key, ['AWS4-HMAC-SHA256', get('Date'), scope, digest].join('\n'))
  const given = Buffer.from(get('Signature'), 'hex')
  return given.length === expected.length && timingSafeEqual(given, expected)
}
