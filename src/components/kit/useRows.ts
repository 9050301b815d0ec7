import { useEffect, useEffectEvent, useLayoutEffect } from 'react'
import { isOpenQuestion, queryOf, readRows, useOwnList, type FilterOf, type RowOf, type Source } from '../../models'
import { useWaking } from '../screenContext'
import type { Answer } from '../../services/api'
import { sameRows, shaken, type Look } from '../../services/decisions'
import { listen, type RefreshEvent } from '../../services/events'

/** What a part of a screen needs to know to say that it is loading or has failed, and to try again. */
export interface Loading {
  busy: boolean
  /** No answer came. */
  failed: boolean
  /** What the backend said in place of rows. */
  reason?: string
  load: () => Promise<void>
}

/** Several lists, for what needs them all. */
export const together = (lists: readonly Loading[]): Loading => ({
  busy: lists.some(({ busy }) => busy),
  failed: lists.some(({ failed }) => failed),
  reason: lists.find(({ reason }) => reason)?.reason,
  load: async () => void (await Promise.all(lists.map(({ load }) => load()))),
})

/**
 * For the answer to a form that rests on lists which it shows: where these have changed they load again, and who has filled
 * it in is told so and goes on.
 */
export const checkAgain = async (answer: Answer | undefined, from: Loading, text: string) => {
  if (answer?.msg !== shaken.msg) return answer
  await from.load()
  return text
}

/**
 * The query of a list: the order of its rows and what always narrows them. A function is asked anew each time,
 * for what depends on the hour.
 */
export type Query<S extends Source> = FilterOf<S> | (() => FilterOf<S>)

export const present = <S extends Source>(query: Query<S> | undefined) =>
  typeof query === 'function' ? (query as () => FilterOf<S>)() : query

interface Occasions {
  /** Before the screen is drawn, or an empty list would say so for a moment, and when the question has changed. */
  start: () => void
  /** The records have changed elsewhere. */
  again: () => void
  /** They may have: the phone comes out of the pocket, and its user goes on where he was. */
  renew: () => void
}

export function useLoading(question: unknown, reloadOn: RefreshEvent | undefined, { start, again, renew }: Occasions) {
  const startNow = useEffectEvent(start)
  const loadAgain = useEffectEvent(again)
  const renewNow = useEffectEvent(renew)
  const key = JSON.stringify(question)
  useLayoutEffect(() => startNow(), [key])
  useEffect(() => (reloadOn ? listen(reloadOn, () => loadAgain()) : undefined), [reloadOn])
  useWaking(renew)
  useEffect(() => listen('settled', () => renewNow()), [])
}

/**
 * The rows that answer one question, for the component that asks it: a list elsewhere that shows the same kind of
 * record keeps its own. As long as something that the rows belong to is null, there are none. `load` asks again, and
 * a decision that rests on these rows says so with `unchanged`.
 */
export function useRows<S extends Source>(of: S, query?: Query<S>, reloadOn?: RefreshEvent) {
  const { rows, busy, failed, reason, fetch, clear, loaded } = useOwnList(of)
  const ask = async (isQuiet = false) => {
    const filter = present(query)
    if (!isOpenQuestion(filter)) await fetch(filter, { isQuiet })
  }
  const load = () => ask()
  const start = () => {
    clear()
    void load()
  }
  useLoading(query, reloadOn, { start, again: () => void load(), renew: () => void ask(true) })
  return {
    rows,
    busy,
    failed,
    reason,
    load,
    unchanged(...fields: (keyof RowOf<S> & string)[]): Look {
      return async () => {
        // who decides before they have come does not decide against anybody
        const shown = rows.length || !busy ? rows : await loaded()
        const now = shown && (await readRows(of, present(query)))
        return now && sameRows(shown, now, fields, queryOf(of).path)
      }
    },
  }
}
