import type { RouteName, Tab } from '../services/navigation'
import { routes } from './routes'
import { tabs } from './tabs'

export interface OpenScreen {
  key: string
  name: RouteName
  params?: object
}

/** The open screens, the top one last. The first is always the tab bar, whose parameters name the selected tab. */
export type Stack = readonly OpenScreen[]

export const bottom: Stack = [{ key: 'HomeNavigator', name: 'HomeNavigator' }]

const isTab = (name: string): name is Tab => Object.hasOwn(tabs, name)
const isRoute = (name: string): name is RouteName => Object.hasOwn(routes, name)
export const isKnown = (name: string) => isTab(name) || isRoute(name)

export const selectedTab = (params: { tab?: Tab } | undefined): Tab => params?.tab ?? 'Dashboard'

let opened = 0

/**
 * Opens a route above the others. One that is open already is returned to instead, and the new
 * parameters are merged into its own. A name that nobody knows changes nothing.
 */
export const open = (stack: Stack, name: string, params?: object): Stack => {
  if (isTab(name)) return open(stack, 'HomeNavigator', { tab: name })
  if (!isRoute(name)) return stack
  const at = stack.findIndex(screen => screen.name === name)
  if (at < 0) return [...stack, { key: `${name}-${++opened}`, name, params }]
  const screen = stack[at]
  return [...stack.slice(0, at), params ? { ...screen, params: { ...screen.params, ...params } } : screen]
}

/** Closes the top screen, or the one with this key if it is still open. */
export const close = (stack: Stack, key = stack.at(-1)?.key): Stack =>
  stack.length > 1 ? stack.filter(screen => screen.key !== key) : stack
