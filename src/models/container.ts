import { useCallback, useSyncExternalStore } from 'react'

/** Dispatches an action to the effect's own model. */
export type Put = (action: string, payload?: unknown) => void

export interface Model {
  state: object
  reducers: Record<string, (state: never, payload: never) => object>
  effects: Record<string, (payload: never, put: Put) => Promise<void>>
}

type Payloads<M extends Model> = {
  [A in keyof M['reducers']]: Parameters<M['reducers'][A]>[1]
} & {
  [A in keyof M['effects']]: Parameters<M['effects'][A]>[0]
}

type Action<T extends string, P> = undefined extends P ? { type: T; payload?: P } : { type: T; payload: P }

/** Every action that one of the models answers: `{ type: 'andonG/fetch', payload: { STATUS$le: 2 } }`. */
type ActionOf<Models> = {
  [N in keyof Models & string]: Models[N] extends Model
    ? {
        [A in keyof Payloads<Models[N]> & string]: Action<`${N}/${A}`, Payloads<Models[N]>[A]>
      }[keyof Payloads<Models[N]> & string]
    : never
}[keyof Models & string]

type Named<Models> = { [N in keyof Models]: Model }

type StateOf<Models extends Named<Models>> = { [N in keyof Models]: Models[N]['state'] }

/**
 * One store of named models. An action goes straight to its model, and a screen is drawn again only
 * when a slice that it reads has changed. With `whole`, only its `first` models are made until another is needed.
 */
export function createStore<Models extends Named<Models>>(first: Partial<Models>, whole?: () => Models) {
  let models: Record<string, Model> = {}
  let state: Record<string, object> = {}
  const make = (table: object) => {
    models = table as Record<string, Model>
    const starts = Object.fromEntries(Object.entries(models).map(([name, model]) => [name, model.state]))
    state = { ...starts, ...state }
  }
  make(first)
  const complete = () => {
    if (whole) make(whole())
    whole = undefined
  }
  const listeners = new Map<string, Set<() => void>>()

  const run = async (namespace: string, action: string, payload: unknown) => {
    if (!Object.hasOwn(models, namespace)) complete()
    // Own names only: an action called "constructor" is as unknown as any other
    const model = Object.hasOwn(models, namespace) ? models[namespace] : undefined
    if (!model) return
    if (Object.hasOwn(model.reducers, action)) {
      state[namespace] = model.reducers[action](state[namespace] as never, payload as never)
      listeners.get(namespace)?.forEach(listener => listener())
    }
    if (Object.hasOwn(model.effects, action))
      await model.effects[action](payload as never, (own, value) => void run(namespace, own, value))
  }

  /** The reducer has run when this returns; the promise ends with the effect. */
  const dispatch = ({ type, payload }: ActionOf<Models>): Promise<void> => {
    const slash = type.indexOf('/')
    return run(type.slice(0, slash), type.slice(slash + 1), payload)
  }

  const subscribe = (namespace: keyof Models & string, listener: () => void) => {
    const ofSlice = listeners.get(namespace) ?? new Set()
    listeners.set(namespace, ofSlice.add(listener))
    return () => void ofSlice.delete(listener)
  }

  const getState = () => {
    complete()
    return state as Readonly<StateOf<Models>>
  }

  const useSlice = <N extends keyof Models & string>(namespace: N) => {
    const read = () => getState()[namespace]
    return useSyncExternalStore(
      useCallback(listener => subscribe(namespace, listener), [namespace]),
      read,
      read,
    )
  }

  return { getState, dispatch, subscribe, useSlice }
}
