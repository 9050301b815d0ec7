/*
 * Fills the store table with rows computed from their index alone, after the people seed has run
 * on the same database.
 */
import type { Seed } from '../db.ts'
import { lines } from './plant/organisation.ts'
import { people } from './plant/people.ts'

/** A finished-goods store with 5,000 places. */
export const manyLocations: Seed = db => {
  people(db)
  // Only 600 materials share the places: index 600 gets material 10001 again, as index 0 did.
  db.table('/lg/lgFpInventory').insertAll(
    Array.from({ length: 5000 }, (_, place) => ({
      locationNb: `C-${String(place + 1).padStart(4, '0')}`,
      lineId: lines.pump.id,
      lineName: lines.pump.orgName,
      materialNb: `${10001 + (place % 600)}`,
      materialName: `电子水泵EWP-${60 + (place % 600)}`,
      unit: '台',
      maxInventory: 300,
      safeInventory: 60,
      currentInventory: (place * 7) % 330,
      replenishStrategy: place % 2,
      replenishLt: 480,
    })),
  )
}
