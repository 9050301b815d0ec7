import type { Seed } from '../db.ts'
import { manyLocations } from './manyLocations.ts'
import { plant } from './plant/index.ts'
import { emptyLine } from './plant/people.ts'

/** What the backend can start with, by name. */
export const seeds: Record<string, Seed> = {
  plant,
  'empty-line': emptyLine,
  'many-locations': manyLocations,
}
