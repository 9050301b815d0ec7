import { useEffect, useState } from 'react'
import { useReturn } from '../../components/screenContext'
import type { Id } from '../../records/fields'
import { listen } from '../../services/events'
import type { CreditTries } from '../../services/points'
import { storage } from '../../services/storage'

// A project is finished before its points are paid. Whoever is interrupted in between would find no way back to them
const read = () => storage.read('openSettlements').catch((): Record<string, CreditTries> => ({}))

export const openSettlement = async (projectId: Id | null | undefined): Promise<CreditTries | undefined> =>
  (await read())[String(projectId)]

/** Without `tries` the settlement is over. */
export const keepSettlement = async (projectId: Id | null | undefined, tries?: CreditTries) => {
  const { [String(projectId)]: _, ...others } = await read()
  storage.save('openSettlements', tries ? { ...others, [String(projectId)]: tries } : others)
}

/** Answers whether this phone has begun to settle a project and not come to the end. */
export function useOpenSettlements() {
  const [open, setOpen] = useState<object>({})
  const load = () => void read().then(setOpen)
  useEffect(() => {
    load()
    return listen('refreshMyKaizen', load)
  }, [])
  useReturn(load)
  return (projectId: Id | null | undefined) => String(projectId) in open
}
