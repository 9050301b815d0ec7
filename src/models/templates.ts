import type { Id } from '../records/fields'
import { isTold, succeeded, type ListAnswer } from '../services/api'
import type { Put } from './container'

type Operation = (payload: never) => Promise<unknown>

/** What a screen sees of any list, whatever the names of its rows and flags. */
export interface ListView<R> {
  rows: R[]
  /** Rows have been asked for. */
  busy: boolean
  /** No answer came. */
  failed: boolean
  /** What the backend said in place of rows. */
  reason?: string
  nomore: boolean
  currentPage: number
}

interface Flags {
  loading?: boolean
  animating?: boolean
  currentPage?: number
  /** The row count of the last update or delete, and the id of the last record created. */
  rows?: number
  id?: Id
  meetingId?: Id
  errMsg?: string
  /** Kept for `ListView`, which needs them also where a list has no `loading`. */
  busy?: boolean
  failed?: boolean
  reason?: string
}

type ListState<R, Data extends string, NoMore extends string = 'nomore'> = Record<Data, R[]> & {
  [K in NoMore]?: boolean
} & Flags

interface Settings<NoMore extends string> {
  /** The name of the flag that says that no further page exists. */
  nomore?: NoMore
  /** What the slice starts with beside its empty list; the other fields come with the first answer. */
  start?: { [K in NoInfer<NoMore>]?: boolean } & Flags
  /** Requests leave `loading` alone. */
  quiet?: boolean
  /** A page takes the place of the rows whatever its number. */
  pagesReplace?: boolean
  /** The id of a created record is kept as `meetingId`, the text of a refusal as `errMsg`. */
  ofMeetings?: boolean
  /** Actions whose answer changes nothing here. */
  drops?: readonly string[]
  /** A request without an answer leaves the rows that were there before it. */
  keepsRows?: boolean
}

type EffectsOf<Ops> = {
  [A in keyof Ops]: (payload: Ops[A] extends Operation ? Parameters<Ops[A]>[0] : never, put: Put) => Promise<void>
}

/**
 * A list of backend records with its paging state. `operations` are the further actions that call the
 * backend and merge its answer: `{ put: putTeam, delete: deleteTeam }`.
 */
export function list<
  R,
  Data extends string,
  F,
  // not said to be operations: the compiler would take the bodies of generic ones for `never`
  Ops extends object = object,
  NoMore extends string = 'nomore',
>(
  data: Data,
  query: (filter?: F) => Promise<ListAnswer<R> | undefined>,
  operations: Ops = {} as Ops,
  settings: Settings<NoMore> = {},
) {
  type State = ListState<R, Data, NoMore>
  const { nomore = 'nomore' as NoMore, quiet, pagesReplace, ofMeetings, drops = [], keepsRows } = settings
  const id = ofMeetings ? 'meetingId' : 'id'
  const start = settings.start ?? { [nomore]: true, loading: false, currentPage: 1, ...(ofMeetings && { errMsg: '' }) }

  const ended = {
    busy: false,
    failed: false,
    reason: undefined,
    ...(!quiet && { loading: false }),
    ...('animating' in start && { animating: false }),
  }
  const empty = { ...ended, [data]: [], [nomore]: true, currentPage: 1, rows: undefined, [id]: undefined }

  /** What an answer changes; the first of its fields that is there decides. */
  const changes = (old: State, answer: ListAnswer<R> | undefined): object => {
    if (!succeeded(answer)) {
      const failed = !isTold(answer)
      return {
        ...(failed && keepsRows ? ended : empty),
        failed,
        reason: failed ? undefined : answer.msg,
        ...(ofMeetings && { errMsg: answer?.msg ?? '' }),
      }
    }
    if (answer.dataSource !== undefined) return { ...ended, [data]: answer.dataSource }
    if (answer.page) {
      const { records, current, pages } = answer.page
      const before = current === 1 || pagesReplace ? [] : old[data]
      return { ...ended, [data]: [...before, ...records], [nomore]: current >= pages, currentPage: current }
    }
    if (answer.savedId !== undefined) return { [id]: answer.savedId }
    if (answer.rows !== undefined) return { rows: answer.rows }
    return ended
  }

  // Counts the searches: rows of an earlier one that arrive late must not join those of a newer one
  let newest = 0

  return {
    query,
    state: { [data]: [], ...start } as unknown as State,
    reducers: {
      save: (old: State, answer: ListAnswer<R> | undefined): State => ({ ...old, ...changes(old, answer) }),
      startLoading: (old: State): State => ({ ...old, busy: true, ...(!quiet && { loading: true }) }),
      setState: (old: State, { dataSource }: { dataSource: R[] }): State => ({ ...old, [data]: dataSource }),
      /** The screen says that it asks for a next page; any answer takes that back. */
      saveState: (old: State): State => ('animating' in start ? { ...old, animating: true } : old),
      clear: (old: State): State => ({ ...old, ...empty }),
    },
    effects: {
      fetch: async (filter: F | undefined, put: Put) => {
        const isNextPage = Number((filter as { current_page?: number } | undefined)?.current_page) > 1
        const search = isNextPage ? newest : ++newest
        put('startLoading')
        const answer = await query(filter)
        if (search === newest) put('save', answer)
      },
      ...(Object.fromEntries(
        Object.entries<Operation>(operations as Record<string, Operation>).map(([name, operation]) => [
          name,
          async (payload: never, put: Put) => {
            const answer = await operation(payload)
            if (!drops.includes(name)) put('save', answer)
          },
        ]),
      ) as EffectsOf<Ops>),
    },
    view: (slice: State): ListView<R> => ({
      rows: slice[data],
      busy: !!slice.busy,
      failed: !!slice.failed,
      reason: slice.reason,
      nomore: slice.currentPage === undefined || (slice[nomore] ?? true),
      currentPage: slice.currentPage ?? 1,
    }),
  }
}

/** A short list that is always fetched whole. */
export const lookup = <R, Data extends string, F>(
  data: Data,
  query: (filter?: F) => Promise<ListAnswer<R> | undefined>,
  start: Flags & { nomore?: boolean } = { loading: false },
  settings: Pick<Settings<'nomore'>, 'keepsRows'> = {},
) => list(data, query, {}, { quiet: true, start, ...settings })

/** Plain values, copied from the payload field by field; `clear` sets them back. */
export const values = <S extends object>(state: S) => ({
  state,
  reducers: {
    save: (_: S, payload: Partial<S>): S =>
      Object.fromEntries(Object.keys(state).map(name => [name, payload[name as keyof S]])) as S,
    clear: (): S => state,
  },
  effects: {},
})
