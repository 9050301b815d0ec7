import { ask } from '../ask'
import { useWaking } from '../screenContext'
import { shared } from '../shared'
import { readPage, type FilterOf, type RowOf, type Source } from '../../models'
import { columnOf, sameId, total, type Id } from '../../records/fields'
import { isStored, newest, succeeded, type Answer } from '../../services/api'
import { outdated, type Look } from '../../services/decisions'
import { storage } from '../../services/storage'
import { showToast } from '../../services/toast'

/** An amount, or the newest id of some records; null where the backend does not tell. */
type Figure = Id | null

/** A request that may count only once, and the figure by which the backend shows whether it has arrived. */
export interface Booking {
  /** It is given the ids of the records that the bookings before it have stored, in their order. */
  send: (saved: Work['saved']) => Promise<Answer | undefined>
  /** Nothing when no answer comes. */
  read: () => Promise<Figure | undefined>
  /** What it adds to an amount. Without it whatever changes the figure is this request. */
  by?: number
  /** Nobody else adds the same to this amount. */
  isOwn?: boolean
  /** Where the figure must stand before; otherwise somebody else has been faster. */
  from?: number
  /** What the user knows it by, should he be asked long after, on whatever screen. */
  name?: string
  /** Takes it back, should somebody else have done the same meanwhile. */
  undo?: Booking
}

/** The last request, as long as it has no answer. One that seems not to have arrived may still be on its way. */
interface Sent {
  before: Figure
  by?: number
  isMissing?: boolean
}

/** What has been begun and not ended. It outlives the screen and the app. */
interface Work {
  queue: string
  record: { id?: Id | null }
  since: number
  /** As many as there are bookings done, with the id where one stored a record. */
  saved: readonly (Id | undefined)[]
  sent?: Sent
  /** All figures before the first request, as long as somebody else may have taken the record over. */
  start?: (Figure | undefined)[]
  /** It is being taken back. */
  isVoid?: boolean
}

const single = 'single'
const hour = 3_600_000

const readBegun = async () => {
  const works = await storage.read('begunBookings').catch(() => ({}))
  const isOpen = ({ queue, since }: Work) => queue !== single || Date.now() - since < hour
  return Object.fromEntries(Object.entries(works as Record<string, Work>).filter(([, work]) => isOpen(work)))
}

const keyOf = ({ queue, record }: Pick<Work, 'queue' | 'record'>) => `${queue} ${record.id}`

let lastChange = Promise.resolve()
/** Leaves alone what other tabs of the browser have begun. */
const remember = (work: Work, isOver = false) =>
  (lastChange = lastChange.then(async () => {
    const { [keyOf(work)]: _, ...others } = await readBegun()
    storage.save('begunBookings', isOver ? others : { ...others, [keyOf(work)]: work })
  }))

const begun = shared<readonly Work[]>([])
const showBegun = async () => begun.set(Object.values(await readBegun()))
void showBegun()

const running = new Map<string, Promise<Answer | undefined>>()

const readUser = () => storage.read('userId').catch(() => undefined)

const noAnswer = '没有收到答复，正在核对是否已经提交'

/** What an earlier press has begun: this one waits for its answer as well. */
const join = (key: string) => {
  const former = running.get(key)
  if (former) showToast(noAnswer)
  return former
}

/** Asks until an answer comes, or somebody else uses the phone: he has nothing to do with it. */
const insist = async <T>(read: () => Promise<T | undefined>): Promise<T> => {
  const user = await readUser()
  showToast(noAnswer)
  void showBegun()
  for (;;) {
    await new Promise(resolve => setTimeout(resolve, 3000))
    if ((await readUser()) !== user) {
      running.clear()
      return new Promise(() => {})
    }
    const answer = await read()
    if (answer !== undefined) return answer
  }
}

interface Told extends Answer {
  /** It was found out so late that others may have booked as well. */
  isLate?: boolean
  /** It is about an earlier press. */
  isEarlier?: boolean
}

export const lookFirst: Told = { code: 409, msg: '请先核对，再决定是否重新提交' }

/** What became of a request without an answer; nothing when it has not arrived. */
const settle = async (
  { isOwn, from, name }: Booking,
  { before, by }: Sent,
  now: Figure,
  how: Told,
): Promise<Told | undefined> => {
  const done = { code: 200, savedId: now ?? undefined, ...how }
  if (now !== null) {
    if (by === undefined) return sameId(now, before) ? undefined : done
    const isAdded = (amount: number) => Math.abs(Number(now) - Number(before) - amount) < 1e-6
    if (isAdded(by) && (isOwn || from !== undefined || !how.isLate)) return done
    if (isAdded(0) || from !== undefined) return undefined
  }
  // only who stands there can tell his own from what others have booked
  const figures = by === undefined ? '' : `原为 ${before ?? '未知'}，现为 ${now ?? '未知'}。上次的 ${Math.abs(by)} `
  const message = `${name ? `“${name}”` : '上次'}提交后没有收到答复。${figures}是否已经记入？`
  const choice = await ask({ title: '请核对', message, buttons: ['先去查看', '尚未记入', '已经记入'] })
  return choice === 2 ? done : choice === 1 ? undefined : lookFirst
}

const request = async (booking: Booking, work: Work): Promise<Told | undefined> => {
  const { send, read, by, from } = booking
  const before = await read()
  if (before === undefined) return undefined
  const earlier = work.sent && (await settle(booking, work.sent, before, { isLate: true, isEarlier: true }))
  if (earlier) return earlier
  if (from !== undefined && before !== null && Number(before) !== from) return outdated
  work.sent = { before, by }
  await remember(work)
  const answer = await send(work.saved)
  if (answer) return answer
  // often only the way back was cut off
  const soon = await read()
  const isLate = soon === undefined
  const now = isLate ? await insist(read) : soon
  const told = await settle(booking, work.sent, now, { isLate })
  // whoever has said that it is missing is not asked again
  if (!told) work.sent = { before: now, by, isMissing: true }
  else if (isLate && told !== lookFirst) showToast('已核对，刚才的提交已经记入')
  return told
}

/** One request, which is kept in mind until it is known what became of it. */
const book = async (booking: Booking, work: Work) => {
  const answer = await request(booking, work)
  if (answer && answer !== lookFirst) work.sent = undefined
  return answer
}

/** Somebody else has done the same: what was booked of it here goes back, the last first. */
const takeBack = async (bookings: readonly Booking[], work: Work) => {
  work.isVoid = true
  while (work.saved.length) {
    const { undo } = bookings[work.saved.length - 1]!
    const answer = undo ? await book(undo, work) : { code: 200 }
    if (!succeeded(answer)) return answer
    work.saved = work.saved.slice(0, -1)
  }
  return outdated
}

/**
 * Books what belongs to one record of a queue, one after the other, and stops at the first refusal. The first booking
 * takes the record out of its queue. Another try, from wherever and whenever, books only the rest.
 */
export const bookInTurn = <R extends Work['record']>(queue: string, record: R, bookings: readonly Booking[]) => {
  const key = keyOf({ queue, record })
  const run = async () => {
    const work: Work = (await readBegun())[key] ?? { queue, record, since: Date.now(), saved: [] }
    if (bookings.length > 1 && bookings[0]!.from !== undefined && !work.saved.length && !work.sent) {
      work.start = await Promise.all(bookings.map(({ read }) => read()))
      if (work.start.includes(undefined)) return undefined
    }
    let answer: Told | undefined = { code: 200 }
    while (!work.isVoid && work.saved.length < bookings.length) {
      const done = work.saved.length
      const booking = bookings[done]!
      if (done && work.start) work.sent ??= { before: work.start[done]!, by: booking.by }
      answer = await book(booking, work)
      if (!succeeded(answer)) break
      work.saved = [...work.saved, answer.savedId]
      if (!answer.isLate) work.start = undefined
    }
    if (work.isVoid || (answer === outdated && bookings[0]!.undo)) answer = await takeBack(bookings, work)
    await remember(work, succeeded(answer) || !(work.saved.length || work.sent))
    await showBegun()
    return answer
  }
  const answer = join(key) ?? run().finally(() => running.delete(key))
  running.set(key, answer)
  return answer
}

/** The last step of what leads on to another queue: whoever closes the app before that begins finds it unfinished. */
export const leadingTo = <R extends Work['record']>(queue: string, record: R): Booking => ({
  ...traceless,
  send: async () => {
    await remember({ queue, record, since: Date.now(), saved: [] })
    return { code: 200 }
  },
})

const recordsOf = <R>(works: readonly Work[], queue: string) =>
  works
    .filter(work => work.queue === queue && (work.saved.length || !work.sent?.isMissing))
    .map(work => work.record as R)

/** The records that have left the queue, or may have, although something of them is still to be booked. */
export const useUnfinished = <R>(queue: string) => {
  // another tab may have finished them
  useWaking(showBegun)
  return recordsOf<R>(begun.use(), queue)
}

/** The same at this moment, with those that are on their way. */
export const readUnfinished = async <R>(queue: string) => recordsOf<R>(Object.values(await readBegun()), queue)

const wantsAnother = async ({ name, by }: Booking) => {
  const again = by ? `再记入 ${Math.abs(by)}` : '再记一次'
  const message = `${name ? `“${name}”` : ''}刚才已经提交过一次，当时没有收到答复，现在看来已经记入。是否${again}？`
  return (await ask({ title: '请核对', message, buttons: ['不再记入', again] })) === 1
}

/**
 * A single booking from a form. `what` tells it from all others: who leaves the form before there is an answer, and
 * then books the same again, is asked whether he means another one.
 */
export const bookOnce = async (what: unknown, booking: Booking) => {
  const record = { id: JSON.stringify([await readUser(), what]) }
  const send = () => bookInTurn(single, record, [booking])
  const former = await join(keyOf({ queue: single, record }))
  const answer: Told | undefined = succeeded(former) ? { ...former, isEarlier: true } : await send()
  return answer?.isEarlier && (await wantsAnother(booking)) ? send() : answer
}

/** An operation that stores records. */
interface Store<B> {
  (body: B, ...restsOn: readonly Look[]): Promise<Answer | undefined>
  write?: (body: B) => { path: string } | undefined
}

type Names = Record<`${string}$eq`, unknown>

const isTitle = (value: unknown): value is string => typeof value === 'string' && /^[^\d[{].{0,50}$/.test(value)

/** What a record is called and known by: several travel as one text, and one without a name has only its texts. */
const namesOf = (record: object): Names => {
  const several = Object.values(record).find(value => typeof value === 'string' && value.startsWith('[{'))
  const all = { ...(several && JSON.parse(several)[0]), ...record }
  const given = Object.entries(all).filter(([, value]) => value)
  const named = given.filter(([field]) => /([Nn]ame|[Tt]itle|[Nn]b|[Nn]umber|[Cc]ode|.Id)$/.test(field))
  const texts = given.filter(([, value]) => isTitle(value))
  return Object.fromEntries((named.length ? named : texts).map(([field, value]) => [`${columnOf(field)}$eq`, value]))
}

/** A new record as a booking. The phone finds it by its names, or by others where these do not suffice. */
export const storing = <B extends object>(
  operation: Store<B>,
  body: B,
  names = namesOf(body),
  ...restsOn: readonly Look[]
): Booking => ({
  send: () => operation(body, ...restsOn),
  read: async () => (operation.write ? newest(operation.write(body)!.path, names) : null),
  name: Object.values(names).find(isTitle),
})

/** Of an empty list, which is sent as well, there is nothing to be seen. */
export const traceless = { read: async () => 0, by: 0 }

/** Saves a record; a new one is stored once, however often it is pressed. */
export const saveOnce = <B extends object>(
  operation: Store<B>,
  body: B,
  names = namesOf(body),
  ...restsOn: readonly Look[]
) =>
  isStored(body)
    ? operation(body, ...restsOn)
    : bookOnce([operation.write?.(body)?.path, names], storing(operation, body, names, ...restsOn))

/** Adds up an amount of some rows. */
export const figure =
  <S extends Source>(of: S, query: FilterOf<S>, amount: keyof RowOf<S>) =>
  async () => {
    const rows = await readPage(of, query, 100)
    if (rows === 'refused' || (rows?.length && !rows.some(row => amount in row))) return null
    return rows && total(rows, row => row[amount])
  }
