import { succeeded, type ListAnswer } from '../services/api'
import { keepTokensFresh } from '../services/session'
import { createStore } from './container'
import { models } from './table'
import type { ListView } from './templates'

type Table = typeof models
/** Named, so that the compiler's messages stay short. */
interface Models extends Table {}

export const AppStore = createStore<Models>(models)
export const { dispatch, getState, useSlice } = AppStore

export type Namespace = keyof Models
/** The models that hold a list of records. */
export type ListName = {
  [N in Namespace]: Models[N] extends { view: unknown; effects: { fetch: unknown } } ? N : never
}[Namespace]
export type RowOf<N extends ListName> = ReturnType<Models[N]['view']>['rows'][number]
export type FilterOf<N extends ListName> = Parameters<Models[N]['effects']['fetch']>[0]

/** The rows and the paging state of a list, under the same names for every model. */
export const useList = <N extends ListName>(namespace: N) => {
  const slice = useSlice(namespace)
  return (models[namespace].view as (slice: unknown) => ListView<RowOf<N>>)(slice)
}

/** Asks for rows; the promise ends when their answer is in the store, or a newer search has overtaken it. */
export const fetchList = <N extends ListName>(namespace: N, filter?: FilterOf<N>) =>
  dispatch({ type: `${namespace}/fetch`, payload: filter } as Parameters<typeof dispatch>[0])

type Query<N extends ListName> = (filter?: FilterOf<N>) => Promise<ListAnswer<RowOf<N>> | undefined>

/** Rows for the caller alone, or nothing after a failure: no list on another screen changes with them. */
export const readRows = async <N extends ListName>(
  namespace: N,
  filter?: FilterOf<N>,
): Promise<RowOf<N>[] | undefined> => {
  // as long as something that they belong to is not chosen, there are none
  if (Object.values(filter ?? {}).some(value => value === null || value === undefined)) return []
  const answer = await (models[namespace].query as unknown as Query<N>)(filter)
  return succeeded(answer) ? (answer.dataSource ?? answer.page?.records ?? []) : undefined
}

keepTokensFresh({
  deviceId: () => getState().device.deviceId,
  isRefreshing: () => getState().token.isRequestingToken,
  startRefreshing: () => dispatch({ type: 'token/startRefreshing' }),
  endRefreshing: () => dispatch({ type: 'token/endRefreshing' }),
})
