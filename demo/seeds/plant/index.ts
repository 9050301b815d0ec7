import type { Seed } from '../../db.ts'
import { people } from './people.ts'

/** A plant in the middle of its working day. */
export const plant: Seed = db => {
  people(db)
}
