import { deleteOssFile, upload, uploadOssFile } from '../../src/services/objectStore'
import {
  deleteDroppedPictures,
  pictureUri,
  readPictures,
  storePicture,
  writePictures,
} from '../../src/services/pictures'
import { signedAddress } from '../../src/services/signature'
import { setToastDisplay } from '../../src/services/toast'
import { backend, sent, signIn } from '../backend'

jest.mock('../../src/services/settings', () => ({
  ...jest.requireActual('../../src/services/settings'),
  regionEndpoint: 'https://store.example',
}))
jest.spyOn(console, 'warn').mockImplementation()
setToastDisplay(() => {})

beforeAll(signIn)
beforeEach(() => void jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] }))
afterEach(() => jest.useRealTimers())

const credentials = { secretAccessKey: 'secret', sessionToken: 'session', region: 'r' }
let issued = 0

/** An object store that gives out credentials and answers each transfer with the next status. */
const store = (...statuses: number[]) =>
  backend(({ url, method }) => {
    if (url.endsWith('/sys/oss/stsToken'))
      return {
        code: 200,
        ...credentials,
        accessKeyId: `id${++issued}`,
        expiration: new Date(Date.now() + 3600_000).toISOString(),
      }
    if (url.endsWith('/sys/oss/upload')) return { code: 200, url: 'upload/1.jpg' }
    // as from an iPhone, which does not tell the kind of a file
    return method === 'GET' ? new Response(new Uint8Array(3)) : new Response(null, { status: statuses.shift() ?? 200 })
  })
const transfers = () => sent.filter(({ method }) => method === 'PUT' || method === 'DELETE')

test('an address is signed as the published example shows', () => {
  const example = {
    accessKeyId: 'AKIAIOSFODNN7EXAMPLE',
    secretAccessKey: 'wJalrXUtnFEMI/K7MDENG/bPxRfiCYEXAMPLEKEY',
    region: 'us-east-1',
  }
  const options = { now: new Date('2013-05-24T00:00:00Z'), seconds: 86400 }
  const address = signedAddress('GET', 'https://examplebucket.s3.amazonaws.com', '/test.txt', example, options)
  expect(new URL(address).searchParams.get('X-Amz-Signature')).toBe(
    'aeeed9bbccd4d02ee5c0109b86d86835f995330da4c265957d157751f604d404',
  )
})

describe('a picture', () => {
  test('gets a key that tells plant, feature, day and time', async () => {
    store()
    jest.setSystemTime(new Date(2026, 2, 7, 15, 4, 5))
    const long = await uploadOssFile('file:///photos/IMG.1.JPG', 'plant-0123456789-and-more', 'Andon')
    expect(long?.url).toMatch(/^plant-012345678\/Andon\/20260307\/150405\/[1-9]\d*\.jpg$/)
    const short = await uploadOssFile('file:///photos/IMG', 'p', 'Andon')
    expect(short?.url).toMatch(/^p\/Andon\/20260307\/150405\/[1-9]\d*$/)
    expect(transfers()[0].url).toContain(`https://store.example/bucket/${long?.url}?`)
    expect(transfers()[0].body).toMatchObject({ size: 3, type: 'image/jpeg' })
    // no other picture of the same second gets it
    const others = Array.from({ length: 20 }, () => uploadOssFile('file:///a.jpg', 'p', 'Andon'))
    expect(new Set((await Promise.all(others)).map(picture => picture?.url)).size).toBe(20)
  })

  test('is sent again after a stumble, with new credentials when they were refused', async () => {
    store(500, 403)
    const upload = uploadOssFile('file:///a.jpg', 'p', 'Andon')
    await jest.advanceTimersByTimeAsync(5000)
    expect(await upload).toEqual({ url: expect.stringMatching(/^p\//) })
    const [first, second, third] = transfers().map(({ url }) => new URL(url).searchParams.get('X-Amz-Credential'))
    expect(second).toBe(first)
    expect(third).not.toBe(second)
  })

  test('goes to the backend when the object store takes it not at all', async () => {
    store(500, 500, 500, 500, 500)
    const picture = storePicture({ path: 'file:///a.jpg', name: 'a.jpg' }, 'p', 'Andon')
    await jest.advanceTimersByTimeAsync(5000)
    expect(await picture).toBe('upload/1.jpg')
    expect(transfers()).toHaveLength(4)
  })

  test('that cannot be deleted troubles nobody', async () => {
    store(404)
    await expect(deleteOssFile('p/Andon/1.jpg')).resolves.toBeUndefined()
    expect(transfers()).toHaveLength(1)
  })

  test('is deleted once its record was saved without it', async () => {
    store()
    deleteDroppedPictures(['a.jpg', 'b.jpg'], ['b.jpg', 'c.jpg'])
    await jest.advanceTimersByTimeAsync(0)
    expect(transfers().map(({ method, url }) => [method, new URL(url).pathname])).toEqual([['DELETE', '/bucket/a.jpg']])
  })
})

test('an upload sends the file as its only part', async () => {
  backend(({ url }) => (url === 'file:///photo.jpg' ? new Response('picture') : { code: 200, url: 'x' }))
  expect(await upload({ path: 'file:///photo.jpg', name: 'photo.jpg' })).toEqual({ code: 200, url: 'x' })
  const { url, body, headers } = sent[1]
  expect([url, headers['Content-Type']]).toEqual(['/sys/oss/upload', undefined])
  expect([...(body as FormData).keys()]).toEqual(['file'])
  backend(() => {
    throw new TypeError('No such file')
  })
  expect(await upload({ path: 'file:///gone.jpg', name: 'gone.jpg' })).toBeUndefined()
})

test('pictures of records', () => {
  expect(readPictures(writePictures(['a', 'b']))).toEqual(['a', 'b'])
  expect(['["a","b"]', 'p/1.jpg'].flatMap(readPictures)).toEqual(['a', 'b', 'p/1.jpg'])
  const unreadable = [null, undefined, '', 'null', '[]', '{"url":"a"}', '["a"', '[null, {}, 3]']
  expect(unreadable.flatMap(readPictures)).toEqual([])
  expect(pictureUri('p/1.jpg')).toBe('/bucket/p/1.jpg')
  expect(pictureUri('https://x.example/1.jpg')).toBe('https://x.example/1.jpg')
  expect(pictureUri('')).toBeUndefined()
})
