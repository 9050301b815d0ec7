import { figure, howMany, useBooking } from '../../components/bookings'
import { readRows, type FilterOf, type ListName } from '../../models'
import type { Id } from '../../records/fields'
import { succeeded, type Answer } from '../../services/api'

/** Stores a new record once and answers its key, which the next request needs, even when the answer got lost. */
export function useCreate<N extends ListName>(of: N, query: FilterOf<N>) {
  const book = useBooking()
  return async (content: object, send: () => Promise<Answer | undefined>) => {
    const answer = await book(content, { send, read: figure(of, query, howMany), by: 1 })
    if (typeof answer === 'string' || !succeeded(answer) || answer.savedId) return answer
    const newestFirst = { ...(query as object), GMT_CREAT$orderBy: 'DESC' } as FilterOf<N>
    const [newest] = ((await readRows(of, newestFirst)) ?? []) as { id?: Id | null }[]
    return { ...answer, savedId: newest?.id ?? undefined }
  }
}
