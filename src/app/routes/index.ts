import type { RouteName, Routes } from '../../services/navigation'
import { andon } from './andon'
import { attendance } from './attendance'
import { dashboard } from './dashboard'
import { equipment } from './equipment'
import { kaizen } from './kaizen'
import { kpi } from './kpi'
import { meetings } from './meetings'
import { payroll } from './payroll'
import { people } from './people'
import { planning } from './planning'
import { production } from './production'
import { purchasing } from './purchasing'
import { quality } from './quality'
import { shell } from './shell'
import { shopFloor } from './shopFloor'
import { stockLocations } from './stockLocations'
import { talent } from './talent'
import { training } from './training'
import { warehouse } from './warehouse'
import type { Route } from './route'

/** Every route of the signed-in app; a name without a row does not compile. */
export const routes: { [N in RouteName]: Route<Routes[N]> } = {
  ...shell,
  ...andon,
  ...dashboard,
  ...kaizen,
  ...meetings,
  ...planning,
  ...shopFloor,
  ...quality,
  ...warehouse,
  ...purchasing,
  ...equipment,
  ...production,
  ...stockLocations,
  ...people,
  ...kpi,
  ...talent,
  ...training,
  ...payroll,
  ...attendance,
}

/** The row of a route whose parameters are not known here. */
export const rowOf = (name: string): Route<never> => routes[name as RouteName]
