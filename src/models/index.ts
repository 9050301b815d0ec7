import { createStore } from './container'
import { models } from './table'

export const AppStore = createStore(models)
export const { dispatch, getState, useSlice } = AppStore
export type Namespace = keyof typeof models
