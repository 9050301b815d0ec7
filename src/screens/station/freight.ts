import { shared } from '../../components/shared'
import type { FeedingTask } from '../../records/planning'
import { succeeded, type Answer } from '../../services/api'
import { isUnsure } from '../../services/decisions'
import { storage } from '../../services/storage'
import { keyOf } from './stops'

interface Freight {
  trainNb: string
  /** On which the round began. */
  scheduleDay: string
  /** With the amount that was loaded. */
  task: FeedingTask
  isBrought: boolean
  /** It may have left the store: no answer has come. */
  isUnsure?: boolean
}

/**
 * What lies on the trains. It outlives the screens and the app: a driver who has to scan the code again on the way
 * loads nothing twice.
 */
const freight = shared<readonly Freight[]>([])
export const useFreight = freight.use

const day = 24 * 60 * 60 * 1000
const change = (next: readonly Freight[]) => {
  freight.set(next)
  storage.save('freight', next, day)
}

storage.read('freight').then(
  kept => freight.set([...(kept as Freight[]).filter(({ isBrought }) => !isBrought), ...freight.get()]),
  () => {},
)

export const unload = (isGone: (one: Freight) => boolean) => {
  if (freight.get().some(isGone)) change(freight.get().filter(one => !isGone(one)))
}

type Round = Pick<Freight, 'trainNb' | 'scheduleDay'>

/** Draws it and puts it on the train, also when the app is closed before the answer comes. */
export const load = async (round: Round, task: FeedingTask, draw: () => Promise<Answer | undefined>) => {
  const put = (isUnsure: boolean) => change([...freight.get(), { ...round, task, isBrought: false, isUnsure }])
  const takeOff = () => unload(one => keyOf(one.task) === keyOf(task))
  takeOff()
  put(true)
  const answer = await draw()
  takeOff()
  // who has gone to look finds it here if it has left the store
  if (succeeded(answer) || isUnsure(answer)) put(isUnsure(answer))
  return answer
}

export const bring = (task: FeedingTask) =>
  change(freight.get().map(one => (keyOf(one.task) === keyOf(task) ? { ...one, isBrought: true } : one)))
