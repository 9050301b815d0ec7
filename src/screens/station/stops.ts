import type { FeedingTask } from '../../records/planning'
import { objectArraySort } from '../../services/common'

/** Ids of the feeding plan and of line-side stock can be the same. */
export const keyOf = ({ isFrom, id }: FeedingTask) => `${isFrom} ${id}`

interface Stop {
  site: FeedingTask['lfSiteSn']
  lineName: FeedingTask['lineName']
  tasks: FeedingTask[]
}

/** One stop for each feeding site, in the order in which the train passes them. */
export const stopsOf = (tasks: readonly FeedingTask[]) => {
  const stops: Stop[] = []
  for (const task of [...tasks].sort(objectArraySort('lfSiteSn'))) {
    const { lfSiteSn: site, lineName } = task
    const stop = stops.find(other => other.site === site)
    if (stop) stop.tasks.push(task)
    else stops.push({ site, lineName, tasks: [task] })
  }
  return stops
}
