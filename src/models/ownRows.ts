import type { Id } from '../records/fields'
import { isKnown, isTold, succeeded, type ListAnswer } from '../services/api'

/** What a list shows of the rows that it asked for. */
export interface Rows<R> {
  rows: R[]
  /** An answer is awaited. */
  busy: boolean
  /** No answer came, or the backend has a fault; the rows from before it stay. */
  failed: boolean
  /** What the backend said in place of rows. */
  reason?: string
  /** How many pages the rows fill. */
  pages: number
  nomore: boolean
}

/** An invitation with its meeting goes by the id of the invitation. */
export const keyOf = (row: object) => {
  const { id, recordId } = row as { id?: Id; recordId?: Id }
  return id ?? recordId
}

/** Rows that are as they were stay the same objects: who has chosen one finds it chosen. */
const keep = <R>(old: readonly R[], rows: R[]) => {
  if (!old.length) return rows
  const known = new Map(old.map(row => [JSON.stringify(row), row]))
  return rows.map(row => known.get(JSON.stringify(row)) ?? row)
}

/** The rows that answer a question, whole or page after page, for the one list that asks it. */
export const ownRows = <R extends object, F>(query: (filter?: F) => Promise<ListAnswer<R> | undefined>) => {
  const none: Rows<R> = { rows: [], busy: false, failed: false, reason: undefined, pages: 1, nomore: true }
  let state = none
  const listeners = new Set<() => void>()
  const show = (changes: Partial<Rows<R>>) => {
    state = { ...state, ...changes }
    listeners.forEach(listener => listener())
  }

  /** The last question, an object of its own each time: late answers to others change nothing. */
  let asked: { filter?: F; size: number } = { size: 0 }
  let retry = async () => {}

  /** Nothing when no answer came, or when another question was asked meanwhile. */
  const ask = async (page?: { size_page: number; current_page: number }, isQuiet = false) => {
    const question = asked
    const answer = await query(page ? ({ ...question.filter, ...page } as F) : question.filter)
    if (question !== asked) return undefined
    const reason = isTold(answer) ? answer.msg : undefined
    if (isKnown(answer)) return answer
    if (!isQuiet) show({ busy: false, failed: true, reason })
  }

  /**
   * With the size of a page come as many pages at once as there shall be, else all rows. A quiet request, for which
   * nobody waits, leaves everything as it is unless an answer comes.
   */
  const fetch = async (filter?: F, { size = 0, pages = 1, isQuiet = false } = {}): Promise<void> => {
    if (isQuiet && state.busy) return
    asked = { filter, size }
    retry = () => fetch(filter, { size, pages })
    if (!isQuiet) show({ busy: true })
    const answer = await ask(size ? { size_page: size * pages, current_page: 1 } : undefined, isQuiet)
    if (!answer) return
    const { dataSource, page } = succeeded(answer) ? answer : {}
    const rows = keep(state.rows, dataSource ?? page?.records ?? [])
    const nomore = !page || page.current >= page.pages
    // some backends give only so many rows at once: the next page begins behind the last whole one
    const whole = nomore ? pages : Math.min(pages, Math.floor(rows.length / size) || 1)
    show({
      rows: nomore ? rows : rows.slice(0, whole * size),
      busy: false,
      failed: false,
      reason: succeeded(answer) ? undefined : answer.msg,
      pages: whole,
      nomore,
    })
  }

  /**
   * Others write and remove records meanwhile. Rows have moved from page to page when one comes twice, or when an
   * unknown one stands where the last of the former page was: then all are read again.
   */
  const fetchNext = async () => {
    const { rows, pages } = state
    const { filter, size } = asked
    asked = { filter, size }
    retry = fetchNext
    show({ busy: true })
    const [next, last] = await Promise.all([
      ask({ size_page: size, current_page: pages + 1 }),
      ask({ size_page: 1, current_page: pages * size }),
    ])
    if (!next || !last) return
    const all = [...rows, ...(next.page?.records ?? [])]
    const keys = new Set(all.map(keyOf))
    const isInLine = keys.size === all.length && last.page?.records.some(row => keys.has(keyOf(row)))
    if (!next.page || !isInLine) return fetch(filter, { size, pages: pages + 1 })
    show({ rows: all, busy: false, failed: false, pages: pages + 1, nomore: next.page.current >= next.page.pages })
  }

  return {
    read: () => state,
    subscribe: (listener: () => void) => {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
    fetch,
    fetchNext,
    /** The rows once they have come; nothing when they do not. */
    loaded: async () => {
      while (state.busy)
        await new Promise<void>(resolve => {
          const hear = () => {
            listeners.delete(hear)
            resolve()
          }
          listeners.add(hear)
        })
      return state.failed ? undefined : state.rows
    },
    /** The last request again. */
    load: () => retry(),
    /** For another question: the rows of the former one go. */
    clear: () => {
      asked = { size: 0 }
      show(none)
    },
  }
}
