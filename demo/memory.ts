import { mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { deserialize, serialize } from 'node:v8'
import type { Sessions } from './accounts.ts'
import type { Kept as Data } from './db.ts'

export interface Kept {
  /** What the plant began with: who asks for another one wants to see that. */
  seed: string
  data: Data
  sessions: Sessions
}

export interface Memory {
  /** What the backend knew when it stopped. */
  read(): Kept | undefined
  /** `now` is asked when it stops again. */
  keep(now: () => Kept): void
}

const young = 10 * 60 * 1000

/** Lets a plant outlive a short stop of the backend. After a longer one its day would lie in the past. */
export const memoryIn = (file: string): Memory => ({
  read() {
    try {
      return Date.now() - statSync(file).mtimeMs < young ? deserialize(readFileSync(file)) : undefined
    } catch {
      return undefined
    }
  },
  keep(now) {
    process.once('exit', () => {
      mkdirSync(dirname(file), { recursive: true })
      writeFileSync(file, serialize(now()))
    })
  },
})
