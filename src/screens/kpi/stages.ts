import { kpiStages } from '../../records/kpi'
import { formatDateTime } from '../../services/dates'

/** Asks for the stages that are open at this moment. */
export const openNow = () => {
  const now = formatDateTime(new Date())
  return { START_DATE$le: now, END_DATE$ge: now }
}

/** The number of a stage, which is also the status of the targets that have gone through it. 0 for any other word. */
export const stageNumber = (stage: string | null | undefined) =>
  kpiStages.indexOf(stage as (typeof kpiStages)[number]) + 1
