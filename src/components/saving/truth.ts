import { placeOf, type FilterOf, type RowOf, type Sight, type Source } from '../../models'
import { exact, sameId, total, type Id } from '../../records/fields'
import { findChange, readAll, readStored, type Answer, type ListPlace } from '../../services/api'
import { holds } from '../../services/contents'
import { changesOf, type Write } from '../../services/decisions'

/** An amount that a request adds to or takes from, which no record of its own shows. */
export interface Amount {
  /** What the question calls it that is asked where nothing else tells: "库存". */
  called: string
  by: number
  seenIn: readonly (ListPlace & { question: object; field: string })[]
  /** Nobody else changes it by the same. */
  isOwn?: boolean
}

/** A request among those that belong together. */
export interface Step extends Write {
  amount?: Amount
  onlyIf?: Sight
  /** Told once it is done, while the next one is on its way. */
  said?: string
  /** By this it is the same when it is said again, and not by its contents: two deliveries of one train may be alike. */
  about?: unknown
  /** A question that finds a new record among the many that others store at the same time. */
  among?: object
  /** For a later one whose refusal holds up nothing: what its user is told of it at the end, or an empty text. */
  refusal?: string
}

/** Later steps that lose their purpose once a colleague has gone another way: held up till then, they are left out. */
export const onlyIf = (sight: Sight, ...steps: readonly (Step | undefined)[]) =>
  steps.map(step => step && { ...step, onlyIf: sight })

/** The sum of a field, where a request changes it by so much. */
export const amountIn = <S extends Source>(
  of: S,
  question: FilterOf<S>,
  field: keyof RowOf<S> & string,
  rest: Omit<Amount, 'seenIn'>,
): Amount => ({ ...rest, seenIn: [{ ...placeOf(of), question: question as object, field }] })

interface Sum {
  sum: number
  /** Some backends leave out what is empty: then it may be none yet, or one that they do not tell. */
  isShown: boolean
  /** Changes when somebody touches one of the rows; nothing where the backend does not tell. */
  touched?: string
}

/** What the backend showed before: an amount, or the newest record of the kind. Null where it does not tell. */
export type Before = Sum | { newest: Id } | null

const readFigure = async ({ seenIn }: Amount): Promise<Sum | null | undefined> => {
  const lists = await Promise.all(seenIn.map(place => readAll(place, place.question)))
  if (lists.includes(undefined)) return undefined
  if (lists.includes(null)) return null
  const amounts = lists.flatMap((rows, place) => rows!.map(row => row[seenIn[place]!.field]))
  const moments = lists.flatMap(rows => rows!.map(({ id, gmtModified }) => gmtModified && [id, gmtModified]))
  return {
    sum: total(amounts, amount => amount),
    isShown: !amounts.length || amounts.some(amount => amount !== undefined),
    ...(moments.every(Boolean) && { touched: JSON.stringify(moments) }),
  }
}

const isNew = ({ method, of, amount }: Step) => method === 'POST' && !of && !amount

/** A request that may be sent twice: a change that is made already changes nothing. */
export const isHarmless = (step: Step) => !step.amount && !isNew(step)

/** What will tell later whether a request has arrived; nothing when no answer came. */
export const readBefore = async (step: Step): Promise<Before | undefined> => {
  if (step.amount) return readFigure(step.amount)
  const rows = await readStored(step.path, {}, 1)
  return rows && { newest: (rows[0]?.id ?? 0) as Id }
}

/**
 * What became of a request: its answer, that it has not arrived, that its records do not show it or, where nothing tells,
 * what there is to be seen.
 */
type Finding = Answer | 'missing' | 'unseen' | { figures: string }

const untold = { figures: '' }

/** Ids grow, and may be longer than a number can tell. */
const isNewer = (id: unknown, than: Id) => String(id).padStart(40, '0') > String(than).padStart(40, '0')

const findRecord = async (step: Step, before: Before, known: readonly (Id | null)[]): Promise<Finding | undefined> => {
  const most = 100
  const rows = await readStored(step.path, step.among ?? {}, most)
  if (!rows) return rows === null ? untold : undefined
  if (!before || !('newest' in before)) return untold
  const since = rows.filter(({ id }) => isNewer(id, before.newest) && !known.some(one => sameId(one, id as Id)))
  const mine = since.find(row => holds(row, changesOf(step)))
  if (mine) return { code: 200, savedId: mine.id as Id }
  return since.length === most || since.some(row => holds(row, changesOf(step)) === undefined) ? untold : 'missing'
}

const findAmount = async (amount: Amount, before: Before, mayBeOthers: boolean): Promise<Finding | undefined> => {
  // an empty list is sent as well, and may be sent again
  if (!amount.seenIn.length) return 'missing'
  const now = await readFigure(amount)
  if (now === undefined) return undefined
  if (!now || !before || !('sum' in before)) return untold
  const added = exact(now.sum - before.sum)
  if (added === exact(amount.by) && (!mayBeOthers || amount.isOwn)) return { code: 200 }
  // what had arrived may have been taken away again
  const isUntouched = now.touched !== undefined && now.touched === before.touched
  if (added === 0 && ((!mayBeOthers && now.isShown) || isUntouched)) return 'missing'
  if (!now.isShown) return untold
  return { figures: `${amount.called}原为 ${before.sum}，现为 ${now.sum}。` }
}

/**
 * `known` are the records that earlier steps have stored. With `mayBeOthers`, what is seen may be the work of a colleague.
 * Nothing when no answer came.
 */
export const findOut = async (
  step: Step,
  before: Before,
  known: readonly (Id | null)[],
  mayBeOthers: boolean,
): Promise<Finding | undefined> => {
  if (step.amount) return findAmount(step.amount, before, mayBeOthers)
  if (isNew(step)) return findRecord(step, before, known)
  return findChange(step)
}
