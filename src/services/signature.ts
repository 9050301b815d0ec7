import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { encode } from './encode'

export interface Credentials {
  accessKeyId: string
  secretAccessKey: string
  sessionToken?: string
  region: string
}

const sign = (key: Uint8Array, text: string) => hmac(sha256, key, utf8ToBytes(text))

/**
 * An address by which whoever has it may send this one request to the object store (AWS signature,
 * version 4). Written out here because phones have no `crypto.subtle`, which the libraries for it need.
 */
export const signedAddress = (
  method: 'GET' | 'PUT' | 'DELETE',
  endpoint: string,
  path: string,
  { accessKeyId, secretAccessKey, sessionToken, region }: Credentials,
  { now = new Date(), seconds = 900 } = {},
) => {
  const time = now.toISOString().replace(/[-:]|\.\d+/g, '')
  const day = time.slice(0, 8)
  const scope = `${day}/${region}/s3/aws4_request`
  const uri = path.split('/').map(encode).join('/')
  const query = Object.entries({
    'X-Amz-Algorithm': 'AWS4-HMAC-SHA256',
    'X-Amz-Credential': `${accessKeyId}/${scope}`,
    'X-Amz-Date': time,
    'X-Amz-Expires': String(seconds),
    ...(sessionToken && { 'X-Amz-Security-Token': sessionToken }),
    'X-Amz-SignedHeaders': 'host',
  })
    .map(([name, value]) => `${name}=${encode(value)}`)
    .join('&')

  const request = [method, uri, query, `host:${new URL(endpoint).host}`, '', 'host', 'UNSIGNED-PAYLOAD'].join('\n')
  const text = ['AWS4-HMAC-SHA256', time, scope, bytesToHex(sha256(utf8ToBytes(request)))].join('\n')
  const key = [day, region, 's3', 'aws4_request'].reduce(sign, utf8ToBytes(`AWS4${secretAccessKey}`))
  return `${endpoint}${uri}?${query}&X-Amz-Signature=${bytesToHex(sign(key, text))}`
}
