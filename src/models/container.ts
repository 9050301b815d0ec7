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
export type ActionOf<Models> = {
  [N in keyof Models & string]: Models[N] extends Model
    ? {
        [A in keyof Payloads<Models[N]> & string]: Action<`${N}/${A}`, Payloads<Models[N]>[A]>
      }[keyof Payloads<Models[N]> & string]
    : never
}[keyof Models & string]

export type StateOf<Models extends Record<string, Model>> = { [N in keyof Models]: Models[N]['state'] }

/**
 * One store of named models. An action goes straight to its model, and a screen is drawn again only
 * when a slice that it reads has changed.
 */
export function createStore<Models extends Record<string, Model>>(models: Models) {
  const state = Object.fromEntries(
    Object.entries(models).map(([name, model]) => [name, model.state]),
  ) as StateOf<Models>
  const listeners = new Map<string, Set<() => void>>()

  const run = async (namespace: string, action: string, payload: unknown) => {
    // Own names only: an action called "constructor" is as unknown as any other
    const model = Object.hasOwn(models, namespace) ? models[namespace] : undefined
    if (!model) return
    const reducer = Object.hasOwn(model.reducers, action) ? model.reducers[action] : undefined
    if (reducer) {
      const slice = state[namespace]
      const next = reducer(slice as never, payload as never)
      if (next !== slice) {
        state[namespace as keyof Models] = next as StateOf<Models>[keyof Models]
        listeners.get(namespace)?.forEach(listener => listener())
      }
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

  const useSlice = <N extends keyof Models & string>(namespace: N): StateOf<Models>[N] => {
    const read = () => state[namespace]
    return useSyncExternalStore(
      useCallback((listener: () => void) => subscribe(namespace, listener), [namespace]),
      read,
      read,
    )
  }

  return { getState: (): Readonly<StateOf<Models>> => state, dispatch, subscribe, useSlice }
}
