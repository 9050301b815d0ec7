import { readRecord } from '../../models'
import type { AndonRecord } from '../../records/andon'
import { sameValue } from '../../services/contents'
import type { Look } from '../../services/decisions'
import { putAndon, queryAndon } from '../../services/operations/andon'

/** The call as the backend has it now, or nothing when that cannot be read. Caller and responder change it side by side. */
export const readCall = (call: AndonRecord): Promise<AndonRecord | undefined> => readRecord(queryAndon, call)

/** Its caller has said that production goes on. */
export const isOver = ({ status, endTime }: AndonRecord) => !!endTime || Number(status ?? 0) > 2

/**
 * Whether a call still belongs to whoever saw it as his, and has not got as far as this status: a colleague may have
 * taken it over, solved or reported it.
 */
export const isOpen =
  (call: AndonRecord, status: number): Look =>
  async () => {
    const now = await readCall(call)
    return now && sameValue('responderId', now.responderId, call.responderId) && Number(now.status ?? 0) < status
  }

/** Takes an open call a step further; one that is over stays as it is, or it would stand among the open ones again. */
export const advance = async (call: AndonRecord, step: AndonRecord) => {
  const now = await readCall(call)
  if (!now) return undefined
  return isOver(now) ? { code: 200 } : putAndon({ id: call.id, ...step })
}
