import { useEffect, useState } from 'react'
import { readRows, useSlice } from '../../models'
import type { AndonRecord } from '../../records/andon'
import { putAndon, queryAndon } from '../../services/operations/andon'

/** The call as the backend has it now, or nothing when that cannot be read. Caller and responder change it side by side. */
export const readCall = async ({ id }: AndonRecord): Promise<AndonRecord | undefined> => {
  const rows = await readRows(queryAndon, { ID$eq: id })
  return rows && (rows[0] ?? { id })
}

/** Its caller has said that production goes on. */
export const isOver = ({ status, endTime }: AndonRecord) => !!endTime || Number(status ?? 0) > 2

/** Takes an open call a step further; one that is over stays as it is, or it would stand among the open ones again. */
export const advance = async (call: AndonRecord, step: AndonRecord) => {
  const now = await readCall(call)
  if (!now) return undefined
  return isOver(now) ? { code: 200 } : putAndon({ id: call.id, ...step })
}

const kept = new Map<string, object>()

/**
 * What somebody has begun to write about a call. It outlives its screen, which the next alarm closes, until
 * `forget` tells that it is stored.
 */
export function useKept<V extends object>(form: string, call: AndonRecord, start: V) {
  const { userId } = useSlice('login')
  const key = [form, call.id, userId].join()
  const [values, setValues] = useState(() => (kept.get(key) as V | undefined) ?? start)
  useEffect(() => void kept.set(key, values), [key, values])
  return {
    values,
    set: (some: Partial<V>) => setValues(now => ({ ...now, ...some })),
    /** Without `rest`, which is still to be stored. */
    forget: (rest?: Partial<V>) => void (rest ? kept.set(key, rest) : kept.delete(key)),
  }
}
