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

/** The signature that belongs to a presigned address (AWS signature, version 4). */
export const signature = (method: string, url: URL, secretAccessKey: string) => {
  const query = [...url.searchParams]
    .filter(([name]) => name !== 'X-Amz-Signature')
    .map(([name, value]) => `${encode(name)}=${encode(value)}`)
    .sort()
    .join('&')
  const request = [method, url.pathname, query, `host:${url.host}`, '', 'host', 'UNSIGNED-PAYLOAD'].join('\n')
  const [, ...scope] = (url.searchParams.get('X-Amz-Credential') ?? '').split('/')
  const digest = createHash('sha256').update(request).digest('hex')
  const text = ['AWS4-HMAC-SHA256', url.searchParams.get('X-Amz-Date'), scope.join('/'), digest].join('\n')
  return hmac(scope.reduce<string | Buffer>(hmac, `AWS4${secretAccessKey}`), text).toString('hex')
}

/** Whether an object store would let the address through. */
export const isSigned = (method: string, url: URL, credentials: Credentials, now = Date.now()) => {
  const get = (name: string) => url.searchParams.get(`X-Amz-${name}`) ?? ''
  const start = startOf(get('Date'))
  const inTime = now >= start - 15 * 60_000 && now < start + Math.min(Number(get('Expires')), 604_800) * 1000
  const scope = [credentials.accessKeyId, get('Date').slice(0, 8), credentials.region, 's3', 'aws4_request']
  const given = Buffer.from(get('Signature'))
  const expected = Buffer.from(signature(method, url, credentials.secretAccessKey))
  return (
    inTime &&
    get('Credential') === scope.join('/') &&
    get('Security-Token') === credentials.sessionToken &&
    get('Algorithm') === 'AWS4-HMAC-SHA256' &&
    get('SignedHeaders') === 'host' &&
    given.length === expected.length &&
    timingSafeEqual(given, expected)
  )
}
