import type { Id } from '../../records/fields'
import { succeeded, type Answer, type ListAnswer } from '../../services/api'

type Rows = ListAnswer<{ id?: Id | null }>

/**
 * Sends what would count twice if it were sent twice. A try whose answer was lost may have arrived all the same:
 * the next one finds a row that was not there before, and leaves it at that, or brings it up to date with `amend`.
 * `read` has to ask the same each time. Keep what this returns.
 */
export const once = () => {
  let done: Answer | undefined
  let before: Set<string> | undefined
  return async (
    read: () => Promise<Rows | undefined>,
    send: () => Promise<Answer | undefined>,
    amend?: (id: Id) => Promise<Answer | undefined>,
  ): Promise<Answer | undefined> => {
    if (done) return done
    const there = await read()
    if (!succeeded(there)) return there
    const rows = there.dataSource ?? []
    const arrived = before && rows.find(({ id }) => !before!.has(String(id)))?.id
    if (arrived == null) {
      before = new Set(rows.map(({ id }) => String(id)))
      const answer = await send()
      if (succeeded(answer)) done = answer
      return answer
    }
    const answer = amend ? await amend(arrived) : { code: 200 }
    if (!succeeded(answer)) return answer
    return (done = { ...answer, savedId: arrived })
  }
}
