import type { Effects } from '../effect.ts'
import { access } from './access.ts'
import { andon } from './andon.ts'
import { attendance } from './attendance.ts'
import { equipment } from './equipment.ts'
import { goodsReceipt } from './goodsReceipt.ts'
import { ideas } from './ideas.ts'
import { kaizen } from './kaizen.ts'
import { kpi } from './kpi.ts'
import { kpiReviews } from './kpiReviews.ts'
import { production } from './production.ts'
import { meetings } from './meetings.ts'
import { organisations } from './organisations.ts'
import { payroll } from './payroll.ts'
import { people } from './people.ts'
import { planning } from './planning.ts'
import { purchasing } from './purchasing.ts'
import { shiftArrangements } from './shifts.ts'
import { station } from './station.ts'
import { talent } from './talent.ts'
import { training } from './training.ts'
import { warehouse } from './warehouse.ts'

/** Every operation that does more than its record's table, area by area. */
export const effects: Effects = {
  ...access,
  ...andon,
  ...attendance,
  ...equipment,
  ...goodsReceipt,
  ...ideas,
  ...kaizen,
  ...kpi,
  ...kpiReviews,
  ...production,
  ...meetings,
  ...organisations,
  ...payroll,
  ...people,
  ...planning,
  ...purchasing,
  ...shiftArrangements,
  ...station,
  ...talent,
  ...training,
  ...warehouse,
}
