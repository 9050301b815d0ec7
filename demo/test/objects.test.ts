import assert from 'node:assert/strict'
import test from 'node:test'
import { isSigned, signature } from '../signature.ts'
import { start } from './backend.ts'

test('a presigned address is checked like an object store does', () => {
  // the example of the signature's own documentation
  const credentials = {
    accessKeyId: 'AKIAIOSFODNN7EXAMPLE',
    secretAccessKey: 'wJalrXUtnFEMI/K7MDENG/bPxRfiCYEXAMPLEKEY',
    sessionToken: '',
    region: 'us-east-1',
  }
  const address =
    'https://examplebucket.s3.amazonaws.com/test.txt?X-Amz-Algorithm=AWS4-HMAC-SHA256' +
    '&X-Amz-Credential=AKIAIOSFODNN7EXAMPLE%2F20130524%2Fus-east-1%2Fs3%2Faws4_request' +
    '&X-Amz-Date=20130524T000000Z&X-Amz-Expires=86400&X-Amz-SignedHeaders=host' +
    '&X-Amz-Signature=aeeed9bbccd4d02ee5c0109b86d86835f995330da4c265957d157751f604d404'
  const time = Date.UTC(2013, 4, 24, 12)
  const check = (method: string, text: string, now: number, more = {}) =>
    isSigned(method, new URL(text), { ...credentials, ...more }, now)
  assert.equal(check('GET', address, time), true)
  assert.equal(check('PUT', address, time), false)
  assert.equal(check('GET', address.replace('test.txt', 'other.txt'), time), false)
  assert.equal(check('GET', address, time + 24 * 60 * 60 * 1000), false)
  assert.equal(check('GET', address, time, { secretAccessKey: 'another' }), false)
  assert.equal(check('GET', address, time, { sessionToken: 'missing' }), false)
})

const png = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 1, 2, 3])

test('pictures are put, read by everybody and deleted', async () => {
  const backend = await start()
  const keys = await backend.call('GET', '/sys/oss/stsToken')
  const signed = (method: string, key: string) => {
    const url = new URL(`http://localhost/bucket/${key.split('/').map(encodeURIComponent).join('/')}`)
    const stamp = new Date().toISOString().replace(/[-:]|\.\d+/g, '')
    const scope = `${stamp.slice(0, 8)}/${keys.region}/s3/aws4_request`
    url.searchParams.set('X-Amz-Algorithm', 'AWS4-HMAC-SHA256')
    url.searchParams.set('X-Amz-Credential', `${keys.accessKeyId}/${scope}`)
    url.searchParams.set('X-Amz-Date', stamp)
    url.searchParams.set('X-Amz-Expires', '900')
    url.searchParams.set('X-Amz-Security-Token', String(keys.sessionToken))
    url.searchParams.set('X-Amz-SignedHeaders', 'host')
    url.searchParams.set('X-Amz-Signature', signature(method, url, String(keys.secretAccessKey)))
    return url.href
  }
  const send = async (method: string, address: string, body?: BodyInit) =>
    (await backend.app.request(address, { method, body })).status
  const read = (key: string) => backend.app.request(`/bucket/${key}`)

  assert.equal(await send('PUT', 'http://localhost/bucket/a.png', png), 403)
  assert.equal(await send('PUT', signed('PUT', 'a.png').replace('a.png', 'b.png'), png), 403)
  assert.equal(await send('PUT', signed('PUT', '一厂/Andon/1 (2).png'), png), 200)
  const picture = await read('一厂/Andon/1 (2).png')
  assert.equal(picture.headers.get('Content-Type'), 'image/png')
  assert.deepEqual(new Uint8Array(await picture.arrayBuffer()), png)
  assert.equal(await send('DELETE', signed('DELETE', '一厂/Andon/1 (2).png')), 204)
  assert.equal((await read('一厂/Andon/1 (2).png')).status, 404)

  // called a picture, but a page with a script: it must not open as one
  assert.equal(await send('PUT', signed('PUT', 'page.png'), '<script>alert(1)</script>'), 200)
  const page = await read('page.png')
  assert.equal(page.headers.get('Content-Type'), 'application/octet-stream')
  assert.equal(page.headers.get('Content-Disposition'), 'attachment')
})

test('a file sent to the backend answers its key', async () => {
  const backend = await start()
  const form = new FormData()
  form.append('file', new File([png], '现场.PNG'))
  const { code, url } = await backend.call('POST', '/sys/oss/upload', form)
  assert.equal(code, 200)
  assert.match(String(url), /\.png$/)
  assert.equal((await backend.app.request(`/bucket/${url}`)).status, 200)

  assert.equal((await backend.call('POST', '/sys/oss/upload', new FormData())).code, 400)
  assert.equal((await backend.call('POST', '/sys/oss/upload', 'no form')).code, 400)
  const large = new FormData()
  large.append('file', new File([new Uint8Array(11 * 1024 * 1024)], 'large.png'))
  assert.equal((await backend.call('POST', '/sys/oss/upload', large)).code, 413)
})
