import { Refusal } from './refusal.ts'

const megabyte = 1024 * 1024
export const largestObject = 10 * megabyte
const capacity = 500 * megabyte

const pictures: [type: string, start: RegExp][] = [
  ['image/png', /^\x89PNG\r\n/],
  ['image/jpeg', /^\xff\xd8\xff/],
  ['image/gif', /^GIF8/],
  ['image/webp', /^RIFF[^]{4}WEBP/],
]

type Bytes = Uint8Array<ArrayBuffer>

/** The pictures that people take, by key. */
export class Bucket {
  readonly #objects = new Map<string, Bytes>()
  /** Those of the sample plant, which are painted when somebody looks at them. */
  readonly samples = new Map<string, () => Bytes>()
  #size = 0

  put(key: string, bytes: Bytes) {
    if (bytes.length > largestObject) throw new Refusal('文件过大', 413)
    if (this.#size + bytes.length > capacity) throw new Refusal('演示后台的存储空间已满', 413)
    this.delete(key)
    this.#objects.set(key, bytes)
    this.#size += bytes.length
  }

  delete(key: string) {
    this.#size -= this.#objects.get(key)?.length ?? 0
    return this.samples.delete(key) || this.#objects.delete(key)
  }

  /** `type` is that of a picture, told from its first bytes; anything else has none. */
  get(key: string) {
    const bytes = this.#objects.get(key) ?? this.samples.get(key)?.()
    if (!bytes) return undefined
    const start = String.fromCharCode(...bytes.subarray(0, 12))
    return { bytes, type: pictures.find(([, pattern]) => pattern.test(start))?.[0] }
  }
}
