import { useEffect, useState } from 'react'
import { useSlice } from '../../models'
import type { AndonRecord } from '../../records/andon'
import { storage } from '../../services/storage'

const month = 30 * 24 * 60 * 60 * 1000

let drafts: Record<string, object> = {}
let reading: Promise<void> | undefined
const read = () =>
  (reading ??= storage.read('andonDrafts').then(
    stored => void (drafts = { ...stored, ...drafts }),
    () => {},
  ))

const write = async (key: string, values?: object) => {
  await read()
  const { [key]: _, ...others } = drafts
  drafts = values ? { ...others, [key]: values } : others
  storage.save('andonDrafts', drafts, month)
}

/**
 * What somebody has begun to write about a call, until `forget` tells that it is stored: the next alarm closes
 * the screen, and a phone may close the app while its user photographs a machine.
 */
export function useDraft<V extends object>(form: string, call: AndonRecord, start: V) {
  const { userId } = useSlice('login')
  const key = [form, call.id, userId].join()
  const [values, setValues] = useState(() => (drafts[key] as V | undefined) ?? start)
  useEffect(() => {
    void read().then(() => setValues(now => (now === start ? ((drafts[key] as V | undefined) ?? start) : now)))
  }, [key, start])
  useEffect(() => {
    if (values !== start) void write(key, values)
  }, [key, values, start])
  return {
    values,
    set: (some: Partial<V>) => setValues(now => ({ ...now, ...some })),
    /** Without `rest`, which is still to be stored. */
    forget: (rest?: Partial<V>) => void write(key, rest),
  }
}
