import { readRecord } from '../../models'
import type { AndonRecord } from '../../records/andon'
import { sameValue } from '../../services/contents'
import type { Look } from '../../services/decisions'
import { queryAndon } from '../../services/operations/andon'

/** The call as the backend has it now, or nothing when that cannot be read. Caller and responder change it side by side. */
export const readCall = (call: AndonRecord): Promise<AndonRecord | undefined> => readRecord(queryAndon, call)

/** Its caller has said that production goes on. */
export const isOver = ({ status, endTime }: AndonRecord) => !!endTime || Number(status ?? 0) > 2

/** Whether a call still belongs to whoever saw it as his: a colleague may have taken it over, or its report be written. */
export const isOpen =
  (call: AndonRecord): Look =>
  async () => {
    const now = await readCall(call)
    return now && sameValue('responderId', now.responderId, call.responderId) && Number(now.status ?? 0) < 4
  }
