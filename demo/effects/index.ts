import type { Effects } from '../effect.ts'

/** Every operation that does more than its record's table, area by area. */
export const effects: Effects = {}
