import type { Id } from '../../records/fields'
import { pause } from '../../services/insist'
import { storage } from '../../services/storage'
import type { Before, Step } from './truth'

/**
 * What somebody does with one press: one request, or several that belong together. Whoever works on it changes it in place,
 * and `note` writes it down.
 */
export interface Act {
  id: string
  /** By which its user knows it. */
  name: string
  userId?: Id
  /** Of the form in which it was pressed (`visitNow`). */
  visit?: number
  steps: readonly Step[]
  /** Only its screen can tell whether it may still be sent. */
  isBound?: boolean
  /** Made many times in the same way (`keep`): it waits however long. */
  isKept?: boolean
  /** When it was begun, and when it was worked on last, also by another tab of the browser. */
  since: number
  touched: number
  /**
   * It goes on by itself, or waits for its user, who was told that it is not done: with nothing saved it may still arrive,
   * else he decides about the rest. Once he was told after the next start what is missing, he sees to it himself.
   */
  state: 'going' | 'waiting' | 'told' | 'forgotten'
  /** What the backend showed for each step before it was sent. */
  before: readonly Before[]
  /** What the steps so far have stored. */
  saved: readonly (Id | null)[]
  /** The next step has been sent, and has no answer. */
  isSent?: boolean
  /** It was held up: others may have gone on meanwhile. */
  wasLost?: boolean
  /** Its first step was found done without an answer: a colleague may have done it, and all that follows. */
  isShared?: boolean
  /** What its user is told at the end, when a part of it was refused or done by somebody else. */
  remark?: string
  /** The tab that has taken it over. */
  runner?: string
}

const hour = 3_600_000
/** When this app, or this tab, was opened. */
const opened = Date.now()

export const isOver = ({ saved, steps }: Act) => saved.length === steps.length
export const isOwed = (act: Act) => act.saved.length > 0 && !isOver(act)

/** Earlier versions wrote down no state. */
const stateOf = ({ state, isTold, isOpen }: Act & { isTold?: boolean; isOpen?: boolean }) =>
  state ?? (isTold ? 'told' : isOpen ? 'waiting' : 'going')

/**
 * What is written down outlives the app. What its user knows to have failed stays for an hour, since it may still arrive, and
 * what is half done until he knows that.
 */
export const readActs = async () => {
  const kept = (await storage.read('acts').catch(() => [])) as readonly Act[]
  const acts = kept.map((act): Act => ({ ...act, state: stateOf(act) }))
  const isUnknown = (act: Act) => isOwed(act) && act.state !== 'told'
  return acts.filter(act => act.isKept || isBegun(act) || isUnknown(act) || Date.now() - act.touched < hour)
}

/** Whether the app was closed on somebody who had not yet decided about the rest. */
export const isUndecided = (act: Act) => isOwed(act) && act.state === 'waiting' && act.touched < opened

let lastChange: Promise<unknown> = Promise.resolve()

/** Writes down how far an act is and whose turn it is now, and leaves alone what other tabs have written. */
export const note = async (act: Act, state = act.state, touched = Date.now()) => {
  act.state = state
  act.touched = touched
  // the phone's plain storage is no place for it
  if (/password/i.test(JSON.stringify(act.steps))) return
  lastChange = lastChange.then(async () => {
    const others = (await readActs()).filter(({ id }) => id !== act.id)
    storage.save('acts', act.state === 'forgotten' ? others : [...others, act])
  })
  await lastChange
}

const me = String(Math.random())

/** Takes over what nobody works on any more. Of several tabs the one that says so last gets it. */
export const claim = async ({ id }: Act) => {
  const read = async () => (await readActs()).find(act => act.id === id)
  const found = await read()
  // it may have gone on since its place in the journal was read
  if (!found || !isLeft(found)) return undefined
  await note({ ...found, runner: me, wasLost: true })
  await pause(1000)
  const now = await read()
  return now?.runner === me ? now : undefined
}

/** Whether an act goes on by itself. One that is kept does so once its first step is done. */
export const isBegun = (act: Act) => act.state === 'going' && (act.saved.length > 0 || !act.isKept)

/** Whether nobody works on it at the moment. */
export const isLeft = (act: Act) => isBegun(act) && Date.now() - act.touched > 25_000
