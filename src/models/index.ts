import { keepTokensFresh } from '../services/session'
import { createStore } from './container'
import { models } from './table'

export const AppStore = createStore(models)
export const { dispatch, getState, useSlice } = AppStore
export type Namespace = keyof typeof models

keepTokensFresh({
  deviceId: () => getState().device.deviceId,
  isRefreshing: () => getState().token.isRequestingToken,
  startRefreshing: () => dispatch({ type: 'token/startRefreshing' }),
  endRefreshing: () => dispatch({ type: 'token/endRefreshing' }),
})
