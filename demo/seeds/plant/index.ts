/*
 * Plants the whole demo factory by running the seeds one after another on the same database. They
 * hand each other nothing directly: a later seed finds what it needs in the tables that earlier
 * ones filled, so the order of calls matters.
 */
import type { Seed } from '../../db.ts'
import { andon } from './andon.ts'
import { attendance } from './attendance.ts'
import { board } from './board.ts'
import { care } from './care.ts'
import { competencies } from './competencies.ts'
import { engineering } from './engineering.ts'
import { ideas } from './ideas.ts'
import { kaizen } from './kaizen.ts'
import { kpis } from './kpis.ts'
import { equipment } from './machines.ts'
import { madeToOrder } from './madeToOrder.ts'
import { meetings } from './meetings.ts'
import { payroll } from './payroll.ts'
import { people } from './people.ts'
import { projects } from './projects.ts'
import { purchasing } from './purchasing.ts'
import { quality } from './quality.ts'
import { reviews } from './reviews.ts'
import { sales } from './sales.ts'
import { schedule } from './schedule.ts'
import { shifts } from './shifts.ts'
import { stores } from './stores.ts'
import { training } from './training.ts'

/** A plant in the middle of its working day. */
export const plant: Seed = db => {
  // Has to come before kaizen and ideas, which read pictures from the employees' rows and fail
  // when there are none.
  people(db)
  equipment(db)
  care(db)
  engineering(db)
  stores(db)
  madeToOrder(db)
  sales(db)
  schedule(db)
  shifts(db)
  board(db)
  purchasing(db)
  quality(db)
  attendance(db)
  payroll(db)
  competencies(db)
  meetings(db)
  training(db)
  kaizen(db)
  ideas(db)
  projects(db)
  andon(db)
  reviews(db)
  // last, since they are worked out from the rest
  kpis(db)
}
