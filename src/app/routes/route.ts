import type { ReactNode } from 'react'
import type { RouteName, Routes } from '../../services/navigation'

/** One row of the route table. */
export interface Route<P> {
  title?: string | ((params: NonNullable<P>) => string)
  /** Loaded when the route is first opened. Only the tabs at the bottom of the stack have none. */
  screen?: () => Promise<(props: { params: P }) => ReactNode>
  /** What stands in place of the back button: a button to the Work tab, or nothing. */
  left?: 'work' | 'none'
  largeTitle?: boolean
  narrowBack?: boolean
  /** The route that a "新建" button on the right opens. */
  create?: 'NewRDC'
}

type Row<P> = Omit<Route<P>, 'screen'>
type Drawn<M, N extends keyof M> = M[N] extends (props: { params: infer P }) => ReactNode
  ? P
  : M[N] extends () => ReactNode
    ? unknown
    : never

/**
 * The rows of the screens that one module holds, each named as its route is:
 *
 *   ...screens(() => import('../../screens/planning/customers'), {
 *     CustomerMgn: { title: '客户管理' },
 *     PutCustomer: { title: '编辑客户' },
 *   })
 */
export const screens = <M, N extends RouteName & keyof M>(
  load: () => Promise<M>,
  rows: { [K in N]: Routes[K] extends Drawn<M, K> ? Row<Routes[K]> : 'This screen takes other parameters' },
) =>
  Object.fromEntries(
    Object.entries(rows).map(([name, row]) => [
      name,
      { ...(row as object), screen: () => load().then(module => module[name as N]) },
    ]),
  ) as unknown as { [K in N]: Route<Routes[K]> }

export type RouteTable = { [N in RouteName]?: Route<Routes[N]> }
