import type { KaizenTask } from '../../records/kaizen'
import { newtoFixed } from '../../services/common'
import { toDate } from '../../services/dates'

/** A twentieth more or less, from nothing to all. */
export const stepped = (progress: number, by: 1 | -1) => Math.min(1, Math.max(0, newtoFixed(progress + 0.05 * by, 2)))

/**
 * What its owner sends when he confirms how far a task is: all of it hands it in, less takes that back.
 * Nothing when it is as far as before.
 */
export const progressChange = ({ id, taskProgress, taskStatus }: KaizenTask, progress: number, now: number) => {
  if (progress === Number(taskProgress ?? 0)) return undefined
  const status = Number(taskStatus ?? 0)
  const isHandedIn = status === 2 || status === 4
  const isWorkedOn = status === 1 || status === 3
  if (progress === 1 ? !isWorkedOn : !isHandedIn) return { id, taskProgress: progress }
  return { id, taskProgress: progress, taskStatus: status + (progress === 1 ? 1 : -1), submitDate: now }
}

/** The status of a task whose completion is approved: handed in on time or late, at once or after rework. */
export const approvedStatus = ({ taskStatus, submitDate, deadline }: KaizenTask) => {
  const isLate = !!submitDate && !!deadline && toDate(submitDate) > toDate(deadline)
  return (isLate ? 9 : 5) + (Number(taskStatus) === 4 ? 1 : 0)
}
