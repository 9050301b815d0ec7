import { sameId, type Id } from '../records/fields'
import type { RouteName, Tab } from '../services/navigation'
import { routes } from './routes'
import { tabs } from './tabs'

export interface OpenScreen {
  key: string
  name: RouteName
  params?: object
  /** What was to be done here has been saved. */
  isDone?: boolean
}

/** The open screens, the top one last. The first is always the tab bar, whose parameters name the selected tab. */
export type Stack = readonly OpenScreen[]

export const bottom: Stack = [{ key: 'HomeNavigator', name: 'HomeNavigator' }]

const isTab = (name: string): name is Tab => Object.hasOwn(tabs, name)
const isRoute = (name: string): name is RouteName => Object.hasOwn(routes, name)
export const isKnown = (name: string) => isTab(name) || isRoute(name)

export const selectedTab = (params: { tab?: Tab } | undefined): Tab => params?.tab ?? 'Dashboard'

let opened = 0

const idOf = (params: { id?: Id | null } | undefined) => params?.id

/**
 * Opens a route above the others. One that is open already is returned to instead, and the new
 * parameters are merged into its own; for another record it starts anew. A name that nobody knows changes nothing.
 */
export const open = (stack: Stack, name: string, params?: object): Stack => {
  if (isTab(name)) return open(stack, 'HomeNavigator', { tab: name })
  if (!isRoute(name)) return stack
  const at = stack.findIndex(screen => screen.name === name)
  const below = at < 0 ? stack : stack.slice(0, at)
  const screen = stack[at]
  const id = idOf(params)
  if (!screen || (id && !sameId(id, idOf(screen.params))))
    return [...below, { key: `${name}-${++opened}`, name, params }]
  return [...below, params ? { ...screen, params: { ...screen.params, ...params } } : screen]
}

/**
 * For a screen whose work is saved. Where that has opened a list, which takes no parameters, the screen closes, and so
 * do the steps before it and the detail of the same record: they show what was. Below one that stays they close, too.
 */
export const finish = (stack: Stack, key: string): Stack => {
  const done = stack.find(screen => screen.key === key)
  const top = stack.at(-1)
  if (!done || !top) return stack
  if (top !== done && top.params) return stack.map(screen => (screen === done ? { ...screen, isDone: true } : screen))
  const isOver = (screen: OpenScreen) =>
    screen === done || screen.isDone || sameId(idOf(screen.params), idOf(done.params))
  const last = stack.slice(0, -1).findLastIndex(screen => !isOver(screen))
  return [...stack.slice(0, last + 1), top]
}

/** Closes the top screen, or the one with this key if it is still open. */
export const close = (stack: Stack, key = stack.at(-1)?.key): Stack =>
  stack.length > 1 ? stack.filter(screen => screen.key !== key) : stack
