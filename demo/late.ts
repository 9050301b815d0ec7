import type { Id } from '../src/records/fields.ts'
import type { RecordAt, Stored } from './db.ts'
import type { Context } from './effect.ts'
import { Refusal } from './refusal.ts'
import type { Path } from './tables.ts'

type Why<R> = (record: Stored<R>, moves: (field: keyof R) => boolean) => string | 0 | false | null | undefined

/**
 * Refuses a change that comes too late: whoever sends it sees an older record. `why` says what has become of the record;
 * `moves` tells whether the request gives a field another value than it has.
 */
export const unless =
  <P extends Path>(path: P, why: Why<RecordAt<P>>) =>
  ({ db, body, next }: Context) => {
    const record = db.table(path).find({ id: body.id as Id } as Partial<RecordAt<P>>)
    const moves = (field: keyof RecordAt<P>) =>
      field in body && String(body[field as string] || 0) !== String(record?.[field] || 0)
    const reason = record && why(record, moves)
    if (reason) throw new Refusal(`${reason}，请刷新`)
    return next()
  }
