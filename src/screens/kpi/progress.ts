import type { HeadCount } from '../../records/people'
import { stageNumber } from '../../records/kpi'

/** Whose targets are counted: in the first stage of those who are ready, later of those who are not. */
export const countedIn = (stage: string | null | undefined) => {
  const number = stageNumber(stage)
  return number === 1 ? { STATUS$eq: 1 } : { STATUS$lt: number }
}

interface Count {
  departmentName?: string | null
  totalAmount?: number | null
}

/** How many people of each department are through with the stage. */
export const progressOf = (
  stage: string | null | undefined,
  headCounts: readonly HeadCount[],
  counts: readonly Count[],
) =>
  headCounts.map(({ departmentName, headCount }) => {
    const all = Number(headCount ?? 0)
    const counted = Number(counts.find(count => count.departmentName === departmentName)?.totalAmount ?? 0)
    const finished = stageNumber(stage) === 1 ? counted : all - counted
    const share = all ? finished / all : 0
    return { departmentName, all, finished, share, percent: `${(Math.round(1000 * share) / 10).toFixed(1)}%` }
  })
