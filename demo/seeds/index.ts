import type { Seed } from '../db.ts'
import { plant } from './plant/index.ts'

/** What the backend can start with, by name. */
export const seeds: Record<string, Seed> = { plant }
