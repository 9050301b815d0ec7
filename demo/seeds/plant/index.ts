import type { Seed } from '../../db.ts'
import { andon } from './andon.ts'
import { engineering } from './engineering.ts'
import { equipment } from './machines.ts'
import { people } from './people.ts'

/** A plant in the middle of its working day. */
export const plant: Seed = db => {
  people(db)
  equipment(db)
  engineering(db)
  andon(db)
}
