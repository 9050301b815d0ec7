import type { ReactNode } from 'react'
import type { RouteName, Routes } from '../../services/navigation'

/** One row of the route table. */
export interface Route<P> {
  title?: string | ((params: NonNullable<P>) => string)
  /** Loaded when the route is first opened; without one the route shows that its screen is still to come. */
  screen?: () => Promise<(props: { params: P }) => ReactNode>
  /** What stands in place of the back button: a button to the Work tab, or nothing. */
  left?: 'work' | 'none'
  largeTitle?: boolean
  narrowBack?: boolean
  /** The route that a "新建" button on the right opens. */
  create?: 'NewRDC'
}

export type RouteTable = { [N in RouteName]?: Route<Routes[N]> }
