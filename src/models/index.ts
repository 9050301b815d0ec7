import { useMemo, useSyncExternalStore } from 'react'
import { sameId, type Draft, type Id } from '../records/fields'
import { isKnown, readAll, succeeded, type ListAnswer, type ListPlace } from '../services/api'
import { sameRows, type Look } from '../services/decisions'
import { keepTokensFresh } from '../services/session'
import { createStore } from './container'
import { ownRows } from './ownRows'
import { models } from './table'
import type { ListView } from './templates'
import { user } from './user'

type Table = typeof models
/** Named, so that the compiler's messages stay short. */
interface Models extends Table {}

export const AppStore = createStore<Models>(user, () => models)
export const { dispatch, getState, useSlice } = AppStore

export type Namespace = keyof Models
/** The models that hold a list of records. */
export type ListName = {
  [N in Namespace]: Models[N] extends { view: unknown; effects: { fetch: unknown } } ? N : never
}[Namespace]

interface Read<R extends object = object, F = never> {
  (filter?: F): Promise<ListAnswer<R> | undefined>
  path?: string
  isPaged?: boolean
}
/** Where the rows of a list come from: a model by its name, or any operation that reads rows. */
export type Source = ListName | Read
type QueryOf<S extends Source> = S extends infer N extends ListName ? Models[N]['query'] : S
export type RowOf<S extends Source> = QueryOf<S> extends Read<infer R extends object> ? R : never
export type FilterOf<S extends Source> = QueryOf<S> extends Read<object, infer F> ? F : never

export const queryOf = <S extends Source>(of: S) =>
  (typeof of === 'string' ? models[of as ListName].query : of) as unknown as Read<RowOf<S>, FilterOf<S>>

/** The rows and the paging state of a list in the store, under the same names for every model. */
export const useList = <N extends ListName>(namespace: N) => {
  const slice = useSlice(namespace)
  return (models[namespace].view as (slice: unknown) => ListView<RowOf<N>>)(slice)
}

/** Asks for rows of the store; the promise ends when their answer is there, or a newer search has overtaken it. */
export const fetchList = <N extends ListName>(namespace: N, filter?: FilterOf<N>) =>
  dispatch({ type: `${namespace}/fetch`, payload: filter } as Parameters<typeof dispatch>[0])

/** A list that belongs to one component: no other screen sees or changes its rows. */
export const useOwnRows = <R extends object, F>(query: (filter?: F) => Promise<ListAnswer<R> | undefined>) => {
  const { subscribe, read, ...own } = useMemo(() => ownRows(query), [query])
  return { ...useSyncExternalStore(subscribe, read, read), ...own }
}
export const useOwnList = <S extends Source>(of: S) => useOwnRows(queryOf(of))

/** As long as something that rows belong to is not chosen, there are none. */
export const isOpenQuestion = (filter: unknown) =>
  Object.values(filter ?? {}).some(value => value === null || value === undefined)

/** Rows for the caller alone, asked once, or nothing when no answer came: a fault of the backend tells nothing either. */
export const readRows = async <S extends Source>(of: S, filter?: FilterOf<S>): Promise<RowOf<S>[] | undefined> => {
  if (isOpenQuestion(filter)) return []
  const answer = await queryOf(of)(filter)
  if (!isKnown(answer)) return undefined
  return succeeded(answer) ? (answer.dataSource ?? answer.page?.records ?? []) : []
}

/** A record as it is stored by now, or as it is shown where the backend does not tell. */
export const readRecord = async <S extends Source>(of: S, shown: RowOf<S>): Promise<RowOf<S> | undefined> => {
  const { id } = shown as { id?: Id | null }
  const rows = await readRows(of, { ID$eq: id } as FilterOf<S>)
  return rows && (rows.find(row => sameId((row as { id?: Id }).id, id)) ?? shown)
}

/** Rows as somebody saw them. */
export interface Sight extends ListPlace {
  question: object
  shown: readonly object[]
  fields: readonly string[]
}

export const placeOf = (of: Source): ListPlace => {
  const { path = '', isPaged } = queryOf(of)
  return { path, isPaged }
}

/** What `unchanged` looks at, as data. */
export const still = <S extends Source>(
  of: S,
  question: FilterOf<S>,
  shown: readonly Draft<RowOf<S>>[],
  ...fields: (keyof RowOf<S> & string)[]
): Sight => ({ ...placeOf(of), question: question as object, shown, fields })

/** A backend that does not take the question judges by itself; nothing when no answer came. */
export const isStill = async (sight: Sight) => {
  const rows = await readAll(sight, sight.question)
  return rows === null || (rows && sameRows(sight.shown, rows, sight.fields, sight.path))
}

/**
 * For a decision that rests on other records: whether they still hold in these fields what the user saw.
 *
 *   putScore(score, unchanged(queryKaizen, { ID$eq: project.id }, [project], 'status'))
 */
export const unchanged =
  <S extends Source>(...seen: Parameters<typeof still<S>>): Look =>
  () =>
    isStill(still(...seen))

keepTokensFresh({
  deviceId: () => getState().device.deviceId,
  isRefreshing: () => getState().token.isRequestingToken,
  startRefreshing: () => dispatch({ type: 'token/startRefreshing' }),
  endRefreshing: () => dispatch({ type: 'token/endRefreshing' }),
})
