import type { Id } from '../records/fields'
import { succeeded, type Answer, type ListAnswer } from '../services/families'
import type { Put } from './container'

type Operation = (payload: never) => Promise<unknown>

interface Flags {
  loading?: boolean
  animating?: boolean
  currentPage?: number
  /** The row count of the last update or delete, and the id of the last record created. */
  rows?: number
  id?: Id
  meetingId?: Id
  errMsg?: string
}

export type ListState<R, Data extends string, NoMore extends string> = Record<Data, R[]> & {
  [K in NoMore]?: boolean
} & Flags

interface Settings<R, NoMore extends string> {
  /** The name of the flag that says that no further page exists. */
  nomore?: NoMore
  /** Which flag marks a running request; false for a list that marks none. */
  busy?: 'loading' | 'animating' | false
  /** A page takes the place of the rows whatever its number. */
  pagesReplace?: boolean
  /** Operations whose answer changes nothing here. */
  drops?: readonly string[]
  /** The name under which the id of a created record is kept. */
  idName?: 'id' | 'meetingId'
  /** False for a list that keeps neither `rows` nor `id`. */
  keepsSaves?: boolean
  /** Fields that the slice lacks until an answer brings them. */
  absent?: readonly string[]
  /** Changes the rows of an unpaged answer before they are kept. */
  arrange?: (rows: R[]) => R[]
}

type EffectsOf<Ops extends Record<string, Operation>> = {
  [A in keyof Ops]: (payload: Parameters<Ops[A]>[0], put: Put) => Promise<void>
}

/**
 * A list of backend records with its paging state. `operations` are the further actions that call the
 * backend and merge its answer: `{ put: putTeam, delete: deleteTeam }`.
 */
export function list<
  R,
  Data extends string,
  F,
  Ops extends Record<string, Operation> = Record<never, Operation>,
  NoMore extends string = 'nomore',
>(
  data: Data,
  query: (filter?: F) => Promise<ListAnswer<R> | undefined>,
  operations: Ops = {} as Ops,
  settings: Settings<R, NoMore> = {},
) {
  type State = ListState<R, Data, NoMore>
  const {
    nomore = 'nomore' as NoMore,
    busy = 'loading',
    pagesReplace,
    drops = [],
    idName = 'id',
    keepsSaves = true,
  } = settings
  const idle = busy ? { [busy]: false } : {}
  const noSaves = keepsSaves ? { rows: undefined, [idName]: undefined } : {}
  const empty = { [data]: [], [nomore]: true, currentPage: 1, ...idle, ...noSaves } as unknown as State
  const initial = { ...empty }
  for (const name of settings.absent ?? []) delete initial[name as keyof State]

  const save = (state: State, answer: ListAnswer<R> | undefined): State => {
    if (!answer || !succeeded(answer))
      return { ...state, ...empty, ...(idName === 'meetingId' ? { errMsg: answer?.msg ?? '' } : {}) }
    if ('dataSource' in answer) {
      const rows = answer.dataSource ?? []
      return { ...state, ...idle, [data]: settings.arrange ? settings.arrange(rows) : rows }
    }
    if (answer.page) {
      const { records, current, pages } = answer.page
      const rows = records ?? []
      return {
        ...state,
        ...idle,
        [data]: current === 1 || pagesReplace ? rows : [...state[data], ...rows],
        [nomore]: current === pages,
        currentPage: current,
      }
    }
    if (keepsSaves && answer.savedId !== undefined) return { ...state, [idName]: answer.savedId }
    if (keepsSaves && answer.rows !== undefined) return { ...state, rows: answer.rows }
    return state
  }

  // Rows of an earlier search that arrive late must not join those of a newer one
  let newest = 0

  const effects = {
    fetch: async (filter: F | undefined, put: Put) => {
      const isNextPage = Number((filter as { current_page?: number } | undefined)?.current_page) > 1
      const mine = isNextPage ? newest : ++newest
      put('startLoading')
      const answer = await query(filter)
      if (mine === newest) put('save', answer)
    },
    ...(Object.fromEntries(
      Object.entries(operations).map(([name, operation]) => [
        name,
        async (payload: never, put: Put) => {
          const answer = await operation(payload)
          if (!drops.includes(name)) put('save', answer)
        },
      ]),
    ) as EffectsOf<Ops>),
  }

  return {
    state: initial,
    reducers: {
      save,
      startLoading: (state: State): State => (busy === 'loading' ? { ...state, loading: true } : state),
      clear: (state: State): State => ({ ...state, ...empty }),
    },
    effects,
    /** Under which names a screen finds the rows and flags of this list. */
    names: { data, nomore, busy },
  }
}

/** A list that is fetched whole; it has neither pages nor a running mark. */
export function lookup<R, Data extends string, F>(
  data: Data,
  query: (filter?: F) => Promise<ListAnswer<R> | undefined>,
  starts: object,
) {
  type State = Record<Data, R[]> & Flags & { nomore?: boolean }
  const empty = { [data]: [], nomore: true, currentPage: 1, rows: undefined, id: undefined } as unknown as State
  const reset = (state: State) => ({ ...state, ...empty, ...('loading' in state ? { loading: false } : {}) })
  return {
    state: { [data]: [], ...starts } as unknown as State,
    reducers: {
      save: (state: State, answer: ListAnswer<R> | undefined): State => {
        if (!succeeded(answer)) return reset(state)
        return answer && 'dataSource' in answer ? { ...state, [data]: answer.dataSource ?? [] } : state
      },
      clear: (state: State): State => reset(state),
    },
    effects: {
      fetch: async (filter: F | undefined, put: Put) => put('save', await query(filter)),
    },
    names: { data, nomore: 'nomore', busy: false as const },
  }
}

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

export type { Answer }
