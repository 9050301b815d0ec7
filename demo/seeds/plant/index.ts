import type { Seed } from '../../db.ts'
import { andon } from './andon.ts'
import { engineering } from './engineering.ts'
import { equipment } from './machines.ts'
import { people } from './people.ts'
import { photos } from './pictures.ts'
import { stores } from './stores.ts'

/** A plant in the middle of its working day. */
export const plant: Seed = db => {
  photos(db)
  people(db)
  equipment(db)
  engineering(db)
  stores(db)
  andon(db)
}
